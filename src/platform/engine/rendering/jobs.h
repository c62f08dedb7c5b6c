#pragma once

#include <span>

#include "engine/objects/scene_object.h"

// A job is a value that holds its data and does one small piece of work in Execute. Its pieces must not
// depend on each other's order, though this engine does them in the order of their indices, on the calling
// thread, before the call returns.
namespace engine {

// Execute(index) for each index from 0 to count - 1.
template <class Job>
void RunJob(Job&& job, int count) {
  for (int index = 0; index < count; ++index) job.Execute(index);
}

// Execute(index, object) for each of the objects that is still there.
template <class Job>
void RunJob(Job&& job, std::span<const Handle<SceneObject>> objects) {
  for (int index = 0; index < std::ssize(objects); ++index) {
    if (SceneObject* object = objects[index].Get()) job.Execute(index, *object);
  }
}

}  // namespace engine
