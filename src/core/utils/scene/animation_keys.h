/*
 * Hashes the names of the animator parameters once, during static initialisation, so that later
 * code can pass numbers instead of strings.
 */
#pragma once

#include "engine/animation/animator.h"

// The animator parameters of the player's character.
namespace Core::Utils::AnimationKeys {

// Inline makes each key one object across all files that include it. Static objects elsewhere must
// not rely on these values, as they may be initialised earlier.
inline const int X = engine::Animator::Hash("X");
inline const int Y = engine::Animator::Hash("Y");
inline const int PushSpeed = engine::Animator::Hash("PushSpeed");
inline const int Grounded = engine::Animator::Hash("Grounded");
inline const int Jump = engine::Animator::Hash("Jump");
inline const int VerticalVelocity = engine::Animator::Hash("VerticalVelocity");
inline const int IsMoving = engine::Animator::Hash("IsMoving");
inline const int Sneak = engine::Animator::Hash("Sneak");
inline const int Attack = engine::Animator::Hash("Attack");
inline const int UseTool = engine::Animator::Hash("UseTool");
inline const int IsSwim = engine::Animator::Hash("IsSwim");
inline const int SwimSpeed = engine::Animator::Hash("SwimSpeed");
inline const int Dead = engine::Animator::Hash("Dead");

}  // namespace Core::Utils::AnimationKeys
