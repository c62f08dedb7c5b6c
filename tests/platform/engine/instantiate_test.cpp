/*
 * Copies a small tree of objects with Instantiate and checks which references move to the copy and
 * which stay. References within the tree must lead to the copied objects, and those that lead out
 * of it must stay as they are. The preparing callback runs on the copy before its components get
 * OnCreated, and if it throws, nothing of the copy may remain.
 */
#include "engine/objects/instantiate.h"

#include <gmock/gmock.h>

#include "engine/device/device.h"

namespace engine {
namespace {

// Not a Component itself. Head and Boss have it as a separate base, so a handle to it must be
// converted properly when it is moved to the copy.
struct IAimed {
  virtual ~IAimed() = default;
};
struct Head : Component, IAimed {
  // Refers back to who refers to it; the memory of both must still be freed.
  Handle<Component> body;

  RECORD(Head, (body))
};

struct Enemy : Component {
  // Notes whether the preparing callback had already run. Neither flag is among the recorded
  // fields, so they are not carried over from the original.
  void OnCreated() override { wasPrepared = isPrepared; }

  int health = 10;
  std::vector<Handle<IAimed>> aims;
  Handle<SceneObject> home;
  bool isPrepared = false;
  bool wasPrepared = false;

  RECORD(Enemy, (health), (aims), (home))
};
// Has its base's fields.
struct Boss : IAimed, Enemy {};

TEST(InstantiateTest, CopiesAHiddenTreeWithItsInnerReferences) {
  Device device;
  Handle<SceneObject> home = SceneObject::Create("home");
  Handle<SceneObject> original = SceneObject::Create("enemy");
  original->SetActive(false);
  original->localPosition({1, 0, 0});
  Boss& boss = original->Add<Boss>();
  boss.health = 7;
  boss.home = home;
  Head& head = SceneObject::Create("head", &*original)->Add<Head>();
  head.body = &boss;
  boss.aims.emplace_back(&head);

  Handle<SceneObject> parent = SceneObject::Create("parent");
  parent->localPosition({0, 5, 0});
  // Given a component, it copies the whole object with its children and returns the matching
  // component of the copy.
  Boss& copy = Instantiate(boss, {.parent = &*parent, .prepare = [](SceneObject& object) {
                                    object.Get<Enemy>()->isPrepared = true;
                                  }});
  EXPECT_EQ(copy.object().name(), "enemy");
  // The local position (1, 0, 0) is kept, now below a parent at y 5.
  EXPECT_EQ(copy.object().position(), types::Vector3(1, 5, 0));
  EXPECT_EQ(copy.health, 7);
  // home lies outside the tree, so the copy refers to the same object.
  EXPECT_EQ(copy.home, home);
  ASSERT_EQ(copy.aims.size(), 1u);
  // The copy is hidden like its original, so inactive objects have to be included in the search.
  Head* copiedHead = copy.object().GetInChildren<Head>(Inactive::Included);
  EXPECT_EQ(copy.aims[0].Get(), copiedHead);
  EXPECT_EQ(copiedHead->body.Get(), &copy);
  copy.object().SetActive(true);
  EXPECT_TRUE(copy.wasPrepared);

  // The pose is meant in the world: the parent's height of 5 is not added.
  SceneObject& placed = Instantiate(*original, {.parent = &*parent, .pose = {{{3, 3, 3}, {}}}});
  EXPECT_EQ(placed.position(), types::Vector3(3, 3, 3));
  EXPECT_THROW(
      Instantiate(*original, {.parent = &*parent, .prepare = [](SceneObject&) { throw types::Error(""); }}),
      types::Error);
  // The first copy and the placed one. The copy whose callback threw is gone again. These two are
  // also what the copy made below the parent itself may contain.
  EXPECT_EQ(parent->children().size(), 2u);

  // Also below itself.
  EXPECT_EQ(Instantiate(*parent, {.parent = &*parent}).children().size(), 2u);
}

}  // namespace
}  // namespace engine
