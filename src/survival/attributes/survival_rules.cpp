// How the player's attributes drift and act on each other. Nearly every effect is a named buff that lives
// while an attribute is beyond a threshold; buffs are not saved, so a loaded game gets them anew from the
// same rules.

#include <functional>
#include <string>
#include <utility>

#include "core/binding/system_registry.h"
#include "core/db/player/player_attributes.h"
#include "core/find_entities.h"
#include "core/scheduler/scheduled_actions.h"
#include "core/systems/component_replaced_system.h"
#include "core/systems/interval_execute_system.h"
#include "core/systems/request_system.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/in_water_component.h"
#include "game_model/generated/uid_component.h"
#include "survival/attributes.h"
#include "survival/attributes/registration.h"
#include "survival/buff_requests.h"
#include "survival/buffs/apply_or_remove_buff_service.h"
#include "survival/buffs/buff_factories.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/attribute_matcher.h"
#include "survival/generated/health_component.h"
#include "survival/generated/hunger_component.h"
#include "survival/generated/oxygen_component.h"
#include "survival/generated/stamina_component.h"
#include "survival/generated/thirst_component.h"

namespace Survival {
namespace {

using namespace Db::Player::Attributes;
using namespace Ecs::Buff::Factories;
using Ecs::Attribute::Components::Health::HealthComponent;
using Ecs::Attribute::Components::Hunger::HungerComponent;
using Ecs::Attribute::Components::Oxygen::OxygenComponent;
using Ecs::Attribute::Components::Stamina::StaminaComponent;
using Ecs::Attribute::Components::Thirst::ThirstComponent;
using Ecs::Buff::Services::IApplyOrRemoveBuffService;

// --- what rules are made of

using Condition = std::function<bool(const AttributeEntity& player, float value)>;

// Zero counts as used up, so this and IsLeft are exact opposites: two rules on one attribute that
// use one each swap over at 0 with no gap and no overlap.
bool IsUsedUp(const AttributeEntity&, float value) { return value <= 0; }
bool IsLeft(const AttributeEntity&, float value) { return value > 0; }

// Both take a share of the attribute's permanent maximum.
Condition AtMost(const Attribute& attribute, float share) {
  // The maximum is read at each check, so the threshold moves with it. With a share of 0.25 and a
  // maximum of 100 it holds at 25 and below; once the maximum is 120, at 30 and below. The
  // attribute is captured by reference and has to outlive the condition.
  return [&attribute, share](const AttributeEntity& player, float value) {
    return value <= attribute.permanentMax.Of(player) * share;
  };
}
Condition AtLeast(const Attribute& attribute, float share) {
  // The bound itself counts here too, so with equal shares AtMost and AtLeast would both hold at
  // exactly that value.
  return [&attribute, share](const AttributeEntity& player, float value) {
    return value >= attribute.permanentMax.Of(player) * share;
  };
}

// The name is kept beside the maker because switching off goes by name alone, with no buff at
// hand. The two must speak of the same buff, or a rule would switch on one and try to remove
// another.
struct NamedBuff {
  std::string name;
  std::function<std::shared_ptr<BuffModel>(Uid player)> create;
};

// Factory and record are captured by reference, as the buff is made long after this returns. Both
// must therefore live as long as the system that holds the rule; do not pass a temporary record.
NamedBuff Ticking(const ChangeAttributeIntervalBuffFactory& factory,
                  const Buffs::ChangeAttributeIntervalBuff& record) {
  return {record.buffName, [&factory, &record](Uid player) { return factory.Create(player, record); }};
}

NamedBuff ScalingStamina(const ChangeStaminaRegBuffFactory& factory, const std::string& name,
                         float multiplier) {
  // The name and the multiplier are copied into the maker, so here the factory alone has to
  // outlive the rule. A multiplier of 0 is how the rules below stop regeneration altogether.
  return {name,
          [&factory, name, multiplier](Uid player) { return factory.Create(player, name, multiplier); }};
}

// One condition with the one buff it governs. The condition is asked about the value after the
// change, and the attribute it measures against should be the one whose component the system
// watches.
struct Rule {
  Condition holds;
  NamedBuff buff;
};

template <class TComponent, class TValue>
class AAttributeComponentReplacedReactiveSystem
    : public AComponentReplacedReactiveSystem<AttributeEntity, TComponent, TValue> {
 protected:
  template <class System>
  AAttributeComponentReplacedReactiveSystem(const System* system, AttributeContext& attributes)
      : AComponentReplacedReactiveSystem<AttributeEntity, TComponent, TValue>(system, attributes, 4) {}

 private:
  // A missing component reads as -1, which tells an attribute that has just been added from one
  // that stands at 0. Heeds relies on this. Note that -1 also passes a test for zero or less, so a
  // condition alone can't tell the two apart.
  TValue GetValue(const TComponent* component) const final { return component ? component->Value : -1; }
};

// At each change of one of the player's attributes, switches a buff on when a condition holds and off when
// not.
template <class TComponent>
class AThresholdSystem : public AAttributeComponentReplacedReactiveSystem<TComponent, float> {
 protected:
  // The base gets this object while it is still being built, before buffs_ and rule_ are set, so
  // it must not call back into the system from its constructor.
  AThresholdSystem(AttributeContext& attributes, IApplyOrRemoveBuffService& buffs, Rule rule)
      : AAttributeComponentReplacedReactiveSystem<TComponent, float>(this, attributes),
        buffs_(buffs),
        rule_(std::move(rule)) {}

