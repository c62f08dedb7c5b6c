/*
 * Gives physics tests a device and short ways to place colliders. Make creates the object, moves
 * it and then adds the component, and the references it returns stay owned by the scene.
 */
#pragma once

#include <gtest/gtest.h>

#include <string>

#include "engine/device/device.h"
#include "engine/objects/scene_object.h"
#include "engine/physics/physics.h"

namespace engine {

class PhysicsFixture : public testing::Test {
 protected:
  template <class T>
  T& Make(const types::Vector3& position, std::string name = "Object") {
    Handle<SceneObject> object = SceneObject::Create(std::move(name));
    object->position(position);
    return object->Add<T>();
  }

  BoxCollider& Box(const types::Vector3& position, const types::Vector3& size, std::string name = "Box") {
    BoxCollider& box = Make<BoxCollider>(position, std::move(name));
    box.size(size);
    return box;
  }

  // A square from -1 to 1 that faces up.
  static std::shared_ptr<Mesh> Ground() {
    auto mesh = std::make_shared<Mesh>();
    mesh->vertices = {{-1, 0, -1}, {-1, 0, 1}, {1, 0, 1}, {1, 0, -1}};
    // The order of the corners decides which side faces up. Rays from below pass through.
    mesh->triangles = {0, 1, 2, 0, 2, 3};
    return mesh;
  }

  Device device;
  // Refers into the device and so must be declared after it.
  Physics& physics = device.physics();
};

}  // namespace engine
