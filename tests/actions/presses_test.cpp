/*
 * Drives the input systems alone: a test sets the target by hand, presses or taps, and reads which
 * commands come out. The fixture registers the placement mode systems, puts a recording fake in
 * place of the placement service and clears the target after the start. As no rule consumes the
 * commands, the helper that reads them also destroys them. Signals for hints, alerts and missing
 * tools are recorded where a press should lead to a message and not to a command.
 */
#include "actions/generated/action_matcher.h"
#include "actions/input/registration.h"
#include "actions/interact_parameters.h"
#include "core/signals/hints.h"
#include "core/signals/messages.h"
#include "core/uid_generator.h"
#include "crafting/placement_service.h"
#include "game_model/generated/game_mode_component.h"
#include "game_model/generated/uid_component.h"
#include "inventory/container_service.h"
#include "inventory/generated/container_context.h"
#include "monetization/revenue_targeting_holder.h"
#include "player_test.h"
#include "ui/generated/signal_context.h"
#include "ui/generated/signal_matcher.h"
#include "ui/generated/signal_open_station_component.h"
#include "windows/binding.h"
#include "windows/windows_controller.h"
#include "world/game_entities.h"

namespace {

using namespace Ecs::Utils;
using namespace Game::Models::RevenueTargeting;
using Db::EObjectType;
using Db::Icons::InteractType;
using Game::Models::GameMode;
using testing::ElementsAre;

// Remembers what the placement systems asked for and places nothing. A test reads type for a new
// object and moved for one that is being shifted.
struct Placement final : Game::Models::Placement::IPlacementService {
  EObjectType PlacementObject() const override { return type; }
  std::optional<Uid> ChangePlaceObjectUid() const override { return moved; }
  bool CanPlace() const override { return false; }
  void BeginPlacementItem(EObjectType objectType) override { type = objectType; }
  void BeginPlacementItemById(Uid uid) override { moved = uid; }
  Game::Models::Placement::DoPlacementResponse DoPlacement() override { return {}; }
  // Assigning a fresh value puts type back to None and empties moved, so an empty moved after a
  // placement shows that the end was reported.
  void EndPlacement() override { *this = {}; }

  EObjectType type = EObjectType::None;
  std::optional<Uid> moved;
};

// Has no controllers, since the tests need just its name in the list of open windows.
struct PlacementWindow final : SimpleUi::WindowBase {
  std::string Name() const override { return "Placement"; }
  void AddControllers() override {}
};

// Passed to Use along with the placement systems, which open a window of the Local layer when the
// mode changes.
void BindWindows(inject::Container& container) {
  SimpleUi::BindWindowsController<SimpleUi::WindowsController>(container, SimpleUi::EWindowLayer::Local);
  container.BindSelfAndInterfaces<PlacementWindow>().Single();
}

// The target is set by hand, and no rule takes the commands.
class Presses : public PlayerTest {
 protected:
  void SetUp() override {
    // Systems, bindings and the fake are handed over before Start. The target is emptied after it,
    // so that nothing found during the start is left for the first press.
    Use(Modules::Actions::Input::RegisterPlacementModeSystems, BindWindows);
    Fake<Game::Models::Placement::IPlacementService>(placement_);
    player_.Start();
    game().ReplaceInteractInfo(std::nullopt);
  }

  // A bare entity with a uid and a type, without position or view. That is enough because the
  // target is set by See and not found by the camera.
  GameEntity& Object(EObjectType type) {
    GameEntity& object = *game().CreateEntity();
    object.AddUid(UidGenerator::Next());
    object.AddObjectType(type);
    return object;
  }

  template <class Parameters>
  void See(InteractType type, Parameters parameters, bool success = true) {
    // Takes its own copy of the parameters, so a test may pass a temporary. With success false the
    // target is seen but its condition is not met, as with a missing tool.
    InteractInfo target(type, std::make_shared<Parameters>(parameters));
    target.Success = success;
    game().ReplaceInteractInfo(target);
  }

  // The commands that come of it.
  std::vector<std::string> Press() {
    input().CreateEntity()->isInteract(true);
    return Commands();
  }

  // Runs one frame, then names the commands it finds. A command of another kind is passed over
  // without a name, so an empty list means none of these five.
  std::vector<std::string> Commands() {
    Step();
    std::vector<std::string> commands;
    for (ActionEntity* command : action().entities()) {
      if (command->hasInteractedWithDropContainer()) commands.push_back("container");
      if (command->hasInteractedWithNoiseSource()) commands.push_back("noise");
      if (command->hasInteractedWithDoor()) commands.push_back("door");
      if (command->isInteractedWithItem()) commands.push_back("item");
      if (command->hasAttack()) commands.push_back("attack");
    }
    // Nothing else removes the commands here. Left alone, they would be counted again by the next
    // call.
    action().DestroyAllEntities();
    return commands;
  }

