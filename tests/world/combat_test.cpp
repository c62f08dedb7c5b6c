/*
 * Checks death, kill reports and tracers by changing components and letting frames pass. The first
 * test uses the whole player, while the Combat fixture registers just the damage and tracer
 * systems and gives them a plain overlay before it starts.
 */
#include "core/signals/game.h"
#include "engine/animation/animator.h"
#include "engine/device/clock.h"
#include "engine/device/device.h"
#include "game_model/generated/position_component.h"
#include "player_test.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/enemy_kill_component.h"
#include "survival/generated/player_action_context.h"
#include "survival/generated/player_action_matcher.h"
#include "world/game_entities.h"
#include "world/player/registration.h"

namespace {

using testing::ElementsAre;

TEST_F(PlayerTest, HeDiesOnceWhenNoHealthIsLeft) {
  player_.Start();
  const auto& deaths = Record<Game::Signals::SignalPlayerDead>();
  const auto leave = [&](float health) {
    contexts().attribute().playerEntity()->ReplaceHealth(health);
    Step();
  };
  leave(25);
  EXPECT_FLOAT_EQ(player_.hud().health, 0.25f);
  // The limit lies just below this: 0.01 still lives and 0.009 is dead. The further drop to 0 must
  // not announce a second death.
  leave(0.01f);
  EXPECT_FALSE(Player().isPlayerDead());

  leave(0.009f);
  leave(0);
  EXPECT_TRUE(player_.Animator().IsInState("Dead"));
  EXPECT_EQ(deaths.size(), 1u);
  EXPECT_THAT(player_.hud().windows, ElementsAre("GameEnded"));

  Player().isPlayerDead(false);
  leave(100);
  EXPECT_TRUE(player_.Animator().IsInState("Idle"));
}

class Combat : public RulesTest {
 protected:
  void SetUp() override {
    Use(Modules::World::Player::RegisterDamageSystems, Modules::World::Player::RegisterTracerSystems);
    Fake<IDamageOverlay>(hud_);
    Start();
  }

  PlainHud hud_;
};

TEST_F(Combat, RealKillsAreReportedAndThoseOfTheUnawareAreSudden) {
  const auto kill = [&] {
    GameEntity* const enemy = CreateAi(contexts().game(), {}, {});
    enemy->isDead(true);
    return enemy;
  };
  // Three enemies die: one with no target, one only feigning death and one that had the player as
  // its target. The feigned death gives no report, so two remain, sudden first. The single Step
  // comes after all flags are set.
  kill();
  kill()->isFakeDead(true);
  kill()->AddTarget(PlayerUid());
  Step();
  std::vector<bool> sudden;
  for (const auto* report : contexts().playerAction().GetGroup(PlayerActionMatcher::EnemyKill())) {
    sudden.push_back(report->enemyKill().HasSuddenKill);
  }
  EXPECT_THAT(sudden, ElementsAre(true, false));
}

TEST_F(Combat, ATracerFliesInGameTimeAndEndsInRealTime) {
  engine::Clock& clock = engine::Device::Current().clock();
  clock.timeScale(0.5f);
  GameEntity& tracer = *contexts().game().CreateEntity();
  tracer.AddProjectile(nullptr);
  tracer.AddPosition({});
  tracer.AddRotation(types::Quaternion::FromEuler({0, 90, 0}));
  tracer.AddSpeed(200);
  // The deadline is in real time. At half speed 0.2 real seconds are 0.1 game seconds, so a speed
  // of 200 covers 20 units, along +x after the quarter turn. One more Step passes the deadline,
  // whereas in game time it would be only about half reached.
  tracer.AddDeathTime(static_cast<float>(clock.realtimeSinceStartup()) + 0.21f);
  Play(0.2);
  EXPECT_THAT(tracer.position().Value, Near({20, 0, 0}));
  Step();
  EXPECT_EQ(contexts().game().entities().size(), 1u);
}

}  // namespace
