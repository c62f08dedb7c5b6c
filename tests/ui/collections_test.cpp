/*
 * Checks the collections that make, reuse, look up and drop views, using two small views that
 * record what happens to them. Make hangs a collection on a shared root object, gives it a
 * template to copy and injects it; the static collections are instead handed views that are
 * already in the scene. An engine handle turns false when its view is destroyed, and that is how
 * the tests tell destroying from hiding or forgetting. Linked views are driven by entities of the
 * shared contexts.
 */
#include <gmock/gmock.h>

#include "core/contexts.h"
#include "engine/device/device.h"
#include "scenarios/harness/fresh_process.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/skill_context.h"
#include "ui/linkable_collections.h"
#include "windows/collections/keyed.h"
#include "windows/collections/lists.h"

namespace {

using namespace SimpleUi;
using namespace Ecs::Views::Linkable::Impl::Ui;
using testing::ElementsAre;

struct Row final : Extends<UiView, IParametrizedView<int, std::string>, IUniqueView<int>> {
  void Parametrize(int givenKey, std::string givenText) override {
    key = givenKey;
    text = std::move(givenText);
  }
  int Key() const override { return key; }
  // Keeping the text as it was at this moment shows whether the arguments had arrived before the
  // view was shown.
  void OnShow() override { shownWith = text; }

  int key = 0;
  std::string text;
  std::string shownWith;
};

// Writes down the calls in their order, so that one string shows both a missing call and a doubled
// one.
struct Gauge final : Core::Utils::AttributeLinkableUiView {
  void Listen(AttributeEntity*) override { calls += "listen "; }
  void Unlisten(AttributeEntity*) override { calls += "unlisten "; }
  void Reset() override { calls += "reset "; }

  std::string calls;
};

class Collections : public testing::Test {
 protected:
  template <class Collection, class View = Row>
  Collection& Make() {
    const auto original = engine::SceneObject::Create("Original");
    original->Add<View>();
    auto& collection = root_->Add<Collection>();
    // The template is a copy of an object that already carries the view. It and the root must be
    // set before the injection below, after which the collection is ready for use.
    collection.prefab = std::make_shared<engine::Template>(&engine::BuildCopy(*original, nullptr, nullptr));
    collection.collectionRoot = root_;
    container_.Inject(collection);
    return collection;
  }

  // Makes a view that is in the scene before any collection knows it, as the static collections
  // expect.
  engine::Handle<Row> LaidOut(int key) {
    Row& row = engine::SceneObject::Create("Row", root_.Get())->Add<Row>();
    row.key = key;
    return &row;
  }

  static std::vector<int> KeysOf(const IUiCollectionBase<Row>& collection) {
    std::vector<int> keys;
    for (const auto& row : collection) keys.push_back(row->key);
    return keys;
  }

