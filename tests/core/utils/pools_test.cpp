/*
 * Exercises two pools: one that copies a scene component and tells free copies by their being
 * hidden, and one that keeps plain objects in a queue with an upper limit. The first leaves
 * showing to the caller, and the second resets objects as they are returned. Small sizes make both
 * reach their limits after a few calls.
 */
#include <gmock/gmock.h>

#include "core/utils/pools/abstract_pool.h"
#include "core/utils/pools/template_pool.h"
#include "engine/device/device.h"

namespace {

using testing::ElementsAre;

struct Line : engine::Component {};

struct TemplatePool : testing::Test {
  std::vector<Line*> Shown() const {
    std::vector<Line*> shown;
    for (Line& line : pool.GetActiveTemplates()) shown.push_back(&line);
    return shown;
  }

  engine::Device device;
  Line& original = engine::SceneObject::Create("Line")->Add<Line>();
  engine::Handle<engine::SceneObject> parent = engine::SceneObject::Create("Log");
  // Must stay below the template and the parent, from which it is built.
  MvUtils::TemplatePool<Line> pool{original, *parent, 1};
};

TEST_F(TemplatePool, HandsOutHiddenCopiesAndGrowsWhenAllAreShown) {
  EXPECT_FALSE(original.object().ActiveSelf());
  Line& first = pool.GetFirstAvailable();
  EXPECT_EQ(first.object().parent(), parent.Get());
  EXPECT_FALSE(first.object().ActiveSelf());
  // The caller has to show the copy; while it is hidden it still counts as available.
  first.object().SetActive(true);

  Line& second = pool.GetFirstAvailable();
  EXPECT_NE(&second, &first);
  EXPECT_THAT(Shown(), ElementsAre(&first, &second));

  pool.Release(first);
  EXPECT_THAT(Shown(), ElementsAre(&second));
  EXPECT_EQ(&pool.GetFirstAvailable(), &first);

  Line& stranger = engine::SceneObject::Create()->Add<Line>();
  // An object that is not from the pool is left alone and stays visible.
  pool.Release(stranger);
  EXPECT_TRUE(stranger.object().ActiveSelf());
  pool.ReleaseAll();
  EXPECT_THAT(Shown(), ElementsAre());
}

struct Shell : Core::Utils::Pool::IPoolable {
  void Reset() override { ++resets; }
  int resets = 0;
};

struct ShellPool : Core::Utils::Pool::AbstractPool<Shell> {
  using AbstractPool::AbstractPool;
  std::shared_ptr<Shell> NewObject() override { return std::make_shared<Shell>(); }
};

TEST(AbstractPool, KeepsAsManyObjectsAsItMay) {
  ShellPool pool(16, 1);
  const auto kept = std::make_shared<Shell>(), dropped = std::make_shared<Shell>();
  // Null entries are skipped in a list, though Free throws on a single null. Both shells are
  // reset, even the one for which there is no room.
  pool.FreeAll({kept, nullptr, dropped});
  EXPECT_EQ(pool.Count(), 1);
  EXPECT_EQ(kept->resets, 1);
  EXPECT_EQ(dropped->resets, 1);
  EXPECT_EQ(pool.Obtain(), kept);
  // The test still holds the dropped shell, so a new one cannot turn up at the same address.
  EXPECT_NE(pool.Obtain(), dropped);
  EXPECT_THROW(pool.Free(nullptr), types::NullReferenceError);
}

TEST(AbstractPool, HandsOutTheOldestAlsoAfterItGrew) {
  ShellPool pool(2);
  const std::vector shells{pool.Obtain(), pool.Obtain(), pool.Obtain()};
  pool.FreeAll({shells[0], shells[1]});
  EXPECT_EQ(pool.Obtain(), shells[0]);
  // Shell 1 is still waiting, so three shells now sit in a pool made with 2, and growth must not
  // disturb their order.
  pool.FreeAll({shells[2], shells[0]});
  for (int oldest : {1, 2, 0}) EXPECT_EQ(pool.Obtain(), shells[oldest]);

  pool.Free(shells[0]);
  pool.Clear();
  EXPECT_EQ(pool.Count(), 0);
  // The vector is the last owner, so Clear has let go of its reference.
  EXPECT_EQ(shells[0].use_count(), 1);
}

}  // namespace
