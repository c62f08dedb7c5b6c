// Loads the game when its scene begins, and saves it while it runs.

#include <fmt/format.h>

#include <algorithm>
#include <iterator>
#include <vector>

#include "actions/generated/action_context.h"
#include "actions/generated/action_matcher.h"
#include "core/binding/system_registry.h"
#include "core/db/items/objects.h"
#include "core/find_entities.h"
#include "core/loop/time_provider.h"
#include "core/signals/game.h"
#include "core/systems/request_system.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/uid_component.h"
#include "inject/signal_bus.h"
#include "inventory/container_entities.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/container_item_context.h"
#include "inventory/generated/in_container_component.h"
#include "persistence/access/access.h"
#include "persistence/damage.h"
#include "persistence/general_state_dao.h"
#include "persistence/general_state_pool.h"
#include "persistence/module.h"
#include "persistence/versions/patches.h"
#include "types/log.h"
#include "world/generated/match_context.h"
#include "world/generated/persistence_timer_component.h"

namespace Ecs::Access {
namespace {

using ::Game::Models::Persistence::IGeneralStateDao;
using ::Game::Models::Persistence::Patches::PersistencePatcher;

// Can take back the entities that are made after it, as long as no older one goes.
class EntityMark {
 public:
  // Must be made before the load creates its first entity, since it notes only how many each
  // context holds.
  explicit EntityMark(Contexts& contexts) {
    for (ecs::AnyContext* context : contexts.allContexts()) counts_.emplace_back(context, context->count());
  }

  void DestroyNewer() const {
    for (const auto& [context, count] : counts_) {
      // A copy, because destroying entities changes the context's own list during the loop.
      const auto entities = ecs::Copy(context->entities());
      // Goes from the end back to the mark, relying on new entities standing at the end. With a
      // count of 3 and 5 entities now, those at 4 and 3 go and 0 to 2 stay; with 3 or fewer,
      // nothing goes.
      for (std::size_t at = entities->size(); at > count; --at) (*entities)[at - 1]->Destroy();
    }
  }

 private:
  std::vector<std::pair<ecs::AnyContext*, std::size_t>> counts_;
};

// Takes the newest save that is whole. Without one, the systems after it make a new game.
class LoadGameSystem final : public Implements<ecs::IInitializeSystem> {
 public:
  INJECT(LoadGameSystem(IGeneralStateDao& dao, IAccess<GeneralState>& access, IGeneralStateMemoryPool& pool,
                        const ::Db::Objects::IObjectsSettingBase& objects, GameContext& game,
                        ContainerContext& containers, ContainerItemContext& items))
      : dao_(dao),
        access_(access),
        pool_(pool),
        objects_(objects),
        game_(game),
        containers_(containers),
        items_(items) {}

  // Each failed round sets aside the save it tried, so the next round gets the one before it. The
  // game is marked as loaded only after a round that succeeds; when no save is left, the mark is
  // not set.
  void Initialize() override {
    while (dao_.Exists()) {
      if (TryLoad()) return game_.isGameLoaded(true);
      dao_.SetAsideDamaged();
    }
  }

 private:
  bool TryLoad() {
    // Stands outside the try so that the catch can reach it.
    const EntityMark beforeLoad(Contexts::sharedInstance());
    try {
      const std::shared_ptr<GeneralState> state = dao_.Load();
      // No state counts as a failed try too, so the caller sets that save aside as well.
      if (!state) return false;
      // Checked before ReadState, so a snapshot that is refused here has not yet touched any
      // context.
      RequireUndamaged(*state, objects_);
      access_.ReadState(*state);
      // Has to follow ReadState, which brings in the stacks and the containers that they are
      // matched against. An error here still undoes the whole load.
      MoveOrphansToInbox();
      pool_.Despawn(state);
      return true;
    } catch (const std::exception& error) {
      types::Log::Error(
          fmt::format("[LoadGameSystem] A saved game is damaged and set aside: {}", error.what()));
      // ReadState may have stopped halfway. Its entities must go, or they would mix with those of
      // the next save or of a new game.
      beforeLoad.DestroyNewer();
      return false;
    }
  }

  // What lay in chests, which are not saved. The slots of a door's lock lie in the door itself.
  bool IsOrphan(const ContainerItemEntity& stack) const {
    // A stack that is in no container is not an orphan. For the others, one match among the
    // containers or the game entities is enough to leave them in place.
    return stack.hasInContainer() && !GetEntityWithUid(containers_, stack.inContainer().Uid) &&
           !GetEntityWithUid(game_, stack.inContainer().Uid);
  }

