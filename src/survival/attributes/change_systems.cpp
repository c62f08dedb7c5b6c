// Carries out the requests to change attributes and coins.

#include <algorithm>
#include <cstdint>

#include "core/binding/system_registry.h"
#include "core/db/player/player_attributes.h"
#include "core/find_entities.h"
#include "core/signals/game.h"
#include "core/systems/change_parameter_system.h"
#include "core/systems/request_system.h"
#include "game_model/generated/coins_component.h"
#include "game_model/generated/game_context.h"
#include "inject/signal_bus.h"
#include "survival/attribute_requests.h"
#include "survival/attributes.h"
#include "survival/attributes/registration.h"
#include "survival/generated/attribute_action_context.h"
#include "survival/generated/attribute_action_matcher.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/change_active_max_armor_component.h"
#include "survival/generated/change_active_max_health_component.h"
#include "survival/generated/change_active_max_hunger_component.h"
#include "survival/generated/change_active_max_stamina_component.h"
#include "survival/generated/change_active_max_strength_component.h"
#include "survival/generated/change_active_max_thirst_component.h"
#include "survival/generated/change_armor_component.h"
#include "survival/generated/change_coins_component.h"
#include "survival/generated/change_health_component.h"
#include "survival/generated/change_hunger_component.h"
#include "survival/generated/change_oxygen_component.h"
#include "survival/generated/change_stamina_component.h"
#include "survival/generated/change_strength_component.h"
#include "survival/generated/change_thirst_component.h"
#include "types/numbers.h"

namespace Survival {
namespace {

using Db::Player::Attributes::IPlayerAttributesBase;
using Request = AttributeActionEntity;
using Matcher = AttributeActionMatcher;
using Change = Ecs::Action::Components::AChangeParameterComponent<float>;

// Only the player's death is known here, and it is kept in the Game context, not on the record.
// For any other character the answer is false, even for an enemy that has died.
bool IsDead(const GameContext& game, const AttributeEntity& character) {
  return character.isPlayer() && game.isPlayerDead();
}

// --- what happens to damage before it is summed

// Takes the target's armour off each hit.
class AbsorbDamageSystem final : public AAddedSystem<Request> {
 public:
  INJECT(AbsorbDamageSystem(AttributeActionContext& requests, AttributeContext& attributes))
      : AAddedSystem(requests, Matcher::ChangeHealth()), attributes_(attributes) {}

 private:
  // Changes the delta inside the request itself, so it has to run before the systems that read it.
  // Healing, and hits on a target that is gone or has no armour, pass unchanged.
  void OnAdded(Request& request) override {
    Change& change = request.changeHealth();
    const AttributeEntity* const target = GetEntityWithUid(attributes_, change.Target);
    if (target && target->hasArmor() && change.Delta < 0) {
      // With armour 5 a hit of -12 becomes -7, and one of -3 would become +2 but is cut to 0, so
      // armour cannot heal. Taken hit by hit, two hits of -3 do nothing, whereas their sum of -6
      // would let 1 through.
      change.Delta = std::min(change.Delta + Armor.value.Of(*target), 0.0f);
    }
  }

  AttributeContext& attributes_;
};

// Wounds lower the health that the player can regain, as long as he lives.
class HealthExhaustionByDamageSystem final : public AAddedSystem<Request> {
 public:
  INJECT(HealthExhaustionByDamageSystem(AttributeActionContext& requests, AttributeContext& attributes,
                                        GameContext& game, const IPlayerAttributesBase& settings))
      : AAddedSystem(requests, Matcher::ChangeHealth()),
        requests_(requests),
        attributes_(attributes),
        game_(game),
        settings_(settings) {}

