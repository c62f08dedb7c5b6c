#pragma once

#include "inject/container.h"
#include "presentation/cameras/ray_cast_provider.h"
#include "presentation/cameras/scene_cameras.h"

// The game's own ray casts, and the holder of the camera that some of them start from, which is empty.
inline void BindRayCasts(inject::Container& container) {
  container.BindSelfAndInterfaces<Game::Models::Camera::Impl::PlayerCameraHolder>().Single();
  container.BindInterfaces<Game::Utils::Raycast::Impl::RayCastProvider>().Single();
}