  void MoveOrphansToInbox() {
    // Gathered in full before anything moves, so that moving cannot disturb the walk over the
    // items.
    std::vector<ContainerItemEntity*> orphans;
    std::ranges::copy_if(items_.entities(), std::back_inserter(orphans),
                         [this](const ContainerItemEntity* stack) { return IsOrphan(*stack); });
    MoveToInbox(containers_, items_, orphans);
  }

  IGeneralStateDao& dao_;
  IAccess<GeneralState>& access_;
  IGeneralStateMemoryPool& pool_;
  const ::Db::Objects::IObjectsSettingBase& objects_;
  GameContext& game_;
  ContainerContext& containers_;
  ContainerItemContext& items_;
};

class PersistencePatchSystem final : public Implements<ecs::IInitializeSystem> {
 public:
  INJECT(PersistencePatchSystem(PersistencePatcher& patcher)) : patcher_(patcher) {}

  void Initialize() override { patcher_.ApplyAllPatches(); }

 private:
  PersistencePatcher& patcher_;
};

// A request that comes while a save is under way is dropped. The signal tells that one has begun.
class SaveGameSystem final : public ARequestSystem<ActionEntity> {
 public:
  INJECT(SaveGameSystem(ActionContext& actions, IGeneralStateDao& dao, IAccess<GeneralState>& access,
                        IGeneralStateMemoryPool& pool, const ::Db::Objects::IObjectsSettingBase& objects,
                        inject::SignalBus& signalBus))
      : ARequestSystem(actions, ActionMatcher::SaveGame()),
        dao_(dao),
        access_(access),
        pool_(pool),
        objects_(objects),
        signalBus_(signalBus) {}

 private:
  void CarryOut(ActionEntity& /*request*/) override {
    // Asked before Spawn, so a dropped request takes no snapshot from the pool.
    if (dao_.SaveInProgress()) return;
    std::shared_ptr<GeneralState> state = pool_.Spawn();
    try {
      access_.WriteState(*state);
      // What no load would take must not replace what one would.
      RequireUndamaged(*state, objects_);
    } catch (const std::exception& error) {
      types::Log::Error(fmt::format("[SaveGameSystem] The game is not saved: {}", error.what()));
      // Save, which takes over the snapshot on the other path, is not reached here, so it is given
      // back by hand.
      return pool_.Despawn(state);
    }
    // From here on the snapshot belongs to the dao, and state is empty after the move.
    dao_.Save(std::move(state));
    signalBus_.Fire(::Game::Signals::SignalGameStored{});
  }

  IGeneralStateDao& dao_;
  IAccess<GeneralState>& access_;
  IGeneralStateMemoryPool& pool_;
  const ::Db::Objects::IObjectsSettingBase& objects_;
  inject::SignalBus& signalBus_;
};

// The autosave.
class MatchPersistenceSystem final : public Implements<ecs::IExecuteSystem> {
 public:
  INJECT(MatchPersistenceSystem(MatchContext& match, ActionContext& actions,
                                const MvUtils::TimeProvider::ITimeProvider& time))
      : match_(match), actions_(actions), time_(time) {}

  void Execute() override {
    // A reference, so the sum is kept in the match context from one frame to the next.
    float& seconds = match_.persistenceTimer().Value;
    seconds += time_.DeltaTime();
    if (seconds < STORE_ENTITIES_FREQUENCY_SEC) return;
    // Starts again from 0 and drops what was over: after 5.02 seconds the next count does not
    // begin at 0.02, so two requests are at least 5 seconds apart.
    seconds = 0;
    // This only asks for a save. If SaveGameSystem drops the request, the timer has restarted all
    // the same, and the next try comes a full period later.
    actions_.CreateEntity()->isSaveGame(true);
  }

 private:
  static constexpr float STORE_ENTITIES_FREQUENCY_SEC = 5;

  MatchContext& match_;
  ActionContext& actions_;
  const MvUtils::TimeProvider::ITimeProvider& time_;
};

}  // namespace
}  // namespace Ecs::Access

void Modules::Persistence::RegisterSystems(SystemRegistry& registry) {
  using namespace Ecs::Access;
  // Loading is listed before patching, because the patches repair a game that is already loaded.
  registry.Add<LoadGameSystem, PersistencePatchSystem, SaveGameSystem, MatchPersistenceSystem>();
}