  // Members are built in this order and destroyed in reverse. The process is therefore in place
  // before the shared contexts are asked for, and it goes last.
  FreshProcess process_;
  AttributeContext& attributes_ = Contexts::sharedInstance().attribute();
  engine::Device device_;
  inject::Container container_;
  engine::Handle<engine::SceneObject> root_ = engine::SceneObject::Create("Root");
};

TEST_F(Collections, AListShowsViewsWithTheirArgumentsAndDestroysWhatItRemoves) {
  auto& list = Make<UiListCollection<Row, int, std::string>>();
  const engine::Handle<Row> first = &list.Create(1, "one");
  const engine::Handle<Row> second = &list.Create(2, "two");
  EXPECT_EQ(second->shownWith, "two");
  EXPECT_EQ(second->object().parent(), root_.Get());

  list.Remove(*first);
  EXPECT_FALSE(first);
  EXPECT_THAT(KeysOf(list), ElementsAre(2));
  EXPECT_THROW(list.Remove(*first), types::ArgumentError);
  // One view is left, so index 1 is just past the end.
  EXPECT_THROW(list.RemoveAt(1), types::ArgumentError);
  list.Clear();
  EXPECT_FALSE(second);
}

TEST_F(Collections, APoolUsesViewsAgainInTheOrderInWhichItHidThem) {
  auto& pool = Make<UiPooledCollection<Row, int, std::string>>();
  Row& first = pool.Create(1, "");
  Row& second = pool.Create(2, "");
  // The second view is hidden here and the first only by Clear, so Create must hand back the
  // second before the first.
  pool.Despawn(second);
  EXPECT_FALSE(second.IsShow());
  EXPECT_THAT(KeysOf(pool), ElementsAre(1));
  pool.Clear();
  EXPECT_EQ(&pool.Create(3, "again"), &second);
  EXPECT_EQ(&pool.Create(4, ""), &first);
  EXPECT_EQ(second.shownWith, "again");
  // Four calls to Create were served by two objects, and none was destroyed or added in between.
  EXPECT_EQ(root_->children().size(), 2u);
}

TEST_F(Collections, AResizableListDropsItsOldestViews) {
  auto& list = Make<UiResizableListCollection<Row>>();
  list.Resize(5);
  for (int i = 0; i < 5; ++i) list[i].key = i;
  // Of the keys 0 to 4 the two oldest, 0 and 1, are dropped from the front.
  list.Resize(3);
  EXPECT_THAT(KeysOf(list), ElementsAre(2, 3, 4));
}

TEST_F(Collections, KeyedOnesKeepTheFirstViewOfAKey) {
  auto& unique = Make<UiUniqueCollection<int, Row, std::string>>();
  for (const int key : {7, 3, 5}) unique.Create(key, "first");
  // A key that is taken is refused, and the view already there keeps its text, as the lookup of 3
  // shows.
  EXPECT_THROW(unique.Create(3, "second"), types::DuplicateKeyError);
  unique.Remove(7);
  EXPECT_THAT(KeysOf(unique), ElementsAre(3, 5));
  EXPECT_EQ(unique[3]->text, "first");
  EXPECT_THROW(unique[7], types::KeyNotFoundError);

  auto& ordered = Make<UiUniqueOrderedCollection<int, Row, std::string>>();
  // Here a missing key gives an empty handle, where the unordered collection throws. Removing one
  // is an error all the same.
  EXPECT_FALSE(ordered[7]);
  EXPECT_THROW(ordered.Remove(7), types::KeyNotFoundError);
}

TEST_F(Collections, AStaticListForgetsItsViewsWhereAStaticKeyedOneDestroysThem) {
  const std::vector rows{LaidOut(1), LaidOut(2)};
  auto& list = root_->Add<UiStaticCollection<Row>>();
  list.Views = rows;
  list.Clear();
  // Clear empties the list but leaves the laid out views alive.
  EXPECT_TRUE(rows[0] && list.Count() == 0);

  // The collection gets its views while its object is inactive, so they are in place by the time
  // it is activated and looks up keys.
  root_->SetActive(false);
  auto& keyed = root_->Add<UiUniqueStaticCollection<int, Row>>();
  keyed.views = rows;
  root_->SetActive(true);
  keyed.Remove(1);
  EXPECT_EQ(keyed[2], rows[1]);
  keyed.Clear();
  EXPECT_FALSE(rows[0] || rows[1]);
}

TEST_F(Collections, ALinkedViewIsResetWhenItsEntityGoes) {
  Gauge& gauge = root_->Add<Gauge>();
  AttributeEntity* entity = attributes_.CreateEntity();
  gauge.Link(entity, attributes_);
  entity->Destroy();
  gauge.Unlink();
  // The entity went first, so there is nothing to stop listening to and the view is only reset,
  // once. The exchange also empties the record for the second half.
  EXPECT_EQ(std::exchange(gauge.calls, {}), "listen reset ");

  entity = attributes_.CreateEntity();
  gauge.Link(entity, attributes_);
  gauge.Unlink();
  entity->Destroy();
  // Unlinking a living entity ends the listening before the reset. Destroying that entity
  // afterwards must not reach the view a second time.
  EXPECT_EQ(gauge.calls, "listen unlisten reset ");

  SkillContext& skills = Contexts::sharedInstance().skill();
  // The view takes attribute entities only, and one from another context is refused.
  EXPECT_THROW(gauge.Link(skills.CreateEntity(), skills), types::InvalidCastError);
}

TEST_F(Collections, ALinkableListUnlinksAndDropsItsNewestViews) {
  auto& gauges = Make<UiLinkableMonoCollectionBase<AttributeEntity, Gauge>, Gauge>();
  gauges.Resize(2);
  const engine::Handle<Gauge> newest = &gauges[1];
  for (const auto& gauge : gauges) gauge->Link(attributes_.CreateEntity(), attributes_);
  gauges.Resize(1);
  EXPECT_FALSE(newest);
  // The first reset comes before the link, and the last two calls show that the list unlinked the
  // view before dropping it.
  EXPECT_EQ(newest->calls, "reset listen unlisten reset ");
  EXPECT_THROW(gauges.Remove(*newest), types::ArgumentError);
  gauges.UnlinkAll();
  EXPECT_FALSE(gauges[0].LinkedEntity());
}

TEST_F(Collections, AStaticLinkableListResetsItsViewsAndKeepsTheirNumber) {
  using Laid = UiStaticLinkableMonoCollectionBase<AttributeEntity, Gauge>;
  auto& gauges = root_->Add<Laid>();
  // The list is reached through the type record under its stored name. The cast below must match
  // the field's real type, since a void pointer lets nothing check it.
  void* items = types::RecordTypeOf<Laid>().FindStored("items")->In(&gauges);
  static_cast<std::vector<engine::Handle<Gauge>>*>(items)->emplace_back(&root_->Add<Gauge>());
  // The view has to be in the list by now, or the injection would pass it by.
  container_.Inject(gauges);
  gauges.Resize(4);
  // A static list makes no views, so asking for 4 leaves the one that was laid out.
  ASSERT_EQ(gauges.Count(), 1);
  EXPECT_EQ(gauges[0].calls, "reset ");
}

}  // namespace
