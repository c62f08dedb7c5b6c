/*
 * Tests the collections that create, hide and destroy views under a root object. The fixture
 * builds a prefab from a sample view, attaches a collection to the root and injects it, after
 * which the tests add and remove views and read back their keys. Handles show whether a view was
 * destroyed, since they turn false once it is gone.
 */
#include <gmock/gmock.h>

#include "engine/device/device.h"
#include "windows/collections/keyed.h"
#include "windows/collections/lists.h"

namespace {

using namespace SimpleUi;
using testing::ElementsAre;

// A view that copies its text when it is shown. As shownWith is filled only in OnShow, it proves
// that the arguments were set before the view appeared.
struct Row final : Extends<UiView, IParametrizedView<int, std::string>, IUniqueView<int>> {
  void Parametrize(int givenKey, std::string givenText) override {
    key = givenKey;
    text = std::move(givenText);
  }
  int Key() const override { return key; }
  void OnShow() override { shownWith = text; }

  int key = 0;
  std::string text;
  std::string shownWith;
};

class Collections : public testing::Test {
 protected:
  // Builds a ready collection on the root. The prefab is made from a copy of an object holding one
  // Row, and both prefab and root are assigned before the container injects the collection.
  template <class Collection>
  Collection& Make() {
    const auto original = engine::SceneObject::Create("Original");
    original->Add<Row>();
    auto& collection = root_->Add<Collection>();
    collection.prefab = std::make_shared<engine::Template>(&engine::BuildCopy(*original, nullptr, nullptr));
    collection.collectionRoot = root_;
    container_.Inject(collection);
    return collection;
  }

  // Creates a view under the root without any collection, as the static collections are given
  // views that already exist.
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
  // One view is left at index 0, so index 1 is already out of range.
  EXPECT_THROW(list.RemoveAt(1), types::ArgumentError);
  list.Clear();
  EXPECT_FALSE(second);
}

TEST_F(Collections, APoolUsesViewsAgainInTheOrderInWhichItHidThem) {
  auto& pool = Make<UiPooledCollection<Row, int, std::string>>();
  Row& first = pool.Create(1, "");
  Row& second = pool.Create(2, "");
  pool.Despawn(second);
  EXPECT_FALSE(second.IsShow());
  EXPECT_THAT(KeysOf(pool), ElementsAre(1));
  // Second was hidden by Despawn and first only by this Clear, so second is handed out first. The
  // child count of two shows that no new views were made.
  pool.Clear();
  EXPECT_EQ(&pool.Create(3, "again"), &second);
  EXPECT_EQ(&pool.Create(4, ""), &first);
  EXPECT_EQ(second.shownWith, "again");
  EXPECT_EQ(root_->children().size(), 2u);
}

TEST_F(Collections, AResizableListDropsItsOldestViews) {
  auto& list = Make<UiResizableListCollection<Row>>();
  list.Resize(5);
  for (int i = 0; i < 5; ++i) list[i].key = i;
  // Shrinking removes from the front: of the keys 0 to 4, the first two go.
  list.Resize(3);
  EXPECT_THAT(KeysOf(list), ElementsAre(2, 3, 4));
}

TEST_F(Collections, KeyedOnesKeepTheFirstViewOfAKey) {
  auto& unique = Make<UiUniqueCollection<int, Row, std::string>>();
  for (const int key : {7, 3, 5}) unique.Create(key, "first");
  EXPECT_THROW(unique.Create(3, "second"), types::DuplicateKeyError);
  unique.Remove(7);
  EXPECT_THAT(KeysOf(unique), ElementsAre(3, 5));
  EXPECT_EQ(unique[3]->text, "first");
  EXPECT_THROW(unique[7], types::KeyNotFoundError);

  auto& ordered = Make<UiUniqueOrderedCollection<int, Row, std::string>>();
  // A missing key gives an empty handle here, where the unordered collection above throws.
  EXPECT_FALSE(ordered[7]);
  EXPECT_THROW(ordered.Remove(7), types::KeyNotFoundError);
}

TEST_F(Collections, AStaticListForgetsItsViewsWhereAStaticKeyedOneDestroysThem) {
  const std::vector rows{LaidOut(1), LaidOut(2)};
  auto& list = root_->Add<UiStaticCollection<Row>>();
  list.Views = rows;
  list.Clear();
  EXPECT_TRUE(rows[0] && list.Count() == 0);

  // The root is inactive while the collection is added, so its views are in place before it
  // becomes active.
  root_->SetActive(false);
  auto& keyed = root_->Add<UiUniqueStaticCollection<int, Row>>();
  keyed.views = rows;
  root_->SetActive(true);
  keyed.Remove(1);
  EXPECT_EQ(keyed[2], rows[1]);
  keyed.Clear();
  EXPECT_FALSE(rows[0] || rows[1]);
}

}  // namespace
