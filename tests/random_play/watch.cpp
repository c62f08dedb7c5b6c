#include "watch.h"

#include <fmt/format.h>

#include "actions/generated/input_context.h"
#include "core/contexts.h"
#include "core/db/items/objects.h"
#include "core/find_entities.h"
#include "core/generated/object_type_component.h"
#include "core/signals/construction.h"
#include "core/signals/container.h"
#include "core/signals/crafting.h"
#include "core/signals/game.h"
#include "crafting/generated/craft_slot_context.h"
#include "game_model/generated/count_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/index_component.h"
#include "inject/signal_bus.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/container_item_context.h"
#include "inventory/generated/in_container_component.h"
#include "monetization/ad_signal.h"
#include "monetization/purchase_signals.h"
#include "persistence/damage.h"
#include "persistence/general_state_dao.h"
#include "persistence/general_state_pool.h"
#include "types/class_name.h"
#include "windows/controller.h"

namespace random_play {
namespace {

using Game::Models::Persistence::IGeneralStateDao;
using SimpleUi::IUiController;

// A request that a touch has made is served in the next frame; this is some frames, even of the long ones.
constexpr double Moment = 1;
// The longest that the game makes anybody wait is 20 s, for an ad.
constexpr double LongestWait = 30;
// By then, chance has found the way out of any window.
constexpr double LongestStay = 600;

std::vector<const IUiController*> ShownControllers(const Layer& layer) {
  std::vector<const IUiController*> shown;
  for (const IUiController* controller : layer->ResolveAll<IUiController>()) {
    if (controller->IsActive()) shown.push_back(controller);
  }
  return shown;
}

// In his own containers, in chests and locks, and what stations have made of it.
std::map<Db::EObjectType, int> BelongingsOfThePlayer() {
  const Contexts& all = Contexts::sharedInstance();
  std::map<Db::EObjectType, int> counts;
  for (const ContainerItemEntity* stack : all.containerItem().entities()) {
    if (!stack->hasInContainer() || !stack->hasCount()) continue;
    const ContainerEntity* container = GetEntityWithUid(all.container(), stack->inContainer().Uid);
    if (stack->isDoorLockSlot() || (container && !container->isDropContainer()))
      counts[stack->objectType().Value] += stack->count().Value;
  }
  for (const CraftSlotEntity* slot : all.craftSlot().entities()) {
    if (slot->hasObjectType() && GetEntityWithUid(all.game(), slot->inContainer().Uid))
      counts[slot->objectType().Value] += slot->count().Value;
  }
  counts.erase(Db::EObjectType::Coin);  // it becomes balance
  return counts;
}

bool IsSame(const std::weak_ptr<inject::Container>& one, const std::weak_ptr<inject::Container>& other) {
  return one.lock() == other.lock();
}

}  // namespace

Watch::Watch(Stage& stage)
    : stage_(stage), listening_(types::Log::Listen([this](const types::LogEntry& entry) { Hear(entry); })) {}

void Watch::Hear(const types::LogEntry& entry) {
  logHash_ = logHash_ * 31 + std::hash<std::string>{}(entry.message);
  if (entry.kind == types::LogKind::Log) return;
  // Two fingers may press "Play" at once.
  if (entry.message.starts_with("[SceneLoadingManager] Ignored a request")) return;
  Require(false, fmt::format("The log says: {} ({})", entry.message, entry.context));
}

void Watch::Look(const Hands& hands) {
  if (stage_.project && !IsSame(project_, stage_.project.container)) MeetProject();
  if (stage_.game && !IsSame(game_, stage_.game.container)) MeetGame();
  if (stage_.menu && !IsSame(std::exchange(menu_, stage_.menu.container), stage_.menu.container))
    stage_.Count("menu visits");
  Require(hands.IdleSeconds() < LongestWait, "There is nothing to touch");
  if (stage_.IsLoading()) {
    isSaving_ = false;
    std::erase_if(amissSince_, [](const auto& amiss) { return amiss.first != "The loading does not end"; });
  }
  RequireWithin(LongestWait, !stage_.IsLoading(), "The loading does not end");
  if (stage_.IsLoading()) return;

  CheckWindows();
  if (!stage_.game) return;
  CheckGame();
  CheckCells();
  CheckBelongings();
  CheckSave();
}

void Watch::MeetProject() {
  using Libs::AdWrapper::EAdState;
  using Purchase::Services::EPurchaseState;
  project_ = stage_.project.container;
  inject::SignalBus& signals = stage_.project->signals();
  signals.Subscribe<Libs::AdWrapper::SignalAd>([this](const Libs::AdWrapper::SignalAd& ad) {
    if (ad.State == EAdState::Open) stage_.Count("ads shown");
    if (ad.State == EAdState::Fail || ad.State == EAdState::FailToPlay) stage_.Count("ads failed");
  });
  signals.Subscribe<Purchase::Services::SignalInAppPurchase>(
      [this](const Purchase::Services::SignalInAppPurchase& purchase) {
        if (purchase.State == EPurchaseState::Complete) stage_.Count("purchases");
        if (purchase.State == EPurchaseState::Fail) stage_.Count("purchases failed");
      });
}

void Watch::MeetGame() {
  using namespace Game::Signals;
  game_ = stage_.game.container;
  isPaused_ = false;
  belongings_.clear();
  missing_.clear();
  hudControllers_.clear();

  const bool isSandbox = stage_.IsSandbox();
  stage_.Count(isSandbox ? "games in the sandbox" : "regular games");
  if (std::exchange(wasSandbox_, isSandbox) == !isSandbox) stage_.Count("mode changes");
  if (Contexts::sharedInstance().game().isGameLoaded()) stage_.Count("saves loaded");

  inject::SignalBus& signals = stage_.game->signals();
  signals.Subscribe<SignalPause>([this](const SignalPause& pause) { isPaused_ = pause.IsPaused; });
  signals.Subscribe<Container::SignalRemoveItemFromContainer>(
      [this](const Container::SignalRemoveItemFromContainer& removal) {
        if (removal.Source) missing_[removal.ObjectType] -= removal.RemovedCount;
      });
  signals.Subscribe<SignalPlayerDead>([this] { stage_.Count("deaths"); });
  signals.Subscribe<SignalTakeCraftedItem>([this] { stage_.Count("crafts"); });
  signals.Subscribe<SignalPlaceObject>([this] { stage_.Count("buildings placed"); });
  signals.Subscribe<SignalDealDamageEnemy>(
      [this](const SignalDealDamageEnemy& hit) { stage_.Count(hit.EnemyKilled ? "kills" : "hits"); });
}

// "Without a window": the first window of the scene or of the project has been closed, or no way leads back
// to it.
void Watch::CheckWindows() {
  const Layer& scene = stage_.game ? stage_.game : stage_.menu;
  for (const auto& [layer, first] : {std::pair{&scene, stage_.game ? "Gameplay" : "Menu"},
                                     std::pair{&std::as_const(stage_.project), "Empty"}}) {
    Require(!layer->windows.empty() && layer->windows.front() == first, "The first window has been closed");
  }
  RequireWithin(LongestStay, scene.windows.size() == 1 && stage_.project.windows.size() == 1,
                "No way leads out of a window");
}

void Watch::CheckGame() {
  const Layer& game = stage_.game;
  const GameContext& world = Contexts::sharedInstance().game();

  // "Left paused": no window that pauses the game is shown any more.
  const bool showsPause = game.screen == "InGameMenu" || game.screen == "InGameSettings";
  RequireWithin(Moment, !isPaused_ || showsPause || stage_.project.Has("Load"), "The game is left paused");
  RequireWithin(Moment, isPaused_ || !showsPause, "The game runs behind its menu");
  RequireWithin(Moment, world.isWindowOpened() == (game.windows.size() > 1),
                "Enemies do not know whether a window is open");
  if (!isPaused_) {
    RequireWithin(Moment, world.isPlayerDead() == game.Has("GameEnded"),
                  "The screen of the dead and the player's death do not go together");
    // What lies under the screen of the dead waits for the revival, and a window that is left may lie under
    // another one until that is closed.
    const bool isPlacing = Contexts::sharedInstance().input().hasPlacementMode();
    RequireWithin(
        Moment,
        (isPlacing ? game.Has("Placement") : game.screen != "Placement") || game.HasOnTop("GameEnded"),
        "Placing and its window do not go together");
    RequireWithin(LongestWait, !world.isPlayerDead(), "The player stays dead");
  }

  if (!stage_.ShowsHudAlone() || (!hudControllers_.empty() && stage_.device->clock().frameCount() % 8))
    return;
  const auto shown = ShownControllers(game);
  if (hudControllers_.empty()) hudControllers_ = shown;
  for (const IUiController* controller : shown) {
    if (!std::ranges::count(hudControllers_, controller))
      Require(false, types::ClassName(typeid(*controller)) + " is left over the HUD");
  }
  Require(shown.size() == hudControllers_.size(), "A part of the HUD has not come back");
}

void Watch::CheckCells() {
  std::vector<std::int64_t> cells;
  for (const ContainerItemEntity* stack : Contexts::sharedInstance().containerItem().entities()) {
    if (stack->hasInContainer() && stack->hasIndex())
      cells.push_back((std::int64_t{static_cast<int>(stack->inContainer().Uid)} << 32) +
                      stack->index().Value);
  }
  std::sort(cells.begin(), cells.end());
  if (const auto shared = std::adjacent_find(cells.begin(), cells.end()); shared != cells.end())
    Require(false,
            fmt::format("Two stacks share cell {} of container {}", *shared & 0xffffffff, *shared >> 32));
}

// What he uses, drops or wears out is told with the reason; all else must still be there. A pause can come
// between the end of a station and the arrival of what it was making.
void Watch::CheckBelongings() {
  if (isPaused_) return;
  const auto before = std::exchange(belongings_, BelongingsOfThePlayer());
  for (const auto& [kind, count] : before)
    missing_[kind] = std::max(missing_[kind] + count - belongings_[kind], 0);
  const auto lost = std::ranges::find_if(missing_, [](const auto& kind) { return kind.second > 0; });
  RequireWithin(Moment, lost == missing_.end(), "Something that the player owned is gone");
}

// Each save is read as soon as it is written. Of those that a start finds, the log would tell.
void Watch::CheckSave() {
  auto& dao = stage_.game->Resolve<IGeneralStateDao>();
  if (!std::exchange(isSaving_, dao.SaveInProgress()) || isSaving_) return;
  const auto state = dao.Load();
  Require(state != nullptr, "A save has left no file");
  if (!state) return;
  RequireUndamaged(*state, stage_.project->Resolve<Db::Objects::IObjectsSettingBase>());
  stage_.game->Resolve<Ecs::Access::IGeneralStateMemoryPool>().Despawn(state);
  ++stage_.tally["saves read"];
}

void Watch::Require(bool holds, std::string_view otherwise) {
  if (!holds && fault_.empty()) fault_ = otherwise;
}

void Watch::RequireWithin(double seconds, bool holds, std::string_view otherwise) {
  if (holds)
    amissSince_.erase(otherwise);
  else
    Require(stage_.seconds - amissSince_.try_emplace(otherwise, stage_.seconds).first->second < seconds,
            otherwise);
}

}  // namespace random_play
