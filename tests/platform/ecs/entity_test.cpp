/*
 * Exercises entities and contexts through the generated farm, market and moon classes. An entity
 * is created by its context, gets components, tells its observers of changes, and after Destroy()
 * is reused once nobody holds it. The tests follow that life in order, including failures and
 * misuse, and then look at unique components, shared interfaces, type lookup and Reset(). Most use
 * the fixture's farm, new for each test; the Diary writes down what observers hear.
 */
#include <gtest/gtest.h>

#include "ecs/errors.h"
#include "farm.h"
#include "farm/generated/moon_context.h"
#include "farm/generated/owner_component.h"
#include "farm/generated/place_component.h"
#include "farm/generated/price_component.h"
#include "farm/generated/weight_component.h"

// Stands outside the unnamed namespace because the Owner component refers to this type; inside, it
// would be a different one.
class Vet {};

namespace {

class EntityTest : public testing::Test {
 protected:
  FarmContext farm_;
};

// Writes down what it hears; values are read when they are told, the previous one too.
class Diary : public ecs::EntityObserver, public ecs::ContextObserver {
 public:
  void OnComponentAdded(ecs::Entity*, int index, void* component) override {
    Write("added", index, component);
  }
  void OnComponentReplaced(ecs::Entity*, int index, void* previous, void* component) override {
    Write("replaced", index, previous);
    Write("by", index, component);
  }
  void OnComponentRemoved(ecs::Entity*, int index, void* component) override {
    Write("removed", index, component);
  }
  void OnEntityDestroyed(ecs::Entity* entity) override {
    // Called twice for one entity, as the diary watches both the entity and its context. The
    // entity tells first, while still enabled; the context tells after it is disabled.
    lines.push_back(entity->isEnabled() ? "entity destroyed" : "destroyed");
  }
  void OnEntityCreated(ecs::Entity* entity) override {
    lines.push_back("created");
    // The diary joins each entity as it is created, and so hears of its first component too.
    entity->Subscribe(*this);
  }
  void OnEntityWillBeDestroyed(ecs::Entity* entity) override {
    lines.push_back("leaving " + entity->ToString());
  }

  std::vector<std::string> lines;

