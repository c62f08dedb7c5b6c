#include <benchmark/benchmark.h>

#include "allocations.h"
#include "composition/game_classes.h"
#include "engine/canvas/pointer.h"
#include "engine/device/device.h"
#include "game_model/generated/game_context.h"
#include "inject/context.h"
#include "project_root.h"
#include "scenarios/harness/fresh_process.h"
#include "touch_screen/screen.h"
#include "world/objects/game_object_factory.h"

namespace {

// The real game in the village, with all its systems and its HUD.
class Village {
 public:
  Village() {
    RegisterGameClasses();
    LoadFirstScene(device_);
    Play(60);
  }

  void Play(int frames) {
    for (int frame = 0; frame < frames; ++frame) {
      if (onPad_) pointers().Move(*onPad_ = *onPad_ + types::Vector2{PadPixelsPerFrame, 0}, PadFinger);
      device_.Step();
    }
  }

  // In the woods and meadows, away from the start.
  void PlantTrees(int count) {
    auto& factory = inject::SceneContext::Find("GameContext")
                        ->container()
                        ->Resolve<Game::Utils::Factories::IGameObjectFactory>();
    for (int index = 0; index < count; ++index) {
      GameEntity& tree = *factory.Create(Db::EObjectType::Tree);
      tree.AddPosition({static_cast<float>(index % 71 - 35) * 2, 0, static_cast<float>(index / 71) + 50});
      tree.AddRotation(types::Quaternion::Identity);
      tree.isCanBeInteracted(true);
      tree.isInstantiate(true);
    }
  }

  // From now on one finger holds the stick forward and another keeps turning the view.
  void WalkInCircles() {
    for (const touch_screen::Control& control : touch_screen::Look(device_).Reachable()) {
      if (control.name == "Stick") {
        pointers().Press(control.point);
        pointers().Move(control.point + types::Vector2{0, 200});
      } else if (control.name == "TouchpadView") {
        pointers().Press(onPad_.emplace(control.point), PadFinger);
      }
    }
  }

  // Autosaves and what the rules do now and then allocate, so not all of them are free of it.
  double ShareOfFramesThatAllocate() {
    constexpr int Frames = 900;
    int allocating = 0;
    for (int frame = 0; frame < Frames; ++frame) allocating += CountAllocations([&] { Play(1); }) > 0;
    return static_cast<double>(allocating) / Frames;
  }

 private:
  static constexpr int PadFinger = 1;
  static constexpr float PadPixelsPerFrame = 40;

  engine::Pointers& pointers() { return device_.Part<engine::Pointers>(); }

  FreshProcess process_;
  engine::Device device_{{.content = ShippedContent()}};
  std::optional<types::Vector2> onPad_;
};

void Measure(benchmark::State& state, Village& village) {
  village.Play(900);
  state.counters["share of frames that allocate"] = village.ShareOfFramesThatAllocate();
  for (auto _ : state) village.Play(1);
}

void IdleFrameOfTheGame(benchmark::State& state) {
  Village village;
  Measure(state, village);
}
BENCHMARK(IdleFrameOfTheGame)->Iterations(3000);

// Among so many objects besides the village's own.
void FrameOfWalkingInTheVillage(benchmark::State& state) {
  Village village;
  village.PlantTrees(static_cast<int>(state.range(0)));
  village.WalkInCircles();
  Measure(state, village);
}
BENCHMARK(FrameOfWalkingInTheVillage)->Arg(500)->Arg(5000)->Iterations(3000);

}  // namespace