 private:
  // Expects the armour to be off already: a hit that was wholly absorbed has a delta of 0 by then
  // and costs no active maximum.
  void OnAdded(Request& request) override {
    const Change& change = request.changeHealth();
    const AttributeEntity* const target = GetEntityWithUid(attributes_, change.Target);
    if (target && target->isPlayer() && change.Delta < 0 && !IsDead(game_, *target)) {
      const float share =
          settings_.ExhaustionSettings().healthExhaustion.activeMaxHealthDecreaseByDamageMultiplier;
      // With a share of 0.2, a hit of -10 asks for -2 on the active maximum. The new request is of
      // another kind than the one watched here, so it does not set this system off again.
      Ecs::AttributeAction::ChangeActiveMaxHealth(requests_, change.Target, change.Delta * share);
    }
  }

  AttributeActionContext& requests_;
  AttributeContext& attributes_;
  const GameContext& game_;
  const IPlayerAttributesBase& settings_;
};

// --- the sums

template <class TValue>
class AAttributeChangeParameterSystem : public AChangeParameterSystem<TValue, Request, AttributeEntity> {
 protected:
  // The matcher serves twice: its Added event tells the base which requests to collect, and the
  // copy kept in kind_ lets Filter test them again.
  AAttributeChangeParameterSystem(AttributeActionContext& requests, AttributeContext& attributes,
                                  const ecs::Matcher<Request>& kind)
      : AChangeParameterSystem<TValue, Request, AttributeEntity>(requests, kind.Added(), attributes),
        kind_(kind) {}

 private:
  // Between being collected and being handled, a request may have lost its component or been
  // destroyed; reading it would then fail.
  bool Filter(Request* request) final {
    return kind_.Matches(request->components()) && !request->isDestroyed();
  }
  AttributeEntity* GetEntityWithUid(ecs::Context<AttributeEntity>& context, Uid uid) final {
    // The leading :: is needed: without it the name would mean this very member, which would call
    // itself.
    return ::GetEntityWithUid(context, uid);
  }

  // A copy, so the matcher given to the constructor need not outlive the system.
  ecs::Matcher<Request> kind_;
};

// Reads one kind of request.
using ChangeReader = const Change& (*)(const Request&);

// Makes an ordinary function out of each accessor, so that one system class can hold a reader for
// any kind of request. The component has to derive from Change for the reference to lead to the
// request's own data.
template <auto accessor>
const Change& Read(const Request& request) {
  return (request.*accessor)();
}

// Joins a kind of request to the attribute it changes. The reader supplies target and delta, the
// base adds up the deltas for each target, and the subclasses decide in UpdateParameter how the
// sum is applied.
class AChangeFigureSystem : public AAttributeChangeParameterSystem<float> {
 protected:
  AChangeFigureSystem(AttributeActionContext& requests, AttributeContext& attributes,
                      const ecs::Matcher<Request>& kind, ChangeReader read, const Attribute& attribute)
      : AAttributeChangeParameterSystem(requests, attributes, kind), attribute_(attribute), read_(read) {}

  // Refers to one of the constant tables, which last as long as the program.
  const Attribute& attribute_;

 private:
  Uid GetTarget(Request* request) final { return read_(*request).Target; }
  float GetDelta(Request* request) final { return read_(*request).Delta; }
  float Add(const float& base, const float& added) final { return base + added; }

  ChangeReader read_;
};

// Keeps a value between 0 and its active maximum. It replaces also a value that stays the same: the rules
// that watch it count on that.
class AChangeValueSystem : public AChangeFigureSystem {
 protected:
  using AChangeFigureSystem::AChangeFigureSystem;

  // The bounds apply to the frame's sum, not to each request. With 90 of 100, requests for +20 and
  // -15 give 95; applied singly they would give 100 and then 85.
  void UpdateParameter(AttributeEntity* target, const float& total) override {
    const auto& [value, activeMax, permanentMax] = attribute_;
    // Reading a missing figure is an error, and Replace would add one, so a record without the
    // attribute is left as it is.
    if (!value.IsIn(*target) || !activeMax.IsIn(*target)) return;
    value.Replace(*target, types::Clamp(value.Of(*target) + total, 0.0f, activeMax.Of(*target)));
  }
};

// Keeps an active maximum between a share of the permanent one and all of it, and the value below it.
class AChangeActiveMaxSystem : public AChangeFigureSystem {
 protected:
  using Floor = Db::Player::Attributes::MinActiveMaxAttributeFromPermanentMaxThreshold;

