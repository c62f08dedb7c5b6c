/*
 * Turns the XML texts listed for each type of enemy into nested task records. Get reads the texts
 * of a type on the first request and answers from a cache afterwards, while OnLoaded reads all of
 * them just to bring errors to light. A format error is passed on with the name of the tree it
 * came from.
 */
#include "ai/trees/tree_settings_base.h"

#include "core/db/find.h"
#include "io/xml.h"

namespace Db::Ai::Impl {
namespace {

bool IsDesignerData(std::string_view attribute) {
  return attribute == "x" || attribute == "y" || attribute == "guid";
}

BTreeTask ReadTask(const io::XmlElement& element) {
  BTreeTask task{element.name, {}, {}};
  for (const auto& attribute : element.attributes) {
    if (!IsDesignerData(attribute.first)) task.Values.insert(attribute);
  }
  for (const io::XmlElement& child : element.children) task.ChildTasks.push_back(ReadTask(child));
  return task;
}

// Takes the first child of the first child of what the parser returns and ignores further siblings
// on both levels. If the inner element holds A and then B, the result is A.
BTreeTask ReadTopTask(std::string_view text) {
  const io::XmlElement document = io::ParseXml(text);
  if (document.children.empty() || document.children.front().children.empty())
    throw types::FormatError("There is no task under the root");
  return ReadTask(document.children.front().children.front());
}

std::vector<BTreeRootTask> ReadRootTasks(const EnemyAiTree& entry) {
  std::vector<BTreeRootTask> rootTasks;
  for (const auto& tree : entry.trees) {
    try {
      rootTasks.push_back({tree->name(), ReadTopTask(tree->serializedBehaviorTree)});
    } catch (const types::FormatError& error) {
      throw TreeError(tree->name(), error);
    }
  }
  return rootTasks;
}

}  // namespace

const std::vector<BTreeRootTask>& AiBTreeSettingsBase::Get(EEnemyType type) const {
  for (const AiBTree& cached : enemyAiTreesCache_) {
    if (cached.EnemyType == type) return cached.RootTasks;
  }
  const EnemyAiTree& entry = Db::Get(EnemyAiTrees, &EnemyAiTree::enemyType, type,
                                     "[AiBTreeSettingsBase] No fsm settings for enemy type ");
  // The texts are read before anything is stored, so a failure leaves no half-filled entry and the
  // next call tries again. The cache is a list because callers keep references to RootTasks, which
  // growth of a vector would break.
  enemyAiTreesCache_.push_back({type, ReadRootTasks(entry)});
  return enemyAiTreesCache_.back().RootTasks;
}

std::vector<EEnemyType> AiBTreeSettingsBase::EnemyTypes() const {
  std::vector<EEnemyType> listed;
  for (const EnemyAiTree& entry : EnemyAiTrees) listed.push_back(entry.enemyType);
  return listed;
}

// The results are dropped and the cache stays empty; an exception is the only outcome that matters
// here.
void AiBTreeSettingsBase::OnLoaded() {
  for (const EnemyAiTree& entry : EnemyAiTrees) ReadRootTasks(entry);
}

}  // namespace Db::Ai::Impl
