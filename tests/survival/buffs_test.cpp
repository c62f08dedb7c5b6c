/*
 * Follows buffs from the request to their end, through the notes they leave in the fixture's list
 * and through their effect on attributes. A request takes effect in the next step, and an ended
 * buff may still act for one more frame, so the tests count frames exactly. Buffs made by the
 * factories also bring systems into the running rules and take them out again, which the scaling
 * tests put under strain.
 */
#include "buffs_fixture.h"
#include "core/find_entities.h"
#include "core/generated/scheduler_context.h"
#include "core/scheduler/scheduled_actions.h"
#include "game_model/generated/game_entity.h"
#include "game_model/generated/uid_component.h"
#include "survival/buff_requests.h"
#include "survival/buffs/buff_factories.h"
#include "survival/generated/attribute_action_context.h"
#include "survival/generated/buff_context.h"

namespace {

using namespace Ecs::AttributeAction::AttributeActionExtensions;
using namespace Ecs::BuffAction::BuffActionExtensions;
using namespace Ecs::Buff::Factories;
using namespace Game::Models::Buffs;
using namespace Survival;
using Texts = std::vector<std::string>;

class Buffs : public BuffsTest {
 protected:
  // One that notes its start and end.
  std::shared_ptr<BuffModel> Noting(const std::string& name, float duration, bool hasIcon = false) {
    // Starts from an endless buff and overrides its duration. The sprite is what makes a buff a
    // candidate for the row of icons.
    auto model = MakeEndlessBuff(name);
    model->DurationS = duration;
    if (hasIcon) model->Sprite = std::make_shared<engine::Sprite>();
    model->ApplyAction = [this, name](Uid) { heard_.push_back("start " + name); };
    model->RemoveAction = [this, name](Uid buff) {
      // The entity must still be found by its Uid while the end action runs, so it may be
      // destroyed only afterwards.
      EXPECT_TRUE(GetEntityWithUid(contexts().buff(), buff));
      heard_.push_back("end " + name);
    };
    return model;
  }
};

// The enemy's buff has an icon too but is not shown, and the one for an unknown Uid does not even
// start.
TEST_F(Buffs, ABuffEndsAFrameAfterItsTimeAndOnlyThePlayersIconsAreShown) {
  Start();
  ApplyBuff(Requests(), PlayerUid(), Noting("icon", 0.5f, true));
  ApplyBuff(Requests(), PlayerUid(), Noting("instant", 0));
  ApplyBuff(Requests(), UidOf(MakeEnemy()), Noting("enemy", BuffModel::Endless, true));
  ApplyBuff(Requests(), Uid(999), Noting("nobody", 0));
  StepBy(0.25);
  EXPECT_EQ(Heard(), (Texts{"start icon", "show icon", "start instant", "start enemy"}));
  // A duration of 0 still gives the buff one frame of life: it starts in the first step and ends
  // in the second. The icon's half second has also run out here, but its end comes only with a
  // later frame.
  StepBy(0.25);
  EXPECT_EQ(Heard(), Texts{"end instant"});
  PlayExactly(5);
  EXPECT_EQ(Heard(), (Texts{"end icon", "hide icon"}));
}

// The enemy's buff is stepped first, so the name is taken when the player's is tried. Of the two
// removals only one has an effect, and an unknown name does nothing.
TEST_F(Buffs, ANameIsLiveOnceAmongAllCharacters) {
  Start();
  const auto create = [&] { return Noting("shared", BuffModel::Endless); };
  Service().TryApplyBuff(BodyOf(MakeEnemy()), "shared", create);
  Step();
  Service().TryApplyBuff(Body(), "shared", create);
  Service().TryRemoveBuff("shared");
  Service().TryRemoveBuff("shared");
  Service().TryRemoveBuff("unknown");
  Step(2);
  EXPECT_EQ(Heard(), (Texts{"start shared", "end shared"}));
}

// The function holds a reference to delta, which therefore has to outlive the buff.
TEST_F(Buffs, AnIntervalBuffAsksItsFunctionAtEveryTickUntilItEnds) {
  Start();
  float delta = 0;
  ApplyBuff(
      Requests(), PlayerUid(),
      Get<ChangeHungerIntervalBuffFactory>().Create(PlayerUid(), "pangs", 0, [&] { return delta -= 1; }));
  // An interval of 0 ticks in each frame after the one that starts the buff, so four frames give
  // three ticks: -1, -2 and -3. After the removal one last tick of -4 comes through.
  Step(4);
  EXPECT_EQ(Of(Hunger.value), 100 - 1 - 2 - 3);
  EXPECT_TRUE(GetEntityByName(contexts().scheduler(), "pangs"));
  Service().TryRemoveBuff("pangs");
  Step(4);
  EXPECT_EQ(Of(Hunger.value), 100 - 1 - 2 - 3 - 4);
}

TEST_F(Buffs, ScalingBuffsCompoundFromTheirFirstFrameAndNoSystemLosesItsTurn) {
  Start();
  const auto& factory = Get<ChangeStaminaRegBuffFactory>();
  // The systems on either side of where the scaling ones come and go must each run once.
  const auto staminaChange = [&] {
    // The values are set afresh because the test runs for 150 frames, and the changes would
    // otherwise reach the bounds.
    Body().ReplaceStamina(50);
    Body().ReplaceActiveMaxHealth(100);
    Body().ReplaceThirst(50);
    ChangeStamina(Changes(), PlayerUid(), -4);
    ChangeActiveMaxHealth(Changes(), PlayerUid(), -1);
    ChangeThirst(Changes(), PlayerUid(), -1);
    Step();
    EXPECT_EQ(Of(Health.activeMax), 99);
    EXPECT_EQ(Of(Thirst.value), 49);
    return Of(Stamina.value) - 50;
  };
  // The enemy's multiplier of 0 would wipe out the player's change if it were applied to him as
  // well.
  const GameEntity& enemy = MakeEnemy();
  ApplyBuff(Requests(), UidOf(enemy), factory.Create(UidOf(enemy), "another's", 0));
  for (int round = 0; round < 50; ++round) {
    ApplyBuff(Requests(), PlayerUid(), factory.Create(PlayerUid(), "half", 0.5f));
    ApplyBuff(Requests(), PlayerUid(), factory.Create(PlayerUid(), "triple", 3));
    // Both factors act at once: -4 * 0.5 * 3 = -6. After the removal they hold for one more frame,
    // and the next gives the plain -4.
    ASSERT_EQ(staminaChange(), -6);
    Service().TryRemoveBuff("half");
    Service().TryRemoveBuff("triple");
    ASSERT_EQ(staminaChange(), -6);
    ASSERT_EQ(staminaChange(), -4);
  }
}

TEST_F(Buffs, ScalingBuffsLeaveStaminaANumberHoweverLargeTheChange) {
  Start();
  // Tripling the lowest float overflows to minus infinity, and multiplying that by 0 gives NaN. A
  // NaN would slip through comparisons with the bounds, so the expected result is an untouched
  // 100.
  for (const auto& [name, multiplier] : {std::pair{"triple", 3.0f}, {"none", 0.0f}})
    ApplyBuff(Requests(), PlayerUid(),
              Get<ChangeStaminaRegBuffFactory>().Create(PlayerUid(), name, multiplier));
  Step();
  ChangeStamina(Changes(), PlayerUid(), std::numeric_limits<float>::lowest());
  Step();
  EXPECT_EQ(Of(Stamina.value), 100);
}

TEST_F(Buffs, ADroppedRequestLetsGoOfItsModel) {
  Start();
  std::weak_ptr<BuffModel> model;
  {
    // The strong pointer lives only in this block, so afterwards the weak one tells whether the
    // rules still hold the model.
    const auto made = Get<ChangeStaminaRegBuffFactory>().Create(Uid(999), "gone", 0);
    model = made;
    ApplyBuff(Requests(), Uid(999), made);
  }
  Step();
  EXPECT_TRUE(model.expired());
  ChangeStamina(Changes(), PlayerUid(), -1);  // its system collects no more
  Step();
  EXPECT_EQ(Of(Stamina.value), 99);
}

}  // namespace
