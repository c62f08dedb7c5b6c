/*
 * Taps through the in-game menu, the settings, the death screen and the developers' ad panel, then
 * checks which window is on top and what the settings, the engine and the stored preferences hold.
 * Screens of the running game are reached by pressing controls by name. The last three tests
 * instead bind views from other templates in a container whose parent is the game scene, and
 * initialize the controller before they touch the view. Services and views belong to the loaded
 * scene, so they are resolved anew after a trip to the main menu.
 */
#include "core/signals/game.h"
#include "core/utils/storage/player_prefs.h"
#include "engine/audio/audio_source.h"
#include "engine/canvas/pointer.h"
#include "engine/content/resources.h"
#include "engine/objects/instantiate.h"
#include "engine/rendering/lighting.h"
#include "game_model/generated/sound_fx_component.h"
#include "game_model/generated/transform_component.h"
#include "monetization/vibration_service.h"
#include "played_game.h"
#include "survival/generated/attribute_context.h"
#include "ui/dialogs/ad_test_panel.h"
#include "ui/menu/game_ended.h"
#include "ui/menu/settings.h"
#include "ui/menu/spare_views.h"
#include "windows/binding.h"
#include "windows/windows_controller.h"
#include "world/in_game_settings_service.h"

namespace {

using namespace Game::Ui;
using Db::InGameSettings::EAntiAliasingType;
using SimpleUi::EWindowLayer;
using testing::ElementsAre;
using testing::HasSubstr;

class GameMenu : public PlayedGame {
 protected:
  // Gives the service's own object and not a snapshot, so a test that compares before and after
  // has to copy it.
  static Db::InGameSettings::InGameSettingsVo& Settings() {
    return GameScene().Resolve<Game::Models::Settings::IInGameSettingsService>().Settings();
  }
  static MvUtils::PlayerPrefs::IPlayerPrefsManager& Prefs() {
    return Project().Resolve<MvUtils::PlayerPrefs::IPlayerPrefsManager>();
  }
  static std::string Stored() { return Prefs().GetValue<std::string>("InGameSettings", ""); }

