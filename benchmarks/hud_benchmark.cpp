#include <benchmark/benchmark.h>

#include "allocations.h"
#include "running_hud.h"
#include "running_rules.h"
#include "survival/buff_model.h"
#include "survival/buff_requests.h"
#include "survival/generated/attribute_context.h"

namespace {

// The HUD hears of the player's values and of a buff's time in every frame, but its figures stay the same.
void FrameOfTheHud(benchmark::State& state) {
  RunningRules rules;
  UseHudPanels(rules);
  StartWithHudPanels(rules);
  const auto buff = Game::Models::Buffs::MakeEndlessBuff("Shown");
  buff->Sprite = std::make_shared<engine::Sprite>();
  Ecs::BuffAction::ApplyBuff(rules.contexts().buffAction(), rules.PlayerUid(), buff);
  AttributeEntity& body = *rules.contexts().attribute().playerEntity();
  const auto play = [&](int frames) {
    for (int frame = 0; frame < frames; ++frame) {
      body.ReplaceHealth(60);
      body.ReplaceHunger(70);
      body.ReplaceThirst(70);
      body.ReplaceOxygen(100);
      body.ReplaceActiveMaxStamina(100);
      body.ReplaceStamina(100);
      rules.Step();
    }
  };
  play(10 * 30);

  state.counters["allocations"] = CountAllocations([&] { play(5 * 30); });
  for (auto _ : state) play(1);
}
BENCHMARK(FrameOfTheHud);

}  // namespace
