/*
 * Tests the life of the objects in a location: how the factory shapes them, how they are chosen,
 * highlighted and counted down, how they end, and how the item in the player's hands gets an
 * object of its own. The tables are changed before Start, entities mostly after it, and the
 * outcome is read after one or more steps. An entity may be gone after a step, so the tests keep
 * its uid and ask by that whether it still lives.
 */
#include "core/db/tables/environment.h"
#include "core/db/tables/spawn.h"
#include "core/generated/object_type_component.h"
#include "core/uid_generator.h"
#include "engine/content/scenes.h"
#include "engine/device/device.h"
#include "engine/physics/colliders.h"
#include "engine/rendering/renderers.h"
#include "engine/rendering/texture.h"
#include "game_model/generated/countdown_component.h"
#include "game_model/generated/durability_component.h"
#include "game_model/generated/owner_component.h"
#include "game_model/generated/parent_transform_component.h"
#include "inventory/container_entities.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/container_item_context.h"
#include "location_test.h"
#include "quests/mission_graph.h"
#include "survival/generated/buff_action_context.h"
#include "survival/generated/buff_action_matcher.h"
#include "survival/generated/buff_context.h"
#include "world/backlight_service.h"
#include "world/game_entities.h"
#include "world/object_service.h"
#include "world/objects/game_object_factory.h"

namespace {

using namespace Game::Services;
using Db::EObjectType;
using Db::Objects::ObjectGroupType;
using engine::Material;
using Game::Utils::Factories::IGameObjectFactory;
using testing::IsEmpty;
using types::Vector3;

class Objects : public LocationTest {
 protected:
  GameEntity& New() { return *CreateWithUid(Game()); }
  bool Lives(Uid uid) { return GetEntityWithUid(Game(), uid) != nullptr; }
  // Gives the first stack of this type in the player's inventory, or Uid::Empty if there is none.
  Uid StackOf(EObjectType type) {
    for (auto* stack :
         GetEntitiesWithInContainer(contexts().containerItem(), GetInventoryUid(contexts().container()))) {
      if (stack->objectType().Value == type) return stack->uid().Value;
    }
    return Uid::Empty;
  }
};

TEST_F(Objects, AreShapedByTheirGroupAndTheirFigures) {
  using M = GameMatcher;
  Start();
  auto& factory = Get<IGameObjectFactory>();
  // The components that tell the kinds apart. Each case is checked against the whole list, so one
  // too many fails just like one that is missing.
  const auto optional = {M::Resource(), M::Loot(),          M::Furniture(), M::Station(),
                         M::Tool(),     M::DropContainer(), M::Weapon(),    M::MaxDurability()};
  const std::pair<GameEntity*, std::vector<ecs::Matcher<GameEntity>>> cases[] = {
      {factory.Create(EObjectType::Plank), {}},
      {factory.Create(EObjectType::Tree), {M::Resource(), M::MaxDurability()}},
      {factory.CreateResource(EObjectType::Tree), {M::Resource()}},
      {factory.Create(EObjectType::Apple), {M::Loot()}},
      {factory.Create(EObjectType::WoodenWall), {M::Furniture()}},
      {factory.Create(EObjectType::Bonfire), {M::Furniture(), M::Station()}},
      {factory.Create(EObjectType::Axe), {M::Tool(), M::MaxDurability()}},
      {factory.Create(EObjectType::Shotgun), {M::Weapon(), M::MaxDurability()}},
      {factory.Create(EObjectType::Plank, ObjectGroupType::Container), {M::DropContainer()}}};
  for (const auto& [entity, expected] : cases) {
    for (const auto& part : optional) {
      EXPECT_EQ(part.Matches(entity->components()), std::ranges::count(expected, part) > 0)
          << entity->ToString() << part.ToString();
    }
  }
  // A plank made for the container group does not stay a plank: its type becomes DropContainer.
  EXPECT_EQ(cases[8].first->objectType().Value, EObjectType::DropContainer);
  EXPECT_THROW(factory.Create(EObjectType::Plank, ObjectGroupType{2}), types::ArgumentOutOfRangeError);
}

TEST_F(Objects, AreChosenByWeightOrNotAtAll) {
  auto& chances = Table<Db::Spawn::Impls::ObjectSpawnSettingsBase>();
  chances.LootChances.clear();
  // A weight of 0 is not chosen. The whole sum belongs to "Rocks", so the result does not hang on
  // the random number.
  chances.EnvironmentObjectChance = {{"Never", 0}, {"Rocks", 1}};
  chances.InterestPointObjectChance.clear();
  Start();
  auto& service = Get<IObjectService>();
  EXPECT_EQ(service.GetEnvironmentByChance(), "Rocks");
  EXPECT_EQ(service.GetInterestPointByChance(), "");
  // With no loot to choose from, SpawnLoot makes no entity and returns null.
  EXPECT_EQ(service.SpawnLoot(service.GetLootByChance(), {}), nullptr);
}

// A note as a bare component with a graph of its own, enough for the lookup by mission.
struct Note final : Extends<engine::Component, Game::Models::Note::INoteModel> {
  using Graph = Game::Models::Mission::MissionGraph;
  using Triggers = std::vector<engine::Handle<Game::Models::Note::Triggers::ANoteCreationTrigger>>;

