/*
 * Checks that furniture can be moved and that floors can be placed, by aiming the camera with fake
 * touches and pressing the place button. Each case starts from a small set of substituted floors,
 * loads the game with the ground view switched off, and then reads the outcome from the entities
 * or from which views are open. Aim decides the target cell, so the touch distances, the player's
 * position and the layout of the floors belong together: changing one means working out the others
 * again.
 */
#include "core/generated/object_type_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/place_component.h"
#include "monetization/shop/product_windows.h"
#include "presentation/objects/landscape_views.h"
#include "scenarios/cases/substitutes.h"
#include "scenarios/doubles/tables.h"
#include "scenarios/harness/case.h"
#include "ui/craft/views.h"
#include "ui/dialogs/placement.h"
#include "ui/interact/interact_view.h"

namespace Tests::Playable::Gameplay::Furniture {
namespace {

using Db::EObjectType;
using Db::Constructions::ConstructionPlace;
using Game::Ui::PlacementView;

constexpr const char* PlaceButton = "[PlacementView] Button - Interact";

// The player has one floor in his inventory.
void SubstituteSite(Mock::DefaultStructureBase::List structures) {
  Substitute<Db::Receipts::IDefaultItemsBase, Mock::DefaultItemBase>(
      std::vector<Db::Receipts::ItemVo>{{EObjectType::WoodenFloor, 1}});
  Substitute<Db::Constructions::IDefaultStructureBase, Mock::DefaultStructureBase>(std::move(structures));
  GameplayUtils::MakeTutorialCompleted();
}

Routine LoadWithoutGround() {
  co_await GameplayUtils::Load();
  // Has to follow the load, which brings the view that is looked up here, and has to be repeated
  // after any further load.
  Find<Ecs::Views::Linkable::Impl::MapGroundView>().object().SetActive(false);
}

class GameplayMoveFurnitureTest final : public UiTest {
 public:
  void SubstituteResources() override {
    SubstitutePrefs();
    // Four floors stand apart at the corners of a three by three square, with the bonfire one
    // level above the first.
    SubstituteSite({{{EObjectType::WoodenFloor}, {0, 0, 0}},
                    {{EObjectType::WoodenFloor}, {0, 0, 2}},
                    {{EObjectType::WoodenFloor}, {2, 0, 0}},
                    {{EObjectType::WoodenFloor}, {2, 0, 2}},
                    {{EObjectType::Bonfire}, {0, 1, 0}}});
  }

  Routine MoveItemToAnotherPlace_Test() {
    co_await LoadWithoutGround();
    co_await GameplayUtils::FakeTouchDown(850);
    co_await Seconds(1);
    co_await Press("[InteractView] Button - Edit place");
    co_await Seconds(1);
    co_await Press("[InteractView] Button - Interact");
    co_await Seconds(1);
    // The angle fits 0.08 degrees per pixel: 850 down gives 68 degrees, and 150 back up takes off
    // 12, which leaves 56.
    co_await GameplayUtils::FakeTouchUp(150);  // to 56 degrees below the horizon
    co_await Seconds(1);
    co_await AssertUiViewActive<PlacementView>();
    co_await Press(PlaceButton);
    co_await Seconds(1);
    co_await AssertUiViewInactive<PlacementView>();
    co_await AssertUiViewActive<Game::Ui::Interact::InteractView>();
    Assert::IsNotNull(Bonfire(), "The bonfire");
    // The bonfire began at {0, 1, 0}; it must now stand two cells further along the third
    // coordinate, above the floor at {0, 0, 2}.
    Assert::AreEqual(ConstructionPlace{0, 1, 2}, Bonfire()->place().Value, "Its cell");
  }

