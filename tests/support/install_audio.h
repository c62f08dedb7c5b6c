/*
 * Gives an audio installer on a new scene object its sources and a single track, then lets it bind
 * into the container. A current Device must exist, as the content is loaded through it.
 */
#pragma once

#include "engine/content/resources.h"
#include "engine/device/device.h"
#include "engine/objects/scene_object.h"
#include "presentation/audio/audio_installer.h"

// Binds the real music and sound, as the game's scene does.
inline void InstallAudio(inject::Container& container) {
  engine::Resources& resources = engine::Device::Current().resources();
  auto& installer = engine::SceneObject::Create()->Add<MvUtils::MvAudio::AudioInstaller>();
  installer.audioSources = resources.Load<engine::Template>("AudioSources");
  installer.Tracks = {resources.Load<engine::AudioClip>("Low Tide")};
  installer.InstallBindings(container);
}
