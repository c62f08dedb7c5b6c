/*
 * Checks that oxygen stays full on land, falls under water, returns on leaving it and costs health
 * once it is used up. Each case loads the game and has CreateWater put water around the player;
 * the cases that need dry land then walk him out backwards. The substituted table of starting
 * parameters gives the full value against which oxygen is measured. The indicator must follow
 * oxygen under water and be hidden once the player breathes freely.
 */
#include "core/db/tables/player.h"
#include "scenarios/cases/player.h"
#include "scenarios/harness/case.h"
#include "scenarios/harness/player_attribute_utils.h"
#include "survival/generated/oxygen_component.h"
#include "ui/status/vitals.h"
#include "world/game_entities.h"

namespace Tests::Playable::Gameplay::PlayerAttributes {
namespace {

// The water is made around the player, deep enough to cover him.
class PlayerOxygenTest final : public Utils::PlayerAttributeUtils {
 public:
  static constexpr const char* INITIAL_PLAYER_PARAMETERS_BASE_PATH =
      "BaseGameLoop/PlayerAttributes/InitialPlayerParametersBase";

  void SubstituteResources() override {
    playerParameters_ =
        SubstituteTable<Db::Player::IPlayerParameters, Db::Player::Impls::InitialPlayerParametersBase>(
            INITIAL_PLAYER_PARAMETERS_BASE_PATH);
    // An override replaces the base class's version, so the substitutes made there have to be
    // asked for by name.
    PlayerAttributeUtils::SubstituteResources();
  }

  Routine OutOfWater_UnchangedOxygen() {
    co_await GameplayUtils::Load();
    co_await CreateWater();
    co_await MoveOutOfWater();
    co_await Seconds(10);
    AssertBreathesFreely();
  }

  Routine InWater_ChangeOxygen() {
    co_await GameplayUtils::Load();
    co_await CreateWater();
    co_await Seconds(3);
    Assert::IsTrue(PlayerEntity().hasInWater(), "The player is in the water");
    AssertOxygenBarFollows();
    Assert::AreNotEqual(playerParameters_->InitialOxygen(), Oxygen());
  }

  Routine InWater_ThenOut_OxygenRegeneration() {
    co_await GameplayUtils::Load();
    co_await CreateWater();
    co_await Seconds(2);
    Assert::IsTrue(PlayerEntity().hasInWater(), "The player is in the water");
    // Makes sure that some oxygen is missing; otherwise the check at the end would prove no
    // regeneration.
    Assert::Less(Oxygen(), playerParameters_->InitialOxygen());
    AssertOxygenBarFollows();

    co_await MoveOutOfWater();
    co_await Seconds(6);
    AssertBreathesFreely();
  }

  Routine InWater_WhenOxygenIsZero_DecreaseHealth() {
    co_await GameplayUtils::Load();
    co_await CreateWater();
    // Taken before the oxygen runs out, as the value below which health must have fallen at the
    // end.
    const float healthBefore = Health();
    Vitality(0);
    Assert::IsTrue(PlayerEntity().hasInWater(), "The player is in the water");
    AssertOxygenBarFollows();

    // Ten seconds must use up the oxygen, and a single second after that must already cost health.
    co_await Seconds(10);
    Assert::AreApproximatelyEqual(0, Oxygen());
    AssertOxygenBarFollows();

    co_await Seconds(1);
    Assert::Less(Health(), healthBefore);
    AssertOxygenBarFollows();
  }

 private:
  static float Oxygen() { return Player().oxygen().Value; }
  static Game::Ui::HudIndicatorViewWithInfo& Indicator() {
    return *Find<Game::Ui::InWaterView>().oxygenIndicator;
  }
  static bool HasOxygenUI() { return Indicator().object().ActiveSelf(); }
  // The image is filled from 0 to 1 while oxygen counts to 100, so a fill of 0.75 is read as 75.
  static float OxygenUI() { return Indicator().ImageProgress->fillAmount() * 100; }

  // The entity only describes the water and asks to be instantiated. The frame at the end gives
  // the game time to act on that before a case goes on.
  static Routine CreateWater() {
    GameEntity* const water = CreateWithUid(Contexts::sharedInstance().game());
    water->AddPosition({0, 0, 0});
    water->AddPrefab("Water");
    water->isInstantiate(true);
    co_await NextFrame();
  }

  // Six seconds of walking have to carry the player past the edge of the water. He keeps walking
  // until he is told to stop.
  static Routine MoveOutOfWater() {
    co_await GameplayUtils::FakeMoveBackward();
    co_await Seconds(6);
    co_await GameplayUtils::FakeMoveStop();
  }

  static void AssertOxygenBarFollows(Assert::Here here = Assert::Here::current()) {
    Assert::IsTrue(HasOxygenUI(), "The oxygen indicator is shown", here);
    Assert::AreWithin(Oxygen(), OxygenUI(), 0.1f, "The oxygen bar", here);
  }

  // Compares exactly: oxygen must be back at its full starting value, not just close to it.
  void AssertBreathesFreely() const {
    Assert::AreEqual(playerParameters_->InitialOxygen(), Oxygen());
    Assert::IsFalse(HasOxygenUI(), "The oxygen indicator is shown");
  }

  std::shared_ptr<Db::Player::IPlayerParameters> playerParameters_;
};

CASE(PlayerOxygenTest, OutOfWater_UnchangedOxygen);
CASE(PlayerOxygenTest, InWater_ChangeOxygen);
CASE(PlayerOxygenTest, InWater_ThenOut_OxygenRegeneration);
CASE(PlayerOxygenTest, InWater_WhenOxygenIsZero_DecreaseHealth);

}  // namespace
}  // namespace Tests::Playable::Gameplay::PlayerAttributes