  // From the open menu.
  void LeaveAndComeBack() {
    // Both presses only start a change of scene, hence FinishLoading after each. The game scene is
    // unloaded on the way, so references resolved from it earlier must not be used afterwards.
    Press("Main menu");
    FinishLoading();
    EXPECT_THAT(LoadedScenes(), ElementsAre("Menu"));
    Press("Play");
    FinishLoading();
  }
};

TEST_F(GameMenu, PausesTheGameUntilItAndTheSettingsAreClosed) {
  Begin();
  bool isPaused = false;
  GameScene().signals().Subscribe<Game::Signals::SignalPause>(
      [&](const Game::Signals::SignalPause& signal) { isPaused = signal.IsPaused; });
  // Each pair is a button and the window that must be on top after it. The pause spans both
  // screens: closing the settings uncovers the menu with the game still paused, and only the
  // second Close lets it run.
  for (const auto& [button, window] : {std::pair{"Button - Menu", "InGameMenu"},
                                       {"Button - Settings", "InGameSettings"},
                                       {"Button - Close", "InGameMenu"},
                                       {"Button - Close", "Gameplay"}}) {
    Press(button);
    EXPECT_EQ(WindowOf(GameScene()), window);
    // The window is a char pointer here, so one side is made a string to compare the text and not
    // the addresses.
    EXPECT_EQ(isPaused, window != std::string("Gameplay")) << window;
  }
  Press("Button - Menu");
  Press("Exit");
  EXPECT_TRUE(device_->HasQuit());
}

TEST_F(GameMenu, PutsSettingsInForceAtOnceAndKeepsThemWhenTheirScreenCloses) {
  Begin();
  EXPECT_EQ(Settings().CameraSensitivity, 2.4f);
  // The same source is read after each change, which shows that a sound already in the scene
  // follows the settings without a reload.
  const auto& steps = *Player().transform().Value->Get<engine::AudioSource>();
  Press("Button - Menu");
  Press("Button - Settings");
  Press("Shadows");
  Press("8x");
  Do("drag \"Sound volume\" -19 0");
  EXPECT_EQ(steps.Loudness(), Settings().SoundFxVolume);
  Press("Toggle - Sound");
  EXPECT_EQ(steps.Loudness(), 0);
  Do("drag \"View distance\" -900 0");
  const InGameSettingsView& view = GameScene().Resolve<InGameSettingsView>();
  EXPECT_EQ(view.SoundFxLoudValueText->text(), "45");
  EXPECT_EQ(view.CameraFarDistanceValueText->text(), "50");
  EXPECT_FALSE(view.AntiAliasingToggles.antiAliasing2X->isOn());
  // The switch and the volume are kept apart: turning the sound off silences the steps but leaves
  // the chosen volume in place for when it is turned on again.
  EXPECT_FALSE(World().isSoundFxEnabled());
  EXPECT_EQ(World().soundFx().Value, Settings().SoundFxVolume);
  EXPECT_EQ(engine::QualitySettings::Current().shadows(), engine::Shadows::None);
  EXPECT_EQ(engine::QualitySettings::Current().antiAliasing(), 8);
  // Storage is looked at before the screen closes as well as after, which ties the write to the
  // closing and not to the single changes.
  EXPECT_EQ(Stored(), "");

  // A copy, since the comparison below is with the settings that the next game scene has read
  // back.
  const auto chosen = Settings();
  Press("Button - Close");
  EXPECT_THAT(Stored(), HasSubstr("\"AntiAliasingType\":8"));
  LeaveAndComeBack();
  EXPECT_EQ(Settings(), chosen);
  EXPECT_EQ(WindowOf(GameScene()), "Gameplay");
}

TEST_F(GameMenu, KeepsTheSettingsWhenTheirButtonIsTappedTwice) {
  Begin();
  const auto settings = Settings();
  Press("Button - Menu");
  // Taken while the menu is still on top, because the button's place is needed after the settings
  // have covered it.
  const auto controls = Screen().Reachable();
  const auto button =
      std::ranges::find(controls, "[InGameMenu] Button - Settings", &touch_screen::Control::name);
  ASSERT_NE(button, controls.end());
  Press("Button - Settings");
  auto& pointers = device_->Part<engine::Pointers>();
  // Twelve taps, 40 apart from -220 to 220, sweep the height of the covered button. None of them
  // may change a setting or close the screen, wherever along the button the second tap lands.
  for (float side = -220; side <= 220; side += 40) {
    pointers.Press(button->point + types::Vector2{side, 0});
    pointers.Release();
    Play(0.1);
    EXPECT_EQ(Settings(), settings) << side;
  }
  EXPECT_EQ(WindowOf(GameScene()), "InGameSettings");
}

TEST_F(GameMenu, TakesAnUnknownLevelOfAntiAliasingForTheLowest) {
  Begin();
  // The settings screen offers no such level, so the odd value is saved through the service, and
  // the trip to the menu makes the game read it back.
  auto odd = Settings();
  odd.AntiAliasingType = static_cast<EAntiAliasingType>(3);
  odd.MusicVolume = 0.009f;
  GameScene().Resolve<Game::Models::Settings::IInGameSettingsService>().SaveSettings(odd);
  Press("Button - Menu");
  LeaveAndComeBack();
  const InGameSettingsView& view = GameScene().Resolve<InGameSettingsView>();
  EXPECT_TRUE(view.AntiAliasingToggles.antiAliasing2X->isOn());
  EXPECT_EQ(engine::QualitySettings::Current().antiAliasing(), 2);
  // On a scale of a hundred, 0.009 is 0.9; the label says 0, so the fraction is cut off and not
  // rounded up to 1.
  EXPECT_EQ(view.MusicLoudValueText->text(), "0");
}

TEST_F(GameMenu, RevivesTheDeadAfterTheirScreenWasShownForFourSecondsOnEnd) {
  Begin();
  // Walks away from the start first, so that the distance checked at the end can tell a revival
  // elsewhere from one on the spot.
  Do("drag \"Stick\" 0 120 1");
  const types::Vector3 placeOfDeath = Player().transform().Value->position();
  Contexts::sharedInstance().attribute().playerEntity()->ReplaceHealth(0);
  Play(3);
  EXPECT_THAT(Screen().texts, testing::Contains("You died"));
  // Covers the death screen after three of its four seconds. The count begins again once it is
  // uncovered: 3.8 seconds later it is still there, though it has been visible for 6.8 in all, and
  // 0.6 more brings the total since uncovering to 4.4 and the player back.
  SimpleUi::OpenWindow(GameScene().signals(), "Inbox", EWindowLayer::Local);
  Play(3);
  SimpleUi::BackWindow(GameScene().signals(), EWindowLayer::Local);
  Play(3.8);
  EXPECT_EQ(WindowOf(GameScene()), "GameEnded");
  Play(0.6);
  EXPECT_EQ(WindowOf(GameScene()), "Gameplay");
  EXPECT_FALSE(Player().isPlayerDead());
  EXPECT_GT(Distance(Player().transform().Value->position(), placeOfDeath), 1);
  // One window means that nothing was left in the stack beneath the HUD.
  EXPECT_EQ(GameScene().Resolve<SimpleUi::IWindowsController>().Windows().size(), 1u);
}

TEST_F(GameMenu, HasASettingsScreenForTheMenusSceneThatSwitchesVibration) {
  Begin();
  // The deleter does nothing, so this pointer does not own the scene's container; the child must
  // be gone before the scene is.
  inject::Container screen(std::shared_ptr<inject::Container>(&GameScene(), [](inject::Container*) {}));
  SimpleUi::BindViews(screen, engine::Instantiate(*device_->resources().Load<engine::Template>("MenuCanvas")),
                      {"SettingsView"});
  screen.Resolve<SettingsController>().Initialize();
  screen.Resolve<SettingsView>().VibrationToggle->isOn(false);
  EXPECT_FALSE(GameScene().Resolve<MvUtils::Vibration::IVibrationService>().Enabled());
  EXPECT_EQ(log_.lines.back(), "[SettingsController] Vibration: False");
}

TEST_F(GameMenu, HasAHomeButtonThatEndsTheGame) {
  Begin();
  // Shares ownership of the scene's container, which therefore lives at least as long as this
  // child.
  inject::Container screen(GameScene().shared_from_this());
  SimpleUi::BindViews(screen, engine::Instantiate(*device_->resources().Load<engine::Template>("MenuCanvas")),
                      {"HomeView"});
  screen.Resolve<HomeController>().Initialize();
  screen.Resolve<HomeView>().Home->OnPointerClick({});
  Play(1);
  // As a window does when it closes.
  GameScene().signals().Fire(Game::Signals::SignalPause{.IsPaused = false});
  Play(6);
  // Counts the entities of the whole world, so the game itself has been taken down and not just
  // its window.
  EXPECT_EQ(World().count(), 0u);
}

TEST_F(GameMenu, HasAPanelForDevelopersThatShowsAdsAndLetsTheGameGoOn) {
  // Begin would be too late here: the build has to be chosen between switching on and the first
  // frame.
  SwitchOn();
  ChooseBuild("DebugBuildSetting");  // which emulates ads
  FinishLoading();
  Play(1);
  inject::Container screen(GameScene().shared_from_this());
  SimpleUi::BindUiView<AdTestController, AdTestView>(
      screen, device_->resources().Load<engine::Template>("AdTestView"), nullptr);
  screen.Resolve<AdTestController>().Initialize();
  Play(5);
  const AdTestView& panel = screen.Resolve<AdTestView>();
  // Empties the log as it checks it, so the second video cannot pass on the line that the first
  // one left. The project's top window must be back to Empty, or the ad would still cover the
  // game.
  const auto expectAd = [&](const std::string& kind, double withinSeconds) {
    Play(withinSeconds);
    EXPECT_THAT(std::exchange(log_.lines, {}), testing::Contains(HasSubstr("Show ad of type " + kind)));
    EXPECT_EQ(WindowOf(Project()), "Empty") << kind;
  };
  panel.Interstitial->OnPointerClick({});
  expectAd("Interstitial", 1);
  panel.Video->OnPointerClick({});
  // The first video is not ready when asked for, so a waiting window comes up and the ad gets four
  // seconds. The second gets a tenth of a second.
  EXPECT_EQ(WindowOf(Project()), "Load");
  expectAd("Video", 4);
  // By now the next one has been loaded in the background.
  panel.Video->OnPointerClick({});
  expectAd("Video", 0.1);
}

}  // namespace
