#pragma once

#include "core/db/patch.h"
#include "core/values/player.h"
#include "types/interfaces.h"
#include "types/maths.h"

namespace Db::Player {

// What a new player starts with and how he moves.
struct IPlayerParameters {
  virtual ~IPlayerParameters() = default;
  virtual int InitialCoins() const = 0;
  // In units per second.
  virtual float Speed() const = 0;
  virtual float StealthSpeed() const = 0;
  virtual float JumpSpeed() const = 0;
  virtual float JumpForce() const = 0;
  virtual float InitialHealth() const = 0;
  virtual float InitialHunger() const = 0;
  virtual float InitialThirst() const = 0;
  virtual float InitialStamina() const = 0;
  virtual float InitialOxygen() const = 0;
  // Health regained per second.
  virtual float InitialVitality() const = 0;
  virtual float GravityDivider() const = 0;
  // Added to stealth while sneaking.
  virtual float StealthModeBonus() const = 0;
  // Taken off stealth while carrying too much.
  virtual float OverloadedStealthPenalty() const = 0;
};

struct PlayerSettingsVo {
  // The game itself does not read this.
  float Sensetivity = 0.5f;
  // Up to which distance an object counts as nearby.
  float NearbyDistance = 5;
  // The game itself does not read this.
  int FullReviveCoinsPrice = 10;

  RECORD(PlayerSettingsVo, (Sensetivity), (NearbyDistance), (FullReviveCoinsPrice))
};

// The game itself does not read these.
struct MapSettingsVo {
  types::Vector3 MoveStart{0, 0, -2.4f};
  types::Vector3 MoveEnd{0, 0, 2.4f};
  int SpeedMultiplier = 1;
  int MaxSpeed = 5;
  int GroundTileXCount = 0;
  int GroundTileZCount = 0;
  int GroundTileSize = 0;
  int LocationThresholdDisance = 0;
  int TileCenterOffset = 0;
  int SecondTutorialTilesOffset = 0;
  float RailLenght = 0;

  RECORD(MapSettingsVo, (MoveStart), (MoveEnd), (SpeedMultiplier), (MaxSpeed), (GroundTileXCount),
         (GroundTileZCount), (GroundTileSize), (LocationThresholdDisance), (TileCenterOffset),
         (SecondTutorialTilesOffset), (RailLenght))
};

struct IGameSettingsBase : Implements<Core::Utils::SettingsPatch::IPatcher> {
  // Whoever reads it later sees what is written to it.
  virtual PlayerSettingsVo& PlayerSettings() = 0;
  virtual const MapSettingsVo& MapSettings() const = 0;
};

struct ISwimmingSettingsBase {
  virtual ~ISwimmingSettingsBase() = default;
  // Sideways and up or down, in units per second.
  virtual float SwimmingSpeed() const = 0;
  virtual float DivingSpeed() const = 0;
  // The depth at which a swimmer stops rising.
  virtual float SubmergenceBorder() const = 0;
};

}  // namespace Db::Player