  // Virtual so that a rule can let its buff end in some other way than by the condition failing.
  virtual void SwitchOff() { buffs_.TryRemoveBuff(rule_.buff.name); }
  // The value before is negative when the attribute has just been added.
  virtual bool Heeds(float /*last*/) const { return true; }

 private:
  void OnReplaced(AttributeEntity* entity, float last, float next) final {
    // A change that is not heeded does nothing at all: it neither switches the buff on nor takes
    // off one that is already there.
    if (!entity->isPlayer() || !Heeds(last)) return;
    // Nothing here checks whether the threshold was crossed. While hunger falls from 20 to 19 to
    // 18 under a threshold of 25, the service is asked to apply the same named buff at each step,
    // and above it to remove it at each step.
    if (!rule_.holds(*entity, next)) return SwitchOff();
    // The service is handed a maker, not a buff, so one is built just when the service calls for
    // it. The maker holds a bare pointer to the entity and is meant for use during this call, not
    // for keeping.
    buffs_.TryApplyBuff(*entity, rule_.buff.name,
                        [this, entity] { return rule_.buff.create(entity->uid().Value); });
  }

  IApplyOrRemoveBuffService& buffs_;
  Rule rule_;
};

// The conditions that the table's records put on their buffs.

Rule WhileWounded(const ChangeAttributeIntervalBuffFactory& factory,
                  const HealthSettingsVo::DecreaseAttributeBuff& record) {
  // The condition looks at health while the factory decides which attribute is drained, so one
  // function serves both hunger and thirst. With a threshold of 0.5 and a permanent maximum of
  // 200, the drain runs at 100 health or less.
  return {AtMost(Health, record.healthFromPermanentMaxThreshold), Ticking(factory, record.buff)};
}

Rule WhileWellFed(const ChangeAttributeIntervalBuffFactory& factory,
                  const Buffs::IncreaseHealthBuff& record) {
  // The mirror image of being wounded: it watches hunger and acts on health, and holds at or above
  // the threshold because a high hunger value means a full stomach.
  return {AtLeast(Hunger, record.hungerFromPermanentMaxThreshold), Ticking(factory, record.increaseBuff)};
}

Rule WhileHungry(const ChangeStaminaRegBuffFactory& factory,
                 const HungerSettingsVo::StopStaminaRegBuff& record) {
  // The 0 is fixed here, so the record supplies just the name and the threshold. Below the
  // threshold regeneration is stopped, not slowed.
  return {AtMost(Hunger, record.hungerFromPermanentMaxThreshold),
          ScalingStamina(factory, record.buffName, 0)};
}

// The side is AtMost or AtLeast itself, passed as a function, so the same kind of record can
// describe a penalty for low thirst values and a bonus for high ones. The direction is not in the
// record; the caller has to pick the side that suits it.
Rule WhileThirstIs(Condition (*side)(const Attribute&, float), const ChangeStaminaRegBuffFactory& factory,
                   const Buffs::ChangeStaminaRegSpeedBuff& record) {
  return {side(Thirst, record.thirstFromPermanentMaxThreshold),
          ScalingStamina(factory, record.buffName, record.staminaRegSpeedMultiplier)};
}

// --- the thresholds

struct PlayerDecreaseHungerByHealthSystem final : AThresholdSystem<HealthComponent> {
  // Runs beside the ordinary hunger drain, not in place of it: that one hangs on hunger, this one
  // on health, so a wounded player can have both at once.
  INJECT(PlayerDecreaseHungerByHealthSystem(AttributeContext& attributes, IApplyOrRemoveBuffService& buffs,
                                            ChangeHungerIntervalBuffFactory& factory,
                                            const IPlayerAttributesBase& settings))
      : AThresholdSystem(attributes, buffs,
                         WhileWounded(factory, settings.HealthSettings().decreaseHungerBuff)) {}
};

// Shares its condition's form with the hunger rule above but reads its own record, so the two
// drains can set in at different health values.
struct PlayerDecreaseThirstByHealthSystem final : AThresholdSystem<HealthComponent> {
  INJECT(PlayerDecreaseThirstByHealthSystem(AttributeContext& attributes, IApplyOrRemoveBuffService& buffs,
                                            ChangeThirstIntervalBuffFactory& factory,
                                            const IPlayerAttributesBase& settings))
      : AThresholdSystem(attributes, buffs,
                         WhileWounded(factory, settings.HealthSettings().decreaseThirstBuff)) {}
};

// The drain feeds its own condition: its ticks lower hunger, each change brings the rule back
// here, and at 0 the buff is taken off. Food that lifts hunger above 0 starts it again.
struct PlayerDecreaseHungerBuffSystem final : AThresholdSystem<HungerComponent> {
  INJECT(PlayerDecreaseHungerBuffSystem(AttributeContext& attributes, IApplyOrRemoveBuffService& buffs,
                                        ChangeHungerIntervalBuffFactory& factory,
                                        const IPlayerAttributesBase& settings))
      : AThresholdSystem(attributes, buffs,
                         {IsLeft, Ticking(factory, settings.HungerSettings().decreaseHungerBuff)}) {}
};

// Takes over at the value where the ordinary drain stops. As it lowers health, the health rules
// above are checked in turn and may add their own drains.
struct PlayerDecreaseHealthByHungerZeroSystem final : AThresholdSystem<HungerComponent> {
  INJECT(PlayerDecreaseHealthByHungerZeroSystem(AttributeContext& attributes,
                                                IApplyOrRemoveBuffService& buffs,
                                                ChangeHealthIntervalBuffFactory& factory,
                                                const IPlayerAttributesBase& settings))
      : AThresholdSystem(
            attributes, buffs,
            {IsUsedUp, Ticking(factory, settings.HungerSettings().decreaseHealthWhenZeroHungerBuff)}) {}
};

// Healing works through hunger alone and does not look at health, so the buff stays on for a
// well-fed player who is already at full health.
struct PlayerIncreaseHealthByHungerSystem final : AThresholdSystem<HungerComponent> {
  INJECT(PlayerIncreaseHealthByHungerSystem(AttributeContext& attributes, IApplyOrRemoveBuffService& buffs,
                                            ChangeHealthIntervalBuffFactory& factory,
                                            const IPlayerAttributesBase& settings))
      : AThresholdSystem(attributes, buffs,
                         WhileWellFed(factory, settings.HungerSettings().increaseHealthBuff)) {}
};

// Its buff is separate from the thirst and zero-stamina ones, each under the name in its own
// record. Those names must differ, since removing by name would otherwise let one rule end
// another's effect.
struct PlayerStopStaminaByHungerSystem final : AThresholdSystem<HungerComponent> {
  INJECT(PlayerStopStaminaByHungerSystem(AttributeContext& attributes, IApplyOrRemoveBuffService& buffs,
                                         ChangeStaminaRegBuffFactory& factory,
                                         const IPlayerAttributesBase& settings))
      : AThresholdSystem(attributes, buffs,
                         WhileHungry(factory, settings.HungerSettings().stopStaminaRegBuff)) {}
};

// Thirst follows the same pattern as hunger: this drain while some is left, the health loss below
// once it is used up.
struct PlayerDecreaseThirstBuffSystem final : AThresholdSystem<ThirstComponent> {
  INJECT(PlayerDecreaseThirstBuffSystem(AttributeContext& attributes, IApplyOrRemoveBuffService& buffs,
                                        ChangeThirstIntervalBuffFactory& factory,
                                        const IPlayerAttributesBase& settings))
      : AThresholdSystem(attributes, buffs,
                         {IsLeft, Ticking(factory, settings.ThirstSettings().decreaseThirstBuff)}) {}
};

// Independent of the loss from hunger, so a player with both at 0 comes under both rules, and
// drinking ends this one alone.
struct PlayerDecreaseHealthByThirstZeroSystem final : AThresholdSystem<ThirstComponent> {
  INJECT(PlayerDecreaseHealthByThirstZeroSystem(AttributeContext& attributes,
                                                IApplyOrRemoveBuffService& buffs,
                                                ChangeHealthIntervalBuffFactory& factory,
                                                const IPlayerAttributesBase& settings))
      : AThresholdSystem(
            attributes, buffs,
            {IsUsedUp, Ticking(factory, settings.ThirstSettings().decreaseHealthWhenZeroThirstBuff)}) {}
};

// Works as a pair with the next system. With shares of 0.3 and 0.8 and a maximum of 100, the
// penalty is on at 30 or less, the bonus at 80 or more, and neither at 50.
struct PlayerDecreaseStaminaRegSpeedByThirstSystem final : AThresholdSystem<ThirstComponent> {
  INJECT(PlayerDecreaseStaminaRegSpeedByThirstSystem(AttributeContext& attributes,
                                                     IApplyOrRemoveBuffService& buffs,
                                                     ChangeStaminaRegBuffFactory& factory,
                                                     const IPlayerAttributesBase& settings))
      : AThresholdSystem(
            attributes, buffs,
            WhileThirstIs(AtMost, factory, settings.ThirstSettings().decreaseStaminaRegSpeedBuff)) {}
};

// The low share should stay below the high one; if they overlapped, both buffs would be on for the
// values in between.
struct PlayerIncreaseStaminaRegSpeedByThirstSystem final : AThresholdSystem<ThirstComponent> {
  INJECT(PlayerIncreaseStaminaRegSpeedByThirstSystem(AttributeContext& attributes,
                                                     IApplyOrRemoveBuffService& buffs,
                                                     ChangeStaminaRegBuffFactory& factory,
                                                     const IPlayerAttributesBase& settings))
      : AThresholdSystem(
            attributes, buffs,
            WhileThirstIs(AtLeast, factory, settings.ThirstSettings().increaseStaminaRegSpeedBuff)) {}
};

// The first value after the component is added comes with a last value of -1 and is passed over,
// even when it is 0. Later changes count as usual, so the loss starts when oxygen reaches 0 from a
// known value and ends with the first breath that lifts it above 0.
class PlayerDecreaseHealthByOxygenZeroSystem final : public AThresholdSystem<OxygenComponent> {
 public:
  INJECT(PlayerDecreaseHealthByOxygenZeroSystem(AttributeContext& attributes,
                                                IApplyOrRemoveBuffService& buffs,
                                                ChangeHealthIntervalBuffFactory& factory,
                                                const IPlayerAttributesBase& settings))
      : AThresholdSystem(
            attributes, buffs,
            {IsUsedUp, Ticking(factory, settings.OxygenSettings().changeHealthWhenZeroOxygenBuff)}) {}

