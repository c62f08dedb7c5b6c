/*
 * Taps buttons of the HUD and its dialogs and checks what follows in the window stack, the input
 * and action contexts or the view itself. Fakes for ads, the construction preview and the keyboard
 * are put in before Begin or BeginWith starts the game. BeginWith serves the views that no window
 * of the fixture holds: it binds the view and then sets its controller's state by hand.
 */
#include "actions/generated/action_context.h"
#include "actions/generated/action_matcher.h"
#include "actions/generated/input_context.h"
#include "actions/generated/open_craft_component.h"
#include "core/signals/container.h"
#include "crafting/construction_preview_service.h"
#include "engine/canvas/canvas.h"
#include "engine/content/scenes.h"
#include "game_model/generated/game_context.h"
#include "hud_fixture.h"
#include "monetization/ads_service.h"
#include "ui/dialogs/choose_username.h"
#include "ui/dialogs/placement.h"
#include "ui/hud/fast_menu.h"
#include "windows/binding.h"

namespace {

using namespace Game::Ui;

class Buttons : public HudFixture {
 protected:
  // Shows a view that none of the fixture's windows has.
  template <class Controller, class View>
  void BeginWith() {
    Override([](inject::Container& container) {
      engine::Device& device = engine::Device::Current();
      // The template is looked up by the name of the view's type, so the two must match. The view
      // is placed on the first canvas found that has a scaler.
      SimpleUi::BindUiView<Controller, View>(
          container, device.resources().Load<engine::Template>(types::TypeOf<View>().Name()),
          &device.scenes().FindAll<engine::CanvasScaler>().at(0)->object());
    });
    Begin();
    // No window drives this controller, so the test itself makes it active and in focus and has it
    // take up that state.
    Get<Controller>().SetState({.IsActive = true, .InFocus = true});
    Get<Controller>().ProcessState();
  }
};

TEST_F(Buttons, ClosingAWindowMayBringAnAd) {
  struct Resolver final : IInterstitialAdUIResolver {
    void TryDisplayAdAfterClosed() override { ask(); }
    std::function<void()> ask;
  };
  std::string topWhenAsked;
  const auto resolver = std::make_shared<Resolver>();
  // This runs in the middle of closing and notes the top window at that moment. Since it appends,
  // a second request would give "HudHud" and fail the check.
  resolver->ask = [&] { topWhenAsked += TopWindow(); };
  Fake<IInterstitialAdUIResolver>(resolver);
  Begin();
  CoverTheHud();
  Tap("[CloseView] Button - Close");
  EXPECT_EQ(topWhenAsked, "Hud");
}

TEST_F(Buttons, TheBlueprintsTabClosesItsWindowOnlyWhenTheRulesAnswer) {
  Begin();
  CoverTheHud();
  const auto& view = Get<FastMenu::FastMenuView>();
  Fire(Game::Signals::Container::SignalAddItemInContainer{Db::EObjectType::Plank, 1, {}, true, {}, {}, {}});
  EXPECT_TRUE(view.toggleEquipment->notifications->ActiveSelf());

  Tap("Blueprints");
  // The second tap hits a tab that is already selected, and the window stays open. It closes only
  // on the Action call below, which the test makes in place of the rules.
  Tap("Blueprints");
  EXPECT_TRUE(view.toggleBlueprints->selectImages.at(0)->enabled());
  EXPECT_FALSE(view.toggleEquipment->selectImages.at(0)->enabled());
  EXPECT_EQ(TopWindow(), "Panels");
  contexts().input().openCraft().Action();
  EXPECT_EQ(TopWindow(), "Hud");
}

TEST_F(Buttons, PlacingIsConfirmedAsTheModeAsks) {
  struct Preview final : Game::Models::Constructions::IConstructionPreviewService {
    bool IsValidPlacement() const override { return true; }
    GameEntity* ContainerEntity() const override { return nullptr; }
    Db::Constructions::ConstructionPlace Place() const override { return {}; }
    types::Quaternion Rotation() const override { return {}; }
    std::optional<types::Vector3> GhostPosition() const override { return {}; }
    void Show(Db::EObjectType, const types::Quaternion&, std::optional<Uid>) override {}
    void RotateLeft() override { turns += "L"; }
    void RotateRight() override { turns += "R"; }
    void Hide() override {}
    std::string turns;
  };
  const auto preview = std::make_shared<Preview>();
  Fake<Game::Models::Constructions::IConstructionPreviewService>(preview);
  BeginWith<PlacementViewController, PlacementView>();

  using Game::Models::GameMode;
  ActionContext& action = contexts().action();
  // The two numbers are running totals, because no frame passes between the taps to use up the
  // requests. Placement adds the one placing, EditPlacement the one move, while Game and Swimming
  // add nothing.
  for (const auto& [mode, placed, moved] : {std::tuple{GameMode::Game, 0, 0},
                                            {GameMode::Placement, 1, 0},
                                            {GameMode::EditPlacement, 1, 1},
                                            {GameMode::Swimming, 1, 1}}) {
    contexts().game().ReplaceGameMode(mode);
    Tap("[PlacementView] Button - Interact");
    EXPECT_EQ(std::ssize(action.GetGroup(ActionMatcher::DoPlacement())), placed);
    EXPECT_EQ(std::ssize(action.GetGroup(ActionMatcher::EditPlacement())), moved);
  }
  Tap("Button - Right");
  Tap("Button - Left");
  // Each turn appends its letter, so this checks the direction of both buttons and their order.
  EXPECT_EQ(preview->turns, "RL");

  contexts().input().ReplacePlacementMode(Db::EObjectType::Plank, std::nullopt);
  Tap("[PlacementView] Button - Cancel");
  EXPECT_FALSE(contexts().input().hasPlacementMode());
}

TEST_F(Buttons, ATypedNameIsCutToLengthAndAnEmptyOneIsMadeUp) {
  Fake<Core::Utils::IKeyboardInput>(std::make_shared<Core::Utils::Impls::PhoneKeyboardInput>());
  Fake<PlayerNameSettings>(Table<PlayerNameSettings>());
  BeginWith<ChooseUsernameController, ChooseUsernameView>();

  // An empty name becomes "Player_" and four digits. The long one keeps 14 of its 17 characters;
  // the cut counts characters and not bytes, as those 14 take 16 bytes in UTF-8.
  for (const auto& [typed, shown] :
       {std::pair{"", "Player_[0-9]{4}"}, {"Jürgen der Größte", "Jürgen der Grö"}}) {
    Tap("Button - Choose");
    engine::Phone& phone = engine::Device::Current().phone();
    // The keyboard opens with the name on show, which in the second round is the one made up in
    // the first.
    EXPECT_EQ(phone.keyboardText(), Get<ChooseUsernameView>().Username->text());
    phone.ConfirmText(typed);
    EXPECT_THAT(Get<ChooseUsernameView>().Username->text(), testing::MatchesRegex(shown));
  }
}

}  // namespace