  // Without a floor it can fall to 0.
  AChangeActiveMaxSystem(AttributeActionContext& requests, AttributeContext& attributes,
                         const ecs::Matcher<Request>& kind, ChangeReader read, const Attribute& attribute,
                         const Floor* floor = nullptr)
      : AChangeFigureSystem(requests, attributes, kind, read, attribute), floor_(floor) {}

 private:
  // Applies the sum to the ceiling first and then fits the value under it. Raising the ceiling
  // does not raise the value, which has to be regained by requests of its own.
  void UpdateParameter(AttributeEntity* target, const float& total) final {
    const auto& [value, activeMax, permanentMax] = attribute_;
    if (!value.IsIn(*target) || !activeMax.IsIn(*target) || !permanentMax.IsIn(*target)) return;
    const float highest = permanentMax.Of(*target);
    // The floor is a share of the permanent maximum and grows with it. With 100 and a threshold of
    // 0.3, an active maximum of 50 and a sum of -40 give 30 and not 10; a value of 45 is then cut
    // to 30.
    const float lowest = floor_ ? highest * floor_->fromPermanentMaxThreshold : 0;
    const float ceiling = types::Clamp(activeMax.Of(*target) + total, lowest, highest);
    // The ceiling is replaced before the value, so whoever hears of the new value already finds
    // the ceiling that belongs to it.
    activeMax.Replace(*target, ceiling);
    // Replaced only when it is too high: unlike a request for the value, one for the ceiling does
    // not make the watchers of the value run every time.
    if (value.Of(*target) > ceiling) value.Replace(*target, ceiling);
  }

  // Null for attributes without a floor; otherwise it points into the settings, which must outlive
  // the system.
  const Floor* floor_;
};

// Nothing heals the dead: a game saved on their screen must come back to it.
class ChangeHealthSystem final : public AChangeValueSystem {
 public:
  INJECT(ChangeHealthSystem(AttributeActionContext& requests, AttributeContext& attributes,
                            GameContext& game))
      : AChangeValueSystem(requests, attributes, Matcher::ChangeHealth(), Read<&Request::changeHealth>,
                           Health),
        game_(game) {}

 private:
  void UpdateParameter(AttributeEntity* target, const float& total) override {
    // The sign of the whole sum decides: +10 and -15 in one frame pass as -5 even for a dead
    // player, while +15 and -10 are dropped together. A sum of 0 passes too, so that the watchers
    // of a loaded health still hear of it.
    if (total <= 0 || !IsDead(game_, *target)) AChangeValueSystem::UpdateParameter(target, total);
  }