 private:
  // A game that was left under water goes on ashore, where he breathes in before he would drown.
  bool Heeds(float last) const override { return last >= 0; }
};

// Stamina that has run out stays so for a fixed time.
class PlayerStopStaminaRegenWhenZeroSystem final : public AThresholdSystem<StaminaComponent> {
 public:
  // Unlike the other rules, the condition here only starts the stop. How long it lasts comes from
  // the record's elapsedSec, whatever stamina does meanwhile.
  INJECT(PlayerStopStaminaRegenWhenZeroSystem(AttributeContext& attributes, IApplyOrRemoveBuffService& buffs,
                                              ChangeStaminaRegBuffFactory& factory,
                                              SchedulerContext& scheduler,
                                              const IPlayerAttributesBase& settings))
      : AThresholdSystem(attributes, buffs,
                         {IsUsedUp, TimedStop(buffs, factory, scheduler,
                                              settings.StaminaSettings().stopStaminaRegWhenZero)}) {}

 private:
  // Static because it runs while the arguments for the base are being worked out, when the object
  // has no usable members yet. For the same reason the services come in as parameters.
  static NamedBuff TimedStop(IApplyOrRemoveBuffService& buffs, const ChangeStaminaRegBuffFactory& factory,
                             SchedulerContext& scheduler,
                             const StaminaSettingsVo::StopStaminaRegBuff& record) {
    // Captured by value in the next lambda, as this local is gone when the timer fires. What it
    // refers to, the service and the record, must outlive the timer.
    const auto end = [&buffs, &record] { buffs.TryRemoveBuff(record.buffName); };
    // The timer is not created along with the rule but when this callback is run with the buff's
    // uid, so each buff can have a timer of its own, bound to that uid.
    const auto startTimer = [&scheduler, &record, end](Uid buff) {
      CreateTimerAction(scheduler, end, record.elapsedSec, buff);
    };
    // The 0 is the regeneration multiplier, as in ScalingStamina; the extra argument is what gives
    // this buff its end.
    return {record.buffName, [&factory, &record, startTimer](Uid player) {
              return factory.Create(player, record.buffName, 0, startTimer);
            }};
  }

