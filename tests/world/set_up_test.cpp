/*
 * Checks what the start of the scene makes of a location's places, both in a new game and in a
 * loaded one. A test first adds houses and table rows to the view, or composes the scene and
 * creates the entities that a save would hold, and only then starts it. New games have their
 * containers generated and filled, while loaded ones have the saved entities matched to the
 * places. Views and entities are compared through the repository that links them.
 */
#include <set>

#include "core/db/tables/containers.h"
#include "core/db/tables/location.h"
#include "core/uid_generator.h"
#include "engine/audio/audio_listener.h"
#include "engine/rendering/renderers.h"
#include "game_model/generated/container_id_component.h"
#include "game_model/generated/container_type_component.h"
#include "game_model/generated/inspection_time_component.h"
#include "game_model/generated/parent_transform_component.h"
#include "inventory/container_entities.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/container_item_context.h"
#include "inventory/stacks.h"
#include "location_test.h"
#include "presentation/linked_entity_repository.h"
#include "world/game_entities.h"

namespace {

using namespace Game::Location;
using namespace Game::Models::Location;
using namespace Db::Location::Impls;
using Db::EObjectType;
using Db::DropContainer::EDropContainerType;
using types::Vector3;

class SetUpOfLocation : public LocationTest {
 protected:
  // With so many places of that class, and a table that fills them all.
  template <class Place>
  Db::Location::HouseVo& AddHouse(EHouseType type, int places) {
    HouseWithContainers& house = view_->housesWithContainers.emplace_back();
    house.housePlace = AddPlace<HousePlace>();
    house.housePlace->houseType = type;
    for (int i = 0; i < places; ++i) house.containerPlaces.push_back(AddPlace<Place>());
    // The row goes in front of those already in the table. The result refers to that row itself,
    // so a test can still change it before the start, but should do so before it inserts another.
    auto& rows = Table<HouseSettingsBase>().values;
    return *rows.insert(rows.begin(), {type, places, places, 5, 0});
  }
  std::vector<GameEntity*> HouseContainers() {
    // Containers standing on simple places carry an index and those of houses do not, which is how
    // the two are told apart here.
    return All(GameMatcher::DropContainer().NoneOf(GameMatcher::Index()));
  }
  std::vector<EContainerID> HouseIDs() {
    std::vector<EContainerID> ids;
    for (const GameEntity* container : HouseContainers()) ids.push_back(container->containerID().Value);
    return ids;
  }
  GameEntity* LinkedTo(const engine::Handle<Ecs::Views::Linkable::ILinkable>& view) {
    // Gives null for a view without an entity, so a test that dereferences the result relies on
    // the link being there.
    return Get<Ecs::Utils::ILinkedEntityRepository>().TryGet(view->Hash());
  }
  bool HoldsItems(Uid container) {
    return !GetEntitiesWithInContainer(contexts().containerItem(), container).empty();
  }
};

// Three containers are expected: the crate that the test location brings along, then one for each
// added house, in the order in which the houses were added.
TEST_F(SetUpOfLocation, FillsContainersOfAllKindsAndHangsThemOnTheLocation) {
  AddHouse<LockedContainerPlace>(EHouseType::Weapon, 1);
  AddHouse<ComplexContainerPlace>(EHouseType::Food, 1);
  const auto crate = view_->simpleContainerPlaces.at(0).containerView;
  // Taken before the start, because hanging the crate on the location must not move it.
  const Vector3 cratePosition = crate->Transform()->position();
  Start();

  const auto containers = All(GameMatcher::DropContainer());
  ASSERT_EQ(containers.size(), 3u);
  EXPECT_EQ(LinkedTo(crate), containers[0]);
  EXPECT_EQ(crate->Transform()->position(), cratePosition);
  EXPECT_EQ(HouseIDs(), (std::vector{EContainerID::Weapon, EContainerID::Food}));
  EXPECT_TRUE(containers[1]->isLocked());
  for (const GameEntity* container : containers) {
    EXPECT_TRUE(HoldsItems(container->uid().Value));
    EXPECT_GT(container->inspectionTime().ConstTimeS, 0);
    EXPECT_EQ(container->parentTransform().Value.Get(), &view_->object());
  }
  // A complex container has a second container inside, with a uid and items of its own. Both have
  // to be filled.
  const ContainerEntity* inner = TryGetInnerContainer(contexts().container(), containers[2]->uid().Value);
  ASSERT_NE(inner, nullptr);
  EXPECT_TRUE(HoldsItems(inner->uid().Value));
}

TEST_F(SetUpOfLocation, LetsASimpleContainerSoundButNeverHide) {
  Start();
  const auto crate = view_->simpleContainerPlaces.at(0).containerView;
  GameEntity& container = *LinkedTo(crate);
  // Counted after the start, so that only sounds caused by the changes below make up the
  // difference of two.
  const std::size_t soundsBefore = engine::AudioListener::Current().PlayedCount();
  // Inspection and interaction are set in separate steps, so that the systems see them as two
  // changes.
  container.isBeingInspected(true);
  Step();
  container.isInteracted(true);
  container.isInvisible(true);
  Step();
  EXPECT_EQ(engine::AudioListener::Current().PlayedCount(), soundsBefore + 2);
  EXPECT_TRUE(crate->Transform()->Get<engine::MeshRenderer>()->enabled());
}

TEST_F(SetUpOfLocation, VariesTheContainersOfAHouseUpToItsLimit) {
  // Thirty places are far more than the three kinds allowed, so exactly three different kinds show
  // both that the house varies and that it stops at its limit. The first container still has the
  // kind of the house.
  AddHouse<ComplexContainerPlace>(EHouseType::Medicine, 30).maxUniqueContainerID = 3;
  Start();
  const auto ids = HouseIDs();
  ASSERT_EQ(ids.size(), 30u);
  EXPECT_EQ(ids.front(), EContainerID::Medicine);
  EXPECT_EQ(std::set(ids.begin(), ids.end()).size(), 3u);
}

TEST_F(SetUpOfLocation, KeepsToTheKindOfTheHouseWhenNoOtherIsAvailable) {
  AddHouse<LockedContainerPlace>(EHouseType::Clothing, 4);
  // Without these rows there is nothing to vary with, and all four containers fall back on the
  // kind of the house.
  Table<Db::DropContainer::Impls::ComplexDropContainersBase>().dropContainers.clear();
  Start();
  EXPECT_EQ(HouseIDs(), std::vector(4, EContainerID::Clothing));
}

// A lock has slots 1 and 2, and the save holds only the second, with 3 Fiber. The start must take
// over that item as a slot, give it the capacity it lacks, and add the missing slot with a count
// of 0. A lock filled anew would lose the 3.
TEST_F(SetUpOfLocation, ALoadedLockKeepsWhatWasPutIntoIt) {
  Compose();
  Game().isGameLoaded(true);
  GameEntity* const door = CreateWithUid(Game());
  door->isDoor(true);
  door->isLocked(true);
  // The index ties a saved door to the place with the same index in the view.
  door->AddIndex(0);
  ContainerItemEntity* const saved = contexts().containerItem().CreateEntity();
  saved->AddUid(UidGenerator::Next());
  saved->AddObjectType(Db::EObjectType::Fiber);
  saved->AddCount(3);
  saved->AddIndex(2);
  saved->AddInContainer(door->uid().Value);
  Start();

  std::vector<std::string> slots;
  for (const auto* slot : GetEntitiesWithInContainer(contexts().containerItem(), door->uid().Value)) {
    EXPECT_TRUE(slot->isDoorLockSlot());
    slots.push_back(fmt::format("{}: {} {}/{}", slot->index().Value,
                                types::EnumName(slot->objectType().Value), slot->count().Value,
                                slot->capacity().Value));
  }
  // The order counts too: the saved slot comes before the added one, although its index is higher.
  EXPECT_EQ(slots, (std::vector<std::string>{"2: Fiber 3/4", "1: Plank 0/4"}));
}

TEST_F(SetUpOfLocation, OfALoadedGameLinksWhatWasSavedAndGeneratesNothing) {
  AddHouse<ComplexContainerPlace>(EHouseType::Food, 2);
  view_->lootPlaces.push_back(AddPlace<LootPlace>());
  view_->locationResourcePlaces.push_back(AddPlace<LocationResourcePlace>());
  Compose();
  Game().isGameLoaded(true);
  GameEntity* const door = CreateWithUid(Game());
  door->isDoor(true);
  door->AddIndex(1);
  // Leaves out the index, which only the crate receives afterwards. Without one, a container can
  // belong to a house but not to a simple place.
  const auto load = [&](EDropContainerType type) {
    GameEntity* const container = CreateDropContainerForLink(Game());
    container->AddContainerType(type);
    container->AddContainerID(EContainerID::Food);
    return container;
  };
  GameEntity* const crate = load(EDropContainerType::Simple);
  crate->AddIndex(0);
  // The house has two places and only this container was saved for it. The second place must stay
  // empty, since a loaded game generates no containers.
  GameEntity* const ofHouse = load(EDropContainerType::Locked);
  // It has neither an index nor the type of the house's container, and it is gone after the start:
  // the list of containers below holds just the other two.
  load(EDropContainerType::Simple);  // what an enemy has left
  Start();

  // The saved door has index 1 and takes the second place. The first place has no saved door, so a
  // new one is made for it and follows in the list.
  EXPECT_EQ(All(GameMatcher::Door()), (std::vector{door, LinkedTo(view_->doorPlaces.at(0).doorView)}));
  EXPECT_EQ(LinkedTo(view_->doorPlaces.at(1).doorView), door);
  EXPECT_EQ(All(GameMatcher::DropContainer()), (std::vector{crate, ofHouse}));
  EXPECT_EQ(LinkedTo(view_->simpleContainerPlaces.at(0).containerView), crate);
  EXPECT_TRUE(ofHouse->hasInspectionTime() && ofHouse->hasParent());
  EXPECT_EQ(All(GameMatcher::AnyOf(GameMatcher::Loot(), GameMatcher::Resource())).size(), 0u);
}

}  // namespace