  const GameContext& game_;
};

// Like the structs after it, this only names a kind of request, its reader and its attribute. The
// three must agree: a reader of another kind would ask the request for a component that it need
// not have.
struct ChangeHungerSystem final : AChangeValueSystem {
  INJECT(ChangeHungerSystem(AttributeActionContext& requests, AttributeContext& attributes))
      : AChangeValueSystem(requests, attributes, Matcher::ChangeHunger(), Read<&Request::changeHunger>,
                           Hunger) {}
};

struct ChangeThirstSystem final : AChangeValueSystem {
  INJECT(ChangeThirstSystem(AttributeActionContext& requests, AttributeContext& attributes))
      : AChangeValueSystem(requests, attributes, Matcher::ChangeThirst(), Read<&Request::changeThirst>,
                           Thirst) {}
};

struct ChangeStaminaSystem final : AChangeValueSystem {
  INJECT(ChangeStaminaSystem(AttributeActionContext& requests, AttributeContext& attributes))
      : AChangeValueSystem(requests, attributes, Matcher::ChangeStamina(), Read<&Request::changeStamina>,
                           Stamina) {}
};

struct ChangeOxygenSystem final : AChangeValueSystem {
  INJECT(ChangeOxygenSystem(AttributeActionContext& requests, AttributeContext& attributes))
      : AChangeValueSystem(requests, attributes, Matcher::ChangeOxygen(), Read<&Request::changeOxygen>,
                           Oxygen) {}
};

struct ChangeStrengthSystem final : AChangeValueSystem {
  INJECT(ChangeStrengthSystem(AttributeActionContext& requests, AttributeContext& attributes))
      : AChangeValueSystem(requests, attributes, Matcher::ChangeStrength(), Read<&Request::changeStrength>,
                           Strength) {}
};

// AbsorbDamageSystem takes the value kept here off each hit. The player starts with armour maxima
// of 0, so a request for more has no effect until they are raised.
struct ChangeArmorSystem final : AChangeValueSystem {
  INJECT(ChangeArmorSystem(AttributeActionContext& requests, AttributeContext& attributes))
      : AChangeValueSystem(requests, attributes, Matcher::ChangeArmor(), Read<&Request::changeArmor>, Armor) {
  }
};

// Carries out the requests that HealthExhaustionByDamageSystem makes for wounds, along with those
// made through ChangeActiveMaxHealth elsewhere. However many wounds there are, the ceiling stops
// at the floor from the settings.
struct ChangeActiveMaxHealthSystem final : AChangeActiveMaxSystem {
  INJECT(ChangeActiveMaxHealthSystem(AttributeActionContext& requests, AttributeContext& attributes,
                                     const IPlayerAttributesBase& settings))
      : AChangeActiveMaxSystem(requests, attributes, Matcher::ChangeActiveMaxHealth(),
                               Read<&Request::changeActiveMaxHealth>, Health,
                               &settings.ExhaustionSettings().healthExhaustion.minActiveMaxHealth) {}
};

struct ChangeActiveMaxHungerSystem final : AChangeActiveMaxSystem {
  INJECT(ChangeActiveMaxHungerSystem(AttributeActionContext& requests, AttributeContext& attributes,
                                     const IPlayerAttributesBase& settings))
      : AChangeActiveMaxSystem(requests, attributes, Matcher::ChangeActiveMaxHunger(),
                               Read<&Request::changeActiveMaxHunger>, Hunger,
                               &settings.ExhaustionSettings().hungerExhaustion.minActiveMaxHunger) {}
};

struct ChangeActiveMaxThirstSystem final : AChangeActiveMaxSystem {
  INJECT(ChangeActiveMaxThirstSystem(AttributeActionContext& requests, AttributeContext& attributes,
                                     const IPlayerAttributesBase& settings))
      : AChangeActiveMaxSystem(requests, attributes, Matcher::ChangeActiveMaxThirst(),
                               Read<&Request::changeActiveMaxThirst>, Thirst,
                               &settings.ExhaustionSettings().thirstExhaustion.minActiveMaxThirst) {}
};

struct ChangeActiveMaxStaminaSystem final : AChangeActiveMaxSystem {
  INJECT(ChangeActiveMaxStaminaSystem(AttributeActionContext& requests, AttributeContext& attributes,
                                      const IPlayerAttributesBase& settings))
      : AChangeActiveMaxSystem(requests, attributes, Matcher::ChangeActiveMaxStamina(),
                               Read<&Request::changeActiveMaxStamina>, Stamina,
                               &settings.ExhaustionSettings().staminaExhaustion.minActiveMaxStamina) {}
};

// Has no floor, so the active maximum can go down to 0 and takes the value with it.
struct ChangeActiveMaxStrengthSystem final : AChangeActiveMaxSystem {
  INJECT(ChangeActiveMaxStrengthSystem(AttributeActionContext& requests, AttributeContext& attributes))
      : AChangeActiveMaxSystem(requests, attributes, Matcher::ChangeActiveMaxStrength(),
                               Read<&Request::changeActiveMaxStrength>, Strength) {}
};

struct ChangeActiveMaxArmorSystem final : AChangeActiveMaxSystem {
  INJECT(ChangeActiveMaxArmorSystem(AttributeActionContext& requests, AttributeContext& attributes))
      : AChangeActiveMaxSystem(requests, attributes, Matcher::ChangeActiveMaxArmor(),
                               Read<&Request::changeActiveMaxArmor>, Armor) {}
};

// What is summed for coins in place of a plain float: the amount, and where it came from.
struct ChangeCoinsParams {
  // Wider than the purse's own number, so that large requests can be added up before the result is
  // brought back into range.
  std::int64_t Delta;
  // That of a request, which lives to the end of the frame.
  const Ecs::Utils::VirtualBalanceSource* Source;
};

// Tells of the sum that was asked for, also where the purse held less, under the source of the frame's first
// request.
class ChangeCoinsSystem final : public AAttributeChangeParameterSystem<ChangeCoinsParams> {
 public:
  INJECT(ChangeCoinsSystem(AttributeActionContext& requests, AttributeContext& attributes,
                           inject::SignalBus& signals))
      : AAttributeChangeParameterSystem(requests, attributes, Matcher::ChangeCoins()), signals_(signals) {}