  // Without this override the first gain of stamina above 0 would remove the buff at once. With 3
  // seconds set, a gain after 1 second leaves regeneration stopped for 2 more.
  void SwitchOff() override {}  // its timer does
};

// --- what acts from the start

class AStartBuffsSystem : public AAddedSystem<AttributeEntity> {
 protected:
  // The matcher picks out the player's attribute entity, so OnAdded runs when there is one. The
  // buffs go out as requests and hang on no condition; nothing in these systems takes them off
  // again.
  AStartBuffsSystem(AttributeContext& attributes, BuffActionContext& requests,
                    const IPlayerAttributesBase& settings)
      : AAddedSystem(attributes, AttributeMatcher::Player()),
        settings_(settings),
        attributes_(attributes),
        requests_(requests) {}

  // A buff whose every tick is a multiple of what that figure of the player is then.
  void Apply(const AttributeEntity& player, const ChangeAttributeIntervalBuffFactory& factory,
             const std::string& buffName, int intervalSec, const Figure& figure, float multiplier) {
    // Copied out because the function below is called at later ticks, when the reference to the
    // player may no longer be good.
    const Uid uid = player.uid().Value;
    // Captures the context by reference instead of this, so it depends on the context and the
    // figure but not on the system.
    const auto delta = [&attributes = attributes_, uid, &figure, multiplier] {
      // Looked up afresh at each call, so the tick uses the current figure: with a multiplier of
      // 0.1, a figure of 100 gives 10 and, once it has dropped to 80, gives 8. If the entity is
      // gone the change is 0.
      const AttributeEntity* const record = GetEntityWithUid(attributes, uid);
      return record ? figure.Of(*record) * multiplier : 0;
    };
    Ecs::BuffAction::ApplyBuff(requests_, uid, factory.Create(uid, buffName, intervalSec, delta));
  }
  void ApplyExhaustion(const AttributeEntity& player, const ChangeAttributeIntervalBuffFactory& factory,
                       const Attribute& attribute, const Buffs::DecreaseActiveMaxBuff& record) {
    // The record's multiplier is negated here, so it has to be positive to wear the maximum down.
    // The share is of the permanent maximum, so the loss is even and does not shrink: with 100 and
    // 0.02 the active maximum goes 100, 98, 96, not 96.04.
    Apply(player, factory, record.buffName, record.intervalSec, attribute.permanentMax,
          -record.fromPermanentMaxMultiplier);
  }

