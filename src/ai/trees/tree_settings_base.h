#pragma once

#include <list>
#include <memory>
#include <vector>

#include "ai/designer/tree_asset.h"
#include "ai/trees/tree_settings.h"
#include "types/interfaces.h"

namespace Game::Models::Ai {

class GameBehaviourTreeScriptable final : public BehaviourTreeDesigner::DesignerBehaviourTreeScriptable {};

}  // namespace Game::Models::Ai

namespace Db::Ai::Impl {

struct EnemyAiTree {
  EEnemyType enemyType{};
  std::vector<std::shared_ptr<::Game::Models::Ai::GameBehaviourTreeScriptable>> trees;

  RECORD(EnemyAiTree, (enemyType, types::Required{}), (trees))
};

class AiBTreeSettingsBase final : public Extends<engine::DataAsset, IAiBTreeSettingsBase> {
 public:
  std::vector<EnemyAiTree> EnemyAiTrees;

  // Reads the texts of a type when it is first asked for, and does not see later changes.
  const std::vector<BTreeRootTask>& Get(EEnemyType type) const override;
  std::vector<EEnemyType> EnemyTypes() const override;
  // Refuses broken texts.
  void OnLoaded() override;

  RECORD(AiBTreeSettingsBase, (EnemyAiTrees))

 private:
  struct AiBTree {
    EEnemyType EnemyType;
    std::vector<BTreeRootTask> RootTasks;
  };

  mutable std::list<AiBTree> enemyAiTreesCache_;
};

}  // namespace Db::Ai::Impl
