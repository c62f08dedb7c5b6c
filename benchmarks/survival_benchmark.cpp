#include <benchmark/benchmark.h>

#include "allocations.h"
#include "game_model/generated/game_entity.h"
#include "running_rules.h"
#include "survival/attribute_requests.h"
#include "survival/deed_reports.h"
#include "survival/generated/attribute_context.h"

namespace {

// The player walks, breathes, harvests and is hurt; all his buffs tick, but none begins or ends.
void FrameOfSurvival(benchmark::State& state) {
  RunningRules rules;
  rules.UseSurvival();
  rules.Start();
  rules.Player().AddLink(nullptr);
  Contexts& contexts = rules.contexts();
  AttributeEntity& body = *contexts.attribute().playerEntity();
  const auto play = [&](int frames) {
    for (int frame = 0; frame < frames; ++frame) {
      body.ReplaceHealth(60);
      body.ReplaceHunger(90);
      body.ReplaceThirst(90);
      Ecs::PlayerAction::CreateMove(contexts.playerAction());
      Ecs::PlayerAction::CreateHarvest(contexts.playerAction(), Db::EObjectType::Plank);
      Ecs::AttributeAction::ChangeHealth(contexts.attributeAction(), rules.PlayerUid(), -1);
      rules.Step();
    }
  };
  // All intervals meet within this time, so the pools have their full size after it.
  constexpr int RoundFrames = 200 * 30;
  play(RoundFrames);

  state.counters["allocations"] = CountAllocations([&] { play(RoundFrames); });
  for (auto _ : state) play(1);
}
BENCHMARK(FrameOfSurvival);

}  // namespace