 private:
  Uid GetTarget(Request* request) override { return request->changeCoins().Target; }
  // Points to the source inside the request instead of copying it, so the sum must not be kept
  // beyond the frame.
  ChangeCoinsParams GetDelta(Request* request) override {
    return {request->changeCoins().Delta, &request->changeCoins().Source};
  }
  ChangeCoinsParams Add(const ChangeCoinsParams& base, const ChangeCoinsParams& added) override {
    // The base is the earlier one, and its source stays: +100 from one source and then -30 from
    // another are reported as +70 under the first.
    return {base.Delta + added.Delta, base.Source};
  }
  void UpdateParameter(AttributeEntity* target, const ChangeCoinsParams& total) override {
    // A target without a purse gets no coins, and no signal is fired for it.
    if (!target->hasCoins()) return;
    // The addition is done in 64 bits and then brought into the range of an int, and a debt
    // becomes 0. A purse of 50 with a sum of -80 ends at 0, while the signal still says -80.
    target->ReplaceCoins(std::max(0, types::Saturate(target->coins().Value + total.Delta)));
    // Fired after the purse is replaced, so a listener that reads the balance finds the new one.
    // The source is read here, while its request still exists.
    signals_.Fire(Game::Signals::SignalChangeVirtualCurrencyBalance{"Coins", total.Delta, *total.Source});
  }

  inject::SignalBus& signals_;
};

}  // namespace
}  // namespace Survival

IMainFeature::SystemType Modules::Survival::Attributes::ChangeStaminaSystemType() {
  using namespace ::Survival;
  // The class is local to this file, so its type can be had from outside only through this
  // function.
  return IMainFeature::SystemType::Of<ChangeStaminaSystem>();
}

void Modules::Survival::Attributes::RegisterChangeSystems(SystemRegistry& registry) {
  using namespace ::Survival;
  // The two systems that deal with single hits are listed ahead of those that sum, armour first.
  // The active maximum lowered by a wound depends on the delta that armour has left, so keep the
  // two in this order.
  registry.Add<AbsorbDamageSystem, HealthExhaustionByDamageSystem, ChangeHealthSystem, ChangeHungerSystem,
               ChangeThirstSystem, ChangeStaminaSystem, ChangeOxygenSystem, ChangeStrengthSystem,
               ChangeArmorSystem, ChangeActiveMaxHealthSystem, ChangeActiveMaxHungerSystem,
               ChangeActiveMaxThirstSystem, ChangeActiveMaxStaminaSystem, ChangeActiveMaxStrengthSystem,
               ChangeActiveMaxArmorSystem, ChangeCoinsSystem>();
}
