/*
 * The case drives the placement screen through its buttons to put up one floor and four walls,
 * then sets down an aggressive enemy and waits for the player to lose health. A mock placement
 * service takes the place of aiming: each position and rotation is written to its static members
 * just before the button is pressed. Everything is placed before the enemy exists, so nothing
 * interrupts the building.
 */
#include "scenarios/cases/enemies/ai_playable_test.h"
#include "scenarios/doubles/placement.h"
#include "survival/generated/active_max_health_component.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/health_component.h"
#include "ui/containers/equipment.h"

namespace Tests::Playable::Gameplay::Ai {
namespace {

using Db::EObjectType;
using Db::Building::EPrimitiveStructureType;
using Db::Constructions::ConstructionPlace;

// The player builds a cell, and an enemy that is set down in it breaks out to get at him.
class AiBreakingWallsPlayableTest final : public AAiPlayableTest {
 public:
  void SubstituteResources() override {
    ResourceSubstitute::AddSubstitute<Game::Models::Placement::IPlacementService, Mock::PlacementService>();
    SubstituteGame(AggressiveZombies);
    // One floor and four walls match the five BuildInPosition calls below, so no piece is left
    // over or lacking.
    SubstituteItems({{EObjectType::WoodenFloor, 1}, {EObjectType::WoodenWall, 4}});
  }

  Routine Breaking_Walls_Test() {
    co_await GameplayUtils::Load();
    co_await GameplayUtils::OpenInventory();
    co_await Seconds(1);
    co_await AssertUiViewActive<Game::Ui::Container::EquipmentView>();
    co_await GameplayUtils::PressInventoryItem(0);
    co_await Seconds(1);
    co_await Press("[InventoryView] Button - Placement");
    co_await Seconds(1);

    co_await GameplayUtils::SelectStructureToPlace(EPrimitiveStructureType::Basement);
    co_await BuildInPosition({12, 0, -3}, 0);
    co_await Seconds(1);
    co_await GameplayUtils::SelectStructureToPlace(EPrimitiveStructureType::Wall);
    co_await Seconds(1);
    // The walls stand 3 units from the floor's centre at (12, -3): at x = 9 and x = 15 turned by
    // 90 degrees, at z = 0 and z = -6 unturned. Together they close a square of 6 by 6.
    co_await BuildInPosition({9, 0, -3}, 90);
    co_await BuildInPosition({12, 0, 0}, 0);
    co_await BuildInPosition({15, 0, -3}, 90);
    co_await BuildInPosition({12, 0, -6}, 0);
    co_await Seconds(1);
    co_await Press("[PlacementView] Button - Cancel");

    // By these numbers x = 6 lies 3 units past the wall at x = 9, on the side away from the
    // floor's centre.
    CreateEnemyAt({6, 0.3f, -1.5f});
    auto isHurt = AssertEntityMatch<AttributeEntity>("Player received damage");
    // Damage is read as health below its maximum, so the player has to be at full health when the
    // wait begins, or the match would come at once.
    isHurt.SetEntityFilter([](AttributeEntity* entity) {
      return entity->isPlayer() && entity->health().Value < entity->activeMaxHealth().Value;
    });
    co_await isHurt.SetCount(1).SetTimeout(20).Build();
    co_await Seconds(1.5f);
  }

 private:
  // The position and rotation must be set before the press that builds. Being static, they hold
  // their last values until the next call.
  static Routine BuildInPosition(ConstructionPlace place, float degrees) {
    Mock::PlacementService::BuildPosition = place;
    Mock::PlacementService::BuildRotation = types::Quaternion::FromEuler({0, degrees, 0});
    co_await Press("[PlacementView] Button - Interact");
    co_await Seconds(0.8f);
  }
};

CASE(AiBreakingWallsPlayableTest, Breaking_Walls_Test, .isMarked = false);

}  // namespace
}  // namespace Tests::Playable::Gameplay::Ai