  const IPlayerAttributesBase& settings_;

 private:
  AttributeContext& attributes_;
  BuffActionContext& requests_;
};

// Wears down the ceiling of hunger, not hunger itself, which is why it takes the active-maximum
// factory and not the one the ordinary drain uses.
class InitializePlayerHungerExhaustionBuffsSystem final : public AStartBuffsSystem {
 public:
  INJECT(InitializePlayerHungerExhaustionBuffsSystem(AttributeContext& attributes,
                                                     BuffActionContext& requests,
                                                     ChangeHungerActiveMaxIntervalBuffFactory& exhaustion,
                                                     const IPlayerAttributesBase& settings))
      : AStartBuffsSystem(attributes, requests, settings), exhaustion_(exhaustion) {}

 private:
  void OnAdded(AttributeEntity& player) override {
    ApplyExhaustion(player, exhaustion_, Hunger, settings_.HungerSettings().decreaseHungerActiveMaxBuff);
  }

  // Held as the common base type, because Apply takes any interval factory; the attribute that is
  // changed is settled by the type the constructor asks for.
  const ChangeAttributeIntervalBuffFactory& exhaustion_;
};

// The factory and the attribute passed to ApplyExhaustion are chosen separately. Both must be for
// thirst, or one attribute's ceiling would fall by a share of another's maximum.
class InitializePlayerThirstExhaustionBuffsSystem final : public AStartBuffsSystem {
 public:
  INJECT(InitializePlayerThirstExhaustionBuffsSystem(AttributeContext& attributes,
                                                     BuffActionContext& requests,
                                                     ChangeThirstActiveMaxIntervalBuffFactory& exhaustion,
                                                     const IPlayerAttributesBase& settings))
      : AStartBuffsSystem(attributes, requests, settings), exhaustion_(exhaustion) {}

