#pragma once

#include <vector>

#include "engine/content/scenes.h"
#include "engine/objects/scene_object.h"
#include "types/log.h"

namespace engine {

// The enabled components of one class, in the order in which they were enabled. For the engine's own sources.
template <class T>
class Roster {
 public:
  void Join(T& member) { members_.push_back(&member); }
  void Leave(T& member) { std::erase(members_, &member); }
  // Destroyed ones stay until the end of the frame.
  const std::vector<T*>& members() const { return members_; }

  // Calls all whose scene has started. Members may come and go meanwhile; those that come wait for the next
  // time. An exception is logged, and the next one is called.
  void CallAll(void (T::*callback)()) {
    called_.assign(members_.begin(), members_.end());
    for (const Handle<T>& member : called_) {
      if (!member || !member->IsActiveAndEnabled() || member->object().scene()->IsStartHeld()) continue;
      try {
        (*member.*callback)();
      } catch (...) {
        types::Log::CurrentException(member->object().name());
      }
    }
    called_.clear();
  }

 private:
  std::vector<T*> members_;
  std::vector<Handle<T>> called_;
};

}  // namespace engine
