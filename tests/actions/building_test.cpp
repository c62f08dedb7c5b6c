// What the player's look does while he builds.

#include "actions/interaction/registration.h"
#include "core/utils/scene/layers.h"
#include "crafting/construction_preview_service.h"
#include "crafting/constructions_service.h"
#include "crafting/placement_service.h"
#include "interaction_test.h"

namespace {

namespace Layers = Utils::Layers;
using namespace Game::Models::Constructions;
using namespace Game::Models::Placement;
using Db::Constructions::ConstructionPlace;
using enum EObjectType;

// What one call of Show was given. The comparison lets a test check a whole call at once.
struct Ghost {
  EObjectType type;
  types::Quaternion rotation;
  std::optional<Uid> ignored;

  bool operator==(const Ghost&) const = default;
};

// Answers what it is told to, and notes the ghosts that it is asked to show.
struct BuildingSite final : IConstructionsService, IConstructionPreviewService, IPlacementService {
  GameEntity* GetClosestContainer() override { return nullptr; }
  bool IsFloor(const GameEntity&) const override { return isFloor; }
  bool CanBuild(GameEntity&, EObjectType, const ConstructionPlace&, int, FindContainerResult&,
                std::optional<Uid>) override {
    // This and the other fixed answers below are fillers that the interfaces demand. The tests
    // steer the site only through isFloor, canMove, placing and moving.
    return false;
  }
  bool CanMove(GameEntity&, EObjectType, const ConstructionPlace&, const types::Quaternion&) override {
    return canMove;
  }
  void ConstructionDestroyed(GameEntity&) override {}

  bool IsValidPlacement() const override { return false; }
  GameEntity* ContainerEntity() const override { return nullptr; }
  ConstructionPlace Place() const override { return {}; }
  types::Quaternion Rotation() const override { return {}; }
  std::optional<types::Vector3> GhostPosition() const override { return {}; }
  void Show(EObjectType type, const types::Quaternion& rotation, std::optional<Uid> ignored) override {
    // Each call is kept, so a test can check how often a ghost was asked for as well as which one.
    ghosts.push_back({type, rotation, ignored});
  }
  void RotateLeft() override {}
  void RotateRight() override {}
  void Hide() override {}

  EObjectType PlacementObject() const override { return placing; }
  std::optional<Uid> ChangePlaceObjectUid() const override { return moving; }
  bool CanPlace() const override { return false; }
  void BeginPlacementItem(EObjectType) override {}
  void BeginPlacementItemById(Uid) override {}
  DoPlacementResponse DoPlacement() override { return DoPlacementResponse::Fail; }
  void EndPlacement() override {}

  bool isFloor = false;
  bool canMove = false;
  EObjectType placing{};
  std::optional<Uid> moving;
  std::vector<Ghost> ghosts;
};

class Building : public InteractionTest {
 protected:
  Building() {
    // Only the systems for the look during placement are added here. All three services are then
    // played by the same object, so one site_ holds both the answers and the notes.
    Use(Modules::Actions::Interaction::RegisterPlacementLookSystems);
    Fake<IConstructionsService>(site_);
    Fake<IConstructionPreviewService>(site_);
    Fake<IPlacementService>(site_);
  }

  // Places a workbench 2 in front of the player, as part of a building with an entity of its own.
  // The quarter turn sets its rotation apart from the identity that a new piece gets.
  GameEntity& Piece(const char* layer) {
    GameEntity& piece = EntityOf(Cube({0, 0, 2}, layer));
    piece.AddObjectType(Workbench);
    piece.AddPlace({});
    piece.AddRotation(types::Quaternion::FromEuler({0, 90, 0}));
    piece.AddParent(UidOf(EntityOf(*SceneObject::Create("Building"))));
    return piece;
  }

  BuildingSite site_;
};

TEST_F(Building, APieceIsOfferedForMovingUnlessItIsAFoundation) {
  GameEntity& floor = Piece(Layers::Floor);
  floor.AddStation({});
  site_.isFloor = true;
  game().ReplaceGameMode(GameMode::PreEditPlacement);
  Step();
  // Nothing is offered because the piece is a foundation, and not because canMove is still false:
  // further down, a piece that cannot be moved is offered all the same.
  EXPECT_EQ(Offer(), std::nullopt);

  // Moves the piece off the place it began with, after which it no longer counts as a foundation
  // although isFloor still holds.
  floor.ReplacePlace({0, 2, 0});
  for (const bool movable : {true, false}) {
    site_.canMove = movable;
    Step();
    // The offer is the same in both rounds except for its last value, which repeats the answer of
    // CanMove.
    EXPECT_EQ(Offer(), InfoOf(InteractType::PlacedObject,
                              PlaceObjectInteractParameters(UidOf(floor), Workbench), movable));
    // Being offered must not yet mark the piece as being moved or used.
    EXPECT_FALSE(floor.isEditingPlacement() || floor.isInteracting());
  }

  game().ReplaceGameMode(GameMode::Game);
  Step();
  // Leaving the mode takes the offer back, though the player still looks at the same piece.
  EXPECT_EQ(Offer(), std::nullopt);
}

TEST_F(Building, WhoLooksForAPieceToMoveIsOfferedNothingThatAPressWouldRefuse) {
  GameEntity& loot = Thing(Plank);
  loot.isLoot(true);
  Step();
  // Shows that the loot is on offer in the ordinary mode, so that its absence after the change of
  // mode means something.
  EXPECT_EQ(OfferedType(), InteractType::Loot);
  game().ReplaceGameMode(GameMode::PreEditPlacement);
  Step();
  EXPECT_EQ(OfferedType(), InteractType::None);
  EXPECT_FALSE(loot.isInteracting());
  // The thing remains loot as well, so it is being a door that brings an offer back in this mode.
  loot.isDoor(true);
  Step();
  EXPECT_NE(OfferedType(), InteractType::None);
}

TEST_F(Building, TheGhostIsThatOfTheNewPieceOrOfTheOneThatIsMoved) {
  const GameEntity& moved = Piece(Layers::Interactable);
  site_.placing = Bonfire;
  // A step before the mode changes. It must show no ghost, which the count of two at the end
  // confirms.
  Step();
  game().ReplaceGameMode(GameMode::Placement);
  Step();
  // The object to place is still the bonfire, so the second ghost can have its type and rotation
  // only from the piece that is moved.
  site_.moving = UidOf(moved);
  game().ReplaceGameMode(GameMode::EditPlacement);
  Step();
  ASSERT_EQ(site_.ghosts.size(), 2u);
  EXPECT_EQ(site_.ghosts[0], (Ghost{Bonfire, types::Quaternion::Identity, std::nullopt}));
  // The moved piece is also passed as the one to ignore, while a new piece has none.
  EXPECT_EQ(site_.ghosts[1], (Ghost{Workbench, types::Quaternion::FromEuler({0, 90, 0}), UidOf(moved)}));
}

}  // namespace
