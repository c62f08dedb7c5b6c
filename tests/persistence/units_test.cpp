/*
 * Takes units between entities, state records and stored JSON. The first test loads records into a
 * context through UnitAccess and writes them out again. The second builds a store from a small
 * converter, a serializer and prefs in memory, and follows entities through the converter to text
 * and from the prefs back to entities.
 */
#include <gtest/gtest.h>

#include "core/utils/storage/player_prefs_managers.h"
#include "persistence/access/unit_access.h"
#include "persistence/json/entity_states.h"
#include "persistence/json/json_storage.h"

namespace {

using namespace Game::Models::Persistence;
using Ecs::Unit::UnitState;
using MvUtils::PlayerPrefs::Impl::InMemoryPlayerPrefsManager;

TEST(Units, GoToRecordsAndBack) {
  UnitContext units;
  Ecs::Unit::Access::UnitObjectAccess objectAccess;
  Ecs::Unit::Access::UnitAccess access(units, objectAccess);
  std::vector<UnitState> records(2);
  records[0] = {7, types::Vector3::Up, {{{3, 5}, {4, 1}}}};
  // A reset record has Id -1, no position and no items, and it must come back like that beside the
  // full one.
  objectAccess.Reset(records[1]);
  access.ReadState(records);
  std::vector<UnitState> written;
  access.WriteState(written);
  EXPECT_EQ(
      io::ToJson(written, PersistenceUtils::Settings()),
      R"([{"Id":7,"Position":"0|1|0","Items":[{"Id":3,"Amount":5},{"Id":4,"Amount":1}]},{"Id":-1,"Items":[]}])");
}

TEST(EntityStates, LeaveOutBareEntitiesAndComeBackFromThePrefs) {
  struct Converter final : MvEcsStates::IEntityConverter<UnitEntity, UnitState> {
    std::optional<UnitState> ConvertToState(const UnitEntity& unit) override {
      // An entity without an Id gives no state, and the service then leaves it out of the list.
      return unit.hasId() ? std::optional(UnitState{unit.id().Value, {}, {}}) : std::nullopt;
    }
    void ConvertToEntity(UnitEntity& unit, const UnitState& state) override { unit.AddId(state.Id); }
  } converter;
  struct Service final : MvEcsStates::AbstractEntityConverterService<UnitContext, UnitEntity, UnitState> {
    explicit Service(Converter& own) : AbstractEntityConverterService(own) {}
  } service(converter);
  Game::Utils::EntityPersistence::Impl::EntityStateSerializer<UnitState> serializer;
  InMemoryPlayerPrefsManager prefs;
  Impl::GamePersistenceService<UnitContext, UnitEntity, UnitState> store(service, serializer, prefs, "Units");

  UnitContext units;
  const std::vector<UnitEntity*> made{units.CreateEntity(), units.CreateEntity(), units.CreateEntity()};
  made[0]->AddId(0);
  made[2]->AddId(4);
  const std::string text = serializer.Serialize(service.ConvertToStates(made));
  // Three entities give two states, as the middle one is bare. The first has Id 0, which is not
  // written, so its state is an empty object and still counts as a unit.
  EXPECT_EQ(text, R"({"States":[{},{"Id":4}]})");
  // The text goes under the key that the store was made with, "Units", and the store loads it from
  // there.
  prefs.SetValue("Units", text);
  EXPECT_EQ(store.LoadAllEntitiesInContext(units).at(1)->id().Value, 4);
  store.RemoveStoredEntities();
  EXPECT_TRUE(store.LoadAllEntitiesInContext(units).empty());
}

}  // namespace
