// What quests find in the world and put there, and the notes that lie in it.

#include "core/db/player/progression.h"
#include "core/db/presentation/marker.h"
#include "core/find_entities.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/marked_component.h"
#include "game_model/generated/note_component.h"
#include "game_model/generated/uid_component.h"
#include "inventory/generated/add_item_to_container_component.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_action_matcher.h"
#include "inventory/generated/container_item_context.h"
#include "quests/notes/creation_triggers.h"
#include "quests_test.h"
#include "survival/generated/skill_context.h"

namespace {

using Game::Models::Note::Triggers::PlayerLevelGainedNct;
using enum Db::EObjectType;

// Things get names so that the expectations can be read without uids. SetUp calls Begin, so the
// location's entity exists before a test adds its first thing.
class QuestsInTheWorld : public QuestsTest {
 protected:
  void SetUp() override { Begin(); }

  // Everything lies on the x axis, so distance may be negative: -3 and 3 are equally far from the
  // origin, on opposite sides.
  GameEntity& Thing(const std::string& name, float distance) {
    GameEntity& thing = *CreateWithUid(contexts().game());
    thing.AddPosition({distance, 0, 0});
    names_[thing.uid().Value] = name;
    return thing;
  }
  void Loot(const std::string& name, EObjectType type, float distance) {
    GameEntity& loot = Thing(name, distance);
    loot.AddObjectType(type);
    loot.isLoot(true);
  }
  // With a stack of one for each of the types.
  GameEntity& Crate(const std::string& name, float distance, std::initializer_list<EObjectType> stacks = {}) {
    // A stack belongs to a crate only through InContainer, which holds the crate's uid. Listing a
    // type twice makes two stacks of one, not one stack of two.
    GameEntity& crate = Thing(name, distance);
    crate.isDropContainer(true);
    crate.AddParent(location_->LocationUid());
    crate.AddParentTransform(&location_->object());
    for (const EObjectType type : stacks) {
      ContainerItemEntity& stack = *contexts().containerItem().CreateEntity();
      stack.AddObjectType(type);
      stack.AddCount(1);
      stack.AddInContainer(crate.uid().Value);
    }
    return crate;
  }
  GameEntity& Ai(const std::string& name) {
    GameEntity& ai = Thing(name, 0);
    ai.isAi(true);
    ai.AddOwner(location_->LocationUid());
    return ai;
  }

