#pragma once

#include "engine/device/device.h"

// What tells a player's phone from all others. Runs that are to be repeated keep to the settings of a new
// device.

// What the machine's clock shows.
types::DateTime MachineTime();

// The machine's time zone, and the language of the environment if the content has its texts.
void TakePlaceOfMachine(engine::DeviceSettings& settings);

// Gives the device the id that its saves keep. It is drawn when they have none yet.
void TakeIdOfSaves(engine::Device& device);
