/*
 * Holds the player's starting values, movement and swimming speeds, attribute settings and the
 * default in-game settings. Nearly all of it is read through plain getters; the one search is for
 * the stamina row of an action. Only GameSettingsBase takes patches, and it also hands out a part
 * that callers can change, so its contents may differ from what was loaded. The rest offers its
 * data as values or const references.
 */
#pragma once

#include <optional>

#include "core/db/player/player.h"
#include "core/db/player/player_attributes.h"
#include "core/db/services/in_game_settings.h"
#include "core/db/tables/patchable_table.h"
#include "engine/content/assets.h"
#include "types/field_limits.h"
#include "types/interfaces.h"

namespace Db::Player::Impls {

// The record is not marked Required, unlike the others here, so the initialisers matter: they are
// what a newly made table holds.
struct InitialPlayerParametersBase final : Extends<engine::DataAsset, IPlayerParameters> {
  int initialCoins = 0;
  float speed = 4;
  float stealthSpeed = 1.2f;
  float jumpSpeed = 0.4f;
  float jumpForce = 1;
  float initialHealth = 0;
  float initialHunger = 0;
  float initialThirst = 0;
  float initialStamina = 0;
  // The game itself does not read this.
  float initialStaminaRegeneration = 0;
  float initialOxygen = 0;
  float initialVitality = 0;
  // The only field here with a limit in the record, as a divider has to stay clear of zero.
  float gravityDivider = 4;
  float stealthModeBonus = 30;
  float overloadedModePenalty = 20;

  int InitialCoins() const override { return initialCoins; }
  float Speed() const override { return speed; }
  float StealthSpeed() const override { return stealthSpeed; }
  float JumpSpeed() const override { return jumpSpeed; }
  float JumpForce() const override { return jumpForce; }
  float InitialHealth() const override { return initialHealth; }
  float InitialHunger() const override { return initialHunger; }
  float InitialThirst() const override { return initialThirst; }
  float InitialStamina() const override { return initialStamina; }
  // The only getter here that is not marked override, so do not expect to reach it through
  // IPlayerParameters.
  float InitialStaminaRegeneration() const { return initialStaminaRegeneration; }
  float InitialOxygen() const override { return initialOxygen; }
  float InitialVitality() const override { return initialVitality; }
  float GravityDivider() const override { return gravityDivider; }
  float StealthModeBonus() const override { return stealthModeBonus; }
  // Returns overloadedModePenalty; the getter and the member differ in name.
  float OverloadedStealthPenalty() const override { return overloadedModePenalty; }

  RECORD(InitialPlayerParametersBase, (initialCoins), (speed), (stealthSpeed), (jumpSpeed), (jumpForce),
         (initialHealth), (initialHunger), (initialThirst), (initialStamina), (initialStaminaRegeneration),
         (initialOxygen), (initialVitality), (gravityDivider, types::Within{0.01}), (stealthModeBonus),
         (overloadedModePenalty))
};

struct GameSettingsBase final
    : SettingsPatch::APatchableTable<GameSettingsBase, RemoteConfigParameter::Game, IGameSettingsBase> {
  // The two parts are optional so that a patch can give just one: with only mapSettings in it, the
  // player settings stay. A part that is given replaces the stored one whole, including the fields
  // that the patch did not mean to change.
  std::optional<PlayerSettingsVo> playerSettings;
  std::optional<MapSettingsVo> mapSettings;

  // Gives write access to the table itself: changes are seen by all later readers, until a patch
  // with player settings overwrites them. Throws std::bad_optional_access when there are none.
  PlayerSettingsVo& PlayerSettings() override { return playerSettings.value(); }
  const MapSettingsVo& MapSettings() const override { return mapSettings.value(); }

  RECORD(GameSettingsBase, (playerSettings, SettingsPatch::Patched{}, types::StoredName{"PlayerSettings"}),
         (mapSettings, SettingsPatch::Patched{}, types::StoredName{"MapSettings"}))
  RECORD_ATTRIBUTES(types::Required{})
};

// All three values are marked Required through the record, so the zeros here are only the state
// before loading.
struct SwimmingSettingsBase final : Extends<engine::DataAsset, ISwimmingSettingsBase> {
  float swimmingSpeed = 0;
  float divingSpeed = 0;
  float submergenceBorder = 0;

  float SwimmingSpeed() const override { return swimmingSpeed; }
  float DivingSpeed() const override { return divingSpeed; }
  float SubmergenceBorder() const override { return submergenceBorder; }

  RECORD(SwimmingSettingsBase, (swimmingSpeed), (divingSpeed), (submergenceBorder))
  RECORD_ATTRIBUTES(types::Required{})
};

}  // namespace Db::Player::Impls

namespace Db::Player::Attributes::Impls {

// Keeps each attribute's settings by value and returns references to them, so the results are good
// only while the table lives.
struct PlayerAttributesBase final : Extends<engine::DataAsset, IPlayerAttributesBase> {
  HealthSettingsVo healthSettings;
  // Also holds the rows that GetStaminaDecreaseByAction searches; the pointer it returns leads
  // into this member.
  StaminaSettingsVo staminaSettings;
  HungerSettingsVo hungerSettings;
  ThirstSettingsVo thirstSettings;
  ExhaustionSettingsVo exhaustionSettings;
  OxygenSettingsVo oxygenSettings;

  const HealthSettingsVo& HealthSettings() const override { return healthSettings; }
  const StaminaSettingsVo& StaminaSettings() const override { return staminaSettings; }
  const HungerSettingsVo& HungerSettings() const override { return hungerSettings; }
  const ThirstSettingsVo& ThirstSettings() const override { return thirstSettings; }
  const ExhaustionSettingsVo& ExhaustionSettings() const override { return exhaustionSettings; }
  const OxygenSettingsVo& OxygenSettings() const override { return oxygenSettings; }
  const StaminaDecreaseByAction* GetStaminaDecreaseByAction(EPlayerAction action) const override;

  RECORD(PlayerAttributesBase, (healthSettings), (staminaSettings), (hungerSettings), (thirstSettings),
         (exhaustionSettings), (oxygenSettings))
  RECORD_ATTRIBUTES(types::Required{})
};

}  // namespace Db::Player::Attributes::Impls

namespace Db::InGameSettings::Impls {

struct DefaultInGameSettingsBase final : Extends<engine::DataAsset, IDefaultInGameSettingsBase> {
  InGameSettingsVo settings;

  // The defaults are shared and const, so a caller that wants to adjust them needs a copy of its
  // own.
  const InGameSettingsVo& GetDefaultSettings() const override { return settings; }

  RECORD(DefaultInGameSettingsBase, (settings))
  RECORD_ATTRIBUTES(types::Required{})
};

}  // namespace Db::InGameSettings::Impls