 private:
  void OnAdded(AttributeEntity& player) override {
    ApplyExhaustion(player, exhaustion_, Thirst, settings_.ThirstSettings().decreaseThirstActiveMaxBuff);
  }

  const ChangeAttributeIntervalBuffFactory& exhaustion_;
};

// The two buffs are linked through the active maximum: exhaustion lowers it and regeneration is a
// share of it, so a tired player also recovers more slowly.
class InitializePlayerStaminaRegBuffsSystem final : public AStartBuffsSystem {
 public:
  INJECT(InitializePlayerStaminaRegBuffsSystem(AttributeContext& attributes, BuffActionContext& requests,
                                               ChangeStaminaIntervalBuffFactory& regeneration,
                                               ChangeStaminaActiveMaxIntervalBuffFactory& exhaustion,
                                               const IPlayerAttributesBase& settings))
      : AStartBuffsSystem(attributes, requests, settings),
        regeneration_(regeneration),
        exhaustion_(exhaustion) {}

 private:
  void OnAdded(AttributeEntity& player) override {
    const auto& restore = settings_.StaminaSettings().restoreStaminaCurrentFromActiveMaxBuff;
    // Taken from the active maximum and with the sign as it stands in the record, unlike the
    // exhaustion below, which negates its multiplier.
    Apply(player, regeneration_, restore.buffName, restore.intervalSec, Stamina.activeMax,
          restore.multiplier);
    ApplyExhaustion(player, exhaustion_, Stamina, settings_.StaminaSettings().decreaseStaminaActiveMaxBuff);
  }

