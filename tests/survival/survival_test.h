#pragma once

#include <string>
#include <vector>

#include "core/db/tables/player.h"
#include "rules_test.h"
#include "survival/attribute_requests.h"
#include "survival/attributes.h"
#include "survival/generated/attribute_context.h"

// The rules of survival with the shipped tables, but without the health that vitality gives back.
class SurvivalTest : public RulesTest {
 protected:
  SurvivalTest();

  Db::Player::Attributes::Impls::PlayerAttributesBase& Settings();
  Db::Player::Impls::InitialPlayerParametersBase& Parameters();
  // Frames of a quarter of a second, whose sums are exact.
  void PlayExactly(double seconds);

  AttributeActionContext& Changes() { return contexts().attributeAction(); }
  AttributeEntity& Body() { return *contexts().attribute().playerEntity(); }
  float Of(const Survival::Figure& figure) { return figure.Of(Body()); }
  // The player's record as a saved game brings it.
  void LoadBody(float health, float stamina, float hunger);

  // In its first phase.
  GameEntity& MakeEnemy(float armor = 0);
  AttributeEntity& BodyOf(const GameEntity& character);
  static Uid UidOf(const GameEntity& character);

  // The names of those that are live, the oldest first.
  std::vector<std::string> Buffs();
  bool HasBuff(const std::string& name);
};
