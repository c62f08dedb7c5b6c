/*
 * Measures the shipped content in two ways: loading all of it, and looking up records in tables
 * that are already loaded. Both register the game's classes before they make a device on the
 * content folder. The lookups get their tables through Load, from the resources of the current
 * device.
 */
#include <benchmark/benchmark.h>

#include "allocations.h"
#include "composition/game_classes.h"
#include "core/db/tables/environment.h"
#include "core/db/tables/equipment_buffs.h"
#include "core/db/tables/objects.h"
#include "core/db/tables/presentation.h"
#include "engine/content/resources.h"
#include "engine/device/device.h"
#include "project_root.h"
#include "scenarios/module.h"
#include "shipped_table.h"

namespace {

const std::filesystem::path Content = ShippedContent();

// What every start of the game does.
void LoadAllContent(benchmark::State& state) {
  RegisterGameClasses();
  Modules::Scenarios::RegisterClasses();
  const engine::Device device({.content = Content});
  for (auto _ : state) {
    // A new Resources object each round, so that no round starts with what an earlier one holds.
    // Any mistake in the content ends the benchmark with its first message.
    const std::vector<std::string> mistakes = engine::Resources(Content).LoadAll();
    if (!mistakes.empty()) return state.SkipWithError(mistakes.front().c_str());
  }
}
BENCHMARK(LoadAllContent)->Unit(benchmark::kMillisecond);

template <class Table>
std::shared_ptr<Table> Load() {
  // The path follows from the name of the table's type. A device must exist by now.
  return engine::Device::Current().resources().Load<Table>(ShippedTable(types::TypeName<Table>()));
}

// One of each sort: by kind, by name, by chance, and of what a table derives from its records.
void LookUpInTables(benchmark::State& state) {
  using Db::EObjectType;
  RegisterGameClasses();
  const engine::Device device({.content = Content});
  const auto objects = Load<Db::Objects::Impls::ObjectsSettingBase>();
  const auto looks = Load<Db::Objects::Impls::ObjectBase>();
  const auto prefabs = Load<Db::Prefabs::Impls::PrefabsBase>();
  const auto buffs = Load<Db::Equipment::Impls::EquipmentBuffsSettingsBase>();
  const auto temperatures = Load<Db::Environment::Impls::TemperatureBase>();
  const auto footsteps = Load<Db::Sound::Impls::FootstepSoundBase>();
  const auto lookUp = [&] {
    // Taking the address of a returned reference keeps the lookup from being optimised away
    // without copying the record.
    benchmark::DoNotOptimize(&objects->GetObject(EObjectType::FlyingBox));
    benchmark::DoNotOptimize(&looks->Get(EObjectType::Tree));
    benchmark::DoNotOptimize(&prefabs->Get("VirtualCamera"));
    benchmark::DoNotOptimize(buffs->TryGet(EObjectType::Sneakers));
    benchmark::DoNotOptimize(temperatures->GetTemperatureByDegrees(30));
    benchmark::DoNotOptimize(footsteps->GetRandomPlayerStepClip(Db::ESurfaceType::Sand));
  };
  // Counted on the first run of all six lookups, so anything a table builds on first use shows up
  // here.
  state.counters["allocations"] = CountAllocations(lookUp);
  for (auto _ : state) lookUp();
}
BENCHMARK(LookUpInTables);

}  // namespace
