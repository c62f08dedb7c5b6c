// Makes the running tree of an enemy from the task records of its type.

#include "ai/behaviour_tree_factory.h"
#include "ai/trees/builder_extensions.h"
#include "ai/trees/registration.h"
#include "ai/trees/task_builder.h"
#include "ai/trees/task_names.h"
#include "game_model/generated/enemy_type_component.h"
#include "game_model/generated/game_entity.h"
#include "inject/container.h"

namespace Game::Models::Ai::Impls {
namespace {

using behaviour::TreeBuilder;

class AiTaskBuildersLibrary final : public Implements<IAiTaskBuildersLibrary> {
 public:
  INJECT(AiTaskBuildersLibrary(std::vector<ITaskBuilder*> taskBuilders))
      : taskBuilders_(std::move(taskBuilders)) {}

  ITaskBuilder& Get(std::string_view name) const override {
    for (ITaskBuilder* builder : taskBuilders_) {
      if (builder->Name() == name) return *builder;
    }
    throw types::Error("[AiTaskBuildersLibrary] No task builder with name " + std::string(name));
  }

 private:
  std::vector<ITaskBuilder*> taskBuilders_;
};

class BehaviourTreeFactory final : public Implements<IBehaviourTreeFactory> {
 public:
  INJECT(BehaviourTreeFactory(::Db::Ai::IAiBTreeSettingsBase& settings, IAiTaskBuildersLibrary& library))
      : aiBTreeSettingsBase_(settings), taskBuildersLibrary_(library) {}

  std::shared_ptr<behaviour::Tree> Create(GameEntity& entity) override {
    const ::Db::Ai::EEnemyType type = entity.enemyType().Value;
    TreeBuilder tree;
    tree.Name(types::EnumName(type));
    Utils::BehaviourTreeBuilderExtensions::SelectorRepeater(tree, DefaultTaskNames::SelectorRepeater);
    for (const ::Db::Ai::BTreeRootTask& rootTask : aiBTreeSettingsBase_.Get(type)) {
      tree.Decorator(rootTask.Name, [](behaviour::Node& child) { return child.Tick(); });
      try {
        BuildTree(tree, rootTask.Task, entity);
      } catch (const types::Error& error) {
        throw ::Db::Ai::TreeError(rootTask.Name, error);
      }
      tree.End();
    }
    return tree.End().Build();
  }

 private:
  void BuildTree(TreeBuilder& tree, const ::Db::Ai::BTreeTask& task, GameEntity& entity) const {
    ITaskBuilder& builder = taskBuildersLibrary_.Get(TaskNameOf(task.TaskName));
    builder.Fill(tree, entity, task.Values);
    for (const ::Db::Ai::BTreeTask& child : task.ChildTasks) BuildTree(tree, child, entity);
    builder.End(tree);
  }

  const ::Db::Ai::IAiBTreeSettingsBase& aiBTreeSettingsBase_;
  const IAiTaskBuildersLibrary& taskBuildersLibrary_;
};

}  // namespace
}  // namespace Game::Models::Ai::Impls

void Modules::Ai::BindTreeFactory(inject::Container& container) {
  using namespace Game::Models::Ai::Impls;
  container.BindInterfaces<BehaviourTreeFactory, AiTaskBuildersLibrary>().Single();
}
