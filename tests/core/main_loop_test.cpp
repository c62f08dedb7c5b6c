#include <gmock/gmock.h>

#include <functional>

#include "captured_log.h"
#include "composition/helpers_installer.h"
#include "core/contexts.h"
#include "core/generated/scheduler_context.h"
#include "core/loop/engine_time_provider.h"
#include "core/loop/main_bootstrap.h"
#include "core/loop/main_feature.h"
#include "engine/device/device.h"
#include "engine/objects/scene_object.h"
#include "probe_systems.h"

namespace {

using namespace Ecs::Interfaces;
using namespace Probes;
using MvUtils::TimeProvider::Impl::EngineTimeProvider;
using testing::StrEq;
using testing::ThrowsMessage;

// A scene's container with the main loop and what drives its hooks.
class MainLoop : public testing::Test {
 protected:
  struct Installer final : inject::Installer {
    void InstallBindings(inject::Container& container) override { install(container); }
    std::function<void(inject::Container&)> install;
  };

  template <class... Hooks>
  std::shared_ptr<Probe<Hooks...>> Bind(const std::string& name) {
    return Bind(std::make_shared<Probe<Hooks...>>(calls_, name));
  }
  template <class T>
  std::shared_ptr<T> Bind(std::shared_ptr<T> system) {
    bindings_.push_back(
        [=](inject::Container& container) { container.BindInterfaces<T>().FromInstance(system); });
    return system;
  }

  IBootstrap& Compose() {
    engine::SceneObject& object = *engine::SceneObject::Create();
    object.Add<Installer>().install = [this](inject::Container& container) {
      for (const auto& bind : bindings_) bind(container);
      container.Bind<Contexts>().FromInstance(contexts_);
      container.Bind<MainFeature>().Single();
      container.BindInterfaces<MainBootstrap>().Single();
      container.Bind<LateFixedManager>().Single();
      container.Bind<LateFixedUpdate>().FromNewObject().Single().NonLazy();
    };
    object.Add<DiUtil::Installers::HelpersInstaller>();
    auto& context = object.Add<inject::SceneContext>();
    context.Run();
    return context.container()->Resolve<IBootstrap>();
  }

  // With one physics step.
  Calls Frame() {
    calls_.clear();
    device_.Step(0.0201);
    return calls_;
  }

  Calls calls_;
  CapturedLog log_;
  Contexts contexts_;
  std::vector<std::function<void(inject::Container&)>> bindings_;
  engine::Device device_;
};

TEST_F(MainLoop, RunsEveryPhaseAtItsMomentUnlessPaused) {
  Bind<IGizmoSystem>("a");
  Bind<IGuiSystem, ecs::ICleanupSystem>("b");
  Bind<IFixedSystem, ILateSystem, ecs::IExecuteSystem>("c");  // late, and therefore not fixed
  Bind<ILateFixedSystem, ecs::IExecuteSystem>("d");
  Bind<IFixedSystem>("e");
  IBootstrap& loop = Compose();
  Frame();
  Frame();
  const Calls all{"e.Fixed", "d.LateFixed", "c.Execute", "d.Execute",
                  "c.Late",  "b.Cleanup",   "b.Gui",     "a.Gizmo"};
  EXPECT_EQ(Frame(), all);

  loop.Pause(true);
  EXPECT_EQ(Frame(), Calls{});
  loop.Pause(false);
  EXPECT_EQ(Frame(), all);
}

TEST_F(MainLoop, APauseInMidFrameLetsThePhaseEndAndSkipsTheCleanup) {
  const auto pausing = Bind<ecs::IExecuteSystem>("a");
  Bind<ecs::IExecuteSystem, ecs::ICleanupSystem, ILateSystem>("b");
  IBootstrap& loop = Compose();
  pausing->also = [&] { loop.Pause(true); };
  EXPECT_EQ(Frame(), (Calls{"a.Execute", "b.Execute"}));
}

TEST_F(MainLoop, AnErrorEndsItsPhaseAndNothingElse) {
  const auto failing = Bind<ecs::IExecuteSystem, ILateFixedSystem>("a");
  Bind<ecs::IExecuteSystem, ILateFixedSystem, ecs::ICleanupSystem>("b");
  Compose();
  Frame();
  Frame();
  failing->also = [] { throw types::Error("No wood"); };
  EXPECT_EQ(Frame(), (Calls{"a.LateFixed", "a.Execute", "b.Cleanup"}));
  EXPECT_EQ(log_.troubles, (Calls{"[LateFixedManager] Error in MainBootstrap: No wood", "No wood"}));

  failing->also = nullptr;
  EXPECT_EQ(Frame(), (Calls{"a.LateFixed", "b.LateFixed", "a.Execute", "b.Execute", "b.Cleanup"}));
}

TEST_F(MainLoop, AResetBeginsAnewWithoutEntities) {
  Bind<ecs::IInitializeSystem, ecs::IExecuteSystem>("a");
  Bind<MvUtils::Interfaces::IStartable, IResetable>("b");
  SchedulerContext& scheduler = contexts_.scheduler();
  const auto counter = Bind(std::make_shared<PausedCounter>(scheduler));
  IBootstrap& loop = Compose();
  EXPECT_EQ(Frame(), (Calls{"b.Start", "a.Initialize", "a.Execute"}));
  EXPECT_THAT([&] { loop.Initialize(); },
              ThrowsMessage<types::Error>(StrEq("[MainBootstrap] Bootstrap already is initialized")));

  scheduler.CreateEntity()->isPaused(true);
  loop.Pause(true);
  calls_.clear();
  loop.Reset();
  EXPECT_EQ(calls_, (Calls{"b.Reset", "b.Start", "a.Initialize"}));
  EXPECT_EQ(scheduler.count(), 0u);

  SchedulerEntity* const first = scheduler.CreateEntity();
  EXPECT_EQ(first->creationIndex(), 0);
  first->isPaused(true);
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
  EXPECT_EQ(time->Time(), 1.5f);
  EXPECT_EQ(time->DeltaTime(), 0.5f);
  EXPECT_EQ(time->FixedDeltaTime(), 0.02f);
}

}  // namespace
