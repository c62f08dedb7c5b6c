/*
 * Three scenarios check that an enemy out of reach picks up a target once the player makes a
 * noise: a radio switched on, a rifle shot, a short walk. They share a base that substitutes the
 * game and sets the enemy at a measured distance, keeping a pointer to it in enemy_. Each case
 * first asserts that there is no target, then makes its noise, waits two seconds and asserts that
 * there is one. PlaceEnemy therefore has to finish before anything reads enemy_.
 */
#include "game_model/generated/ai_passive_radius.h"
#include "game_model/generated/position_component.h"
#include "scenarios/cases/enemies/ai_playable_test.h"
#include "world/game_entities.h"

namespace Tests::Playable::Gameplay::Ai::Noise {
namespace {

using Db::EObjectType;

// An enemy stands with its back to the player, too far away to notice him without a noise.
class ANoisePlayableTest : public AAiPlayableTest {
 public:
  void SubstituteResources() override {
    SubstituteGame(AggressiveZombies);
    SubstituteTrees();
  }

 protected:
  // So far beyond its passive radius, which is read off another enemy in the distance.
  Routine PlaceEnemy(float beyond) {
    // The half second lets the game run on the sample before its radius component is read. With a
    // radius of 10 and beyond = 2, the enemy under test stands 12 ahead.
    const GameEntity& sample = CreateEnemyAt({500, 500, 500});
    co_await Seconds(0.5f);
    enemy_ = &CreateEnemyAhead(sample.aiPassiveRadius().Value + beyond);
  }

  // Not owned, and null until PlaceEnemy has run.
  const GameEntity* enemy_ = nullptr;
};

class AiReactToRadioNoisePlayableTest final : public ANoisePlayableTest {
 public:
  Routine AiBecomeAggressiveAfterRadioEnable_Test() {
    co_await GameplayUtils::Load();
    co_await Seconds(1);
    co_await PlaceEnemy(2);
    co_await Seconds(1);
    // Without this check the case would also pass if the enemy had noticed the player by distance
    // alone.
    Assert::IsFalse(enemy_->hasTarget());

    const GameEntity* radio =
        CreateNoiseSource(game(), PlayerEntity().position().Value + types::Vector3::Forward,
                          Db::Noise::ENoiseType::Radio, EObjectType::RadioTablet);
    co_await Seconds(1);
    co_await GameplayUtils::FakeTouchLeft(200);
    co_await GameplayUtils::FakeTouchDown(60);
    co_await Seconds(1);
    co_await GameplayUtils::Interact();
    co_await Seconds(2);
    // Asserted before the target, so that a radio that stayed silent is told apart from an enemy
    // that did not react.
    Assert::IsTrue(radio->hasNoise());
    Assert::IsTrue(enemy_->hasTarget(), "Ai has target");
    co_await Seconds(2);
  }
};

class AiReactToShotNoisePlayableTest final : public ANoisePlayableTest {
 public:
  void SubstituteResources() override {
    // The base substitutions are kept and extended, since this override replaces the inherited
    // one.
    ANoisePlayableTest::SubstituteResources();
    SubstituteWeapons();
    SubstituteItems({{EObjectType::Ak47, 1}});
  }

  Routine AiBecomeAggressiveAfterShotNoise_Test() {
    co_await GameplayUtils::Load();
    co_await Equip(EObjectType::Ak47);
    co_await PlaceEnemy(2);
    co_await GameplayUtils::FakeTouchRight(50);
    co_await Seconds(1);
    Assert::IsFalse(enemy_->hasTarget());

    co_await GameplayUtils::Interact();
    co_await Seconds(2);
    Assert::IsTrue(enemy_->hasTarget(), "Ai has target");
    co_await Seconds(2);
  }
};

class AiReactToWalkPlayableTest final : public ANoisePlayableTest {
 public:
  Routine AiBecomeAggressiveAfterWalkNoise_Test() {
    co_await GameplayUtils::Load();
    co_await Seconds(1);
    // One unit beyond the radius is enough here, and four idle seconds show that standing still
    // does not alert the enemy.
    co_await PlaceEnemy(1);
    co_await Seconds(4);
    Assert::IsFalse(enemy_->hasTarget());

    // The enemy is ahead and the step goes backward, so coming closer cannot be what gives the
    // player away.
    co_await GameplayUtils::FakeMoveBackward();
    co_await Seconds(0.5f);
    co_await GameplayUtils::FakeMoveStop();
    co_await Seconds(2);
    Assert::IsTrue(enemy_->hasTarget(), "Ai has target");
    co_await Seconds(1);
  }
};

CASE(AiReactToRadioNoisePlayableTest, AiBecomeAggressiveAfterRadioEnable_Test);
CASE(AiReactToShotNoisePlayableTest, AiBecomeAggressiveAfterShotNoise_Test);
CASE(AiReactToWalkPlayableTest, AiBecomeAggressiveAfterWalkNoise_Test);

}  // namespace
}  // namespace Tests::Playable::Gameplay::Ai::Noise
