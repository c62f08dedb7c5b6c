/*
 * Five scenarios harvest a single tree and judge the result by the player's inventory: with an
 * axe, without one, with an axe about to break, after the tree has grown again, and with a tool
 * earned by watching an ad. Each prepares its doubles first, because SetUpLocation ends by loading
 * the game and the starting items and resource place must be in position by then. From there the
 * cases compare the number of stacks before and after Interact, and some also check how many
 * planks a stack holds.
 */
#include "core/db/player/player.h"
#include "core/db/tables/location.h"
#include "core/generated/object_type_component.h"
#include "game_model/generated/count_component.h"
#include "game_model/generated/rotation_component.h"
#include "scenarios/cases/belongings.h"
#include "scenarios/cases/player.h"
#include "scenarios/cases/substitutes.h"
#include "scenarios/doubles/location.h"
#include "scenarios/doubles/services.h"
#include "scenarios/doubles/tables.h"
#include "scenarios/harness/case.h"
#include "ui/hud/hint.h"

namespace Tests::Playable::Gameplay {
namespace {

using Db::EObjectType;
using Db::Receipts::IDefaultItemsBase;
using Ecs::Views::Linkable::Impl::Location::ILocationViewHolder;
using Game::Models::RevenueTargeting::ERevenueTargetingType;
using Game::Models::RevenueTargeting::IRevenueTargetingHolder;

// One tree stands before the player. It gives a plank, is used up by that and grows again.
class HarvestResourcePlayableTest final : public UiTest {
 public:
  void SubstituteResources() override {
    SubstitutePrefs();
    Substitute<IRevenueTargetingHolder, Mock::RevenueTargetingHolder>(ERevenueTargetingType::None);
    SubstituteAdsThatComplete();
    ResourceSubstitute::AddSubstitute<Db::Location::ILocationSettingsBase>(LocationSettings());
    // These two doubles are kept in fields because the cases fill them later: AddTool sets the
    // items and SetUpLocation the resource places.
    defaultItemBase_ = Substitute<IDefaultItemsBase, Mock::DefaultItemBase>();
    locationViewHolder_ = Substitute<ILocationViewHolder, Mock::LocationViewHolder>();
    GameplayUtils::MakeTutorialCompleted();
  }

  Routine Harvest_Test() {
    AddTool();
    co_await SetUpLocation();
    // This counts stacks, not units. The axe is one stack and the first plank adds another, so 1
    // becomes 2.
    const std::size_t count = InventoryItems().size();
    co_await Interact();
    Assert::AreEqual(count + 1, InventoryItems().size());
    co_await Seconds(1);
  }

  // AddTool is left out, so the interaction must leave the number of stacks as it was.
  Routine Harvest_No_Tool_Test() {
    co_await SetUpLocation();
    const std::size_t count = InventoryItems().size();
    co_await Interact();
    Assert::AreEqual(count, InventoryItems().size());
    co_await Seconds(1);
  }

  Routine Harvest_Tool_Break_Test() {
    AddTool();
    co_await SetUpLocation();
    co_await GameplayUtils::OpenInventory();
    co_await Seconds(2);
    co_await GameplayUtils::Close();
    for (ContainerItemEntity* item : InventoryItems()) {
      // With a durability of 1, the next harvest is the axe's last.
      if (item->objectType().Value == EObjectType::Axe) item->ReplaceDurability(1);
    }

    // The plank comes in, and the axe goes.
    const std::size_t count = InventoryItems().size();
    co_await Interact();
    // One stack comes and one goes, so the total stays the same. That alone would also hold if
    // nothing had happened, which is why the planks are checked as well.
    Assert::AreEqual(count, InventoryItems().size());
    PlankCountEquals(1);
    co_await GameplayUtils::OpenInventory();
    co_await Seconds(2);
  }

  // The second plank joins the first one's stack, so this case follows the plank count from 1 to
  // 2, where the number of stacks would show no change.
  Routine Harvest_After_Respawn_Test() {
    AddTool();
    co_await SetUpLocation();
    // Nothing grows again in the player's focus. This narrows it to what lies in front of him.
    DiUtils::Container()->Resolve<Db::Player::IGameSettingsBase>().PlayerSettings().NearbyDistance = 0;
    const std::size_t count = InventoryItems().size();
    co_await Interact();
    Assert::AreEqual(count + 1, InventoryItems().size());
    PlankCountEquals(1);
    // A generous wait against the respawn time of 1 in LocationSettings.
    co_await Seconds(19);

    // Once around, and so away from the stump for a while.
    co_await GameplayUtils::FakeTouchLeft(700);
    co_await Seconds(1);
    co_await GameplayUtils::FakeTouchLeft(400);
    co_await Seconds(1);
    while (PlayerYaw() <= 300 || PlayerYaw() >= 330) co_await GameplayUtils::FakeTouchLeft(35);

    // Interact turns left by a further 50 before it acts, so the window of the loop above is the
    // heading before that last turn. Changing either one means adjusting the other.
    co_await Interact();
    PlankCountEquals(2);
    co_await Seconds(3);
  }