  // Both fields have the same type, so swapping them would still compile; the constructor's
  // distinct parameter types are what keeps them apart.
  const ChangeAttributeIntervalBuffFactory& regeneration_;
  const ChangeAttributeIntervalBuffFactory& exhaustion_;
};

// The player breathes once a second, from when he has a view on. The dead drown no further.
class PlayerOxygenSystem final : public IntervalExecuteSystem {
 public:
  // The interval of 1 second matches the per-second changes in the settings. A longer one would
  // need the changes scaled: at 2 seconds the same figures would work at half the rate.
  INJECT(PlayerOxygenSystem(GameContext& game, AttributeActionContext& requests,
                            const IPlayerAttributesBase& settings,
                            const MvUtils::TimeProvider::ITimeProvider& time))
      : IntervalExecuteSystem(time, 1),
        game_(game),
        requests_(requests),
        settings_(settings.OxygenSettings()) {}

 private:
  void UpdateInterval() override {
    const GameEntity* const player = game_.playerEntity();
    // While there is no player, no linked view or the player is destroyed, oxygen is left as it
    // is, neither falling nor rising.
    if (!player || !player->hasLink() || player->isDestroyed()) return;
    const auto& underWater = settings_.changeOxygenUnderWaterPerSecond;
    // hasInWater comes before inWater, as the component is absent on dry land. Submergence equal
    // to the limit already counts: with a limit of 0.9, wading at 0.8 still lets him breathe.
    const bool isDrowning = !player->isPlayerDead() && player->hasInWater() &&
                            player->inWater().Submergence >= underWater.maxSubmergence;
    // Both changes are passed on with their own sign, so the one for under water has to be
    // negative in the settings. A dead player takes the other branch and regains oxygen even when
    // submerged.
    Ecs::AttributeAction::ChangeOxygen(
        requests_, player->uid().Value,
        isDrowning ? underWater.delta : settings_.regenerateOxygenAboveTheWater.delta);
  }

  GameContext& game_;
  AttributeActionContext& requests_;
  const OxygenSettingsVo& settings_;
};

}  // namespace
}  // namespace Survival

// The leading colons below matter: inside this function plain Survival would mean
// Modules::Survival, which does not hold the systems.
void Modules::Survival::Attributes::RegisterRules(SystemRegistry& registry) {
  using namespace ::Survival;
  // The systems live in an unnamed namespace and can't be named from another source file, so a new
  // rule has to be added to this list to take effect.
  registry.Add<PlayerDecreaseHungerByHealthSystem, PlayerDecreaseThirstByHealthSystem,
               PlayerDecreaseHungerBuffSystem, PlayerDecreaseHealthByHungerZeroSystem,
               PlayerIncreaseHealthByHungerSystem, PlayerStopStaminaByHungerSystem,
               PlayerDecreaseThirstBuffSystem, PlayerDecreaseHealthByThirstZeroSystem,
               PlayerDecreaseStaminaRegSpeedByThirstSystem, PlayerIncreaseStaminaRegSpeedByThirstSystem,
               PlayerDecreaseHealthByOxygenZeroSystem, PlayerStopStaminaRegenWhenZeroSystem,
               InitializePlayerHungerExhaustionBuffsSystem, InitializePlayerThirstExhaustionBuffsSystem,
               InitializePlayerStaminaRegBuffsSystem, PlayerOxygenSystem>();
}
