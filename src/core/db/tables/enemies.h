/*
 * Holds the enemy tables: behaviour settings, hitboxes and model views. The first two are searched
 * by enemy type and return references into their vectors, so these must not be resized while a
 * caller keeps a result. The model views are only handed out as a whole list.
 */
#pragma once

#include "core/db/world/enemies.h"
#include "types/interfaces.h"

namespace Db::Ai::Impl {

struct ZombieSettingsBase final : Extends<engine::DataAsset, IZombieSettingsBase> {
  std::vector<ZombieSettingsVo> settings;

  const std::vector<ZombieSettingsVo>& Settings() const override { return settings; }
  const ZombieSettingsVo& Get(EEnemyType type) const override;

  RECORD(ZombieSettingsBase, (settings))
};

// One row for an enemy type. A limb part has a single entry for both sides, and the head is kept
// apart because its data has a different type.
struct HitboxSettingsVo {
  EEnemyType enemyType{};
  HeadHitboxData head;
  BodyHitboxData spine;
  BodyHitboxData upperArm;
  BodyHitboxData lowerArm;
  BodyHitboxData hand;
  BodyHitboxData upperLeg;
  BodyHitboxData lowerLeg;
  BodyHitboxData foot;

  RECORD(HitboxSettingsVo, (enemyType, types::Required{}), (head), (spine), (upperArm), (lowerArm), (hand),
         (upperLeg), (lowerLeg), (foot))
};

struct AiHitboxSettingsBase final : Extends<engine::DataAsset, IAiHitboxSettingsBase> {
  std::vector<HitboxSettingsVo> settings;

  const HeadHitboxData& GetHeadData(EEnemyType type) const override;
  const BodyHitboxData& GetBodyData(EEnemyType type, engine::HumanBone bone) const override;

  RECORD(AiHitboxSettingsBase, (settings))
};

struct EnemyModelViewBase final : Extends<engine::DataAsset, IEnemyModelViewBase> {
  std::vector<Ai::ModelViews> modelViews;

  const std::vector<Ai::ModelViews>& ModelViews() const override { return modelViews; }

  RECORD(EnemyModelViewBase, (modelViews))
};

}  // namespace Db::Ai::Impl
