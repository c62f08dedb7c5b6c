// The steps that start the game and work its HUD. Those for cells stand with their checks, in cells.cpp.

#include "scenarios/harness/gameplay_utils.h"

#include <algorithm>

#include "composition/splash.h"
#include "core/binding/resource_substitute.h"
#include "core/contexts.h"
#include "core/db/tables/bonus.h"
#include "core/db/tables/crafting.h"
#include "core/db/tables/services.h"
#include "core/utils/storage/player_prefs.h"
#include "engine/content/scenes.h"
#include "engine/device/device.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/uid_component.h"
#include "presentation/player/player_view.h"
#include "scenarios/doubles/saves.h"
#include "scenarios/doubles/services.h"
#include "scenarios/doubles/tables.h"
#include "scenarios/harness/gameplay_assert.h"
#include "scenarios/harness/player_attribute_utils.h"
#include "scenarios/harness/ui_test.h"
#include "survival/generated/attribute_action_context.h"
#include "survival/generated/attribute_entity.h"
#include "types/text.h"
#include "ui/building/fast_building.h"
#include "ui/dialogs/close.h"
#include "ui/hud/fast_menu.h"
#include "ui/input/input_views.h"
#include "ui/interact/interact_view.h"
#include "ui/menu/menu_windows.h"
#include "ui/status/coins.h"

