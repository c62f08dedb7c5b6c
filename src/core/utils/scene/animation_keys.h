#pragma once

#include "engine/animation/animator.h"

// The animator parameters of the player's character.
namespace Core::Utils::AnimationKeys {

inline constexpr int X = engine::Animator::Hash("X");
inline constexpr int Y = engine::Animator::Hash("Y");
inline constexpr int PushSpeed = engine::Animator::Hash("PushSpeed");
inline constexpr int Grounded = engine::Animator::Hash("Grounded");
inline constexpr int Jump = engine::Animator::Hash("Jump");
inline constexpr int VerticalVelocity = engine::Animator::Hash("VerticalVelocity");
inline constexpr int IsMoving = engine::Animator::Hash("IsMoving");
inline constexpr int Sneak = engine::Animator::Hash("Sneak");
inline constexpr int Attack = engine::Animator::Hash("Attack");
inline constexpr int UseTool = engine::Animator::Hash("UseTool");
inline constexpr int IsSwim = engine::Animator::Hash("IsSwim");
inline constexpr int SwimSpeed = engine::Animator::Hash("SwimSpeed");
inline constexpr int Dead = engine::Animator::Hash("Dead");

}  // namespace Core::Utils::AnimationKeys
