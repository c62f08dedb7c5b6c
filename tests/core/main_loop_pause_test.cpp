// Pausing and resetting the main loop.

#include "core/loop/engine_time_provider.h"
#include "main_loop_fixture.h"

namespace {

using namespace Ecs::Interfaces;
using namespace Probes;
using MvUtils::TimeProvider::Impl::EngineTimeProvider;
using testing::StrEq;
using testing::ThrowsMessage;

TEST_F(MainLoop, APauseInMidFrameLetsThePhaseEndAndSkipsTheCleanup) {
  const auto pausing = Bind<ecs::IExecuteSystem>("a");
  Bind<ecs::IExecuteSystem, ecs::ICleanupSystem, ILateSystem>("b");
  IBootstrap& loop = Compose();
  pausing->also = [&] { loop.Pause(true); };
  // The probe b also has Late and Cleanup, and both are missing: the pause stops the later phases
  // but not the one that is under way.
  EXPECT_EQ(Frame(), (Calls{"a.Execute", "b.Execute"}));
}

TEST_F(MainLoop, AResetBeginsAnewWithoutEntities) {
  Bind<ecs::IInitializeSystem, ecs::IExecuteSystem>("a");
  Bind<MvUtils::Interfaces::IStartable, IResetable>("b");
  SchedulerContext& scheduler = contexts_.scheduler();
  const auto counter = Bind(std::make_shared<PausedCounter>(scheduler));
  IBootstrap& loop = Compose();
  // Start and Initialize belong to the first frame and not to Compose, since Frame clears the
  // calls before it steps.
  EXPECT_EQ(Frame(), (Calls{"b.Start", "a.Initialize", "a.Execute"}));
  EXPECT_THAT([&] { loop.Initialize(); },
              ThrowsMessage<types::Error>(StrEq("[MainBootstrap] Bootstrap already is initialized")));

  // Leaves a change that the counter has not seen yet, so that the reset has something to drop.
  scheduler.CreateEntity()->isPaused(true);
  loop.Pause(true);
  calls_.clear();
  loop.Reset();
  EXPECT_EQ(calls_, (Calls{"b.Reset", "b.Start", "a.Initialize"}));
  EXPECT_EQ(scheduler.count(), 0u);

  SchedulerEntity* const first = scheduler.CreateEntity();
  EXPECT_EQ(first->creationIndex(), 0);
  first->isPaused(true);
  // The loop runs again without Pause(false), so the reset has ended the pause. Initialize is not
  // repeated, as Reset has called it already.
  EXPECT_EQ(Frame(), Calls{"a.Execute"});
  EXPECT_EQ(counter->seen, 1u);  // nothing from before the reset
}

TEST_F(MainLoop, TheClockOfTheSystemsStandsStillInAPause) {
  const auto time = Bind(std::make_shared<EngineTimeProvider>());
  IBootstrap& loop = Compose();
  device_.clock().timeScale(2);
  EXPECT_EQ(time->TimeScale(), 2);
  EXPECT_EQ(time->FixedDeltaTime(), 0);

  device_.Step(0.5);
  device_.Step(0.25);
  loop.Pause(true);
  device_.Step(1);
  // At double speed the steps of 0.5 and 0.25 count as 1 and 0.5, which makes 1.5. The step of 1
  // during the pause adds nothing, and DeltaTime keeps the 0.5 of the last running frame.
  EXPECT_EQ(time->Time(), 1.5f);
  EXPECT_EQ(time->DeltaTime(), 0.5f);
  EXPECT_EQ(time->FixedDeltaTime(), 0.02f);
}

}  // namespace
