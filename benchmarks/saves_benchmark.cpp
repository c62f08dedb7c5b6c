/*
 * Measures what it costs to save and load a world of loot: copying the entities into a pooled
 * state, turning the state into bytes, and the way back. Beach composes the rules once and can
 * refill its world for each measurement. The snapshot is held against a plain copy of the same
 * values. Saving and loading are held against themselves with a tenth of the loot, so their ratio
 * shows how the cost grows with the count.
 */
#include <benchmark/benchmark.h>

#include "core/generated/object_type_component.h"
#include "core/loop/main_feature.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/position_component.h"
#include "game_model/generated/rotation_component.h"
#include "game_model/generated/uid_component.h"
#include "persistence/access/access.h"
#include "persistence/files/byte_converter.h"
#include "persistence/files/registration.h"
#include "persistence/general_state_pool.h"
#include "persistence/module.h"
#include "ratio.h"
#include "running_rules.h"

namespace {

using namespace Ecs::Access;
using ByteFormatter::Bytes;

// A world of loot, in which no rule runs.
class Beach {
 public:
  Beach() {
    rules_.makesPlayer = false;
    rules_.UseInventory();
    rules_.Use(Modules::Persistence::BindAccess, Modules::Persistence::Files::BindServices);
    rules_.Compose();
  }

  void Scatter(int count) {
    // The uids start at 0 each time, so loot from an earlier round has to go first or its uids
    // would appear twice.
    Clear();
    for (int uid = 0; uid < count; ++uid) {
      GameEntity* const loot = rules_.contexts().game().CreateEntity();
      loot->AddUid(Uid(uid));
      loot->AddObjectType(Db::EObjectType::Plank);
      loot->AddPosition({static_cast<float>(uid), 0, 0});
      loot->AddRotation(types::Quaternion::Identity);
      loot->isLoot(true);
    }
  }

  // Giving the state back at once lets a later round take it from the pool again.
  void Fill() { Pool().Despawn(Snapshot()); }

  void CopyPlainly() {
    // Clearing keeps the vector's capacity, so after the first round the plain copy needs no new
    // memory for its list.
    plain_.clear();
    for (const GameEntity* loot : rules_.contexts().game().GetGroup(GameMatcher::Loot()))
      plain_.push_back(
          {loot->uid().Value, loot->objectType().Value, loot->position().Value, loot->rotation().Value});
    benchmark::DoNotOptimize(plain_.data());
  }

  // Only Save lies between the two clock readings; building the world is left out.
  double SecondsToSave(int count) {
    Scatter(count);
    const double start = ThreadSeconds();
    Save();
    return ThreadSeconds() - start;
  }

  double SecondsToLoad(int count) {
    Scatter(count);
    Save();
    // The world is emptied before the clock starts, so that ReadState fills it from the bytes
    // alone and not beside the loot that was just saved.
    Clear();
    const double start = ThreadSeconds();
    const auto state = Converter().FromBytes(bytes_);
    rules_.Get<IAccess<GeneralState>>().ReadState(*state);
    Pool().Despawn(state);
    return ThreadSeconds() - start;
  }

 private:
  // The four values that Scatter gives to each piece of loot.
  struct Plain {
    Uid uid;
    Db::EObjectType type;
    types::Vector3 position;
    types::Quaternion rotation;
  };

  IGeneralStateMemoryPool& Pool() { return rules_.Get<IGeneralStateMemoryPool>(); }
  Game::Models::Persistence::IGeneralStateByteConverter& Converter() {
    return rules_.Get<Game::Models::Persistence::IGeneralStateByteConverter>();
  }

  std::shared_ptr<GeneralState> Snapshot() {
    auto state = Pool().Spawn();
    rules_.Get<IAccess<GeneralState>>().WriteState(*state);
    return state;
  }

  void Save() {
    const auto state = Snapshot();
    // The handler keeps the bytes in bytes_ for SecondsToLoad. Finish comes before Despawn, so the
    // state does not return to the pool while its conversion is still open.
    Converter()
        .ToBytes(
            state, [this](Bytes bytes) { bytes_ = std::move(bytes); }, nullptr)
        .Finish();
    Pool().Despawn(state);
  }

  void Clear() {
    for (ecs::AnyContext* context : rules_.contexts().allContexts()) context->DestroyAllEntities();
    // Or the systems would hold on to them, and each round would be measured on memory that is new.
    rules_.Get<MainFeature>().ClearReactiveSystems();
  }

  RunningRules rules_;
  std::vector<Plain> plain_;
  Bytes bytes_;
};

// Against a plain copy of the same values; at most 10, and 4 is the aim.
void FillingASnapshotOfFiveThousand(benchmark::State& state) {
  Beach beach;
  beach.Scatter(5'000);
  Compare(
      state, [&] { beach.Fill(); }, [&] { beach.CopyPlainly(); });
}
BENCHMARK(FillingASnapshotOfFiveThousand)->UseManualTime();

// These two against 500 records; at most 12.
void SavingFiveThousand(benchmark::State& state) {
  Beach beach;
  // Cost that grows in step with the count gives a ratio of 5,000 / 500 = 10, so the limit of 12
  // leaves a fifth on top.
  CompareTimed(
      state, [&] { return beach.SecondsToSave(5'000); }, [&] { return beach.SecondsToSave(500); });
}
// Scatter and the other set-up are not part of the manual time, so the library cannot see them
// when it chooses a count. A fixed count keeps the whole run bounded.
BENCHMARK(SavingFiveThousand)->UseManualTime()->Iterations(30);

void LoadingFiveThousand(benchmark::State& state) {
  Beach beach;
  CompareTimed(
      state, [&] { return beach.SecondsToLoad(5'000); }, [&] { return beach.SecondsToLoad(500); });
}
BENCHMARK(LoadingFiveThousand)->UseManualTime()->Iterations(30);

}  // namespace
