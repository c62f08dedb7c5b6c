/*
 * Follows entities to their views and back: an entity asks for a view, the next step takes one
 * from a pool or makes one from a template, and a repository finds the entity again by the view's
 * id. The tests change tables and bindings before Start, because pools are composed from them, and
 * afterwards compare addresses, positions and the number of views in the scene. A pooled view is
 * moved to DefaultPosition when it is given back and stays alive, so references to it remain good
 * across owners.
 */
#include "core/db/tables/objects.h"
#include "core/db/tables/presentation.h"
#include "game_model/generated/local_position_component.h"
#include "game_model/generated/position_component.h"
#include "presentation/linked_entity_repository.h"
#include "presentation/linking/object_view.h"
#include "presentation/pools/pool_binding.h"
#include "presentation/pools/stocked_pool.h"
#include "presentation/view_sources.h"
#include "views_fixture.h"

namespace {

using namespace Ecs::Views::Linkable::Impl;
using Db::EObjectType;
using Ecs::Utils::ILinkedEntityRepository;
using Game::Utils::Pools::DefaultPosition;
using testing::ElementsAre;
using testing::HasSubstr;
using types::Quaternion;
using types::Vector3;

struct Spawning : ViewsTest {
  // The component asked for is the only one added here, which lets a test make a template that
  // lacks an ObjectView.
  template <class View>
  static std::shared_ptr<engine::Template> TemplateOf() {
    const auto original = engine::SceneObject::Create();
    original->Add<View>();
    return std::make_shared<engine::Template>(original);
  }
};

TEST_F(Spawning, APooledViewServesOneEntityAfterAnother) {
  Start();
  GameEntity& first = Ask({1, 2, 3});
  // Type, rotation and nearness are added before the step, so the view is complete in its first
  // frame. A yaw of 90 turns forward to the right.
  first.AddObjectType(EObjectType::Plank);
  first.AddRotation(Quaternion::FromEuler({0, 90, 0}));
  first.isNearbyPlayer(true);
  Step();
  engine::SceneObject& view = ViewOf(first);
  EXPECT_EQ(view.position(), Vector3(1, 2, 3));
  EXPECT_EQ(view.forward(), Vector3::Right);
  EXPECT_EQ(Get<ILinkedEntityRepository>().TryGet(view.InstanceId()), &first);
  EXPECT_EQ(highlights_.colors.size(), 1u);

  // Giving back the view has to clear everything tied to its owner: the place, the entry in the
  // repository and the highlight.
  first.isDestroyed(true);
  Step();
  EXPECT_EQ(view.position(), DefaultPosition);
  EXPECT_THAT(Get<ILinkedEntityRepository>().GetAllItems(), testing::IsEmpty());
  EXPECT_THAT(highlights_.colors, testing::IsEmpty());

  GameEntity& second = Show(EObjectType::Plank);
  // The same object and the same id, which must now lead to the second entity.
  EXPECT_EQ(&ViewOf(second), &view);
  EXPECT_EQ(Get<ILinkedEntityRepository>().Get(view.InstanceId()), &second);
}

TEST_F(Spawning, AnEntityThatGivesUpItsViewNoLongerReachesIt) {
  Start();
  GameEntity& first = Show(EObjectType::Plank);
  engine::SceneObject& view = ViewOf(first);
  first.isInstantiate(false);
  Step();
  EXPECT_EQ(view.position(), DefaultPosition);
  // Giving up the view does not take the entry away; it names the first entity until another one
  // takes the view.
  EXPECT_EQ(Get<ILinkedEntityRepository>().TryGet(view.InstanceId()), &first);

  GameEntity& second = Show(EObjectType::Plank, {5, 0, 0});
  ASSERT_EQ(&ViewOf(second), &view);
  // A place that would show on the old view if the first entity could still move it.
  first.ReplacePosition({9, 9, 9});
  first.isInstantiate(true);
  Step();
  EXPECT_NE(&ViewOf(first), &view);
  // The first entity's end must neither give back the view that is now the second's nor remove its
  // entry.
  first.isDestroyed(true);
  Step();
  EXPECT_EQ(view.position(), Vector3(5, 0, 0));
  EXPECT_EQ(Get<ILinkedEntityRepository>().TryGet(view.InstanceId()), &second);
}

TEST_F(Spawning, APlainViewGoesWithItsEntityButNotTheOtherWayRound) {
  Start();
  GameEntity& rocks = Show("Rocks");
  GameEntity& reeds = Show("Reeds");
  // Copied while the entity still has its link. The handle turns false once the view is destroyed.
  const auto rocksView = rocks.link().View;
  rocks.isDestroyed(true);
  // The view goes first here, and the entity keeps its link with nothing behind it. Moving and
  // then destroying such an entity must get through without a view.
  engine::Destroy(ViewOf(reeds));
  reeds.ReplacePosition({1, 0, 0});
  Step();
  EXPECT_FALSE(rocksView);
  EXPECT_EQ(reeds.link().View->Transform(), nullptr);
  reeds.isDestroyed(true);
  Step();
}

TEST_F(Spawning, ThePoseIsWrittenBackWithoutAnyoneHearingOfIt) {
  Start();
  const auto parent = engine::SceneObject::Create();
  parent->position({10, 0, 0});
  GameEntity& entity = Show("Rocks", {1, 0, 0});
  entity.AddParentTransform(parent);
  Step();
  EXPECT_EQ(ViewOf(entity).position(), Vector3(1, 0, 0));

  // A world position sets the local one, 12 - 10 = 2, and below a local one sets the world
  // position, 10 + 0 and 3.
  entity.ReplacePosition({12, 0, 0});
  Step();
  EXPECT_EQ(entity.localPosition().Value, Vector3(2, 0, 0));
  entity.ReplaceLocalPosition({0, 3, 0});
  Step();
  EXPECT_EQ(entity.position().Value, Vector3(10, 3, 0));
  entity.AddVelocity({1, 0, 0});
  Step(3);
  // Movement changes both alike, so they still differ by the parent's 10.
  EXPECT_EQ(entity.position().Value, Vector3(11, 3, 0));
  EXPECT_EQ(entity.localPosition().Value, Vector3(1, 3, 0));
}

TEST_F(Spawning, WhatIsEquippedComesFromNoPool) {
  Start();
  const auto countViews = [] { return device().scenes().FindAll<ObjectView>().size(); };
  // Counted after Start, when the pools have their stock. Taking from a pool leaves the number as
  // it is, and a view made anew adds one.
  const auto before = countViews();
  Show(EObjectType::Pants);
  EXPECT_EQ(countViews(), before);
  GameEntity& worn = Ask();
  worn.AddObjectType(EObjectType::Pants);
  worn.isEquipped(true);
  Step();
  EXPECT_EQ(countViews(), before + 1);
}

TEST_F(Spawning, TellsOfEntitiesThatCannotBeShown) {
  // It has a link but no ObjectView, so it can be made but not shown.
  Table<Db::Prefabs::Impls::PrefabsBase>().prefabs.push_back({"Bare", TemplateOf<engine::EntityLink>()});
  Start();
  Ask();
  Step();
  // Taking the errors also empties them, so the next check sees only its own.
  EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("[SpawnService] Can't instantiate entity with uid: ")));
  EXPECT_FALSE(Show("Bare").hasLink());
  EXPECT_THAT(TakeErrors(), ElementsAre(HasSubstr("has no view")));
}

