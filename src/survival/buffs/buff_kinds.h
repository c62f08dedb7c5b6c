#pragma once

// The game itself does not use this.

#include "core/utils/random/random.h"
#include "survival/buff_model.h"
#include "types/enums.h"

class AttributeActionContext;
class AttributeContext;
class AttributeEntity;
class BuffActionContext;
class GameEntity;

// Kinds of buff whose figures a designer gives. Apply leaves the model as it is, and asks for a buff with a
// copy whose actions do the work; they pass over a character that is gone by then. What Apply is given,
// entities aside, must outlive the buff.
namespace Game::Models::Buffs {

namespace View {
struct IBuffViewPool;
}

// Multiplies the subject's speed.
struct SpeedBuffModel final : BuffModel {
  // Not 0: the end divides by it.
  float speedMultiplier = 0;

  void Apply(const GameEntity& subject, BuffActionContext& requests) const;
  void Apply(const GameEntity& subject, BuffActionContext& requests, View::IBuffViewPool& views) const;

  RECORD_EXTENDS(SpeedBuffModel, BuffModel, (speedMultiplier))
};

namespace PlayerOnly {

// Changes the player again and again, and takes it back at the end. The model must outlive its buffs.
struct APlayerIntervalParamChangeBuffModel : BuffModel {
  static constexpr double APPLY_INTERVAL_S = 30;

  void Apply(AttributeContext& attributes, BuffActionContext& requests) const;
  // Only shows the buff.
  void Apply(const GameEntity& subject, BuffActionContext& requests, View::IBuffViewPool& views) const;

 protected:
  virtual void ChangeParam(AttributeEntity& player) const = 0;
  virtual void RevertParam(AttributeEntity& player) const = 0;
};

// Changes the player once, and takes it back at the end. The model must outlive its buffs.
struct APlayerParamChangeBuffModel : BuffModel {
  void Apply(AttributeContext& attributes, BuffActionContext& requests) const;
  // Only shows the buff.
  void Apply(const GameEntity& subject, BuffActionContext& requests, View::IBuffViewPool& views) const;

 protected:
  virtual void ChangeParameter(AttributeEntity& player) const = 0;
  virtual void RevertParameter(AttributeEntity& player) const = 0;
};

}  // namespace PlayerOnly

namespace Impls {

ENUM(EHealthChangeType, (Heal, 0), (Damage, 1))

// Multiplies the requests to heal or to hurt, whomever they are for. It hears of them as listeners do, when
// those made in time for this frame have been applied.
struct HealthChangeProcessorBuffModel final : BuffModel {
  EHealthChangeType changeType = EHealthChangeType::Heal;
  float multiplier = 0;

  void Apply(const GameEntity& subject, AttributeActionContext& changes, BuffActionContext& requests) const;

  RECORD_EXTENDS(HealthChangeProcessorBuffModel, BuffModel, (changeType), (multiplier))
};

// Changes an enemy's health after every interval, until the buff ends or the enemy's model is destroyed.
struct PeriodicChangeHealthBuffModel final : BuffModel {
  // Below 0 it hurts.
  MvUtils::Range damagePerTick;
  float applyIntervalS = 0;

  void Apply(const GameEntity& enemy, AttributeActionContext& changes, BuffActionContext& requests,
             MvUtils::RandomProvider::IRandomProvider& random, View::IBuffViewPool& views) const;

  RECORD_EXTENDS(PeriodicChangeHealthBuffModel, BuffModel, (damagePerTick), (applyIntervalS))
};

namespace PlayerOnly {

// Wears the active maxima of health and thirst down, past their floors. Its end restores them in full.
struct InfectionBuffModel final : Buffs::PlayerOnly::APlayerIntervalParamChangeBuffModel {
  float decreasePerTick = 0.5f;

  RECORD_EXTENDS(InfectionBuffModel, BuffModel, (decreasePerTick))

 private:
  void ChangeParam(AttributeEntity& player) const override;
  void RevertParam(AttributeEntity& player) const override;
};

// Multiplies the active maximum of health, and heals up to what that was before. Its end restores it in full.
struct MaxHealthChangeBuffModel final : Buffs::PlayerOnly::APlayerParamChangeBuffModel {
  float maxHealthMultiplier = 0;

  RECORD_EXTENDS(MaxHealthChangeBuffModel, BuffModel, (maxHealthMultiplier))

 private:
  void ChangeParameter(AttributeEntity& player) const override;
  void RevertParameter(AttributeEntity& player) const override;
};

// No more than a name, a duration and an icon.
struct StopStaminaRegBuffModel final : BuffModel {
  RECORD_EXTENDS(StopStaminaRegBuffModel, BuffModel)
};

}  // namespace PlayerOnly
}  // namespace Impls
}  // namespace Game::Models::Buffs
