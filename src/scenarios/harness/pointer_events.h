#pragma once

#include "engine/canvas/pointer.h"

// Events for the handlers on one very object, or on that of a component; its parents and children get none.
namespace Tests::Playable::Gameplay::Utils::GameObjectExtensions {

inline void ExecutePointerClickHandler(engine::SceneObject& object) {
  engine::Send(object, &engine::PointerClickHandler::OnPointerClick, {});
}

inline void ExecutePointerDownHandler(engine::SceneObject& object) {
  engine::Send(object, &engine::PointerDownHandler::OnPointerDown, {});
}

// Down, then up; no click follows.
inline void ExecutePointerTapHandler(engine::SceneObject& object) {
  ExecutePointerDownHandler(object);
  engine::Send(object, &engine::PointerUpHandler::OnPointerUp, {});
}

inline void ExecutePointerClickHandler(engine::Component& on) { ExecutePointerClickHandler(on.object()); }
inline void ExecutePointerDownHandler(engine::Component& on) { ExecutePointerDownHandler(on.object()); }
inline void ExecutePointerTapHandler(engine::Component& on) { ExecutePointerTapHandler(on.object()); }

}  // namespace Tests::Playable::Gameplay::Utils::GameObjectExtensions
