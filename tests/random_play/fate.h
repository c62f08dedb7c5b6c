#pragma once

#include "hands.h"

namespace random_play {

// Chooses the kind of build and where the phone is, once it has been switched on.
void PreparePhone(Stage& stage);

// Before each frame: now and then it brings items, coins, enemies or wounds, takes the player to something of
// interest, or changes how the network, the ads and the store behave.
void LetFateAct(Stage& stage, Hands& hands);

}  // namespace random_play
