/*
 * Checks the lookups of the game's main tables: objects, templates, tools, weapons, chests, oases,
 * equipment buffs and enemies. The tests fill a table's public lists directly and then ask through
 * its methods, often comparing addresses to show that the answer is the table's own record and not
 * a copy. They fix three rules that callers rely on: which of several matching records wins, how a
 * missing one is reported, and which values are derived, such as rounded rectangles or phases.
 */
#include <gmock/gmock.h>

#include <functional>
#include <set>

#include "core/db/tables/containers.h"
#include "core/db/tables/crafting.h"
#include "core/db/tables/enemies.h"
#include "core/db/tables/equipment_buffs.h"
#include "core/db/tables/objects.h"
#include "core/db/tables/spawn.h"
#include "core/db/tables/weapons.h"
#include "ecs/context.h"
#include "engine/device/device.h"
#include "game_model/generated/game_context.h"
#include "io/json.h"
#include "raises.h"

namespace {

using Db::EObjectType;
using Db::Ai::EEnemyType;

// Fills only the two fields that the lookups below depend on.
Db::Objects::Vo::ObjectSettingVo Object(EObjectType type, std::string title) {
  Db::Objects::Vo::ObjectSettingVo object;
  object.type = type;
  object.Title = std::move(title);
  return object;
}

TEST(Tables, AnswerWithTheFirstRecordOfAKey) {
  Db::Objects::Impls::ObjectsSettingBase table;
  table.objectSettings = {Object(EObjectType::Wood, "a"), Object(EObjectType::Axe, "b"),
                          Object(EObjectType::Axe, "c")};
  // Two records have the type Axe, and the one listed first, at index 1, is the answer.
  EXPECT_EQ(&table.GetObject(EObjectType::Axe), &table.objectSettings[1]);
  // A predicate returns all matches in the order of the table: "b" and "c" are greater than "a",
  // while "a" itself is not.
  EXPECT_THAT(table.GetObjectsByPredicate([](const auto& object) { return object.Title > "a"; }),
              testing::ElementsAre(&table.objectSettings[1], &table.objectSettings[2]));
}

// The tables are empty, so every lookup must fail. The messages are compared whole, and the name
// in brackets need not equal the class: ChestsBase reports as [ChestBase], and the hitboxes give
// no name.
TEST(Tables, SayWhatIsMissing) {
  const Db::Objects::Impls::ObjectsSettingBase objects;
  const Db::Objects::Impls::ObjectBase templates;
  const Db::Objects::Impls::ToolForHarvestBase tools;
  const Db::Weapons::Impls::WeaponBase weapons;
  const Db::Container::Impls::ChestsBase chests;
  const Db::Oasis::Impls::OasisBaseScriptable oases;
  const Db::Ai::Impl::ZombieSettingsBase enemies;
  const Db::Ai::Impl::AiHitboxSettingsBase hitboxes;
  // The functions hold references to the tables above and run only in the loop, so the tables have
  // to outlive this array.
  const struct {
    std::function<void()> lookUp;
    const char* message;
  } cases[] = {
      {[&] { objects.GetObject(EObjectType::Axe); }, "[ObjectsSettingBase] No settings for object: Axe"},
      {[&] { objects.GetConsumable(EObjectType::Axe); }, "[ObjectsSettingBase] No settings for object: Axe"},
      {[&] { objects.GetStationSetting(EObjectType::Axe); },
       "[ObjectsSettingBase] No settings for object: Axe"},
      {[&] { templates.Get(EObjectType::Axe); }, "[ObjectBase] No object in base: Axe"},
      {[&] { tools.GetToolSettings(EObjectType::Axe); }, "[ToolForHarvestBase] No settings for tool: Axe"},
      {[&] { weapons.Get(EObjectType::Axe); }, "[WeaponBase] Cannot find weapon with type: Axe"},
      {[&] { chests.GetSettingsByType(EObjectType::Axe); }, "[ChestBase] No settings for chest: Axe"},
      {[&] { oases.GetOasisByName("Well"); }, "[OasisSpawnBaseScriptable] No oasis with index Well"},
      {[&] { enemies.Get(EEnemyType::ZombieSimple); },
       "[ZombieSettingsBase] Cannot find settings for enemy type: ZombieSimple"},
      {[&] { hitboxes.GetHeadData(EEnemyType::ZombieSimple); }, "No head data for enemyType ZombieSimple"},
      {[&] { hitboxes.GetBodyData(EEnemyType::ZombieSimple, engine::HumanBone::Spine); },
       "No body data for enemyType ZombieSimple"},
  };
  for (const auto& [lookUp, message] : cases) EXPECT_THAT(lookUp, Raises(message));
}

TEST(ObjectBase, ChoosesAmongTheTemplatesOfAKind) {
  engine::Device device;
  Db::Objects::Impls::ObjectBase table;
  table.objects.emplace_back().type = EObjectType::Tree;
  for (int count = 0; count < 3; ++count) {
    table.objects[0].Prefabs.push_back(std::make_shared<engine::Template>());
  }
  std::set<const engine::Template*> chosen;
  // With even chances, 50 draws miss one of the three templates in about 5 of a billion runs. The
  // set holds addresses, so three entries mean three different templates.
  for (int time = 0; time < 50; ++time) chosen.insert(&table.Get(EObjectType::Tree));
  EXPECT_EQ(chosen.size(), 3u);
}

TEST(Stations, UnlockSlotsWithoutPriceForNothing) {
  Db::Objects::Vo::StationSettingVo station;
  station.SlotIndexToUnlockPriceList = {{2, 10}, {3, 15}};
  EXPECT_EQ(station.GetUnlockPrice(3), 15);
  // Slot 1 has no price in the list, which means 0 rather than an error.
  EXPECT_EQ(station.GetUnlockPrice(1), 0);
}

TEST(Tools, AreTheFirstThatHarvestAResource) {
  Db::Objects::Impls::ToolForHarvestBase table;
  table.ToolHarvests = {{EObjectType::Axe, {EObjectType::Tree}},
                        {EObjectType::IronHatchet, {EObjectType::Tree, EObjectType::Cactus}}};
  // Both tools harvest Tree, and the one listed first wins. Cactus is found in the second tool
  // only, and Stone, which no tool harvests, gives None without throwing.
  EXPECT_EQ(table.GetToolTypeByResource(EObjectType::Tree), EObjectType::Axe);
  EXPECT_EQ(table.GetToolTypeByResource(EObjectType::Cactus), EObjectType::IronHatchet);
  EXPECT_EQ(table.GetToolTypeByResource(EObjectType::Stone), EObjectType::None);
}

TEST(EquipmentBuffs, AreReadOnceAndOnlyFromTheirClasses) {
  Db::Equipment::Impls::EquipmentBuffsSettingsBase table;
  // Adds an entry whose buffs are still text; they are parsed when the type is first asked for.
  const auto add = [&](EObjectType type, const char* text) {
    const auto asset = std::make_shared<engine::TextAsset>();
    asset->text = text;
    auto& entry = table.settings.emplace_back();
    entry.objectType = type;
    entry.buffsJson = asset;
  };
  add(EObjectType::Sneakers,
      R"([{"$type": "Db.Equipment.Vo.StealthEquipmentBuff", "name": "Soft", "delta": 2.5}])");
  const auto* buffs = table.TryGet(EObjectType::Sneakers);
  ASSERT_EQ(buffs->size(), 1u);
  EXPECT_EQ(dynamic_cast<Db::Equipment::Vo::StealthEquipmentBuff&>(*buffs->front()).delta, 2.5f);
  // The same address shows that the second call returns the list parsed before instead of reading
  // the text again.
  EXPECT_EQ(table.TryGet(EObjectType::Sneakers), buffs);
  EXPECT_EQ(table.TryGet(EObjectType::Pants), nullptr);

  // The earlier null for Pants was not remembered, so the new entry is found. Its $type names a
  // class that is not a buff, which is refused. OnLoaded reports the same, as it reads the entries
  // without waiting for a lookup.
  add(EObjectType::Pants, R"([{"$type": "Db.Objects.Vo.ObjectVo"}])");
  EXPECT_THROW(table.TryGet(EObjectType::Pants), types::FormatError);
  EXPECT_THROW(table.OnLoaded(), types::FormatError);
}

TEST(Oases, AreFoundByNameWithThatOfTheTutorial) {
  Db::Oasis::Impls::OasisBaseScriptable table;
  table.tutorialOasis.emplace().Name = "Landing";
  table.Oasises.emplace_back().Name = "Well";
  // Without a listed oasis of that name, the tutorial's own is found.
  EXPECT_EQ(&table.GetOasisByName("Landing"), table.GetTutorialOasis());
  table.Oasises.emplace_back().Name = "Landing";
  // A listed oasis comes before the tutorial's when both have the same name.
  EXPECT_EQ(&table.GetOasisByName("Landing"), &table.Oasises[1]);
  // Names are compared with their case.
  EXPECT_THROW(table.GetOasisByName("well"), types::ArgumentError);

  table.Oasises[0].rect = {0.5f, 1.5f, 2.4f, -1.6f};
  // Coordinates are rounded to the nearest whole number, and halves to the even one: 0.5 becomes
  // 0, 1.5 becomes 2, 2.4 becomes 2 and -1.6 becomes -2.
  EXPECT_EQ(table.Oasises[0].Rect(), (types::RectInt{0, 2, 2, -2}));
}

TEST(Enemies, LiveAsOftenAsTheyHavePhases) {
  const auto enemy =
      io::FromJson<Db::Ai::ZombieSettingsVo>(R"({"headDamageMultiplier": 2, "phaseSettings": [{}, {}, {}]})");
  // The first phase needs no waking, so three phases allow two wakes.
  EXPECT_EQ(enemy.MaxWakeCount(), 2);
  EXPECT_EQ(enemy.GetDamageMultiplier(Db::Ai::EHitboxHitInfo::Head), 2);
  // A hit on no particular hitbox keeps the damage as it is, with a factor of 1.
  EXPECT_EQ(enemy.GetDamageMultiplier(Db::Ai::EHitboxHitInfo::None), 1);

  GameContext context;
  GameEntity& entity = *context.CreateEntity();
  entity.AddAiWakeCount(2);
  // The wake count is the index of the phase: 2 selects the last of three, and 3 is past the end
  // and throws.
  EXPECT_EQ(&enemy.GetCurrentPhaseSettings(entity), &enemy.PhaseSettings()[2]);
  entity.ReplaceAiWakeCount(3);
  EXPECT_THROW(enemy.GetCurrentPhaseSettings(entity), types::Error);
}

TEST(Hitboxes, AreTheSameLeftAndRight) {
  using engine::HumanBone;
  Db::Ai::Impl::AiHitboxSettingsBase table;
  // One record with default values is enough: its type is found as ZombieSimple.
  table.settings.resize(1);
  const auto box = [&](HumanBone bone) { return &table.GetBodyData(EEnemyType::ZombieSimple, bone); };
  EXPECT_EQ(box(HumanBone::LeftFoot), &table.settings[0].foot);
  EXPECT_EQ(box(HumanBone::RightFoot), &table.settings[0].foot);
  // The head is not a part of the body here, so asking for it throws although the enemy has a
  // record.
  EXPECT_THROW(box(HumanBone::Head), types::Error);
}

}  // namespace
