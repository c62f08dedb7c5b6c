/*
 * Checks groups, collectors and entity indices on a farm context made anew for each test. Tests
 * change components through the entities and compare who is in and in what order, mostly as the
 * creation indices that Order writes, so the order of creation fixes the expected strings. A group
 * holds what matches now, a collector what has changed since it was last cleared, and an index
 * finds entities by a component's value. Entities still held by a copy or a collector are not
 * handed out again by CreateEntity, which some tests check by comparing pointers.
 */
#include <gtest/gtest.h>

#include <random>

#include "ecs/collector.h"
#include "ecs/entity_index.h"
#include "ecs/entity_lists.h"
#include "ecs/errors.h"
#include "farm.h"
#include "farm/generated/place_component.h"
#include "farm/generated/weight_component.h"

namespace {

class GroupTest : public testing::Test {
 protected:
  FarmEntity* Weighing(int weight) {
    FarmEntity* entity = farm_.CreateEntity();
    entity->AddWeight(weight);
    return entity;
  }

  FarmContext farm_;
};

TEST_F(GroupTest, MatchersAreEqualByTheirIndices) {
  EXPECT_EQ(&FarmMatcher::Weight(), &FarmMatcher::Weight());
  const auto awake =
      FarmMatcher::AllOf(FarmMatcher::Weight(), FarmMatcher::Place()).NoneOf(FarmMatcher::Asleep());
  // The same components in the other order. Indices are sorted within a matcher, so both give the
  // same group, compared here by address, and the same text.
  const auto same = FarmMatcher::AllOf(FarmComponentsLookup::Place, FarmComponentsLookup::Weight)
                        .NoneOf(FarmMatcher::Asleep());
  EXPECT_EQ(&farm_.GetGroup(awake), &farm_.GetGroup(same));
  EXPECT_NE(&farm_.GetGroup(awake), &farm_.GetGroup(FarmMatcher::Weight()));
  EXPECT_EQ(awake.ToString(), "AllOf(Place, Weight).NoneOf(Asleep)");
  // Bare indices are sorted as well and are written as numbers.
  EXPECT_EQ(FarmMatcher::AnyOf(3, 1).ToString(), "AnyOf(1, 3)");
}

TEST_F(GroupTest, KeepsTheOrderOfJoining) {
  FarmEntity* first = Weighing(1);
  // The group is asked for after the first entity has its weight, and must take it in all the
  // same.
  const auto& group = farm_.GetGroup(FarmMatcher::Weight());
  Weighing(2);
  Weighing(3);
  // Replacing a component doesn't move a member. Leaving and joining again, as below, puts it
  // last.
  first->ReplaceWeight(9);
  EXPECT_EQ(Order(group), "0 1 2");
  first->RemoveWeight();
  EXPECT_EQ(Order(group), "1 2");
  first->AddWeight(1);
  EXPECT_EQ(Order(group), "1 2 0");
  // Single needs exactly one member, and here there are three.
  EXPECT_THROW(group.Single(), ecs::EcsError);
}

TEST_F(GroupTest, HoldsExactlyWhatMatches) {
  const auto& group = farm_.GetGroup(FarmMatcher::AllOf(FarmMatcher::Weight())
                                         .AnyOf(FarmMatcher::Asleep(), FarmMatcher::Sold())
                                         .NoneOf(FarmMatcher::Noisy()));
  // So many that the set is now small, now large, with members coming and going in any order.
  std::vector<FarmEntity*> all;
  for (int i = 0; i < 30; ++i) all.push_back(Weighing(i));
  // A fixed seed, so that a failure comes back in the same way on the next run.
  std::mt19937 random(1);
  std::vector<FarmEntity*> expected;
  for (int step = 0; step < 3000; ++step) {
    FarmEntity* entity = all[random() % all.size()];
    switch (random() % 3) {
      case 0:
        entity->isAsleep(random() % 2);
        break;
      case 1:
        entity->isSold(random() % 2);
        break;
      default:
        entity->isNoisy(random() % 2);
        break;
    }
    // The weight is never taken away here, so the AllOf part always holds and only the three flags
    // decide.
    const bool matches = (entity->isAsleep() || entity->isSold()) && !entity->isNoisy();
    const auto known = std::ranges::find(expected, entity);
    // The plain vector mirrors the order of joining: newcomers go to the end, and leaving closes
    // the gap. Setting a flag to what it already is must change neither list.
    if (matches && known == expected.end()) expected.push_back(entity);
    if (!matches && known != expected.end()) expected.erase(known);
    ASSERT_EQ(group.size(), expected.size());
    ASSERT_TRUE(std::ranges::equal(group, expected));
  }
}

TEST_F(GroupTest, MayAskOnlyForWhatIsAbsent) {
  // An entity without components matches a matcher that only excludes. It is taken in whether it
  // was made before the group or after it.
  farm_.CreateEntity();
  const auto& awake = farm_.GetGroup(ecs::Matcher<FarmEntity>().NoneOf(FarmMatcher::Asleep()));
  FarmEntity* b = farm_.CreateEntity();
  EXPECT_EQ(Order(awake), "0 1");
  b->isAsleep(true);
  EXPECT_EQ(Order(awake), "0");
  b->isAsleep(false);
  // At this point b has no component whose removal could take it out of the group, so destruction
  // itself has to.
  b->Destroy();
  EXPECT_EQ(Order(awake), "0");
}

TEST_F(GroupTest, TakesInNoEntityThatIsBeingDestroyed) {
  FarmEntity* cow = Weighing(1);
  cow->isAsleep(true);  // which goes before the weight does
  ecs::Collector<FarmEntity> collector(farm_,
                                       FarmMatcher::Weight().NoneOf(FarmMatcher::Asleep()).AddedOrRemoved());
  // Once the asleep flag is gone, the cow has a weight and isn't asleep, which would match for a
  // moment. Nothing may be collected from that.
  cow->Destroy();
  EXPECT_EQ(collector.count(), 0u);
}

TEST_F(GroupTest, ACopyCanBeWalkedWhileMembersGo) {
  for (int i = 0; i < 20; ++i) Weighing(i);
  const auto& group = farm_.GetGroup(FarmMatcher::Weight());
  // Destroying takes members out of the group, so the walk goes over a copy, which stays as it
  // was.
  for (FarmEntity* entity : ecs::Copy(group)) entity->Destroy();
  EXPECT_TRUE(group.empty());
  EXPECT_EQ(farm_.count(), 0u);
}

TEST_F(GroupTest, AMemberOfACopyDoesNotComeBackAsAnother) {
  FarmEntity* first = Weighing(1);
  FarmEntity* second = Weighing(2);
  // The copy holds the second entity, so Weighing(3) can't be given that object again. The walk
  // then meets it disabled rather than alive as someone else.
  for (FarmEntity* entity : ecs::Copy(farm_.entities())) {
    EXPECT_EQ(entity->isEnabled(), entity == first);
    if (entity != first) continue;
    second->Destroy();
    Weighing(3);
  }
  // The copy is gone by now, so the object is free to be used again.
  EXPECT_EQ(farm_.CreateEntity(), second);
}

#ifndef NDEBUG
TEST_F(GroupTest, RefusesToBeWalkedOnOnceAMemberHasLeft) {
  for (int i = 0; i < 3; ++i) Weighing(i);
  const auto destroyAll = [&] {
    // Walks the group itself, so the first Destroy changes what is being walked and going on must
    // throw. This test is built only where NDEBUG is not defined.
    for (FarmEntity* entity : farm_.GetGroup(FarmMatcher::Weight())) entity->Destroy();
  };
  EXPECT_THROW(destroyAll(), ecs::EcsError);
}
#endif

TEST_F(GroupTest, CollectorTakesEachEntityOnceInOrderOfItsFirstChange) {
  FarmEntity* a = Weighing(1);
  FarmEntity* b = Weighing(2);
  ecs::Collector<FarmEntity> added(farm_, FarmMatcher::Weight().Added());
  ecs::Collector<FarmEntity> removed(farm_, FarmMatcher::Weight().Removed());
  // Takes two matchers, each with its own kind of change.
  ecs::Collector<FarmEntity> either(farm_, FarmMatcher::Weight().AddedOrRemoved(),
                                    FarmMatcher::Asleep().Added());
  // Counts as a change although the value is equal. b comes first because it changed first, and
  // its second change doesn't move it: "1 0". A replacement is not a removal, so the second
  // collector stays empty.
  b->ReplaceWeight(2);
  a->ReplaceWeight(1);
  b->ReplaceWeight(3);
  EXPECT_EQ(Order(added.entities()), "1 0");
  EXPECT_EQ(removed.count(), 0u);
  added.ClearCollectedEntities();
  either.ClearCollectedEntities();
  a->isAsleep(true);
  // b enters the last two collectors through the loss of its weight. In the one for either change
  // it follows a, which came in by falling asleep.
  b->Destroy();
  EXPECT_EQ(added.count(), 0u);
  EXPECT_EQ(Order(removed.entities()), "1");
  EXPECT_EQ(Order(either.entities()), "0 1");
  EXPECT_FALSE(b->isEnabled());
  EXPECT_NE(farm_.CreateEntity(), b);  // which the collectors hold
}

TEST_F(GroupTest, CollectorForgetsWhenItStops) {
  ecs::Collector<FarmEntity> collector(farm_, FarmMatcher::Weight().Added());
  // A collector collects from its construction on, so this must change nothing.
  collector.Activate();
  Weighing(1);
  // Drops what was collected so far and ignores what comes next. After the new start only the
  // third entity, with index 2, is there.
  collector.Deactivate();
  Weighing(2);
  EXPECT_EQ(collector.count(), 0u);
  collector.Activate();
  Weighing(3);
  EXPECT_EQ(Order(collector.entities()), "2");
}

TEST_F(GroupTest, PrimaryIndexFindsTheOneEntityOfAKey) {
  using Index = ecs::PrimaryEntityIndex<FarmEntity, int>;
  FarmEntity* early = Weighing(1);
  // The index is added when the entity already has its weight, and must still find it under 1.
  farm_.AddEntityIndex(
      "Weight", std::make_unique<Index>(FarmComponentsLookup::Weight, &Farming::WeightComponent::Value));
  auto& index = farm_.GetEntityIndex<Index>("Weight");
  EXPECT_EQ(index.GetEntity(1), early);
  early->ReplaceWeight(2);
  EXPECT_EQ(index.GetEntity(1), nullptr);
  FarmEntity* other = farm_.CreateEntity();
  // Key 2 is taken, so adding throws, and the weight doesn't stay on the entity either. Once the
  // holder is destroyed, the same key can be used.
  EXPECT_THROW(other->AddWeight(2), types::DuplicateKeyError);
  EXPECT_FALSE(other->hasWeight());
  early->Destroy();
  other->AddWeight(2);
  EXPECT_EQ(index.GetEntity(2), other);
  // An unknown name and a known name asked for as another type fail with different errors.
  EXPECT_THROW(farm_.GetEntityIndex<Index>("Height"), types::KeyNotFoundError);
  EXPECT_THROW((farm_.GetEntityIndex<ecs::EntityIndex<FarmEntity, int>>("Weight")), types::InvalidCastError);
}

TEST_F(GroupTest, IndexGivesASetThatGoesOnChanging) {
  using Index = ecs::EntityIndex<FarmEntity, int>;
  farm_.AddEntityIndex("X",
                       std::make_unique<Index>(FarmComponentsLookup::Place, &Farming::PlaceComponent::X));
  // Taken while no entity has the key 2. It is no snapshot: entities that get the key later show
  // up in it.
  const auto atTwo = farm_.GetEntityIndex<Index>("X").GetEntities(2);
  EXPECT_TRUE(atTwo.empty());
  FarmEntity* a = farm_.CreateEntity();
  FarmEntity* b = farm_.CreateEntity();
  b->AddPlace(2, 0);
  a->AddPlace(2, 1);
  EXPECT_EQ(Order(atTwo), "1 0");
  // Only the other value changes; the key is still 2, so b keeps its place. Going from 2 to 3, as
  // a does next, leaves the set.
  b->ReplacePlace(2, 5);
  EXPECT_EQ(Order(atTwo), "1 0");
  a->ReplacePlace(3, 1);
  EXPECT_EQ(Order(atTwo), "1");
}

}  // namespace
