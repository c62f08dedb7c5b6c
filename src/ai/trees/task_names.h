/*
 * Holds the words by which a tree's tasks find their builders, and the conversion between their
 * two spellings. Files use the form with underscores, since the names serve as XML elements there,
 * and builders use the form with blanks. TaskNameOf therefore has to be applied to a name from a
 * file before a builder is looked up. Changing a word here cuts off the trees that already use it.
 */
#pragma once

#include <algorithm>
#include <string>

// What tasks are called, in the designer and in the game.
namespace Game::Models::Ai {

// XML names cannot have blanks.
inline std::string ElementNameOf(std::string taskName) {
  // "move to target" becomes "move_to_target". The parameter is a copy, so the caller's string
  // stays as it was.
  std::ranges::replace(taskName, ' ', '_');
  return taskName;
}

inline std::string TaskNameOf(std::string elementName) {
  // This undoes the function above only for names without underscores of their own: "a_b" would
  // come back as "a b". New task names should therefore use blanks alone.
  std::ranges::replace(elementName, '_', ' ');
  return elementName;
}

namespace DefaultTaskNames {

// ATaskBuilder stores the pointer and not a copy of the text, which works because string literals
// last as long as the program. Compare names by their text and not by address.
inline constexpr const char* Selector = "selector";
inline constexpr const char* SelectorRandom = "selector random";
inline constexpr const char* Sequence = "sequence";
inline constexpr const char* Repeater = "repeater";
inline constexpr const char* SelectorRepeater = "selector repeater";
inline constexpr const char* Inverter = "inverter";
inline constexpr const char* ReturnSuccess = "return success";
inline constexpr const char* ReturnFailure = "return failure";
// Needs two whole numbers, "chance" and "outOf"; the parents above take no parameters.
inline constexpr const char* SuccessWithChance = "success with chance";

}  // namespace DefaultTaskNames

namespace TaskNames {

// This name, "idle", "has end point", "move stopped", "is target in look range" and the two about
// the lair zone belong to builders in the InDevelopment namespace.
inline constexpr const char* ChanceIdle = "chance idle";
// Needs "minWaitTime" and "maxWaitTime", which may be fractions.
inline constexpr const char* WaitTime = "wait time";
inline constexpr const char* Idle = "idle";
inline constexpr const char* HasEndPoint = "has end point";
inline constexpr const char* HasTarget = "has target";
inline constexpr const char* IsAttacking = "is attacking";
inline constexpr const char* IsConstructionTarget = "is construction target";
inline constexpr const char* IsPlayerInRadius = "is player in radius";
// Unlike the other conditions it takes parameters, so its builder does not derive from
// AConditionBuilder.
inline constexpr const char* IsRemainingDistanceLow = "is remaining distance low";
inline constexpr const char* IsTargetAvailable = "is target available";
inline constexpr const char* IsTargetInAttackAngle = "is target in attack angle";
inline constexpr const char* IsTargetInAttackDistance = "is target in attack distance";
inline constexpr const char* IsTargetInLookRange = "is target in look range";
inline constexpr const char* MoveStopped = "move stopped";
inline constexpr const char* PathToPlayerExists = "path to player exists";
inline constexpr const char* StayInLairZone = "stay in lair zone";
inline constexpr const char* TargetInLairZone = "target in lair zone";
inline constexpr const char* WasAttacked = "was attacked";
inline constexpr const char* Appear = "appear";
inline constexpr const char* Attack = "attack";
inline constexpr const char* ContinueGoingToTarget = "continue going to target";
inline constexpr const char* FindConstructionToAttack = "find construction to attack";
inline constexpr const char* FindRandomPoint = "find random point";
inline constexpr const char* GoToNoise = "go to noise";
inline constexpr const char* LookToTarget = "look to target";
inline constexpr const char* MoveToTarget = "move to target";
inline constexpr const char* RemoveDesiredPosition = "remove desired position";
inline constexpr const char* RemoveTarget = "remove target";
inline constexpr const char* SetTargetPlayer = "set target player";
inline constexpr const char* WanderAroundHome = "wander around home";

// Reserved: no builder answers to these.
inline constexpr const char* WaitWhileWaking = "wait while waking";
// The library's Get raises an error for a name without a builder, so a tree that uses one of these
// names cannot be built.
inline constexpr const char* CanSeeTarget = "can see target";
inline constexpr const char* Hide = "hide";
inline constexpr const char* WaitTargetAvailable = "wait target available";
inline constexpr const char* ListenNoise = "listen noise";
inline constexpr const char* NoHealth = "no health";
inline constexpr const char* Dead = "dead";
inline constexpr const char* StopMove = "stop move";
inline constexpr const char* IdleIfTooFar = "idle if too far";
inline constexpr const char* MoveToEndPoint = "move to end point";
inline constexpr const char* SetIdleState = "set idle state";
inline constexpr const char* IsAiStateIdle = "is ai state idle";
inline constexpr const char* RemoveIdleState = "remove idle state";
inline constexpr const char* DestroyAllNoise = "destroy all noise";
inline constexpr const char* RemoveDamaged = "remove damaged";
inline constexpr const char* FakeDeath = "fake death";
inline constexpr const char* IsFakeDead = "is fake dead";

}  // namespace TaskNames
}  // namespace Game::Models::Ai
