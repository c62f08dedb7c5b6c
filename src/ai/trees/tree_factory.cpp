// Makes the running tree of an enemy from the task records of its type.

#include "ai/behaviour_tree_factory.h"
#include "ai/trees/game_nodes.h"
#include "ai/trees/registration.h"
#include "ai/trees/task_builder.h"
#include "ai/trees/task_names.h"
#include "game_model/generated/enemy_type_component.h"
#include "game_model/generated/game_entity.h"
#include "inject/container.h"

namespace Game::Models::Ai::Impls {
namespace {

using behaviour::TreeBuilder;
using ::Db::Ai::BTreeRootTask;

// Runs the work at once and turns a types::Error into a TreeError that names the root task.
// Exceptions of other types pass through unchanged, so they reach the caller without that name.
template <class Work>
void TellingTheAsset(const BTreeRootTask& rootTask, Work work) {
  try {
    work();
  } catch (const types::Error& error) {
    throw ::Db::Ai::TreeError(rootTask.Name, error);
  }
}

class AiTaskBuildersLibrary final : public Implements<IAiTaskBuildersLibrary> {
 public:
  INJECT(AiTaskBuildersLibrary(std::vector<ITaskBuilder*> taskBuilders))
      : taskBuilders_(std::move(taskBuilders)) {}

  // Walks the list in order and returns the first builder whose name matches, so of two builders
  // with the same name the later one is never found. The library holds bare pointers: the builders
  // have to outlive it.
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
  // Refuses a faulty tree now, and not when the first enemy of a rare type comes.
  INJECT(BehaviourTreeFactory(::Db::Ai::IAiBTreeSettingsBase& settings, IAiTaskBuildersLibrary& library))
      : aiBTreeSettingsBase_(settings), taskBuildersLibrary_(library) {
    // Each listed type is asked for here, so a text that cannot be read also ends the constructor,
    // not just a task without a builder.
    for (const ::Db::Ai::EEnemyType type : settings.EnemyTypes()) {
      for (const BTreeRootTask& rootTask : settings.Get(type))
        TellingTheAsset(rootTask, [&] { Check(rootTask.Task); });
    }
  }

  // Puts the root tasks under one repeating selector, in the order the settings give them. Each
  // root gets its own Decorator and End; the last End closes the selector.
  std::shared_ptr<behaviour::Tree> Create(GameEntity& entity) override {
    const ::Db::Ai::EEnemyType type = entity.enemyType().Value;
    TreeBuilder tree;
    tree.Name(types::EnumName(type));
    Utils::BehaviourTreeBuilderExtensions::SelectorRepeater(tree, DefaultTaskNames::SelectorRepeater);
    for (const BTreeRootTask& rootTask : aiBTreeSettingsBase_.Get(type)) {
      // Hands on the child's result as it is, so the node adds nothing but the root task's name.
      tree.Decorator(rootTask.Name, [](behaviour::Node& child) { return child.Tick(); });
      TellingTheAsset(rootTask, [&] { BuildTree(tree, rootTask.Task, entity); });
      tree.End();
    }
    return tree.End().Build();
  }

 private:
  ITaskBuilder& BuilderOf(const BTreeTask& task) const {
    return taskBuildersLibrary_.Get(TaskNameOf(task.TaskName));
  }

  void Check(const BTreeTask& task) const {
    BuilderOf(task).Check(task);
    for (const BTreeTask& child : task.ChildTasks) Check(child);
  }

  // Fill has to come before the children and End after them, or they would not land inside their
  // parent. For a task A with children B and C the calls are Fill A, Fill B, End B, Fill C, End C,
  // End A.
  void BuildTree(TreeBuilder& tree, const BTreeTask& task, GameEntity& entity) const {
    ITaskBuilder& builder = BuilderOf(task);
    builder.Fill(tree, entity, task.Values);
    for (const BTreeTask& child : task.ChildTasks) BuildTree(tree, child, entity);
    builder.End(tree);
  }

  // Both are references to objects owned elsewhere, which must live as long as the factory.
  const ::Db::Ai::IAiBTreeSettingsBase& aiBTreeSettingsBase_;
  const IAiTaskBuildersLibrary& taskBuildersLibrary_;
};

}  // namespace
}  // namespace Game::Models::Ai::Impls

void Modules::Ai::Trees::BindFactory(inject::Container& container) {
  using namespace Game::Models::Ai::Impls;
  container.BindInterfaces<BehaviourTreeFactory, AiTaskBuildersLibrary>().Single();
}
