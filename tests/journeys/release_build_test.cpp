/*
 * Plays the release build in the regular mode and then in the sandbox, and checks in both that the
 * stick works while the keyboard, debug texts and debug systems are absent. Between the two it
 * shows a rewarded advertisement through the fake kit and goes through the menu.
 */
#include "core/models/match_mode.h"
#include "inject/gui.h"
#include "kits/ad_kit.h"
#include "monetization/ads_service.h"
#include "played_game.h"
#include "types/class_name.h"

namespace {

using testing::HasSubstr;
using ReleaseBuild = PlayedGame;

TEST_F(ReleaseBuild, PlaysBothModesWithNothingForDevelopers) {
  SwitchOn();
  ChooseBuild("ReleaseBuildSetting");
  FinishLoading();
  const auto playAWhile = [&] {
    Play(1.5);
    const types::Vector3 start = PlayerPosition();
    Do("key W 0.5");
    // Half a second of W must leave the player where he stood; the drag of the stick below is
    // measured from the same start.
    EXPECT_LT(Distance(PlayerPosition(), start), 0.01f);
    Do(R"(drag "Stick" 0 120 1)");
    EXPECT_GT(Distance(PlayerPosition(), start), 1);
    for (const char* button : {"Button - Inventory", "Button - Close", "Button - Craft", "Button - Close"})
      Press(button);
    Play(3);

    EXPECT_THAT(Screen().debugTexts, testing::IsEmpty());
    EXPECT_FALSE(GameScene().IsBound<inject::GuiRenderableManager>());
    // typeid of the dereferenced pointer gives the class of the actual system, not ISystem.
    for (const ecs::ISystem* system : GameScene().ResolveAll<ecs::ISystem>())
      EXPECT_THAT(types::ClassName(typeid(*system)), testing::Not(HasSubstr("Debug")));
  };
  playAWhile();
  // From the kit, not from the emulator.
  GameScene().Resolve<IRewardVideoService>().Show(Libs::AdWrapper::AdRequest::Create("SpeedUp"));
  Play(3);
  EXPECT_THAT(device_->Part<kits::FakeAdKit>().calls, testing::Contains(HasSubstr("Show")));

  Press("Button - Menu");
  Press("Main menu");
  FinishLoading();
  Press("Sandbox");
  FinishLoading();
  using namespace Core::Models::MatchMode;
  // An assertion, because a second round in the wrong mode would prove nothing.
  ASSERT_EQ(Project().Resolve<IMatchModeService>().CurrentMode(), EMatchMode::Sandbox);
  playAWhile();
}

}  // namespace