 private:
  void Write(const std::string& what, int index, void* component) {
    const std::string name(FarmComponentsLookup::componentNames[static_cast<std::size_t>(index)]);
    // The component comes as an untyped pointer, and only the index tells its type. The cast is
    // right for Weight alone, so other components are written by name only.
    const bool isWeight = index == FarmComponentsLookup::Weight;
    lines.push_back(
        what + ' ' + name +
        (isWeight ? ' ' + std::to_string(static_cast<Farming::WeightComponent*>(component)->Value) : ""));
  }
};

TEST_F(EntityTest, TellsObserversEverythingInOrderUntilItIsGone) {
  Diary diary;
  farm_.ecs::AnyContext::Subscribe(diary);
  FarmEntity* cow = farm_.CreateEntity();
  cow->AddWeight(3);
  cow->ReplaceWeight(3);
  cow->isAsleep(true);
  cow->isAsleep(true);
  cow->weight().Value = 5;  // written in place: nobody hears of it
  cow->Destroy();
  // Replacing 3 by an equal 3 is still told, while setting a flag that is already set is not. The
  // 5 written in place first shows when the weight is removed. On destruction the context tells
  // first, with all components still there, and then they go one by one.
  EXPECT_EQ(diary.lines,
            (std::vector<std::string>{"created", "added Weight 3", "replaced Weight 3", "by Weight 3",
                                      "added Asleep", "leaving Farm 0 (Asleep, Weight)", "removed Asleep",
                                      "removed Weight 5", "entity destroyed", "destroyed"}));
}

TEST_F(EntityTest, StaysValidAndEmptyUntilItsLastHolderReleasesIt) {
  FarmEntity* cow = farm_.CreateEntity();
  cow->AddWeight(3);
  // This hold keeps the destroyed entity from being reused: the next CreateEntity() gives another
  // one, and only after Release() does the context hand this one out again.
  cow->Retain();
  cow->Destroy();
  EXPECT_FALSE(cow->isEnabled());
  EXPECT_FALSE(cow->hasWeight());
  EXPECT_THROW(cow->AddWeight(1), ecs::DisabledEntityError);
  EXPECT_THROW(cow->Destroy(), ecs::DisabledEntityError);
  EXPECT_NE(farm_.CreateEntity(), cow);
  cow->Release();
  EXPECT_THROW(cow->Release(), ecs::EcsError);
  FarmEntity* next = farm_.CreateEntity();
  EXPECT_EQ(next, cow);
  // Indexes are not reused with the entity: the first life had 0, the entity made in between 1,
  // and this one 2.
  EXPECT_EQ(next->creationIndex(), 2);
  EXPECT_THROW(next->Release(), ecs::EcsError);
}

TEST_F(EntityTest, GoesEvenWhenAnObserverFails) {
  struct Failing : ecs::EntityObserver {
    void OnComponentRemoved(ecs::Entity*, int, void*) override { throw std::runtime_error("no"); }
  } failing;
  FarmEntity* cow = farm_.CreateEntity();
  cow->AddWeight(3);
  cow->isSold(true);
  cow->Subscribe(failing);
  // The error reaches the caller, but the entity has left the context and lost its components by
  // then, even though the observer fails on their removal.
  EXPECT_THROW(cow->Destroy(), std::runtime_error);
  EXPECT_EQ(farm_.count(), 0u);
  EXPECT_FALSE(cow->hasWeight());
}

TEST_F(EntityTest, RefusesMisuseAndStaysAsItWas) {
  FarmEntity* cow = farm_.CreateEntity();
  EXPECT_THROW(cow->weight(), ecs::MissingComponentError);
  EXPECT_THROW(cow->RemoveWeight(), ecs::MissingComponentError);
  cow->AddWeight(3);
  EXPECT_THROW(cow->AddWeight(4), ecs::DuplicateComponentError);
  // The refused AddWeight(4) must not have changed the value.
  EXPECT_EQ(cow->weight().Value, 3);
}

TEST_F(EntityTest, LetsGoOfWhatAComponentReferredTo) {
  auto vet = std::make_shared<Vet>();
  FarmEntity* cow = farm_.CreateEntity();
  cow->AddOwner("Ann", vet);
  cow->ReplaceOwner("Bob", vet);
  cow->RemoveOwner();
  // Only the test's own pointer is left. Neither the replaced nor the removed component may keep
  // the vet alive.
  EXPECT_EQ(vet.use_count(), 1);
}

TEST_F(EntityTest, CopiesValueRecordsInAndOut) {
  MarketContext market;
  MarketEntity* stall = market.CreateEntity();
  stall->AddPrice(7);
  auto price = stall->price();
  price.Value = 9;
  EXPECT_NE(stall->price().Value, price.Value);
}

TEST_F(EntityTest, ShowsItsComponents) {
  FarmEntity* cow = farm_.CreateEntity();
  cow->AddPlace(2, -1);
  cow->isSold(true);
  cow->isAsleep(true);
  // Components are listed in a fixed order, not the one in which they were added.
  EXPECT_EQ(cow->ToString(), "Farm 0 (Asleep, IsSold, Place: 2/-1)");
}

TEST_F(EntityTest, UniqueValueStandsOnOneEntity) {
  EXPECT_FALSE(farm_.hasOwner());
  EXPECT_THROW(farm_.owner(), ecs::MissingComponentError);
  // No entity has an owner yet, so this makes one. The next ReplaceOwner() changes the value on
  // that same entity, while SetOwner() refuses because an owner exists.
  farm_.ReplaceOwner("Ann", nullptr);
  FarmEntity* entity = farm_.ownerEntity();
  farm_.ReplaceOwner("Bob", nullptr);
  EXPECT_EQ(farm_.ownerEntity(), entity);
  EXPECT_EQ(farm_.owner().Name, "Bob");
  try {
    farm_.SetOwner("Eve", nullptr);
    ADD_FAILURE();
  } catch (const ecs::EcsError& error) {
    EXPECT_STREQ(error.what(),
                 "Could not set Owner!\nFarm already has an entity with Farming.OwnerComponent!\n"
                 "You should check if the context already has a ownerEntity before setting it or use "
                 "context.ReplaceOwner().");
  }
  EXPECT_EQ(farm_.count(), 1u);
  entity->AddWeight(1);
  // Removing a unique value through the context destroys its whole entity, also when other
  // components are on it.
  farm_.RemoveOwner();
  EXPECT_EQ(farm_.count(), 0u);
}

TEST_F(EntityTest, UniqueFlagMakesAndDestroysItsEntity) {
  farm_.isShepherd(true);
  farm_.isShepherd(true);
  EXPECT_EQ(farm_.count(), 1u);
  // Clearing the flag on the entity itself leaves the entity alive, unlike clearing it through the
  // farm. So the next isShepherd(true) makes a second entity, isShepherd(false) destroys it, and
  // the count is 1 again.
  farm_.shepherdEntity()->isShepherd(false);
  EXPECT_FALSE(farm_.isShepherd());
  EXPECT_EQ(farm_.count(), 1u);
  farm_.isShepherd(true);
  farm_.isShepherd(false);
  EXPECT_EQ(farm_.count(), 1u);
  farm_.CreateEntity()->isShepherd(true);
  farm_.CreateEntity()->isShepherd(true);
  // Entities can be given the flag directly, so two may have it; asking for the one shepherd then
  // fails.
  EXPECT_THROW(farm_.shepherdEntity(), ecs::EcsError);
}

TEST_F(EntityTest, SharedComponentsHaveAnInterface) {
  MarketContext market;
  for (IWeightEntity* entity :
       std::initializer_list<IWeightEntity*>{farm_.CreateEntity(), market.CreateEntity()}) {
    entity->AddWeight(2);
    // weight() gives access to the stored value itself, so 2 + 1 is read back as 3 through the
    // interface.
    entity->weight().Value += 1;
    EXPECT_EQ(entity->weight().Value, 3);
  }
}

TEST_F(EntityTest, KnowsItsClassWhereTheContextIsNotKnown) {
  ecs::AnyContext& context = farm_;
  ecs::Entity* cow = farm_.CreateEntity();
  // The entity class selects the context class that belongs to it, and a context of another kind
  // is refused.
  EXPECT_EQ(&ecs::As<FarmEntity>(context), &farm_);
  EXPECT_EQ(ecs::As<FarmEntity>(cow), cow);
  EXPECT_EQ(context.entities().First(), cow);
  EXPECT_THROW(ecs::As<MarketEntity>(context), types::InvalidCastError);
  EXPECT_THROW(ecs::As<MarketEntity>(cow), types::InvalidCastError);
}

TEST_F(EntityTest, LookupFindsTheIndexOfAType) {
  EXPECT_EQ(FarmComponentsLookup::IndexOf(types::TypeOf<Farming::WeightComponent>()),
            FarmComponentsLookup::Weight);
  EXPECT_THROW(FarmComponentsLookup::IndexOf(types::TypeOf<Farming::PriceComponent>()),
               types::KeyNotFoundError);
}

TEST_F(EntityTest, ContextMayHaveNoComponents) {
  MoonContext moon;
  moon.CreateEntity()->Destroy();
  EXPECT_EQ(MoonComponentsLookup::TotalComponents, 0);
  EXPECT_EQ(moon.ToString(), "Moon");
}

TEST_F(EntityTest, ResetCountsAnewAndForgetsObservers) {
  Diary diary;
  farm_.ecs::AnyContext::Subscribe(diary);
  // The group is taken before Reset() and used after it: it must pick up the entities of the new
  // count.
  const auto& asleep = farm_.GetGroup(FarmMatcher::Asleep());
  farm_.CreateEntity();
  farm_.CreateEntity()->isAsleep(true);
  farm_.Reset();
  // Drops what was heard up to and during Reset(), so any line found later would come from an
  // observer that was not forgotten.
  diary.lines.clear();
  FarmEntity* cow = farm_.CreateEntity();
  cow->isAsleep(true);
  EXPECT_EQ(cow->creationIndex(), 0);
  EXPECT_EQ(diary.lines.size(), 0u);
  EXPECT_EQ(asleep.First(), cow);
}

}  // namespace
