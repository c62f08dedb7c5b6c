/*
 * Asks a running game for a view of each object type and prefab that its tables name, then leaves
 * for the menu and checks that neither step caused trouble. A second test checks that graphics
 * settings arrive in the engine.
 */
#include "core/db/items/objects.h"
#include "core/db/world/spawn.h"
#include "core/scenes/scene_loading_manager.h"
#include "core/uid_generator.h"
#include "engine/audio/audio_listener.h"
#include "engine/rendering/lighting.h"
#include "game_model/generated/game_context.h"
#include "journey.h"
#include "presentation/graphics_service.h"
#include "tap.h"
#include "ui/menu/menu_windows.h"

namespace {

using Views = Journey;

TEST_F(Views, AllThatAsksForOneGetsOneAndLetsTheGameEnd) {
  StartGame();
  auto& game = GameScene().Resolve<GameContext>();
  std::vector<GameEntity*> entities;
  // Prepares an entity that waits for its view but does not yet say which; the caller adds the
  // object type or the prefab before the next frame. The size is read after the insertion, so the
  // first stands at x 20, the next at 40, and none stands in another.
  const auto ask = [&]() -> GameEntity& {
    GameEntity& entity = *entities.emplace_back(game.CreateEntity());
    entity.AddUid(UidGenerator::Next());
    entity.AddPosition({20.0f * entities.size(), 100, 0});
    entity.isInstantiate(true);
    entity.isNearbyPlayer(true);
    return entity;
  };
  for (const auto& object : GameScene().Resolve<Db::Objects::IObjectBase>().Objects())
    ask().AddObjectType(object.type);
  const auto& scenery = GameScene().Resolve<Db::Spawn::IObjectSpawnSettingsBase>();
  for (const auto* chances :
       {&scenery.GetEnvironmentChances(), &scenery.GetInterestPointChances(), &scenery.GetOasisesChances()}) {
    for (const auto& chance : *chances) ask().AddPrefab(chance.PrefabName);
  }
  for (const char* name : {"Water", "FurnitureContainer", "Locomotive", "Minion"}) ask().AddPrefab(name);
  // The views are made by the game's systems, so frames have to pass before the links can be
  // checked.
  Play(0.1);
  for (const GameEntity* entity : entities) EXPECT_TRUE(entity->hasLink()) << entity->ToString();

  Project().Resolve<ISceneLoadingManager>().LoadMenuFromGame();
  // With this many views alive, ending the game also tests that each can be taken down; the check
  // of the troubles at the end covers it.
  FinishLoading();
  // This button hides its own window before the click is heard.
  Tap(MenuScene().Resolve<MainMenuView>().buttonSubmenu);
  const auto played = engine::AudioListener::Current().LastPlayed();
  // Has to stop the test here, since back() on an empty list is undefined.
  ASSERT_FALSE(played.empty());
  EXPECT_EQ(played.back().clip->name(), "Click");
  EXPECT_THAT(log_.troubles, testing::IsEmpty());
}

TEST_F(Views, GraphicsSettingsReachTheEngine) {
  StartGame();
  auto& graphics = GameScene().Resolve<Game::Models::Graphics::IGraphicsService>();
  graphics.ShadowEnabled(false);
  graphics.AntiAliasing(Db::InGameSettings::EAntiAliasingType::AntiAliasing4X);
  graphics.ViewDistance(50);
  EXPECT_EQ(engine::QualitySettings::Current().shadows(), engine::Shadows::None);
  EXPECT_EQ(engine::QualitySettings::Current().antiAliasing(), 4);
}

}  // namespace
