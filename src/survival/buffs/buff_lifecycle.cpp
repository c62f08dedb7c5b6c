// Makes buffs, starts them, counts them down and ends them.

#include <utility>

#include "core/binding/system_registry.h"
#include "core/find_entities.h"
#include "core/generated/scheduler_context.h"
#include "core/loop/time_provider.h"
#include "core/systems/countdown_system.h"
#include "core/systems/destroyed_system.h"
#include "core/systems/request_system.h"
#include "core/uid_generator.h"
#include "ecs/entity_lists.h"
#include "game_model/generated/countdown_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/model_view_component.h"
#include "game_model/generated/owner_component.h"
#include "game_model/generated/uid_component.h"
#include "survival/buff_model.h"
#include "survival/buff_requests.h"
#include "survival/buffs/apply_or_remove_buff_service.h"
#include "survival/buffs/persistent_buffs.h"
#include "survival/buffs/registration.h"
#include "survival/generated/apply_buff_component.h"
#include "survival/generated/attribute_entity.h"
#include "survival/generated/buff_action_context.h"
#include "survival/generated/buff_action_matcher.h"
#include "survival/generated/buff_context.h"
#include "survival/generated/buff_matcher.h"
#include "survival/generated/buff_model_component.h"
#include "survival/generated/remove_buff_component.h"
#include "ui/buffs_view_controller.h"

namespace Survival {
namespace {

using namespace Ecs::BuffAction::BuffActionExtensions;
using Game::Models::Buffs::BuffModel;
using Game::Ui::Buffs::IBuffsViewController;

class ApplyOrRemoveBuffService final : public Implements<Ecs::Buff::Services::IApplyOrRemoveBuffService> {
 public:
  // The group leaves out destroyed buffs, so one that was ended earlier in the frame no longer
  // stands in the way of a new buff of its name.
  INJECT(ApplyOrRemoveBuffService(BuffContext& buffs, BuffActionContext& requests))
      : live_(buffs.GetGroup(BuffMatcher::BuffModel().NoneOf(BuffMatcher::Destroyed()))),
        requests_(requests) {}

  void TryApplyBuff(const AttributeEntity& entity, std::string_view buffName,
                    const CreateBuff& createBuff) override {
    // The callback runs only when its model is needed. That matters because making a model can
    // have effects of its own: the stamina factory, for one, creates a system that collects
    // requests from then on.
    if (!Find(buffName)) ApplyBuff(requests_, entity.uid().Value, createBuff());
  }
  void TryRemoveBuff(std::string_view buffName) override {
    if (const BuffEntity* buff = Find(buffName)) RemoveBuff(requests_, buff->uid().Value);
  }

 private:
  // Compares names only, so the match may belong to any character. Null when no live buff has the
  // name.
  const BuffEntity* Find(std::string_view name) const {
    for (const BuffEntity* buff : live_) {
      if (buff->buffModel().Value->Name == name) return buff;
    }
    return nullptr;
  }

  const ecs::Group<BuffEntity>& live_;
  BuffActionContext& requests_;
};

// Turns a request into a buff entity but does not start it: the model's ApplyAction is left to
// BuffAppliedSystem, which picks the entity up by its model.
class ApplyBuffSystem final : public ARequestSystem<BuffActionEntity> {
 public:
  INJECT(ApplyBuffSystem(BuffActionContext& requests, BuffContext& buffs, GameContext& game))
      : ARequestSystem(requests, BuffActionMatcher::ApplyBuff()), buffs_(buffs), game_(game) {}

 private:
  void CarryOut(BuffActionEntity& request) override {
    std::shared_ptr<BuffModel> model = request.applyBuff().Model;
    const Uid owner = request.applyBuff().SubjectUid;
    const GameEntity* const subject = GetEntityWithUid(game_, owner);
    // A character that is already destroyed can still be found by its Uid, so the flag is checked
    // as well.
    if (!subject || subject->isDestroyed()) return;

    BuffEntity* const buff = buffs_.CreateEntity();
    // Each buff gets a new Uid, even when several share a model or a name. Requests to remove it,
    // its scheduler entity and its actions all go by this Uid.
    buff->AddUid(UidGenerator::Next());
    // Must come before the next line, which moves the model away; after it, the pointer here would
    // be null.
    buff->AddCountdown(model->DurationS);
    buff->AddBuffModel(std::move(model));
    buff->AddOwner(owner);
  }

  BuffContext& buffs_;
  GameContext& game_;
};

// Asks for the buffs that stand on a character's model.
class PersistenceBuffInitializeSystem final : public AAddedSystem<GameEntity> {
 public:
  INJECT(PersistenceBuffInitializeSystem(GameContext& game, AttributeContext& attributes,
                                         BuffActionContext& requests))
      : AAddedSystem(game, GameMatcher::ModelView()), attributes_(attributes), requests_(requests) {}

 private:
  void OnAdded(GameEntity& character) override {
    const auto& view = character.modelView().Value;
    if (!view) return;
    for (const auto& buff : view->PersistentBuffs()) {
      // Init comes first, so that the buff has had the attributes before its model is handed over.
      buff->Init(attributes_);
      ApplyBuff(requests_, character.uid().Value, buff->BuffModel());
    }
  }

