#pragma once

#include "core/values/complete_action_source_type.h"
#include "scenarios/harness/ui_test.h"

// For the cases about what each kind of player is offered.
namespace Tests::Playable::Gameplay::Utils::RevenueTargetingPlayableTestUtils {

// From the HUD, crafts a floor without its ingredients and checks the offer, which stays open.
engine::Routine ValidateInstantCraft(bool expectedAdVisible);

// These check nothing; a frame passes.
inline engine::Routine After_Location_Despawn_Interstitial(bool /*display*/) { co_await engine::NextFrame(); }
inline engine::Routine After_Location_Despawn_ToolDestroyed(
    Core::Utils::CompleteActionSourceType /*source*/) {
  co_await engine::NextFrame();
}

}  // namespace Tests::Playable::Gameplay::Utils::RevenueTargetingPlayableTestUtils