TEST_F(Spawning, RefusesTwoPoolsForOneKind) {
  auto& replacements = Table<Db::Objects::Impls::LootReplacementBase>().objects;
  // A copy of a valid entry in which only the kind is changed, to one that ObjectsBase has
  // already. The clash is found while composing, before anything starts.
  replacements.push_back(replacements.front());
  replacements.back().type = EObjectType::Plank;
  EXPECT_THAT([&] { Compose(); }, testing::ThrowsMessage<types::Error>(
                                      HasSubstr("[PoolsInstaller] ObjectsBase already contains Plank")));
}

TEST_F(Spawning, ANamedPoolAnswersBeforeItsTemplate) {
  Use([](inject::Container& container) { Game::Utils::Pools::BindPrefabPool(container, "Rocks"); });
  Start();
  const auto before = device().scenes().FindAll<ObjectView>().size();
  EXPECT_EQ(ViewOf(Show("Rocks", {1, 0, 0})).position(), Vector3(1, 0, 0));
  EXPECT_EQ(device().scenes().FindAll<ObjectView>().size(), before);
}

TEST_F(Spawning, ACustomPoolMakesItsViewsOfTheTemplateOfItsKind) {
  using namespace Game::Utils::Pools;
  // It passes on nothing but its type; the binding below hands that to the constructor, and the
  // template is found by it.
  struct StairsPool final : StockedPool<ObjectView, EObjectType> {
    INJECT(StairsPool(EObjectType type)) : StockedPool(type) {}
  };
  Use([](inject::Container& container) {
    BindCustomPool<StairsPool, ObjectView>(container, EObjectType::Stairs);
  });
  Start();
  auto& pool = Get<IStockedPool<ObjectView, EObjectType>>();
  EXPECT_EQ(pool.Type(), EObjectType::Stairs);
  EXPECT_THAT(pool.Spawn()->object().name(), HasSubstr("Stairs"));
}

}  // namespace
