/*
 * Sets up the survival tests and gives them short ways to move time, make bodies and read buffs. A
 * character is a game entity, and its attributes live on a second entity in another context; for
 * an enemy the two are joined by an equal Uid. MakeEnemy creates such a pair and BodyOf follows
 * the Uid back.
 */
#include "survival_test.h"

#include <algorithm>

#include "core/db/world/enemies.h"
#include "core/find_entities.h"
#include "game_model/generated/game_entity.h"
#include "game_model/generated/uid_component.h"
#include "survival/buff_model.h"
#include "survival/enemy_phases.h"
#include "survival/generated/buff_context.h"
#include "survival/generated/buff_model_component.h"
#include "world/game_entities.h"

SurvivalTest::SurvivalTest() {
  UseSurvival();
  Parameters().initialVitality = 0;
}

Db::Player::Attributes::Impls::PlayerAttributesBase& SurvivalTest::Settings() {
  return Table<Db::Player::Attributes::Impls::PlayerAttributesBase>();
}

Db::Player::Impls::InitialPlayerParametersBase& SurvivalTest::Parameters() {
  return Table<Db::Player::Impls::InitialPlayerParametersBase>();
}

void SurvivalTest::PlayExactly(double seconds) {
  // A quarter has an exact binary form, so the countdown ends at exactly zero. Other lengths are
  // rounded up: 0.3 plays two frames.
  for (; seconds > 0; seconds -= 0.25) StepBy(0.25);
}

void SurvivalTest::LoadBody(float health, float stamina, float hunger) {
  AttributeEntity* const body = contexts().attribute().CreateEntity();
  body->AddCoins(7);
  body->AddHealth(health);
  body->AddOxygen(60);
  body->AddStamina(stamina);
  body->AddHunger(hunger);
  body->AddThirst(50);
  body->isPlayer(true);
  body->isLoaded(true);
}

GameEntity& SurvivalTest::MakeEnemy(float armor) {
  GameEntity& enemy = *CreateAi(contexts().game(), Db::Ai::EEnemyType::ZombieSimple, {});
  enemy.AddAiWakeCount(0);
  AttributeEntity* const body = contexts().attribute().CreateEntity();
  // BodyOf looks the body up by this Uid and dereferences the result, so an enemy without it could
  // not be asked for its attributes.
  body->AddUid(UidOf(enemy));
  body->isAi(true);
  body->AddArmor(armor);
  Ecs::Attribute::ReplacePhaseSettings(contexts().attribute(), enemy, Get<Db::Ai::IZombieSettingsBase>());
  return enemy;
}

AttributeEntity& SurvivalTest::BodyOf(const GameEntity& character) {
  return *GetEntityWithUid(contexts().attribute(), UidOf(character));
}

Uid SurvivalTest::UidOf(const GameEntity& character) { return character.uid().Value; }

std::vector<std::string> SurvivalTest::Buffs() {
  std::vector<std::string> names;
  for (const BuffEntity* buff : contexts().buff().entities()) names.push_back(buff->buffModel().Value->Name);
  return names;
}

bool SurvivalTest::HasBuff(const std::string& name) { return std::ranges::count(Buffs(), name) != 0; }
