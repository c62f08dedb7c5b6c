/*
 * Tests pools that keep ready views parked at DefaultPosition and take them back when they leave
 * play. The fixture binds a pool in a container of its own, and the tests resolve it there to
 * start, spawn and reset. A parked view is recognised by its position alone, so a test moves a
 * view that should count as in use.
 */
#include "presentation/pools/object_pool.h"

#include <gtest/gtest.h>

#include "engine/content/assets.h"
#include "engine/content/scenes.h"
#include "engine/device/device.h"

namespace {

using namespace Game::Utils::Pools;
using types::Vector3;

struct ViewPools : testing::Test {
  template <class View>
  static std::shared_ptr<engine::Template> TemplateOf() {
    const auto original = engine::SceneObject::Create();
    original->Add<View>();
    return std::make_shared<engine::Template>(original);
  }

  // Views that are never linked need no services.
  struct BareView final : InteractableView {
    void Inject(inject::Container& /*container*/) override {}
  };

  IObjectPool& RopePool() {
    inject::BindPool<Impl::ObjectPool>(*container)
        .ItemsFromTemplate(TemplateOf<BareView>())
        .WithArguments(Db::EObjectType::Rope);
    return container->Resolve<IObjectPool>();
  }

  int CountParked() {
    return std::ranges::count(device.scenes().FindAll<InteractableView>(), DefaultPosition,
                              [](const InteractableView* view) { return view->object().position(); });
  }

  engine::Device device;
  std::shared_ptr<inject::Container> container = std::make_shared<inject::Container>();
};

TEST_F(ViewPools, HaveViewsReadyFromTheStartToTheReset) {
  IObjectPool& pool = RopePool();
  EXPECT_EQ(pool.Type(), Db::EObjectType::Rope);
  EXPECT_EQ(CountParked(), 0);
  container->Resolve<MvUtils::Interfaces::IStartable>().Start();
  EXPECT_EQ(CountParked(), 10);

  const auto inUse = pool.Spawn();
  inUse->object().position({1, 2, 3});
  // Reset removes the nine views that lie ready and leaves the one in use, which was moved away
  // and no longer counts as parked.
  container->Resolve<Ecs::Interfaces::IResetable>().Reset();
  device.Step();
  EXPECT_EQ(CountParked(), 0);
  EXPECT_TRUE(inUse);
}

TEST_F(ViewPools, TakeBackViewsThatLeaveForAsLongAsTheyExist) {
  IObjectPool& pool = RopePool();
  const auto view = pool.Spawn();
  view->object().SetPose({1, 2, 3}, types::Quaternion::FromEuler({0, 90, 0}));
  view->DestroyObject();
  EXPECT_EQ(view->object().position(), DefaultPosition);
  EXPECT_EQ(view->object().rotation(), types::Quaternion());
  EXPECT_EQ(pool.Spawn(), view);

  // The pool goes with its container while the view lives on. From then on DestroyObject has
  // nowhere to return the view and really destroys it.
  container.reset();
  ASSERT_TRUE(view);
  view->DestroyObject();
  EXPECT_FALSE(view);
}

// Keeps the function that the pool hands over, so that the test can call it as the component
// itself would.
struct Spark final : Extends<engine::Component, IDespawnable<Spark>> {
  void SetDespawn(std::function<void(Spark&)> given) override { despawn = std::move(given); }
  std::function<void(Spark&)> despawn;
};

TEST_F(ViewPools, TellDespawnablesTheirWayBack) {
  inject::BindPool<TransformMemoryPool<Spark>>(*container).ItemsFromTemplate(TemplateOf<Spark>());
  auto& pool = container->Resolve<inject::IMemoryPool<engine::Handle<Spark>>>();
  const auto spark = pool.Spawn();
  spark->despawn(*spark);
  EXPECT_EQ(pool.Spawn(), spark);
}

TEST_F(ViewPools, ForgetViewsThatWereDestroyedWhileTheyLayReady) {
  IObjectPool& pool = RopePool();
  const auto kept = pool.Spawn(), lost = pool.Spawn();
  pool.Despawn(kept);
  pool.Despawn(lost);
  // Destroyed without telling the pool, so Spawn must pass over it and hand out the other one.
  engine::Destroy(lost->object());
  EXPECT_EQ(pool.Spawn(), kept);

  pool.Despawn(kept);
  engine::Destroy(kept->object());
  device.Step();
  // If the dead view counted towards the size of 1, nothing would be parked afterwards.
  pool.Resize(1);
  EXPECT_EQ(CountParked(), 1);
}

}  // namespace
