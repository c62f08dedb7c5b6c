/*
 * Sets up a world in which entities get their shipped views, pools and sound, and offers short
 * ways to make an entity and look at the result. Ask leaves the entity for the caller to complete
 * before the next step; Show completes it with a type or a prefab and steps at once. Highlights
 * stands in for the backlight, and Heard tells of clips by comparing the listener's count with the
 * one it kept.
 */
#pragma once

#include <map>
#include <string>
#include <vector>

#include "core/uid_generator.h"
#include "engine/audio/audio_listener.h"
#include "engine/content/scenes.h"
#include "engine/device/device.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/link_component.h"
#include "inject/scene_objects.h"
#include "install_audio.h"
#include "presentation/audio/registration.h"
#include "presentation/effects/registration.h"
#include "presentation/linkable.h"
#include "presentation/linking/registration.h"
#include "presentation/module.h"
#include "rules_test.h"
#include "world/backlight_service.h"

// The views of the world with the shipped templates, their pools and sound; no other rules.
class ViewsTest : public RulesTest {
 protected:
  using EBacklightColor = Game::Services::EBacklightColor;

  // Keeps the latest colour of a renderer, so its size is the number lit now. Removing one that
  // was never lit does nothing.
  struct Highlights final : Game::Services::IBacklightService {
    void Backlight(engine::Renderer& renderer, EBacklightColor color) override { colors[&renderer] = color; }
    void RemoveBacklight(engine::Renderer& renderer) override { colors.erase(&renderer); }

    std::map<const engine::Renderer*, EBacklightColor> colors;
  };

  ViewsTest() {
    using namespace Modules::Presentation;
    Use(Linking::RegisterSystems, Linking::BindSpawning, BindPools, Effects::BindFxHelper,
        Audio::BindSoundFxHelper, InstallAudio);
    Fake<Game::Services::IBacklightService>(highlights_);
    // The tests make their own entities, so no player is to be among them.
    makesPlayer = false;
  }

  static engine::Device& device() { return engine::Device::Current(); }
  GameContext& game() { return contexts().game(); }

  // It gets its view in the next frame.
  GameEntity& Ask(const types::Vector3& position = {}) {
    GameEntity& entity = *game().CreateEntity();
    entity.AddUid(UidGenerator::Next());
    entity.AddPosition(position);
    entity.isInstantiate(true);
    return entity;
  }
  GameEntity& Show(Db::EObjectType type, const types::Vector3& position = {}) {
    GameEntity& entity = Ask(position);
    entity.AddObjectType(type);
    Step();
    return entity;
  }
  GameEntity& Show(const std::string& prefab, const types::Vector3& position = {}) {
    GameEntity& entity = Ask(position);
    entity.AddPrefab(prefab);
    Step();
    return entity;
  }
  // Needs an entity that has its link and a view that still exists, for the transform of a
  // destroyed view is null.
  static engine::SceneObject& ViewOf(const GameEntity& entity) { return *entity.link().View->Transform(); }

  // The names of the clips that were played since the last call.
  std::vector<std::string> Heard() {
    const auto& listener = engine::AudioListener::Current();
    const auto played = listener.LastPlayed();
    std::vector<std::string> names;
    // The new clips are the last ones in the list. With 5 held, 12 played and 10 heard before, it
    // begins at 5 - 2 = 3 and names two. The list must still hold all clips since the last call.
    for (std::size_t i = played.size() - (listener.PlayedCount() - heard_); i < played.size(); ++i)
      names.push_back(played[i].clip->name());
    heard_ = listener.PlayedCount();
    return names;
  }

  Highlights highlights_;

 private:
  // It starts at 0, so the first call tells of everything the listener has counted.
  std::size_t heard_ = 0;
};