  const std::shared_ptr<Graph>& MissionGraph() const override { return graph; }
  engine::SceneObject& Transform() const override { return object(); }
  const Triggers& CreationTriggers() override { return triggers; }

  std::shared_ptr<Graph> graph = std::make_shared<Graph>();
  Triggers triggers;
};

TEST_F(Objects, ThatAreNotesAreFoundByTheirMission) {
  Start();
  Note *const first = AddPlace<Note>(), *const second = AddPlace<Note>();
  for (Note* model : {first, second}) {
    GameEntity& note = New();
    // In the second round the first note is already there and must not be found. Both graphs are
    // empty, so they are told apart by identity and not by content.
    EXPECT_EQ(GetNoteByMissionGraph(Game(), *model->graph), nullptr);
    note.AddNote("");
    note.AddNoteModel(model);
    EXPECT_EQ(GetNoteByMissionGraph(Game(), *model->graph), &note);
  }
}

TEST_F(Objects, AreHighlightedWithPooledMaterialsThatCarryTheirTexture) {
  constexpr int MainTexture = Material::PropertyId("_MainTex");
  Start();
  auto& backlight = Get<IBacklightService>();
  const auto own = std::make_shared<Material>();
  own->SetTexture(MainTexture, std::make_shared<engine::Texture>());
  auto& renderer = *AddPlace<engine::MeshRenderer>();
  auto& other = *AddPlace<engine::MeshRenderer>();
  renderer.material(own);

  backlight.Backlight(renderer, EBacklightColor::White);
  // Kept to see whether the pool gives out the same material again.
  const auto white = renderer.sharedMaterial();
  backlight.Backlight(renderer, EBacklightColor::Yellow);
  // The material for Yellow carries the name "Backlight_Green".
  EXPECT_EQ(renderer.sharedMaterial()->name(), "Backlight_Green");
  EXPECT_EQ(renderer.sharedMaterial()->GetTexture(MainTexture), own->GetTexture(MainTexture));
  backlight.Backlight(other, EBacklightColor::White);
  // The change to yellow gave the white material back, and the other renderer gets that very one.
  // Its texture must be gone, or the other object would wear the first one's.
  EXPECT_EQ(other.sharedMaterial(), white);
  EXPECT_EQ(white->GetTexture(MainTexture), nullptr);
  // The second removal finds nothing to do and must do no harm. The renderer returns to its own
  // material, not to the white one it wore in between.
  for (int time = 0; time < 2; ++time) backlight.RemoveBacklight(renderer);
  EXPECT_EQ(renderer.sharedMaterial(), own);

  // A renderer that is destroyed while highlighted must not keep its material from the pool.
  engine::Destroy(other.object());
  backlight.Backlight(renderer, EBacklightColor::White);
  EXPECT_EQ(renderer.sharedMaterial(), white);
}

class Previews : public Objects {
 protected:
  // The renderer of the copy that a plank leaves when it is collected.
  engine::Handle<engine::MeshRenderer> Collect() {
    const Vector3 place{3, 0, 4};
    GameEntity& plank = *Get<IObjectService>().SpawnLoot(EObjectType::Plank, place);
    // The three flags together stand for loot that has been collected; the step then removes the
    // plank and leaves the copy.
    plank.isLoot(true);
    plank.isTemp(true);
    plank.isDestroyed(true);
    Step();
    // The copy is taken to be the newest root of the scene, so nothing else may be added as a root
    // in that step.
    engine::SceneObject& copy = *GameScene().holder()->scene()->roots().back();
    EXPECT_EQ(copy.position(), place);
    EXPECT_THAT(copy.GetAllInChildren<engine::Collider>(), IsEmpty()) << "It would bar the way";
    return copy.GetInChildren<engine::MeshRenderer>();
  }
  // Refers into the table itself; the tests set it before Start.
  float& Delay() {
    return Table<Db::Environment::Impls::EnvironmentSettingsBase>().previewLootDestroyDelaySec;
  }
};

TEST_F(Previews, FadeOverTheirTimeWithoutTouchingTheNextOne) {
  Delay() = 1;
  Start();
  // One second is 30 steps: the fade is at half after 15, the copy is still there after 29 and
  // gone after 30. The second round shows that the next copy begins its fade afresh.
  for (int time = 0; time < 2; ++time) {
    const auto renderer = Collect();
    Step(15);
    EXPECT_NEAR(renderer->sharedMaterial()->GetFloat(Material::PropertyId("_Alpha")), 0.5, 1e-4);
    Step(14);
    EXPECT_TRUE(renderer);
    Step();
    EXPECT_FALSE(renderer);
  }
}

TEST_F(Previews, LastAFrameAtLeast) {
  Delay() = 0;
  Start();
  const auto renderer = Collect();
  ASSERT_TRUE(renderer);
  // With a delay of 0 the copy still outlives the step that made it and goes in the next.
  Step();
  EXPECT_FALSE(renderer);
}

TEST_F(Objects, CountDownToAnEndOnTheWallClock) {
  Start();
  const auto now = [] { return engine::Device::Current().clock().UtcNow(); };
  GameEntity& future = New();
  // The end time replaces this value. The 2.2 seconds left are rounded up to 3, and two steps have
  // been taken off by the time it is checked.
  future.AddCountdown(50);
  future.AddUtcEndDateTime(now() + types::TimeSpan::FromSeconds(2.2));
  GameEntity& past = New();
  // An end that has already passed is removed without leaving a countdown.
  past.AddUtcEndDateTime(now() - types::TimeSpan::FromSeconds(5));
  Step(2);
  EXPECT_NEAR(future.countdown().CurrentTimeS, 3 - 2 * FrameSeconds, 1e-4);
  EXPECT_FALSE(past.hasCountdown() || past.hasUtcEndDateTime());
  Play(3.1);
  EXPECT_FALSE(future.hasCountdown() || future.hasUtcEndDateTime());
}

TEST_F(Objects, EndByHealthOrByTimeAndTakeOnlyTheirDirectChildren) {
  Start();
  GameEntity &wall = New(), &building = New(), &child = New(), &grandchild = New();
  // Copied while the entities exist, since a destroyed one can no longer be asked for its uid.
  const Uid uids[] = {wall.uid().Value, building.uid().Value, child.uid().Value, grandchild.uid().Value};
  wall.AddObjectType(EObjectType::WoodenWall);
  wall.AddHealth(10);
  // The component holds a point in time, not a span: one second from now. The building is alive
  // after 0.9 seconds and gone after 1.1.
  building.AddDestroyAfterTime(static_cast<float>(engine::Device::Current().clock().time()) + 1);
  child.AddParent(uids[1]);
  grandchild.AddParent(uids[2]);
  Play(0.9);
  EXPECT_TRUE(Lives(uids[0]) && Lives(uids[1]));
  wall.ReplaceHealth(0);
  Play(0.2);
  EXPECT_FALSE(Lives(uids[0]) || Lives(uids[1]) || Lives(uids[2]));
  // The child goes along with the building, but its own child is not reached by that.
  EXPECT_TRUE(Lives(uids[3]));
}

TEST_F(Objects, WaitForTheViewOfTheirParent) {
  Start();
  GameEntity &parent = New(), &child = New();
  child.AddParent(parent.uid().Value);
  Step(3);
  EXPECT_FALSE(child.hasParentTransform());
  // The parent gets its view later than the child asked for it. The child has to keep waiting and
  // take the transform in the step after it appears.
  parent.AddTransform(&view_->object());
  Step();
  EXPECT_EQ(child.parentTransform().Value.Get(), &view_->object());
}

TEST_F(Objects, LoseTheirBuffsWhenTheyDie) {
  // Without this system the request stays in its context and can be counted; otherwise it might be
  // used up within the step.
  LeaveOut("RemoveBuffSystem");
  Start();
  GameEntity& enemy = New();
  BuffEntity& buff = *contexts().buff().CreateEntity();
  buff.AddUid(UidGenerator::Next());
  buff.AddOwner(enemy.uid().Value);
  const auto& requests = contexts().buffAction().GetGroup(BuffActionMatcher::RemoveBuff());
  const std::size_t before = requests.size();
  enemy.isDead(true);
  Step();
  EXPECT_EQ(requests.size(), before + 1);
}

TEST_F(Objects, AreNearThePlayerUpToTheDistanceItself) {
  Start();
  const GameEntity& crate = *All(GameMatcher::DropContainer()).at(0);
  // The limit belongs to the near side: at 5 he is near, at 5.1 no longer.
  for (const auto& [distance, isNear] : {std::pair{5.0f, true}, {5.1f, false}}) {
    Player().ReplacePosition(GetPosition(crate) + Vector3{distance, 0, 0});
    Play(0.6);
    EXPECT_EQ(crate.isNearbyPlayer(), isNear) << distance;
  }
}

TEST_F(Objects, StandForTheLastItemThatWasTakenIntoTheHands) {
  Start();
  const Uid axe = StackOf(EObjectType::Axe);
  const Uid rope = StackOf(EObjectType::Rope);
  // The object in the hands bears the same uid as the stack in the container. It must take over
  // this durability and not start with a full one.
  GetEntityWithUid(contexts().containerItem(), axe)->ReplaceDurability(12);
  // Two changes within one frame: the bat must get no object, since the axe has taken its place
  // before the step.
  Player().ReplaceItemInHands(StackOf(EObjectType::BaseballBat));
  Player().ReplaceItemInHands(axe);
  Step();
  // Put away and taken up again in one frame.
  Player().RemoveItemInHands();
  Player().ReplaceItemInHands(axe);
  Step();
  ASSERT_THAT(All(GameMatcher::Equipped()), testing::ElementsAre(GetEntityWithUid(Game(), axe)));
  EXPECT_EQ(GetEntityWithUid(Game(), axe)->durability().Value, 12);
  EXPECT_EQ(GetEntityWithUid(Game(), axe)->owner().Uid, PlayerUid());

  Player().ReplaceItemInHands(rope);  // has no durability
  Step();
  EXPECT_TRUE(Lives(rope) && !Lives(axe));
  Player().RemoveItemInHands();
  Step();
  EXPECT_THAT(All(GameMatcher::Equipped()), IsEmpty());
}

TEST_F(Objects, InTheHandsGoOnReloadingWhileAnotherTakesTheirPlace) {
  Start();
  const Uid bat = StackOf(EObjectType::BaseballBat);
  Player().ReplaceItemInHands(bat);
  Step();
  // Stands for a reload of two seconds on the bat's object.
  GetEntityWithUid(Game(), bat)->AddCountdown(2);
  Player().ReplaceItemInHands(StackOf(EObjectType::Axe));
  Play(1);
  Player().ReplaceItemInHands(bat);
  Step();
  // The bat was out of the hands for one second, and its countdown ran on meanwhile, from 2 to
  // about 1. Had the object been made anew, the countdown would be missing.
  ASSERT_TRUE(GetEntityWithUid(Game(), bat)->hasCountdown());
  EXPECT_NEAR(GetEntityWithUid(Game(), bat)->countdown().CurrentTimeS, 1, 0.1f);
}

}  // namespace