  // The number of stacks tells the story: unchanged after the attempt without a tool, one more
  // once the ad has been watched, and two more when the plank arrives.
  Routine Harvest_Get_Tool_For_Ad_Test() {
    co_await SetUpLocation();
    const std::size_t count = InventoryItems().size();
    co_await Interact();
    Assert::AreEqual(count, InventoryItems().size());

    // The failed attempt is what brings up the hint, so this has to follow the first Interact.
    co_await AssertUiViewActive<Game::Ui::HintView>();
    co_await Press("[HintView] Button - Accept");
    co_await Seconds(5);
    Assert::AreEqual(count + 1, InventoryItems().size());

    co_await Interact();
    Assert::AreEqual(count + 2, InventoryItems().size());
    co_await Seconds(3);
  }

 private:
  // Equal minimum and maximum durability leave nothing to chance: the tree always has 1, which a
  // single harvest uses up. The outcome is exactly one plank, and the cases' counts rest on that.
  static std::shared_ptr<Db::Location::ILocationSettingsBase> LocationSettings() {
    const auto table = std::make_shared<Db::Location::Impls::LocationSettingsBase>();
    table->values = {{.locationType = Game::Models::Location::ELocationType::FishermanVillage,
                      .locationResources = {{.objectType = EObjectType::Tree,
                                             .minDurability = 1,
                                             .maxDurability = 1,
                                             .respawnTime = 1,
                                             .outcomeItems = {{EObjectType::Plank, 1}}}}}};
    return table;
  }

  // Must be called before SetUpLocation, which loads the game with whatever items are set by then.
  void AddTool() { defaultItemBase_->SetItems({{EObjectType::Axe, 1}}); }

  Routine SetUpLocation() {
    auto& place =
        CreateKeptObject("Test Resource Place", {0.3f, 0, 0.8f}).Add<Game::Location::LocationResourcePlace>();
    // The same type as the entry in LocationSettings, which is where this place's durability,
    // respawn time and outcome are given.
    place.ObjectType = EObjectType::Tree;
    // The holder gets a bare pointer, so the object has to outlive the load that follows.
    locationViewHolder_->locationResourcePlaces = {&place};
    co_await GameplayUtils::Load();
  }

  // Turns the player before interacting and then waits for the harvest to finish. Every call turns
  // him by another 50, so a second call starts from a different heading than the first.
  static Routine Interact() {
    co_await GameplayUtils::FakeTouchLeft(50);
    co_await NextFrame();
    co_await GameplayUtils::Interact();
    co_await Seconds(2.5);
  }

  // Only the first plank stack is compared, so the planks are expected to share one. Finding none
  // throws, since otherwise the check would pass without having compared anything.
  static void PlankCountEquals(int expected) {
    for (const ContainerItemEntity* item : InventoryItems()) {
      if (item->objectType().Value == EObjectType::Plank)
        return Assert::AreEqual(expected, item->count().Value);
    }
    throw types::InvalidOperationError("The inventory holds no plank");
  }

  // The loop in the respawn case needs angles counted from 0 to 360. A heading given as -45
  // instead of 315 would never fall inside its window.
  static float PlayerYaw() { return PlayerEntity().rotation().Value.ToEuler().y; }

  std::shared_ptr<Mock::DefaultItemBase> defaultItemBase_;
  std::shared_ptr<Mock::LocationViewHolder> locationViewHolder_;
};

CASE(HarvestResourcePlayableTest, Harvest_Test);
CASE(HarvestResourcePlayableTest, Harvest_No_Tool_Test);
CASE(HarvestResourcePlayableTest, Harvest_Tool_Break_Test);
CASE(HarvestResourcePlayableTest, Harvest_After_Respawn_Test);
CASE(HarvestResourcePlayableTest, Harvest_Get_Tool_For_Ad_Test);

}  // namespace
}  // namespace Tests::Playable::Gameplay
