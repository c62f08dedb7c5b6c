/*
 * Tests the services around a match: its clock and frame rates, the sky, the player's settings in
 * the prefs and the pause while windows are open. Each fixture or test registers just the part it
 * needs and then composes or starts the game. Results are read from the match and game contexts,
 * the prefs and the log.
 */
#include <cmath>

#include "core/db/tables/player.h"
#include "core/utils/storage/player_prefs.h"
#include "engine/rendering/lighting.h"
#include "engine/rendering/material.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/interact_info_component.h"
#include "rules_test.h"
#include "windows/binding.h"
#include "windows/window.h"
#include "windows/windows_controller.h"
#include "world/generated/current_time_component.h"
#include "world/generated/fps_component.h"
#include "world/generated/match_context.h"
#include "world/in_game_settings_service.h"
#include "world/match/match_services.h"
#include "world/match/registration.h"

namespace {

using namespace Ecs::Match;
using namespace SimpleUi;
using Db::InGameSettings::EAntiAliasingType;
using Db::InGameSettings::InGameSettingsVo;
using Game::Models::Settings::IInGameSettingsService;
using testing::ElementsAre;
using testing::FloatEq;
using testing::HasSubstr;

class Match : public RulesTest {
 protected:
  Match() {
    Use(Modules::World::Match::RegisterMatchSystems, Modules::World::Match::BindSkyService,
        Modules::World::Match::BindFpsService);
  }
};

TEST_F(Match, CountsItsTimeAndSumsUpItsFrameRates) {
  Compose();
  // The frame times add up to 0.11 seconds, and their inverses are the rates 50, 25 and 20.
  for (const double seconds : {0.02, 0.04, 0.05}) StepBy(seconds);
  MatchContext& match = contexts().match();
  EXPECT_EQ(match.count(), 3u);
  EXPECT_FALSE(contexts().game().interactInfo().Value);
  EXPECT_FLOAT_EQ(match.currentTime().Value, 0.11f);
  EXPECT_THAT(match.fps().FpsList, ElementsAre(FloatEq(50), FloatEq(25), FloatEq(20)));

  const auto& service = Get<Services::Fps::IFpsService>();
  // Lowest, highest and average: (50 + 25 + 20) / 3 = 31.666..., rounded to two decimals.
  EXPECT_THAT(service.CalcMatchFpsData(match.fps().FpsList), testing::FieldsAre(20, 50, 31.67));
  // With no rates the lowest keeps its starting value, the highest stays 0 and the average is not
  // a number, so a caller has to expect these for a match without frames.
  EXPECT_THAT(service.CalcMatchFpsData({}),
              testing::FieldsAre(std::numeric_limits<double>::max(), 0, testing::IsNan()));
}

TEST_F(Match, ShowsTheSkyThatItNames) {
  Start();
  contexts().match().ReplaceSky("Sky_Overcast");
  Step();
  EXPECT_EQ(engine::RenderSettings::Current().skybox->name(), "Sky_Overcast");
  // An unknown name is logged as an error and does not throw; the step goes on.
  contexts().match().ReplaceSky("Green");
  Step();
  EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("Can't find material with name: Green")));
}

class PlayerSettings : public RulesTest {
 protected:
  PlayerSettings() { Use(Modules::World::Match::BindInGameSettings); }

  auto& Prefs() { return Project().Resolve<MvUtils::PlayerPrefs::IPlayerPrefsManager>(); }
  const InGameSettingsVo& Defaults() {
    return Project().Resolve<Db::InGameSettings::IDefaultInGameSettingsBase>().GetDefaultSettings();
  }
  // As a game scene finds them that begins with this text in the prefs.
  InGameSettingsVo& LoadedFrom(const std::string& stored) {
    Prefs().SetValue("InGameSettings", stored);
    auto& service = Get<IInGameSettingsService>();
    dynamic_cast<inject::IInitializable&>(service).Initialize();
    return service.Settings();
  }
};

TEST_F(PlayerSettings, BeginAsACopyOfTheDefaultsAndAreKeptAsJson) {
  Start();
  auto& service = Get<IInGameSettingsService>();
  EXPECT_EQ(service.Settings(), Defaults());
  // Changing the service's settings must not reach the defaults, which would happen if both shared
  // one object.
  service.Settings().CameraSensitivity = 99;
  EXPECT_NE(Defaults().CameraSensitivity, 99);

  // The values follow the order of the fields, which is also the order in the JSON. The fractions
  // are exact in binary, so the text can be compared to the letter; the enum is written as its
  // number.
  const InGameSettingsVo chosen{true,  false,  true, 0.5f,
                                0.25f, 120.5f, 1.5f, EAntiAliasingType::AntiAliasing8X};
  service.SaveSettings(chosen);
  const auto stored = Prefs().GetValue<std::string>("InGameSettings");
  EXPECT_EQ(
      stored,
      R"({"MusicEnabled":true,"SoundFxEnabled":false,"ShadowsEnabled":true,"MusicVolume":0.5,)"
      R"("SoundFxVolume":0.25,"CameraFarDistance":120.5,"CameraSensitivity":1.5,"AntiAliasingType":8})");
  EXPECT_EQ(LoadedFrom(stored), chosen);
}

TEST_F(PlayerSettings, WhatIsMissingIsZeroButDamagedTextGivesTheDefaults) {
  Start();
  // Fields that the text leaves out become false or 0 and are not filled from the defaults. The
  // number 3 is taken over as it stands.
  EXPECT_EQ(LoadedFrom(R"({"MusicEnabled": true, "AntiAliasingType": 3})"),
            (InGameSettingsVo{.MusicEnabled = true, .AntiAliasingType = EAntiAliasingType{3}}));
  // Text that breaks off, an array, null, and an object where a number belongs. All four give the
  // full defaults and a line in the log, not an exception.
  for (const char* damaged : {R"({"MusicEnabled": fa)", "[1]", "null", R"({"MusicVolume": {}})"}) {
    EXPECT_EQ(LoadedFrom(damaged), Defaults()) << damaged;
    EXPECT_THAT(LogLines().back(), HasSubstr("damaged"));
  }
}

struct BareWindow final : Extends<WindowBase> {
  std::string Name() const override { return "Bare"; }
  void AddControllers() override {}
};

using WindowPause = RulesTest;

// The first window on the layer does not count as opened; the flag is set from the second on.
// Three are opened and one goes back, which leaves two and the flag set; the next step back leaves
// one and clears it.
TEST_F(WindowPause, HoldsWhileAWindowLiesOverTheFirstHoweverTheyAreClosed) {
  Use(Modules::World::Match::RegisterWindowPause, [](inject::Container& container) {
    BindWindowsController<WindowsController>(container, EWindowLayer::Local);
    BindUiSignals(container, EWindowLayer::Local);
    container.BindSelfAndInterfaces<BareWindow>().Single();
  });
  Start();
  inject::SignalBus& signals = GameScene().signals();
  const auto open = [&] { OpenWindow<BareWindow>(signals, EWindowLayer::Local); };
  const GameContext& game = contexts().game();
  open();
  EXPECT_FALSE(game.isWindowOpened());
  open();
  open();
  BackWindow(signals, EWindowLayer::Local);
  EXPECT_TRUE(game.isWindowOpened());
  BackWindow(signals, EWindowLayer::Local);
  EXPECT_FALSE(game.isWindowOpened());
  open();
  // Returning to the root window closes what lies above it in one go, and the flag has to follow
  // that way as well.
  signals.Fire(SignalOpenRootWindow{}, EWindowLayer::Local);
  EXPECT_FALSE(game.isWindowOpened());
}

}  // namespace