namespace Tests::Playable::Gameplay::Utils::GameplayUtils {
namespace {

using namespace Plugins::UITest;
using DiUtil::Test::Extensions::ResourceSubstitute;
using engine::NextFrame;
using engine::Routine;
using engine::Seconds;
using Game::Ui::CoinsView;
using Game::Ui::FastMenu::FastMenuView;
using Game::Ui::Interact::InteractView;
using types::Vector2;
namespace Mock = Helpers::Mock;

constexpr float SplashTimeout = 7;

// A new object of the class, unless the contract has a double.
template <class Contract, class Double>
void SubstituteIfFree() {
  // A double that the case registered earlier stays. So does one from an earlier Load, which is
  // how saves kept in memory reach a second Load.
  if (!ResourceSubstitute::GetSubstituteData<Contract>())
    ResourceSubstitute::AddSubstitute<Contract>(std::make_shared<Double>());
}

// The fast-building panel cannot start without the receipts of its pieces, so a case's own table gets those
// that it lacks from the game's.
void CompleteReceiptsOfPieces() {
  using namespace Db::Receipts;
  // Null when the case brings no receipts of its own; then there is nothing to complete.
  const auto own = ResourceSubstitute::GetSubstituteData<IReceiptsBase>();
  if (!own) return;
  const auto shipped = LoadAsset<Impls::ReceiptsBase>("Settings/Game/Crafting/ReceiptsBase");
  const auto panel =
      LoadAsset<Db::Building::Impls::FastBuildingBase>("Settings/Game/Crafting/FastBuildingBase");
  for (const auto& structure : panel->primitiveStructures) {
    for (const Db::EObjectType piece : structure.outcomeItems) {
      // A receipt makes the piece when the station agrees and the piece is its first outcome;
      // further outcomes are not looked at.
      const auto makesIt = [&](const ReceiptVo& receipt) {
        return receipt.StationType == structure.stationType && receipt.Outcome.at(0).Type == piece;
      };
      const auto row = std::ranges::find_if(shipped->receipts, makesIt);
      // The case's own receipt for a piece has precedence over the game's. Its table is searched
      // again for every piece, rows just added included, so a piece that two structures of one
      // station share is added once. A piece that the game's table lacks as well is passed over
      // silently.
      if (row != shipped->receipts.end() && std::ranges::none_of(own->Receipts(), makesIt))
        own->Receipts().push_back(*row);
    }
  }
}

// Sends one drag event that carries only a delta: FakeTouchDown(50) drags by (0, -50). No press
// comes before it and no release after it.
Routine FakeTouch(Vector2 direction, float touchDelta) {
  engine::PointerEvent drag;
  drag.delta = direction * touchDelta;
  Find<Game::Ui::Input::TouchpadView>().OnDrag(drag);
  co_await NextFrame();
}

// Sets the velocity once and does not reset it after the frame, which is why FakeMoveStop has to
// send a zero.
Routine FakeMove(Vector2 velocity) {
  Find<Game::Ui::Input::MoveView>().Velocity = velocity;
  co_await NextFrame();
}

}  // namespace

void MakeTutorialCompleted() {
  ResourceSubstitute::AddSubstitute<Libs::MvTutorial::ITutorialPersistenceManager>(
      std::make_shared<Mock::CompletedTutorialPersistenceManager>());
}

// The build setting is registered before the scene loads, so that it is in place when the scene
// starts. The wait ends when the splash view appears, not when the game is ready.
Routine LoadSplash() {
  SubstituteIfFree<Db::BuildSetting::IBuildSetting, Db::BuildSetting::Impls::BuildSetting>();
  engine::Device::Current().scenes().Load("Splash", engine::LoadMode::Single);
  co_await UiTest::WaitFor(ObjectAppeared<Splash::SplashView>(), SplashTimeout);
}

// The doubles must all be registered before LoadSplash starts the game. The scene name is replaced
// whatever the case registered, while the other doubles give way to the case's own. The receipts
// are completed here because the case's table is known by now and the game has not read it yet.
Routine Load() {
  ResourceSubstitute::ReplaceSubstitute<IGameSceneNameProvider>(
      std::make_shared<Mock::GameSceneNameProvider>());
  SubstituteIfFree<Db::BuildSetting::IDebugSettingsBase, Db::BuildSetting::Impls::DebugSettingsBase>();
  SubstituteIfFree<Game::Services::StartOffers::IStartOffersService, Mock::StartOffersService>();
  SubstituteIfFree<Game::Models::Persistence::IGeneralStateDao, Mock::InMemoryGeneralStateDao>();
  SubstituteIfFree<Db::Bonus::IBonusBase, Db::Bonus::Impls::BonusBase>();
  SubstituteIfFree<Db::Constructions::IDefaultStructureBase, Mock::DefaultStructureBase>();
  CompleteReceiptsOfPieces();
  co_await LoadSplash();
  // Regeneration ticks once a second from the game's first frame. With these waits a case begins just before
  // the fourth tick, and those about the player's attributes count on that.
  co_await Seconds(3);
  co_await GameplayAssert::PlayerExists("PlayerExists");
  co_await Seconds(1);
}

Routine LoadMenu() {
  co_await LoadSplash();
  co_await Seconds(2);
  co_await UiTest::AssertUiViewActive<MainMenuView>();
}

Routine FakeTap() {
  // On a screen of 1920 by 1080 this is (960, 540).
  const Vector2 centre = engine::Device::Current().settings().screenSize * 0.5f;
  // Looked up once and kept across the frames, so that press, drags and release all reach the same
  // stick.
  const engine::Handle<Game::Ui::Stick::StickView> stick = &Find<Game::Ui::Stick::StickView>();
  engine::PointerEvent event;
  event.position = event.pressPosition = centre;
  stick->OnPointerDown(event);
  co_await NextFrame();
  // The finger moves 10 pixels from where it pressed, for example from 540 to 550, and
  // pressPosition stays at the centre. The second drag repeats that position, so the finger rests
  // there for a frame before it lets go.
  event.position.y += 10;
  stick->OnDrag(event);
  co_await NextFrame();
  stick->OnDrag(event);
  co_await NextFrame();
  stick->OnPointerUp(event);
  co_await NextFrame();
}

Routine FakeTouchUp(float touchDelta) { return FakeTouch({0, 1}, touchDelta); }
Routine FakeTouchDown(float touchDelta) { return FakeTouch({0, -1}, touchDelta); }
Routine FakeTouchLeft(float touchDelta) { return FakeTouch({-1, 0}, touchDelta); }
Routine FakeTouchRight(float touchDelta) { return FakeTouch({1, 0}, touchDelta); }

Routine FakeMoveForward() { return FakeMove({0, 1}); }
Routine FakeMoveBackward() { return FakeMove({0, -1}); }
Routine FakeMoveLeft() { return FakeMove({-1, 0}); }
Routine FakeMoveRight() { return FakeMove({1, 0}); }
Routine FakeMoveStop() { return FakeMove({0, 0}); }

Routine SetPlayerPosition(types::Vector3 position) {
  // Moves the view's object directly, without stick or velocity. The frame passes even when there
  // is no player.
  if (auto* player = TryFind<Ecs::Views::Linkable::Impl::Player::PlayerView>())
    player->object().position(position);
  co_await NextFrame();
}

void Click(engine::Button& button) { button.clicked().Next(); }

Routine Interact() {
  co_await UiTest::AssertUiViewActive<InteractView>();
  Click(*Find<InteractView>().InteractLinkableButton->ButtonInteract);
}

// Holds on while exactly one entity of the game context is being inspected, and asks the group
// again each time.
Routine InteractWithContainer() {
  co_await Interact();
  // Gives the game time to act on the click and mark the container as being inspected. If the
  // group were asked at once, it could still be empty, and the wait would end before the search
  // had begun.
  co_await Seconds(0.1);
  const auto& inspected = Contexts::sharedInstance().game().GetGroup(GameMatcher::BeingInspected());
  const auto isSearching = [&inspected] { return inspected.entities().size() == 1; };
  co_await engine::While(isSearching);
}

Routine OpenInventory() {
  co_await UiTest::AssertUiViewActive<InteractView>();
  Click(*Find<InteractView>().ButtonInventory->Button);
}

Routine OpenCraft() {
  co_await UiTest::AssertUiViewActive<InteractView>();
  Click(*Find<InteractView>().ButtonCraft);
}

Routine OpenEquipmentFromFastMenu() {
  co_await UiTest::AssertUiViewActive<FastMenuView>();
  Click(*Find<FastMenuView>().toggleEquipment->button);
}

Routine OpenBlueprintsFromFastMenu() {
  co_await UiTest::AssertUiViewActive<FastMenuView>();
  Click(*Find<FastMenuView>().toggleBlueprints->button);
}

Routine Close() {
  co_await UiTest::AssertUiViewActive<Game::Ui::CloseView>();
  Click(*Find<Game::Ui::CloseView>().ButtonClose);
}

Routine Press(std::string buttonName) { return UiTest::Press(std::move(buttonName)); }

Routine SelectStructureToPlace(Db::Building::EPrimitiveStructureType type) {
  using namespace Game::Ui::FastBuilding;
  co_await UiTest::AssertUiViewActive<FastBuildingView>();
  // Clicks the first entry of that type and leaves. The error below is thus reached only when the
  // panel offers none.
  for (const auto& entry : *Find<FastBuildingView>().primitiveStructureCollection) {
    if (entry->StructureVo->structureType != type) continue;
    Click(*entry->structureButton);
    co_return;
  }
  throw types::Error(types::Format("No structure of type {0}", type));
}

Routine AddCoinsForPlayer(int addCoins) {
  // Read before Instant is touched: without a player this throws, and the flag keeps its value.
  const Uid player = PlayerAttributeUtils::Player().uid().Value;
  // Instant is shared by the whole process, so it has to be put back after the wait. Should the
  // case end during that second, MvIntegrationTest::SetUp clears it before the next one.
  CoinsView::Instant = true;
  // The coins are not written to the balance here. They go in as a change request on an entity of
  // its own, which the running game has to carry out, hence the second of waiting.
  Contexts::sharedInstance().attributeAction().CreateEntity()->AddChangeCoins(
      Ecs::Utils::VirtualBalanceSource::Empty, player, addCoins);
  co_await Seconds(1);
  CoinsView::Instant = false;
}

int GetCoinsBalance() { return NumberIn(*Find<CoinsView>(engine::Inactive::Included).TextCoins); }

// Only a text that is a bare whole number will do: "250" gives 250.
int NumberIn(const engine::Text& text) { return types::ParseInt(text.text()); }

Routine DeletePlayerPrefs(MvUtils::PlayerPrefs::IPlayerPrefsManager& playerPrefsManager) {
  playerPrefsManager.DeleteAll();
  co_await NextFrame();
}

}  // namespace Tests::Playable::Gameplay::Utils::GameplayUtils
