/*
 * Plays crafting through the craft screen. A case first swaps in a table of starting items, then
 * loads the game, and then drives the screen by button presses. One case compares hunger, thirst,
 * experience and inventory from before and after; the others only walk the path and pass if each
 * step can be carried out. The items either come with the start or are bought in the offer that
 * follows the start button, for coins or for an ad.
 */
#include "core/db/tables/crafting.h"
#include "scenarios/cases/player.h"
#include "scenarios/cases/skills/experience_bar.h"
#include "scenarios/cases/substitutes.h"
#include "scenarios/harness/case.h"
#include "scenarios/harness/player_attribute_utils.h"
#include "survival/generated/experience_component.h"
#include "survival/generated/skill_context.h"

namespace Tests::Playable::Gameplay {
namespace {

using Db::EObjectType;
using Db::Receipts::Impls::DefaultItemsBase;

constexpr const char* ITEMS_FOR_CRAFT_BASE_PATH = "BaseGameLoop/Craft/ItemsBase/ItemsForCraftBase";
constexpr const char* EMPTY_INVENTORY_BASE_PATH = "BaseGameLoop/Craft/ItemsBase/EmptyInventoryBase";

constexpr const char* StartButton = "[CraftStartView] - ButtonStart";

// With the game's own recipes, of which the first is the floor.
class CraftPlayableTest final : public Utils::PlayerAttributeUtils {
 public:
  void SubstituteResources() override {
    PlayerAttributeUtils::SubstituteResources();
    SubstituteExperienceByAction();
    SubstituteLevels();
  }

  Routine HasCraftWoodenFloor() {
    co_await InitInventoryForCraft();
    co_await GameplayUtils::Load();
    // The maxima and the experience are copied before the craft, because the getters give the
    // current values and the checks below need the difference.
    const float hungerMaximum = ActiveMaxHunger();
    const float thirstMaximum = ActiveMaxThirst();
    const auto experience = ExperienceValue();
    co_await Seconds(1);
    // Proves the starting point: without the 20 planks in cell 0 a failed craft would say nothing
    // about crafting.
    co_await LookIntoInventory(0, EObjectType::Plank, 20);
    co_await CraftFirstReceipt();
    // Cells count from 0, so with three starting items, in cells 0 to 2, the floor is expected in
    // cell 3.
    co_await LookIntoInventory(LastItemIndex(), EObjectType::WoodenFloor, 1);
    co_await Seconds(1);

    Assert::Less(ActiveMaxHunger(), hungerMaximum);
    // The check above accepts a drop of whatever size; this one pins it to 2.
    Assert::AreApproximatelyEqual(2, hungerMaximum - ActiveMaxHunger());
    Assert::Less(ActiveMaxThirst(), thirstMaximum);
    Assert::AreApproximatelyEqual(2, thirstMaximum - ActiveMaxThirst());
    Assert::Less(experience, ExperienceValue());
    // An absolute value, not a gain: the case counts on a start from which one craft leads to 10.
    // Those 10 points fill half of the bar and leave the level at 1.
    Assert::AreEqual(10, ExperienceValue());
    Assert::AreEqual(1, Skills::UiLevel());
    Assert::AreEqual(0.5f, Skills::UiExperienceFillAmount());
  }

  // Checks no result. It passes when the screen opens, the start button can be pressed and the
  // screen closes.
  Routine CraftWoodenFloor() {
    co_await InitInventoryForCraft();
    co_await GameplayUtils::Load();
    co_await CraftFirstReceipt();
  }

  // With nothing in the inventory the start button leads to the offer. The coins are added before
  // the craft screen opens, so that the offer can be paid at once.
  Routine FrictionlessCoinCraftWoodenFloor() {
    co_await InitEmptyInventory();
    co_await GameplayUtils::Load();
    co_await GameplayUtils::AddCoinsForPlayer(1000);
    co_await GameplayUtils::OpenCraft();
    co_await GameplayUtils::Press(StartButton);
    co_await GameplayUtils::Press("[FrictionlessCraftView] Button - AddResourcesForCoins");
    co_await GameplayUtils::Close();
  }

  Routine FrictionlessAdsCraftWoodenFloor() {
    co_await InitEmptyInventory();
    co_await GameplayUtils::Load();
    co_await GameplayUtils::OpenCraft();
    co_await GameplayUtils::Press(StartButton);
    co_await GameplayUtils::Press("[FrictionlessCraftView] Button - AddResourcesForAd");
    // Leaves the ad time to run before the screen closes; the coin case has nothing to wait for
    // here.
    co_await Seconds(5);
    co_await GameplayUtils::Close();
  }

 private:
  static int ExperienceValue() { return PlayerSkills().experience().Value; }
  // The first cell after the starting items.
  int LastItemIndex() const { return static_cast<int>(itemsBase_->items.size()); }

  Routine InitInventoryForCraft() { return StartWith(ITEMS_FOR_CRAFT_BASE_PATH); }
  Routine InitEmptyInventory() { return StartWith(EMPTY_INVENTORY_BASE_PATH); }
  // Has to run before the load. It keeps the table in itemsBase_, since LastItemIndex() counts its
  // items later. The path is read only when the routine runs, so it must outlive the call, as the
  // constants above do.
  Routine StartWith(const char* path) {
    itemsBase_ = LoadAsset<DefaultItemsBase>(path);
    ResourceSubstitute::ReplaceSubstitute<Db::Receipts::IDefaultItemsBase>(itemsBase_);
    co_await NextFrame();
  }

  static Routine LookIntoInventory(int cell, EObjectType type, int count) {
    co_await GameplayUtils::OpenInventory();
    co_await Seconds(1);
    co_await GameplayAssert::InventoryHasItem(cell, type, count);
    co_await GameplayUtils::Close();
  }

  // Picks no recipe: it presses start on what the screen shows when it opens. The result is left
  // to the caller to check.
  static Routine CraftFirstReceipt() {
    co_await GameplayUtils::OpenCraft();
    co_await Seconds(0.5);
    co_await GameplayUtils::Press(StartButton);
    co_await Seconds(0.5);
    co_await GameplayUtils::Close();
  }

  // Null until StartWith() has run, so LastItemIndex() must not be called earlier.
  std::shared_ptr<DefaultItemsBase> itemsBase_;
};

CASE(CraftPlayableTest, HasCraftWoodenFloor, .isMarked = false);
CASE(CraftPlayableTest, CraftWoodenFloor, .isMarked = false);
CASE(CraftPlayableTest, FrictionlessCoinCraftWoodenFloor, .isMarked = false);
CASE(CraftPlayableTest, FrictionlessAdsCraftWoodenFloor, .isMarked = false);

}  // namespace
}  // namespace Tests::Playable::Gameplay
