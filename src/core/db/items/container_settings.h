#pragma once

#include "core/db/patch.h"
#include "core/values/objects.h"
#include "types/interfaces.h"
#include "types/record.h"

namespace Db::Container {

// How many slots a container starts with, and how far and at what price it can grow.
struct ContainerSettings {
  int StartCapacity = 0;
  // Slots that expansions may add beyond the start.
  int MaxSlotsForAd = 0;
  int AddSlotsForCoinsPrice = 0;

  RECORD(ContainerSettings, (StartCapacity), (MaxSlotsForAd), (AddSlotsForCoinsPrice))
};

struct IContainerSettingsBase {
  virtual ~IContainerSettingsBase() = default;
  virtual const Container::ContainerSettings& ContainerSettings() const = 0;
};

// Of the player's inventory.
struct IInventorySettingsBase : Implements<IContainerSettingsBase, Core::Utils::SettingsPatch::IPatcher> {};

struct IChestsBase : Implements<Core::Utils::SettingsPatch::IPatcher> {
  // An error for what is no chest.
  virtual const ContainerSettings& GetSettingsByType(EObjectType type) const = 0;
};

// Slots of all drop containers and of their inner compartments.
struct IGlobalContainerSettingsBase {
  virtual ~IGlobalContainerSettingsBase() = default;
  virtual int ContainerCapacity() const = 0;
  virtual int InnerContainerCapacity() const = 0;
};

}  // namespace Db::Container
