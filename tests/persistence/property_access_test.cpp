/*
 * Checks the accesses that carry one component each between an entity and a record. Spare stands
 * in for the record and has one field for each access tested. ExpectToCopy() sends a field to a
 * fresh entity, resets it in the record and fetches it back, after which the record must equal a
 * new Spare.
 */
#include <gtest/gtest.h>

#include "core/contexts.h"
#include "game_model/generated/enemy_count_component.h"
#include "game_model/generated/game_context.h"
#include "inventory/generated/container_context.h"
#include "persistence/access/property_accesses.h"
#include "quests/generated/in_mission_component.h"
#include "quests/generated/quest_context.h"
#include "quests/generated/quest_status_component.h"
#include "world/generated/ground_speed_component.h"
#include "world/generated/match_context.h"

namespace {

struct Spare {
  bool Available = true, InnerContainer = true, Resource = true, PlayerFly = true;
  std::optional<int> EnemyCount = 3;
  // An empty Uid and the speed of 0 below are present values, and Reset() must leave something
  // different from them.
  std::optional<Uid> InMission = Uid::Empty;
  std::optional<Game::Models::Mission::EQuestStatus> QuestStatus =
      Game::Models::Mission::EQuestStatus::Running;
  std::optional<float> GroundSpeed = 0;

  // Compares all fields, so an access that touched a field of another one would be noticed too.
  bool operator==(const Spare&) const = default;
};

template <class Access>
void ExpectToCopy(auto& context) {
  auto& entity = *context.CreateEntity();
  Spare record;
  Access::SetObjectValue(entity, record);
  Access::Reset(record);
  // Without this check an access whose Reset() does nothing could pass without ever copying back.
  EXPECT_NE(record, Spare{});
  Access::SetPropertyValue(entity, record);
  EXPECT_EQ(record, Spare{}) << types::TypeName<Access>();
}

TEST(PropertyAccesses, CopyAlsoTheComponentsThatNoSectionHolds) {
  using namespace Generated::Components;
  Contexts contexts;
  ExpectToCopy<AvailablePropertyAccess>(contexts.container());
  ExpectToCopy<InnerContainerPropertyAccess>(contexts.container());
  ExpectToCopy<ResourcePropertyAccess>(contexts.game());
  ExpectToCopy<EnemyCountPropertyAccess>(contexts.game());
  ExpectToCopy<InMissionPropertyAccess>(contexts.quest());
  ExpectToCopy<QuestStatusPropertyAccess>(contexts.quest());
  ExpectToCopy<GroundSpeedPropertyAccess>(contexts.match());
  ExpectToCopy<PlayerFlyPropertyAccess>(contexts.match());
}

}  // namespace
