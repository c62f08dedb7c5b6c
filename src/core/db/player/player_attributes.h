#pragma once

#include <string>
#include <vector>

#include "core/values/player.h"
#include "types/record.h"

// How the player's attributes drain, recover and act on each other. The rules work through buffs, known by
// their names; thresholds and multipliers are shares of an attribute's permanent maximum unless they say
// otherwise.
namespace Db::Player::Attributes::Buffs {

// Changes an attribute by delta after every interval.
struct ChangeAttributeIntervalBuff {
  std::string buffName;
  float delta = 0;
  int intervalSec = 0;

  RECORD(ChangeAttributeIntervalBuff, (buffName), (delta), (intervalSec))
  RECORD_ATTRIBUTES(types::Required{})
};

struct ChangeAttributeByActionBuff {
  std::string buffName;
  EPlayerAction playerAction{};
  float delta = 0;

  RECORD(ChangeAttributeByActionBuff, (buffName), (playerAction), (delta))
  RECORD_ATTRIBUTES(types::Required{})
};

// Takes a share of the permanent maximum off the active maximum after every interval.
struct DecreaseActiveMaxBuff {
  std::string buffName;
  float fromPermanentMaxMultiplier = 0;
  int intervalSec = 0;

  RECORD(DecreaseActiveMaxBuff, (buffName), (fromPermanentMaxMultiplier), (intervalSec))
  RECORD_ATTRIBUTES(types::Required{})
};

using DecreaseStaminaActiveMaxBuff = DecreaseActiveMaxBuff;
using DecreaseHungerActiveMaxBuff = DecreaseActiveMaxBuff;
using DecreaseThirstActiveMaxBuff = DecreaseActiveMaxBuff;

// Gives back a share of the active maximum after every interval.
struct RestoreStaminaCurrentFromActiveMaxBuff {
  std::string buffName;
  float multiplier = 0;
  int intervalSec = 0;

  RECORD(RestoreStaminaCurrentFromActiveMaxBuff, (buffName), (multiplier), (intervalSec))
  RECORD_ATTRIBUTES(types::Required{})
};

// Gives back health while the player is well fed.
struct IncreaseHealthBuff {
  float hungerFromPermanentMaxThreshold = 0;
  ChangeAttributeIntervalBuff increaseBuff;

  RECORD(IncreaseHealthBuff, (hungerFromPermanentMaxThreshold), (increaseBuff))
  RECORD_ATTRIBUTES(types::Required{})
};

struct ChangeStaminaRegSpeedBuff {
  std::string buffName;
  float thirstFromPermanentMaxThreshold = 0;
  // 1 changes nothing, 1.5 adds half of the speed, 0.75 takes a quarter off.
  float staminaRegSpeedMultiplier = 0;

  RECORD(ChangeStaminaRegSpeedBuff, (buffName), (thirstFromPermanentMaxThreshold),
         (staminaRegSpeedMultiplier))
  RECORD_ATTRIBUTES(types::Required{})
};

}  // namespace Db::Player::Attributes::Buffs

namespace Db::Player::Attributes {

struct HealthSettingsVo {
  // Drains another attribute while health is low.
  struct DecreaseAttributeBuff {
    float healthFromPermanentMaxThreshold = 0;
    Buffs::ChangeAttributeIntervalBuff buff;

    RECORD(DecreaseAttributeBuff, (healthFromPermanentMaxThreshold), (buff))
    RECORD_ATTRIBUTES(types::Required{})
  };

  DecreaseAttributeBuff decreaseHungerBuff;
  DecreaseAttributeBuff decreaseThirstBuff;

  RECORD(HealthSettingsVo, (decreaseHungerBuff), (decreaseThirstBuff))
  RECORD_ATTRIBUTES(types::Required{})
};

struct StaminaDecreaseByAction {
  EPlayerAction playerAction{};
  // Taken off the active maximum.
  float decreaseStaminaActiveFromPermanentMultiplier = 0;
  // Points taken off stamina itself.
  float decreaseStamina = 0;

