#pragma once

#include "core/contexts.h"
#include "game_model/generated/game_context.h"
#include "runner/checks.h"
#include "survival/generated/skill_context.h"

// The player's entities; that of his attributes is PlayerAttributeUtils::Player(). A case fails when it asks
// for one that is not there, and the cases after it still run.
namespace Tests::Playable::Gameplay {

inline GameEntity& PlayerEntity() {
  GameEntity* const player = Contexts::sharedInstance().game().playerEntity();
  runner::Assert::IsNotNull(player, "The player in the game");
  return *player;
}

inline SkillEntity& PlayerSkills() {
  SkillEntity* const player = Contexts::sharedInstance().skill().playerEntity();
  runner::Assert::IsNotNull(player, "The player among the skills");
  return *player;
}

}  // namespace Tests::Playable::Gameplay
