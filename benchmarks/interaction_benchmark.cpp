/*
 * Measures frames in which a player keeps turning and the game looks for what he can pick up, open
 * or aim at. Place() puts a small ring of objects around him and a wide field of them beyond,
 * whose size is the benchmark's argument. After a long warm-up the same play() counts allocations,
 * counts how often something was found, and is then timed. Running it with 500 and 5000 objects
 * shows how the cost grows with the field.
 */
#include <benchmark/benchmark.h>

#include <cmath>

#include "allocations.h"
#include "engine/device/device.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/interact_info_component.h"
#include "game_model/generated/uid_component.h"
#include "inventory/container_service.h"
#include "inventory/generated/container_context.h"
#include "walking_player.h"
#include "world/objects/game_object_factory.h"

namespace {

using Db::EObjectType;

GameEntity& Place(RunningRules& rules, EObjectType type, const types::Vector3& position) {
  GameEntity& object = *rules.Get<Game::Utils::Factories::IGameObjectFactory>().Create(type);
  object.AddPosition(position);
  object.AddRotation(types::Quaternion::Identity);
  object.isCanBeInteracted(true);
  object.isInstantiate(true);
  return object;
}

// An armed player turns round and round in a ring of loot, containers and trees, among so many further
// objects, which can be hurt and so become his target.
void FrameOfLookingAbout(benchmark::State& state) {
  RunningRules rules;
  WalkingPlayer player(rules);
  player.UseInteractions();
  player.Start();
  const Uid equipment = rules.contexts().container().equipmentEntity()->uid().Value;
  rules.Get<Game::Models::Container::IContainerService>().AddItem(EObjectType::Ak47, 1, 1, equipment, 0);

  constexpr EObjectType Kinds[] = {EObjectType::Apple, EObjectType::DropContainer, EObjectType::Tree};
  // Two of each kind, 1.8 away from the origin and about 57 degrees apart.
  for (int near = 0; near < 6; ++near) {
    const auto angle = static_cast<float>(near);
    Place(rules, Kinds[near % 3], {1.8f * std::sin(angle), 1.2f, 1.8f * std::cos(angle)});
  }
  for (int far = 0; far < state.range(0); ++far) {
    // Rows of 71, spaced by 5, with x from -175 to 175 and the first row at z = 6. Object 499
    // falls into the eighth row, at z = 41. The health is what sets these apart from the ring.
    Place(rules, Kinds[far % 3],
          {static_cast<float>(far % 71 - 35) * 5, 0, static_cast<float>(far / 71) * 5 + 6})
        .ReplaceHealth(100);
  }

  constexpr int PadFinger = 1;
  auto& fingers = engine::Device::Current().Part<engine::Pointers>();
  // Kept outside play(), because the finger is never lifted: each call goes on from where the last
  // one left it, and the view turns without a jump.
  types::Vector2 onPad{1400, 500};
  fingers.Press(onPad, PadFinger);
  int framesWithAnObject = 0;
  int framesWithATarget = 0;
  const auto play = [&](int frames) {
    for (int frame = 0; frame < frames; ++frame) {
      onPad.x += 40;
      fingers.Move(onPad, PadFinger);
      rules.Step();
      const auto& offer = rules.contexts().game().interactInfo().Value;
      // An offer of a weapon does not count as an object in sight.
      if (offer && offer->Type != Db::Icons::InteractType::Weapon) ++framesWithAnObject;
      if (rules.Player().hasTarget()) ++framesWithATarget;
    }
  };
  // All intervals of survival meet within this time, so the pools have their full size after it.
  play(200 * 30);

  constexpr int CountedFrames = 30 * 30;
  // Drops what the warm-up has counted, so that the shares below refer to the 900 counted frames
  // alone.
  framesWithAnObject = framesWithATarget = 0;
  state.counters["allocations"] = CountAllocations([&] { play(CountedFrames); });
  // Shares near zero would tell that the frames measured had nothing to find.
  state.counters["share in sight"] = static_cast<double>(framesWithAnObject) / CountedFrames;
  state.counters["share with a target"] = static_cast<double>(framesWithATarget) / CountedFrames;
  for (auto _ : state) play(1);
}
BENCHMARK(FrameOfLookingAbout)->Arg(500)->Arg(5000)->Iterations(3000);

}  // namespace