  RECORD(StaminaDecreaseByAction, (playerAction), (decreaseStaminaActiveFromPermanentMultiplier),
         (decreaseStamina))
  RECORD_ATTRIBUTES(types::Required{})
};

struct StaminaSettingsVo {
  // Keeps stamina from recovering for a while.
  struct StopStaminaRegBuff {
    std::string buffName;
    int elapsedSec = 0;

    RECORD(StopStaminaRegBuff, (buffName), (elapsedSec))
    RECORD_ATTRIBUTES(types::Required{})
  };

  Buffs::DecreaseStaminaActiveMaxBuff decreaseStaminaActiveMaxBuff;
  Buffs::RestoreStaminaCurrentFromActiveMaxBuff restoreStaminaCurrentFromActiveMaxBuff;
  StopStaminaRegBuff stopStaminaRegWhenZero;
  // The game itself does not read what crafts, collecting, harvests and kills cost: other rules use up their
  // reports first.
  std::vector<StaminaDecreaseByAction> staminaDecreaseByActions;

  RECORD(StaminaSettingsVo, (decreaseStaminaActiveMaxBuff), (restoreStaminaCurrentFromActiveMaxBuff),
         (stopStaminaRegWhenZero), (staminaDecreaseByActions))
  RECORD_ATTRIBUTES(types::Required{})
};

struct HungerSettingsVo {
  // Keeps stamina from recovering while the player starves.
  struct StopStaminaRegBuff {
    std::string buffName;
    float hungerFromPermanentMaxThreshold = 0;

    RECORD(StopStaminaRegBuff, (buffName), (hungerFromPermanentMaxThreshold))
    RECORD_ATTRIBUTES(types::Required{})
  };

  Buffs::DecreaseHungerActiveMaxBuff decreaseHungerActiveMaxBuff;
  Buffs::ChangeAttributeIntervalBuff decreaseHungerBuff;
  Buffs::IncreaseHealthBuff increaseHealthBuff;
  StopStaminaRegBuff stopStaminaRegBuff;
  Buffs::ChangeAttributeIntervalBuff decreaseHealthWhenZeroHungerBuff;
  // The game itself does not read this.
  std::vector<Buffs::ChangeAttributeByActionBuff> hungerDecreaseByActions;

  RECORD(HungerSettingsVo, (decreaseHungerActiveMaxBuff), (decreaseHungerBuff), (increaseHealthBuff),
         (stopStaminaRegBuff), (decreaseHealthWhenZeroHungerBuff), (hungerDecreaseByActions))
  RECORD_ATTRIBUTES(types::Required{})
};

struct ThirstSettingsVo {
  Buffs::DecreaseThirstActiveMaxBuff decreaseThirstActiveMaxBuff;
  Buffs::ChangeAttributeIntervalBuff decreaseThirstBuff;
  Buffs::ChangeStaminaRegSpeedBuff increaseStaminaRegSpeedBuff;
  Buffs::ChangeStaminaRegSpeedBuff decreaseStaminaRegSpeedBuff;
  Buffs::ChangeAttributeIntervalBuff decreaseHealthWhenZeroThirstBuff;
  // The game itself does not read this.
  std::vector<Buffs::ChangeAttributeByActionBuff> thirstDecreaseByActions;

  RECORD(ThirstSettingsVo, (decreaseThirstActiveMaxBuff), (decreaseThirstBuff), (increaseStaminaRegSpeedBuff),
         (decreaseStaminaRegSpeedBuff), (decreaseHealthWhenZeroThirstBuff), (thirstDecreaseByActions))
  RECORD_ATTRIBUTES(types::Required{})
};

// How far an active maximum can fall.
struct MinActiveMaxAttributeFromPermanentMaxThreshold {
  float fromPermanentMaxThreshold = 0;

  RECORD(MinActiveMaxAttributeFromPermanentMaxThreshold, (fromPermanentMaxThreshold))
  RECORD_ATTRIBUTES(types::Required{})
};

// The share of an active maximum by which a deed changes it; below 0 it falls.
struct ChangeAttributeActiveMax {
  float attributeFromPermanentMaxThreshold = 0;