  Placement placement_;
};

TEST_F(Presses, TheFirstSystemThatAPressConcernsUsesItUp) {
  // Compared at the end, to show that no press is left over, not even those that led to no
  // command.
  const std::size_t inputs = input().entities().size();
  EXPECT_THAT(Press(), ElementsAre());

  struct Case {
    EObjectType object;
    bool isNoisy;
    InteractType type;
    const char* command;
  };
  // The order of the systems decides when two could answer. A noisy container opens as a container
  // even though the target says noise source, a noisy door gives its noise, and the same door
  // without a noise source is opened. Loot and stations share the item command.
  for (const Case& each : {Case{EObjectType::DropContainer, true, InteractType::NoiseSource, "container"},
                           Case{EObjectType::Door, true, InteractType::Door, "noise"},
                           Case{EObjectType::Door, false, InteractType::Door, "door"},
                           Case{EObjectType::Plank, false, InteractType::Loot, "item"},
                           Case{EObjectType::Bonfire, false, InteractType::Station, "item"}}) {
    GameEntity& object = Object(each.object);
    if (each.isNoisy) object.AddNoiseSource(Db::Noise::ENoiseType::Radio);
    See(each.type, UsableInteractParameters(object.uid().Value));
    EXPECT_THAT(Press(), ElementsAre(each.command));
  }

  // The uid belongs to no entity, so the door cannot be looked up. The press must give no command
  // and still be used up.
  See(InteractType::Door, DoorInteractParameters(UidGenerator::Next(), false));
  EXPECT_THAT(Press(), ElementsAre()) << "a door that has gone";
  EXPECT_EQ(input().entities().size(), inputs);
}

TEST_F(Presses, AWeaponAttacksUnlessItReloads) {
  See(InteractType::Weapon, WeaponInteractParameters(0, EObjectType::BaseballBat, 1));
  EXPECT_THAT(Press(), ElementsAre()) << "with empty hands";
  GameEntity& bat = player_.Hold(EObjectType::BaseballBat);
  EXPECT_THAT(Press(), ElementsAre("attack"));
  // The countdown sits on the weapon and not on the player. While it is there, a press with the
  // same target gives nothing.
  bat.AddCountdown(1);
  EXPECT_THAT(Press(), ElementsAre());

  // The -1 stands for a tool he does not carry. The weapon in his hands then serves instead, but
  // the countdown still holds it back until it is removed.
  See(InteractType::Resource,
      ResourceInteractParameters(Uid::Empty, EObjectType::Tree, EObjectType::Axe, -1));
  EXPECT_THAT(Press(), ElementsAre()) << "before a resource whose tool is missing";
  bat.RemoveCountdown();
  EXPECT_THAT(Press(), ElementsAre("attack"));
}

TEST_F(Presses, ATapCountsOnlyWhenSomethingInteractableLiesFirstUnderTheFinger) {
  See(InteractType::Loot, LootInteractParameters(Object(EObjectType::Plank).uid().Value, EObjectType::Plank));
  player_.Block({0.5f, 1.4f, 4}, {2, 2, 1}, "Interactable");
  // This point of the screen falls on the block straight ahead, while 1800 further down misses it
  // to the side. The target stays set throughout, so the block under the finger makes the
  // difference.
  player_.Tap({1000, 540});
  EXPECT_THAT(Commands(), ElementsAre("item"));
  player_.Tap({1800, 540});
  EXPECT_THAT(Commands(), ElementsAre());
  // In placement mode the same tap on the same block must not interact.
  game().ReplaceGameMode(GameMode::Placement);
  player_.Tap({1000, 540});
  EXPECT_THAT(Commands(), ElementsAre());
  game().ReplaceGameMode(GameMode::Game);
  // A nearer block without the "Interactable" layer now covers the first one. The tap must stop at
  // it and not reach through.
  player_.Block({0.5f, 1.4f, 2}, {2, 2, 1});
  player_.Tap({1000, 540});
  EXPECT_THAT(Commands(), ElementsAre());
}

TEST_F(Presses, AMissingToolIsOfferedOnAPressButNotOnATap) {
  using Core::Utils::CompleteActionSourceType;
  const auto& required = Record<Game::Signals::SignalToolRequired>();
  const auto& hints = Record<Game::Signals::Hint::SignalDisplayHint>();
  // The last argument makes the target unsuccessful. It stays so for the whole test, even once he
  // owns an axe, because nothing here looks for targets again.
  See(InteractType::Resource,
      ResourceInteractParameters(Object(EObjectType::Tree).uid().Value, EObjectType::Tree, EObjectType::Axe,
                                 -1),
      false);
  player_.Block({0.5f, 1.4f, 4}, {2, 2, 1}, "Interactable");
  player_.Tap({1000, 540});
  // Gives the tap more than one frame, so that the zero below does not come from looking too
  // early.
  Step(2);
  EXPECT_EQ(required.size(), 0u);

  Press();
  // The type of player changes the offer for the same missing tool: an advertisement before this
  // line, coins after it.
  Get<IRevenueTargetingHolder>().SetPlayerType(ERevenueTargetingType::Paying);
  Press();
  ASSERT_EQ(hints.size(), 2u);
  EXPECT_EQ(hints[0].Message, "Get FREE \nAxe");
  EXPECT_EQ(hints[0].CompleteActionSourceType, CompleteActionSourceType::Ads);
  EXPECT_EQ(hints[1].Message, "Get \nAxe");
  EXPECT_EQ(hints[1].CompleteActionSourceType, CompleteActionSourceType::Coins);

  auto& containers = Get<Game::Models::Container::IContainerService>();
  const Uid inventory = contexts().container().inventoryEntity()->uid().Value;
  // The hint carries its own action, and running it puts the axe into the inventory.
  hints[0].ExecuteAction();
  Step();
  EXPECT_EQ(containers.GetCurrentItemCountInContainerByType(EObjectType::Axe, inventory), 1);

  // A negative index means that no slot is free. Filling up with planks leaves no room for a tool.
  while (containers.GetFreeSlotIndex(inventory) >= 0)
    containers.AddItem(EObjectType::Plank, 1, 1, inventory, {});
  Press();
  // Three presses on the missing tool gave three signals, but the third showed no hint.
  EXPECT_EQ(required.size(), 3u);
  EXPECT_EQ(hints.size(), 2u) << "the bag is full";
}

TEST_F(Presses, APlacedObjectIsMovedUnlessSomethingRestsOnIt) {
  const auto& alerts = Record<Game::Signals::SignalAlert>();
  GameEntity& wall = Object(EObjectType::WoodenWall);
  const PlaceObjectInteractParameters parameters(wall.uid().Value, EObjectType::WoodenWall);
  // Without success the wall may not be moved: he is told by an alert and the placement mode is
  // not entered.
  See(InteractType::PlacedObject, parameters, false);
  Press();
  EXPECT_EQ(alerts.size(), 1u);
  EXPECT_FALSE(input().hasPlacementMode());

  See(InteractType::PlacedObject, parameters);
  EXPECT_THAT(Press(), ElementsAre("item"));
  EXPECT_EQ(placement_.moved, wall.uid().Value);
  EXPECT_EQ(game().gameMode().Value, GameMode::EditPlacement);

  // The fake hides nothing, so the test sets the wall up as it would be while it is being moved.
  // Leaving the mode must end the placement, show the wall again and return to the normal game
  // mode.
  wall.AddPlace({});
  wall.isHidden(true);
  input().RemovePlacementMode();
  Step();
  EXPECT_FALSE(placement_.moved);
  EXPECT_FALSE(wall.isHidden());
  EXPECT_EQ(game().gameMode().Value, GameMode::Game);
  EXPECT_THAT(player_.hud().windows, ElementsAre("Placement", "back"));
}

TEST_F(Presses, BuildingThatEndsInWaterLeavesHimSwimming) {
  game().CreateEntity()->AddWater({{}, {5, 5, 5}});
  // Time for him to be found in the water before the building starts, as the mode to return to
  // depends on it.
  Play(0.5);
  input().SetPlacementMode(EObjectType::Bonfire, std::nullopt);
  Step();
  EXPECT_EQ(placement_.type, EObjectType::Bonfire);
  EXPECT_EQ(game().gameMode().Value, GameMode::Placement);
  input().RemovePlacementMode();
  Step();
  // On dry land the end of a placement leads back to Game. Here it has to be Swimming, or he would
  // walk in the water.
  EXPECT_EQ(game().gameMode().Value, GameMode::Swimming);
}

TEST_F(Presses, TheCraftButtonOpensHisOwnRegularStation) {
  using Db::Stations::StationType;
  // A station of the same type with another owner, made first, so that taking the first regular
  // station found would fail the test.
  CreateStation(game(), UidGenerator::Next(), StationType::Regular);
  const Uid own = CreateStation(game(), PlayerUid(), StationType::Regular)->uid().Value;
  input().CreateEntity()->AddOpenCraft(nullptr);
  Step();
  const SignalEntity* const open = contexts().signal().GetGroup(SignalMatcher::SignalOpenStation()).Single();
  ASSERT_TRUE(open);
  EXPECT_EQ(open->signalOpenStation().StationUid, own);
}

}  // namespace
