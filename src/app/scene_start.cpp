/*
 * Brings the device to the scene that is asked for and tells when it can be played. Load sorts the
 * name: "Menu", "Game" and the locations go by way of the first scene, with substitutes put in
 * place before loading starts where the usual way would lead elsewhere, and other scenes are
 * loaded directly. From then on Watch follows the loading frame by frame, and IsCovered tells
 * whether something still hides the scene.
 */
#include "app/scene_start.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>

#include "composition/game_classes.h"
#include "composition/scene_flow.h"
#include "core/binding/resource_substitute.h"
#include "core/utils/storage/player_prefs_managers.h"
#include "engine/content/resources.h"
#include "engine/content/scenes.h"
#include "engine/device/device.h"
#include "inject/context.h"
#include "scenarios/doubles/saves.h"
#include "windows/window.h"

namespace {

using DiUtil::Test::Extensions::ResourceSubstitute;

// Differs from its base in one step: where the splash screen asks for the game, the menu is
// loaded.
class MenuFirstSceneLoadingManager final : public Extends<SceneLoadingManager> {
 public:
  INJECT(MenuFirstSceneLoadingManager(inject::SignalBus& signalBus, IGameSceneNameProvider& location,
                                      GameEntry& gameEntry))
      : Extends(signalBus, location, gameEntry) {}

  void LoadGameFromSplash() override { LoadMenuFromSplash(); }
};

// Answers with the scene it was given, whatever the game's own provider would name.
class ChosenLocation final : public Implements<IGameSceneNameProvider> {
 public:
  explicit ChosenLocation(std::string scene) : scene_(std::move(scene)) {}
  std::string SceneName() const override { return scene_; }

 private:
  std::string scene_;
};

// Goes by what the scene contains, not by a list of names: it is a location if a DecoratorContext
// under one of its roots, active or not, has the contextName "GameContext".
bool IsLocation(engine::Resources& resources, const std::string& name) {
  bool decoratesGame = false;
  resources.InspectScene(name, [&](const engine::Scene& scene) {
    std::vector<inject::DecoratorContext*> decorators;
    for (const engine::SceneObject* root : scene.roots())
      root->CollectInChildren(engine::Inactive::Included, decorators);
    decoratesGame = std::ranges::count(decorators, "GameContext", &inject::DecoratorContext::contextName) > 0;
  });
  return decoratesGame;
}

void PlayIn(const std::string& location) {
  // The game's own location needs no substitutes, so it is played with the saves and prefs of
  // ordinary play.
  if (location == GameSceneNameProvider().SceneName()) return;
  ResourceSubstitute::ReplaceSubstitute<IGameSceneNameProvider>(std::make_shared<ChosenLocation>(location));
  // A saved game holds its location's doors, loot and resources, and would bring them to the other one.
  ResourceSubstitute::ReplaceSubstitute<Game::Models::Persistence::IGeneralStateDao>(
      std::make_shared<Tests::Helpers::Mock::InMemoryGeneralStateDao>());
  // Nor may a game that is not kept use up the player's rewards.
  ResourceSubstitute::ReplaceSubstitute<MvUtils::PlayerPrefs::IPlayerPrefsManager>(
      std::make_shared<MvUtils::PlayerPrefs::Impl::InMemoryPlayerPrefsManager>());
}

std::shared_ptr<engine::SceneChange> Load(engine::Device& device, const std::string& scene) {
  engine::Resources& resources = device.resources();
  // Comes before the substitutes, so that an unknown name replaces nothing.
  if (resources.FindScene(scene).empty()) {
    throw types::ArgumentError(
        fmt::format("There is no scene {}; there are {}", scene, fmt::join(resources.SceneNames(), ", ")));
  }
  // The branches that do not return go on to LoadFirstScene below. "Game", unless it is itself
  // found to be a location, gets there without a substitute.
  if (scene == "Menu")
    ResourceSubstitute::ReplaceSubstitute<ISceneLoadingManager, MenuFirstSceneLoadingManager>();
  else if (IsLocation(resources, scene))
    PlayIn(scene);
  else if (scene != "Game")
    return device.scenes().Load(scene, engine::LoadMode::Single);
  return LoadFirstScene(device);
}

}  // namespace

SceneStart::SceneStart(engine::Device& device, const std::optional<std::string>& scene)
    : device_(device), loading_(scene ? Load(device, *scene) : LoadFirstScene(device)) {}

// The order of the two assignments matters. If loading is done after frame 10 and no scene is
// held, objectsMayStart_ becomes true; the objects start in frame 11, and only the call after that
// can set hasBegun_. The other way round it would be set a frame too early. Once set, it stays.
void SceneStart::Watch() {
  if (hasBegun_) return;
  hasBegun_ = objectsMayStart_ && !IsCovered();
  objectsMayStart_ = loading_->IsDone() && !loading_->HasFailed() &&
                     std::ranges::none_of(device_.scenes().loaded(), &engine::Scene::IsStartHeld);
}

bool SceneStart::HasFailed() const {
  // Without the project's services nobody would ever lead on from the splash screen.
  return loading_->HasFailed() ||
         (!hasBegun_ && loading_->IsDone() && IsCovered() && !inject::ProjectContext::Find());
}

// A project or a window state that cannot be found counts as no loading window, so scenes without
// them can begin too.
bool SceneStart::IsCovered() const {
  if (device_.scenes().Find("Splash")) return true;
  const inject::ProjectContext* const project = inject::ProjectContext::Find();
  const auto* windows = project ? project->container()->TryResolve<SimpleUi::IWindowState>() : nullptr;
  return windows && windows->CurrentWindowName() == "Loading";
}