  RECORD(ChangeAttributeActiveMax, (attributeFromPermanentMaxThreshold))
  RECORD_ATTRIBUTES(types::Required{})
};

struct HealthExhaustion {
  MinActiveMaxAttributeFromPermanentMaxThreshold minActiveMaxHealth;
  // The share of a damage by which it lowers the active maximum too.
  float activeMaxHealthDecreaseByDamageMultiplier = 0;

  RECORD(HealthExhaustion, (minActiveMaxHealth), (activeMaxHealthDecreaseByDamageMultiplier))
  RECORD_ATTRIBUTES(types::Required{})
};

struct HungerExhaustion {
  MinActiveMaxAttributeFromPermanentMaxThreshold minActiveMaxHunger;
  ChangeAttributeActiveMax craftExhaustion;
  // The game itself does not read this.
  ChangeAttributeActiveMax resourceExtractionExhaustion;

  RECORD(HungerExhaustion, (minActiveMaxHunger), (craftExhaustion), (resourceExtractionExhaustion))
  RECORD_ATTRIBUTES(types::Required{})
};

struct ThirstExhaustion {
  MinActiveMaxAttributeFromPermanentMaxThreshold minActiveMaxThirst;
  ChangeAttributeActiveMax craftExhaustion;
  // The game itself does not read this.
  ChangeAttributeActiveMax resourceExtractionExhaustion;

  RECORD(ThirstExhaustion, (minActiveMaxThirst), (craftExhaustion), (resourceExtractionExhaustion))
  RECORD_ATTRIBUTES(types::Required{})
};

struct StaminaExhaustion {
  MinActiveMaxAttributeFromPermanentMaxThreshold minActiveMaxStamina;
  // The game itself does not read this.
  ChangeAttributeActiveMax resourceExtractionExhaustion;

  RECORD(StaminaExhaustion, (minActiveMaxStamina), (resourceExtractionExhaustion))
  RECORD_ATTRIBUTES(types::Required{})
};

struct ExhaustionSettingsVo {
  HealthExhaustion healthExhaustion;
  HungerExhaustion hungerExhaustion;
  ThirstExhaustion thirstExhaustion;
  StaminaExhaustion staminaExhaustion;

  RECORD(ExhaustionSettingsVo, (healthExhaustion), (hungerExhaustion), (thirstExhaustion),
         (staminaExhaustion))
  RECORD_ATTRIBUTES(types::Required{})
};

struct OxygenSettingsVo {
  struct ChangeOxygenUnderWaterPerSecond {
    // The depth from which on the player holds his breath.
    float maxSubmergence = 0;
    float delta = 0;

    RECORD(ChangeOxygenUnderWaterPerSecond, (maxSubmergence), (delta))
    RECORD_ATTRIBUTES(types::Required{})
  };
  struct ChangeOxygenPerSecond {
    float delta = 0;

    RECORD(ChangeOxygenPerSecond, (delta))
    RECORD_ATTRIBUTES(types::Required{})
  };

  ChangeOxygenUnderWaterPerSecond changeOxygenUnderWaterPerSecond;
  ChangeOxygenPerSecond regenerateOxygenAboveTheWater;
  Buffs::ChangeAttributeIntervalBuff changeHealthWhenZeroOxygenBuff;

  RECORD(OxygenSettingsVo, (changeOxygenUnderWaterPerSecond), (regenerateOxygenAboveTheWater),
         (changeHealthWhenZeroOxygenBuff))
  RECORD_ATTRIBUTES(types::Required{})
};

struct IPlayerAttributesBase {
  virtual ~IPlayerAttributesBase() = default;
  virtual const HealthSettingsVo& HealthSettings() const = 0;
  virtual const StaminaSettingsVo& StaminaSettings() const = 0;
  virtual const HungerSettingsVo& HungerSettings() const = 0;
  virtual const ThirstSettingsVo& ThirstSettings() const = 0;
  virtual const ExhaustionSettingsVo& ExhaustionSettings() const = 0;
  virtual const OxygenSettingsVo& OxygenSettings() const = 0;
  // Null for an action that costs no stamina.
  virtual const StaminaDecreaseByAction* GetStaminaDecreaseByAction(EPlayerAction action) const = 0;
};

}  // namespace Db::Player::Attributes
