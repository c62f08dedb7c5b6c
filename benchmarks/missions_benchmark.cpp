#include <benchmark/benchmark.h>

#include "allocations.h"
#include "core/contexts.h"
#include "core/db/world/missions.h"
#include "engine/objects/scene_object.h"
#include "presentation/location_view.h"
#include "quests/generated/mission_action_context.h"
#include "quests/generated/quest_context.h"
#include "quests/module.h"
#include "quests/quest_entities.h"
#include "running_rules.h"

namespace {

// The village's first quest waits for its wood.
void FrameOfAWaitingQuest(benchmark::State& state) {
  using namespace Ecs::Views::Linkable::Impl::Location;
  RunningRules rules;
  rules.Use(Modules::Quests::RegisterSystems, Modules::Quests::BindMissionsAndQuests);
  rules.Fake<ILocationViewHolder>(engine::SceneObject::Create("Location")->Add<LocationView>());
  rules.Start();
  rules.contexts().missionAction().CreateEntity()->AddCreateMission(
      rules.Get<Db::Mission::IMissionBase>().GetMissionByName("FishingVillage"));
  rules.Step(30);
  // Without a quest the steps would be cheap and the figures meaningless.
  if (!Ecs::Quest::GetFirstRunningQuest(rules.contexts().quest()))
    return state.SkipWithError("No quest runs");

  // A total for 300 steps.
  state.counters["allocations"] = CountAllocations([&] { rules.Step(300); });
  for (auto _ : state) rules.Step();
}
BENCHMARK(FrameOfAWaitingQuest);

}  // namespace