  std::unordered_map<Uid, std::string> names_;
};

// Wood lies at 9, -3 and 3, made in that order. The nearest is a tie at 3, which the one made
// first wins, while FirstN with an amount of 2 takes the first two made, however far away they
// are. Location names must match exactly: "Bay" finds the location and "bay" does not. The crow's
// crate is not expected among the containers, as it has an owner, and the last case finds nothing
// because it names no location.
TEST_F(QuestsInTheWorld, MarkWhatTheirCollectorsFind) {
  names_[location_->LocationUid()] = "bay";
  Loot("far wood", Wood, 9);
  Loot("stone", Stone, 1);
  Loot("left wood", Wood, -3);
  Loot("right wood", Wood, 3);
  const Uid crow = Ai("crow").uid().Value;
  // Both are owned by the location, but this one has an enemy type and is not expected among the
  // hostiles.
  Ai("zombie").AddEnemyType(Db::Ai::EEnemyType::ZombieSimple);
  Crate("crow's", 1, {Rope, Nail}).AddOwner(crow);
  Crate("half", 2, {Rope, Wood});
  Crate("ropes", 3, {Rope, Rope, Rope});
  Crate("both", 4, {Rope, Nail});

  const std::pair<std::string, std::vector<std::string>> cases[] = {
      {R"("NearestOneEoiCollector", "objectTypeOutput": "Wood")", {"left wood"}},
      {R"("NearestOneEoiCollector", "objectTypeOutput": "Coal")", {}},
      {R"("FirstNEoiCollector", "objectTypeInput": "Wood", "amount": 2)", {"far wood", "left wood"}},
      {R"("LocationEoiCollector", "locationName": "Bay")", {"bay"}},
      {R"("LocationEoiCollector", "locationName": "bay")", {}},
      {R"("AllHostilesInLocationEoiCollector", "locationName": "Bay")", {"crow"}},
      {R"("MultipleItemsInDropContainerEoiCollector", "locationName": "Bay", "objectTypes": ["Rope", "Nail"])",
       {"ropes"}},
      {R"("MultipleItemsInDropContainerEoiCollector", "objectTypes": ["Rope", "Nail"])", {}},
  };
  for (const auto& [collector, expected] : cases) {
    // Each case begins with the quoted class name and goes on with the collector's own members, so
    // that the text fits after "class": and needs only the closing brace.
    Take(MissionOf("A", {Obtain(1, Wood,
                                R"("properties": {"class": "MarkerProperty", "type": "Exclamation"},
        "preActions": {"class": "SetMarkerToAllQuestItemsPreSa"}, "entitiesOfInterest": {"class": )" +
                                    collector + "}")}));
    std::vector<std::string> marked;
    // Removing the mark changes the group, so the loop runs over a copy.
    for (GameEntity* entity : ecs::Copy(contexts().game().GetGroup(GameMatcher::Marked()))) {
      marked.push_back(names_[entity->uid().Value]);
      EXPECT_EQ(entity->marked().Info->Type, Db::Marker::EMarkerType::Exclamation);
      // Taken off by hand, as this mission has no post-action for it and the mark would be counted
      // in the next case.
      entity->RemoveMarked();
    }
    EXPECT_EQ(marked, expected) << collector;
  }
}

// Mission A marks the wood, and B then takes its place, which runs A's post-action and clears the
// mark. When B is completed, A's step is entered again and ends in the same tick, so its mark must
// be both set and removed there, and none may be left over.
TEST_F(QuestsInTheWorld, LeaveNoMarkOfAStepThatEndsInTheTickInWhichItIsEntered) {
  const auto& marked = contexts().game().GetGroup(GameMatcher::Marked());
  Loot("wood", Wood, 1);
  const std::string marks = R"("properties": {"class": "MarkerProperty"},
      "entitiesOfInterest": {"class": "FirstNEoiCollector", "objectTypeInput": "Wood", "amount": 1},
      "preActions": {"class": "SetMarkerToAllQuestItemsPreSa"},
      "postActions": {"class": "RemoveMarkerFromAllQuestItemsPostSa"})";
  // The two steps are joined by a comma and so share one stage. The stone is never delivered,
  // which keeps A from being completed together with B.
  Take(MissionOf("A", {Obtain(1, Wood, marks) + "," + Obtain(1, Stone)}));
  EXPECT_EQ(marked.size(), 1u);
  Take(MissionOf("B", {Obtain(1, Wood)}));
  EXPECT_EQ(marked.size(), 0u);

  Deliver(1, Wood);  // ends B, and is all that A's step finds missing when it is entered anew
  Step(2);
  EXPECT_THAT(Told(), testing::Contains("B completed"));
  EXPECT_EQ(marked.size(), 0u);
}

// The owned crate at 1 is passed over, and of the two at distance 2 the one made first is used.
// The far crate already holds 1 Rope: asking for 1 in the Bay adds nothing, while asking for 2
// sends the full 2 and not the missing 1. Without a location name that stock does not count, and 1
// Rope goes into the near crate.
TEST_F(QuestsInTheWorld, PutItemsIntoTheNearestContainerUnlessTheyAreInPlace) {
  Crate("crow's", 1).AddOwner(Ai("crow").uid().Value);
  Crate("near", -2);
  Crate("as near", 2);
  Crate("far", 30, {Rope});
  // At 25 it is 5 away from the far crate and 23 from the next one, so the search must start from
  // this point to end at the far crate.
  engine::SceneObject::Create("Buoy")->position({25, 0, 0});

  const std::string add =
      R"("preActions": {"class": "AddItemInNearestDropContainerPreSa", "objectType": "Rope", )";
  const std::pair<std::string, std::string> cases[] = {
      {add + R"("amount": 1, "locationName": "Bay"})", ""},
      {add + R"("amount": 2, "locationName": "Bay"})", "2 Rope into near"},
      {add + R"("amount": 2, "locationName": "Hills"})", ""},
      {add + R"("amount": 1})", "1 Rope into near"},
      {R"("preActions": {"class": "AddNoteInNearestDropContainerPreSa"})", "1 Note into near"},
      {R"("postActions": {"class": "AddItemInDropContainerNearPointPostSa", "objectType": "Rope", "amount": 1,
                          "spawnPoint": "Buoy"})",
       "1 Rope into far"},
  };
  auto& requests = contexts().containerAction().GetGroup(ContainerActionMatcher::AddItemToContainer());
  for (const auto& [action, expected] : cases) {
    Take(MissionOf("A", {Obtain(1, Wood, action)}));
    // Ends the mission, which lets the post-action of the last case run.
    Deliver(1, Wood);
    std::string added;
    // The requests are read after the mission has ended and then destroyed, so that the next case
    // counts only its own. The copy is needed because destroying a request changes the group.
    for (ContainerActionEntity* request : ecs::Copy(requests)) {
      const auto& data = request->addItemToContainer().Data;
      added += fmt::format("{} {} into {}", data.Count, types::EnumName(data.ObjectType),
                           names_[data.ContainerUid]);
      request->Destroy();
    }
    EXPECT_EQ(added, expected) << action;
  }
}

