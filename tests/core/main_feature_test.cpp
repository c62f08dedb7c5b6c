/*
 * Checks the order in which hooks and systems run, by letting probes write their calls into one
 * list. LateFixedManager gets its hooks and priorities at once, while MainFeature is filled with
 * Add and then changed through AddBefore, AddAfter and Remove, even while its Execute is running.
 * The place of a new system is given by the type of its neighbour, hence the probe types declared
 * here.
 */
#include "core/loop/main_feature.h"

#include <gmock/gmock.h>

#include "core/loop/main_bootstrap.h"
#include "probe_systems.h"

namespace {

using namespace Ecs::Interfaces;
using namespace Probes;
using testing::StrEq;
using testing::ThrowsMessage;

TEST(LateFixedManager, CallsHooksByPriorityThenInBindingOrder) {
  struct Early final : Probe<ILateFixed> {
    using Probe::Probe;
  };
  Calls calls;
  Probe<ILateFixed> a(calls, "a"), b(calls, "b");
  Early c(calls, "c");
  // With -1, c goes ahead of the hooks without a priority although it is bound last. A second
  // priority for the same type is refused.
  HookPriority<ILateFixed> first{typeid(Early), -1}, last{typeid(Early), 1};
  LateFixedManager({&a, &b, &c}, {&first}).OnLateFixed();
  EXPECT_EQ(calls, (Calls{"c.LateFixed", "a.LateFixed", "b.LateFixed"}));
  EXPECT_THROW(LateFixedManager({&a, &c}, {&first, &last}), types::InvalidOperationError);
}

struct Anchor : Probe<ecs::IExecuteSystem> {
  using Probe::Probe;
};
// Stands ahead of the plain Anchor to show that the type must match exactly: if a derived class
// counted, buff would be placed before first.
struct DerivedAnchor final : Anchor {
  using Anchor::Anchor;
};

TEST(MainFeature, TakesAndDropsSystemsInMidFrameWithoutSkippingAny) {
  Calls calls;
  DerivedAnchor first(calls, "first");
  Anchor anchor(calls, "anchor");
  Probe<ecs::IExecuteSystem> ending(calls, "ending"), last(calls, "last");
  MainFeature feature;
  for (ecs::ISystem* system : std::vector<ecs::ISystem*>{&first, &anchor, &ending, &last})
    feature.Add(*system);

  auto buff = std::make_shared<Probe<ecs::IExecuteSystem>>(calls, "buff");
  first.also = [&] { feature.AddBefore<Anchor>(buff); };
  // Hands over the test's own pointer while the feature is executing; last must still get its turn
  // after the list has shrunk.
  ending.also = [&] { feature.Remove(std::move(buff)); };
  feature.Execute();
  EXPECT_EQ(calls,
            (Calls{"first.Execute", "buff.Execute", "anchor.Execute", "ending.Execute", "last.Execute"}));

  calls.clear();
  // The pointer buff has been moved from, so neither action may run in the second frame.
  first.also = ending.also = nullptr;
  feature.AddAfter<Anchor>(std::make_shared<Probe<ecs::IExecuteSystem>>(calls, "late"));
  feature.Execute();
  EXPECT_EQ(calls,
            (Calls{"first.Execute", "anchor.Execute", "late.Execute", "ending.Execute", "last.Execute"}));
}

TEST(MainFeature, NeedsTheNeighbourInEveryPhaseOfTheNewSystem) {
  Calls calls;
  Anchor anchor(calls, "anchor");
  MainFeature feature;
  feature.Add(anchor);
  const auto system = std::make_shared<Probe<ecs::IExecuteSystem, ecs::ICleanupSystem>>(calls, "new");
  // The anchor only executes, so the new system has no neighbour for its cleanup, which is the
  // phase the message names.
  EXPECT_THAT([&] { feature.AddBefore<Anchor>(system); },
              ThrowsMessage<types::ArgumentError>(StrEq("[MainFeature] no cleanup system Anchor")));
}

TEST(MainFeature, LeavesTheCleanupOfARemovedReactiveSystem) {
  SchedulerContext scheduler;
  const auto counter = std::make_shared<PausedCounter>(scheduler);
  MainFeature feature;
  feature.Add(counter);
  feature.Remove(counter);
  scheduler.CreateEntity()->isPaused(true);
  // Called directly, since the feature no longer executes it. The change made after the removal is
  // not collected, so nothing is seen, but Cleanup still reaches the system.
  static_cast<ecs::IExecuteSystem&>(*counter).Execute();
  feature.Cleanup();
  EXPECT_EQ(counter->seen, 0u);
  EXPECT_EQ(counter->cleanups, 1);
}

}  // namespace