 private:
  static const GameEntity* Bonfire() {
    for (const GameEntity* piece : Contexts::sharedInstance().game().GetGroup(GameMatcher::Furniture())) {
      if (piece->objectType().Value == EObjectType::Bonfire) return piece;
    }
    return nullptr;
  }
};

CASE(GameplayMoveFurnitureTest, MoveItemToAnotherPlace_Test, .isMarked = false);

class GameplayPlacementItemPlayableTest final : public UiTest {
 public:
  void SubstituteResources() override {
    playerPrefs_ = SubstitutePrefs();
    SubstituteSite({{{EObjectType::WoodenFloor}, ConstructionPlace::Zero}});
  }

  Routine PlacementItem_Test() {
    // The starting floor and the one from the inventory make two. That empties the stock, so the
    // next press opens the offer to buy resources, and paying must place the third floor without
    // another press on the place button.
    co_await BeginPlacingTheFloor();
    co_await GameplayUtils::FakeTouchDown(625);  // 50 degrees: the next tile
    co_await Press(PlaceButton);
    co_await Seconds(1);
    co_await HasOnlyFloors(2, "Has two WoodenFloor");
    co_await AssertUiViewActive<PlacementView>();

    co_await GameplayUtils::FakeTouchUp(370);  // 20 degrees: the one beyond it
    co_await Seconds(1);
    co_await Press(PlaceButton);
    co_await Seconds(1);
    co_await Press("[FrictionlessCraftView] Button - AddResourcesForCoins");
    co_await Seconds(1);
    co_await HasOnlyFloors(3, "Has three WoodenFloor");
    co_await AssertUiViewActive<PlacementView>();
  }

  Routine PlacementItem_Test_Fail_WrongPlace() {
    // The first press spends the only floor. After the turn to the left, the second press aims at
    // a place that must be refused, so neither purchase view may open.
    co_await BeginPlacingTheFloor();
    co_await GameplayUtils::FakeTouchDown(300);
    co_await Press(PlaceButton);
    co_await Seconds(1);
    co_await GameplayUtils::FakeTouchLeft(100);
    co_await Press(PlaceButton);
    co_await Seconds(1);
    co_await AssertUiViewInactive<Game::Ui::Shop::FrictionlessIapPurchaseView>();
    // The floor is used up, so a press at a free place would open this one.
    co_await AssertUiViewInactive<Game::Ui::Craft::FrictionlessCraftView>();
  }

 private:
  Routine BeginPlacingTheFloor() {
    // Prefs are deleted before the load so that nothing saved by an earlier case is read. The
    // coins given below pay for the third floor in PlacementItem_Test.
    co_await GameplayUtils::DeletePlayerPrefs(*playerPrefs_);
    co_await LoadWithoutGround();
    co_await GameplayUtils::SetPlayerPosition({0, 0.11f, 1});
    co_await GameplayUtils::AddCoinsForPlayer(100);
    co_await Press("[InteractView] Button - Inventory");
    co_await Seconds(1);
    co_await GameplayUtils::PressInventoryItem(0);
    co_await Press("[InventoryView] Button - Placement");
    co_await AssertUiViewActive<PlacementView>();
    co_await Seconds(1);
  }

  static Routine HasOnlyFloors(int count, std::string conditionName) {
    // Counts entities that have both a place and an object type, the starting floor included. The
    // filter is also what lets the match read objectType(). This is a plain function that returns
    // the built routine, so the caller has to await it.
    return AssertEntityMatch<GameEntity>(std::move(conditionName))
        .SetEntityFilter([](GameEntity* entity) { return entity->hasPlace() && entity->hasObjectType(); })
        .SetCount(count)
        .SetEntityMatch(
            [](GameEntity* piece) { return piece->objectType().Value == EObjectType::WoodenFloor; })
        .Build();
  }

  std::shared_ptr<MvUtils::PlayerPrefs::IPlayerPrefsManager> playerPrefs_;
};

CASE(GameplayPlacementItemPlayableTest, PlacementItem_Test, .isMarked = false);
CASE(GameplayPlacementItemPlayableTest, PlacementItem_Test_Fail_WrongPlace, .isMarked = false);

}  // namespace
}  // namespace Tests::Playable::Gameplay::Furniture
