/*
 * A test fixture with a walking player on top of the running rules, and a matcher for vectors that
 * lie close together. The player registers all it needs while the fixture is built, so a test may
 * still change the rules before it starts him.
 */
#pragma once

#include <gmock/gmock.h>

#include <algorithm>

#include "actions/generated/action_context.h"
#include "actions/generated/input_context.h"
#include "engine/audio/audio_listener.h"
#include "engine/content/assets.h"
#include "game_model/generated/game_context.h"
#include "rules_test.h"
#include "walking_player.h"

MATCHER_P2(IsNear, expected, tolerance, "is near " + expected.ToString()) {
  *result_listener << arg.ToString();
  return types::Distance(arg, expected) <= tolerance;
}

inline auto Near(types::Vector3 expected, float tolerance = 0.02f) { return IsNear(expected, tolerance); }

class PlayerTest : public RulesTest {
 protected:
  GameContext& game() { return contexts().game(); }
  InputContext& input() { return contexts().input(); }
  ActionContext& action() { return contexts().action(); }

  // How many of the last sounds have a clip whose name begins so.
  static int Heard(std::string_view name) {
    return static_cast<int>(
        std::ranges::count_if(engine::AudioListener::Current().LastPlayed(),
                              [&](const auto& sound) { return sound.clip->name().starts_with(name); }));
  }

  WalkingPlayer player_{*this};
};