  AttributeContext& attributes_;
  BuffActionContext& requests_;
};

class RemoveBuffSystem final : public ARequestSystem<BuffActionEntity> {
 public:
  INJECT(RemoveBuffSystem(BuffActionContext& requests, BuffContext& buffs))
      : ARequestSystem(requests, BuffActionMatcher::RemoveBuff()), buffs_(buffs) {}

 private:
  void CarryOut(BuffActionEntity& request) override {
    BuffEntity* const buff = GetEntityWithUid(buffs_, request.removeBuff().BuffUid);
    // The buff may have gone since the request was made, for instance when two requests name the
    // same one. Persistence is checked here, at the one place where requests end buffs, so it also
    // holds against a countdown that has run out. Only the flag is set; BuffRemovedSystem does the
    // rest.
    if (buff && buff->hasBuffModel() && !buff->buffModel().Value->IsPersistent) buff->isDestroyed(true);
  }

  BuffContext& buffs_;
};

// Asked at the start and again at the end of a buff. It is false while there is no player.
bool IsShownOnHud(const BuffEntity& buff, const GameContext& game) {
  const GameEntity* const player = game.playerEntity();
  return player && buff.owner().Uid == player->uid().Value && buff.buffModel().Value->Sprite;
}

class BuffAppliedSystem final : public AAddedSystem<BuffEntity> {
 public:
  INJECT(BuffAppliedSystem(BuffContext& buffs, GameContext& game, IBuffsViewController& icons))
      : AAddedSystem(buffs, BuffMatcher::BuffModel()), game_(game), icons_(icons) {}

 private:
  void OnAdded(BuffEntity& buff) override {
    const BuffModel& model = *buff.buffModel().Value;
    // The action gets the buff's Uid, not its owner's; an action that needs the character has to
    // bring that along itself.
    if (model.ApplyAction) model.ApplyAction(buff.uid().Value);
    if (IsShownOnHud(buff, game_)) icons_.AddBuff(buff);
  }

  GameContext& game_;
  IBuffsViewController& icons_;
};

// The base class counts, and the three overrides tell it where the time is kept and what to do
// when it is up. An endless buff needs no case of its own here: the largest float less a frame's
// time rounds back to the largest float.
class BuffCountdownSystem final : public ACountdownSystem<BuffEntity> {
 public:
  INJECT(BuffCountdownSystem(BuffContext& buffs, BuffActionContext& requests,
                             const MvUtils::TimeProvider::ITimeProvider& time))
      : ACountdownSystem(buffs, BuffMatcher::Countdown(), time), requests_(requests) {}

 private:
  float SecondsLeft(const BuffEntity& buff) const override { return buff.countdown().CurrentTimeS; }
  void Replace(BuffEntity& buff, float seconds) override { buff.ReplaceCountdown(seconds); }
  void Remove(BuffEntity& buff) override {
    // Without its countdown the buff leaves this system's matcher, so it asks for its end just
    // once. A persistent buff whose time is up has its request refused and lives on without a
    // countdown.
    buff.RemoveCountdown();
    RemoveBuff(requests_, buff.uid().Value);
  }

  BuffActionContext& requests_;
};

// The buff stays in the indices until the frame's cleanup.
class BuffRemovedSystem final : public ADestroyedSystem<BuffEntity> {
 public:
  INJECT(BuffRemovedSystem(BuffContext& buffs, SchedulerContext& scheduler, GameContext& game,
                           IBuffsViewController& icons))
      : ADestroyedSystem(buffs), scheduler_(scheduler), game_(game), icons_(icons) {}

 private:
  void OnDestroyed(BuffEntity& buff) override {
    const Uid uid = buff.uid().Value;
    // This is what stops the ticks of an interval buff, whose scheduler action was made under the
    // buff's Uid. Other buffs may have no such entity, hence the check.
    if (SchedulerEntity* timer = GetEntityWithUid(scheduler_, uid)) timer->isDestroyed(true);
    const BuffModel& model = *buff.buffModel().Value;
    // Comes even if ApplyAction never ran, so a RemoveAction must not count on anything the start
    // would have set up.
    if (model.RemoveAction) model.RemoveAction(uid);
    if (IsShownOnHud(buff, game_)) icons_.RemoveBuff(buff);
  }

  SchedulerContext& scheduler_;
  GameContext& game_;
  IBuffsViewController& icons_;
};

}  // namespace
}  // namespace Survival

void Modules::Survival::Buffs::BindService(inject::Container& container) {
  using namespace ::Survival;
  // One shared instance, handed out under the interface it implements.
  container.BindInterfaces<ApplyOrRemoveBuffService>().Single();
}

void Modules::Survival::Buffs::RegisterLifecycle(SystemRegistry& registry) {
  using namespace ::Survival;
  // The order matters: ApplyBuffSystem stands before BuffAppliedSystem so that a buff can start in
  // the frame of its making, and RemoveBuffSystem stands between them so that one ended in that
  // same frame does not start at all.
  registry.Add<ApplyBuffSystem, PersistenceBuffInitializeSystem, RemoveBuffSystem, BuffAppliedSystem,
               BuffCountdownSystem, BuffRemovedSystem>();
}
