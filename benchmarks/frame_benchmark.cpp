/*
 * Measures a frame of the bare engine, without the game. A hundred walkers keep physics, routines,
 * timers, tweens, GUI and gizmos busy, while one injected service passes signals to itself. The
 * scene is built once per run, played for a second to settle, played for another to count
 * allocations, and then timed frame by frame.
 */
#include <benchmark/benchmark.h>

#include <array>

#include "allocations.h"
#include "engine/debug/gizmos.h"
#include "engine/debug/gui.h"
#include "engine/device/device.h"
#include "engine/device/routines.h"
#include "engine/input/keys.h"
#include "engine/physics/physics.h"
#include "inject/context.h"
#include "inject/signal_bus.h"
#include "rx/scheduler.h"
#include "tween/object_tweens.h"
#include "web/network.h"

namespace {

using types::Vector3;

constexpr int WalkerCount = 100;

struct SignalStep {
  int hits;
};

// Does in every frame some of all that the engine offers: moves, blinks, asks physics, waits and is tweened.
class Walker final : public engine::Component {
 public:
  void OnStart() override {
    engine::Device& device = engine::Device::Current();
    // The lamp hangs below the walker and so travels with it, which gives physics a second moving
    // collider for each walker.
    lamp_ = engine::SceneObject::Create("Lamp", &object());
    lamp_->Add<engine::SphereCollider>();
    device.routines().Start(*this, Blink());
    // Turning back every 0.1 seconds makes the walker shuttle to and fro instead of leaving its
    // neighbours behind.
    timers_.Add(device.scheduler().Every(0.1, [this] { speed_ = -speed_; }));
    timers_.Add(device.scheduler().EveryFrame([this] { benchmark::DoNotOptimize(speed_); }));
    tween::Sequence()
        .Append(tween::LocalMove(*lamp_, Vector3::Up, 0.2f))
        .SetLoops(tween::Endless, tween::Loop::Yoyo);
  }
  void OnPhysicsUpdate() override { object().position(object().position() + Vector3::Forward * speed_); }
  void OnUpdate() override {
    engine::Physics& physics = engine::Device::Current().physics();
    // Neighbours stand 2 apart along this direction, so a ray of length 5 reaches past the centres
    // of the next two.
    const types::Ray ahead{object().position(), Vector3::Right};
    // The answers are not used otherwise, and the compiler could drop work whose result nobody
    // reads.
    benchmark::DoNotOptimize(physics.Raycast(ahead, 5).has_value());
    benchmark::DoNotOptimize(physics.SphereCastAll(ahead, 0.3f, hits_, 3));
  }
  void OnGui() override {
    engine::Device& device = engine::Device::Current();
    const bool isPressed = device.Part<engine::Gui>().Button({0, 0, 150, 30}, "Turn this walker around");
    if (isPressed || device.Part<engine::Keys>().WentDown(engine::Key::S)) speed_ = -speed_;
  }
  void OnGizmos() override {
    engine::Device::Current().Part<engine::Gizmos>().DrawWireSphere(object().position(), 1);
  }

 private:
  engine::Routine Blink() {
    while (true) {
      lamp_->SetActive(!lamp_->ActiveSelf());
      // Waits on two different things in turn, a time and then the end of a physics step, so that
      // both ways of resuming a routine are exercised.
      co_await engine::Seconds(0.1);
      co_await engine::PhysicsStepEnd();
    }
  }

  engine::Handle<engine::SceneObject> lamp_;
  float speed_ = 0.1f;
  // Lent to SphereCastAll() in every update, so the walker needs no new storage for its hits.
  std::array<engine::RaycastHit, 4> hits_;
  rx::SubscriptionGroup timers_;
};

class Service final : public Implements<inject::IFixedTickable, inject::ITickable, inject::ILateTickable> {
 public:
  INJECT(Service(inject::SignalBus& signals)) : signals_(signals) {
    // The handler captures this and writes hits_, which LateTick() reads; firing a signal thus has
    // an effect that lasts beyond the call.
    signals.Subscribe<SignalStep>([this](const SignalStep& step) { hits_ = step.hits; });
  }
  void FixedTick() override { signals_.Fire(SignalStep{1}); }
  void Tick() override { signals_.Fire(SignalStep{2}); }
  void LateTick() override { benchmark::DoNotOptimize(hits_); }

 private:
  inject::SignalBus& signals_;
  int hits_ = 0;
};

class ServiceInstaller final : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) override {
    // The signal is declared here, ahead of the binding of the service whose constructor
    // subscribes to it.
    container.signals().Declare<SignalStep>();
    container.BindInterfaces<Service>().Single();
  }
};

// Whole frames of a device on which nothing comes or goes.
void SteadyFrameOfTheEngine(benchmark::State& state) {
  // Comes first, since the walkers reach the engine through Device::Current().
  engine::Device device;
  device.Part<web::Network>();
  const auto context = engine::SceneObject::Create("Context");
  // The installer must be on the object before Run() is called on the context.
  context->Add<ServiceInstaller>();
  context->Add<inject::SceneContext>().Run();
  for (int i = 0; i < WalkerCount; ++i) {
    const auto walker = engine::SceneObject::Create("Walker");
    walker->position({2.0f * i, 0, 0});
    walker->Add<engine::CapsuleCollider>();
    walker->Add<Walker>();
  }
  const auto playASecond = [&] {
    for (int frame = 0; frame < 30; ++frame) device.Step();
  };
  playASecond();
  // A total for 30 frames, not a figure per frame.
  state.counters["allocations"] = CountAllocations(playASecond);
  for (auto _ : state) device.Step();
}
BENCHMARK(SteadyFrameOfTheEngine);

}  // namespace