// Unlike the fixture above, this one leaves Begin to the tests, since notes have to be placed
// before the location's entity is made from the view.
class Notes : public QuestsTest {
 protected:
  struct Model final : engine::Component, Game::Models::Note::INoteModel {
    const Graph& MissionGraph() const override { return graph; }
    engine::SceneObject& Transform() const override { return object(); }
    const std::vector<engine::Handle<Game::Models::Note::Triggers::ANoteCreationTrigger>>& CreationTriggers()
        override {
      return triggers;
    }
    Graph graph;
    std::vector<engine::Handle<Game::Models::Note::Triggers::ANoteCreationTrigger>> triggers;
  };

  // Makes one trigger for each level; an empty list gives a note without triggers.
  void Place(const Graph& graph, std::initializer_list<int> levels) {
    const auto object = engine::SceneObject::Create("Note", &location_->object());
    Model& model = object->Add<Model>();
    model.graph = graph;
    for (const int level : levels) {
      auto& trigger = object->Add<PlayerLevelGainedNct>();
      trigger.requiredLevel = level;
      model.triggers.push_back(&trigger);
    }
    location_->noteModels.push_back(&model);
  }
  // Sets the experience to just what the level needs, so levels may be skipped, as from 3 to 5.
  void Reach(int level) {
    contexts().skill().playerEntity()->ReplaceExperience(
        Get<Db::Player::IExperienceLevelBase>().GetExperienceByLevel(level));
    Step(4);
  }
  std::size_t Count(const ecs::Matcher<GameEntity>& matcher) {
    return contexts().game().GetGroup(matcher).size();
  }
};

// Only A, with level 0, is there from the start; C has no trigger and does not come by itself.
// Level 2 meets one of the two triggers of the next note, and level 3 meets both and makes the
// count 2. The note for level 4 has the same graph as that one, so reaching 5 adds nothing. By
// then nobody listens to the player's experience any more.
TEST_F(Notes, ComeOnceWhenAllTheirTriggersAreSatisfied) {
  const Graph shared = MissionOf("B", {Obtain(1, Wood)});
  Place(MissionOf("A", {Obtain(1, Wood)}), {0});
  Place(shared, {2, 3});
  Place(shared, {4});
  Place(MissionOf("C", {Obtain(1, Wood)}), {});
  Begin();
  ASSERT_EQ(Count(GameMatcher::Note()), 1u);
  EXPECT_EQ(contexts().game().GetGroup(GameMatcher::Note()).entities().First()->note().OasisName, "Bay");

  Reach(2);
  EXPECT_EQ(Count(GameMatcher::Note()), 1u);
  Reach(3);
  EXPECT_EQ(Count(GameMatcher::Note()), 2u);
  Reach(5);
  EXPECT_EQ(Count(GameMatcher::Note()), 2u);
  EXPECT_EQ(Count(GameMatcher::CreationTriggerResolver()), 1u);
  EXPECT_FALSE(contexts().skill().playerEntity()->hasExperienceListener());
}

// The first note is marked at once. The second appears at level 2 while C runs, so neither has a
// mark then; when C ends, both get one.
TEST_F(Notes, CarryMarkersWhileNoQuestRuns) {
  Place(MissionOf("A", {Obtain(1, Wood)}), {0});
  Place(MissionOf("B", {Obtain(1, Wood)}), {2});
  Begin();
  Step();
  EXPECT_EQ(Count(GameMatcher::Marked()), 1u);
  Take(MissionOf("C", {Obtain(1, Wood)}));
  Reach(2);
  EXPECT_EQ(Count(GameMatcher::Marked()), 0u);
  Deliver(1, Wood);
  EXPECT_EQ(Count(GameMatcher::Marked()), 2u);
}

}  // namespace
