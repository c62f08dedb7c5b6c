/*
 * Reads a task's parameters from text and turns simple tasks into nodes. Integer and Number fetch
 * their text through Text, so a missing parameter and a malformed one both give an error that
 * names the task and the key.
 */
#include "ai/trees/task_builder.h"

#include <fmt/format.h>

#include "types/errors.h"
#include "types/text.h"

namespace Game::Models::Ai {
namespace {

template <class T>
T Parsed(T (*parse)(std::string_view), const std::string& text, std::string_view task, std::string_view key) {
  try {
    return parse(text);
  } catch (const types::FormatError& error) {
    // Thrown as the same type again, so that a handler for format errors still catches it.
    throw types::FormatError(fmt::format("The parameter {} of \"{}\" is wrong: {}", key, task, error.what()));
  }
}

}  // namespace

const std::string& ATaskBuilder::Text(const TaskValues& taskValues, std::string_view key) const {
  const auto found = taskValues.find(key);
  if (found == taskValues.end())
    throw types::KeyNotFoundError(fmt::format("The parameter {} of \"{}\" is missing", key, name_));
  // This refers into the map, so it is valid only as long as the caller's values are.
  return found->second;
}

int ATaskBuilder::Integer(const TaskValues& taskValues, std::string_view key) const {
  return Parsed(types::ParseInt, Text(taskValues, key), name_, key);
}

float ATaskBuilder::Number(const TaskValues& taskValues, std::string_view key) const {
  return Parsed(types::ParseFloat, Text(taskValues, key), name_, key);
}

void AConditionBuilder::Fill(behaviour::TreeBuilder& tree, GameEntity& entity, const TaskValues&) {
  // The node keeps the builder and the entity by address, so both must outlive the tree.
  tree.Condition(Name(), [this, &entity] { return Holds(entity); });
}

void AActionBuilder::Fill(behaviour::TreeBuilder& tree, GameEntity& entity, const TaskValues&) {
  tree.Do(Name(),
          [this, &entity] { return Act(entity) ? behaviour::Status::Success : behaviour::Status::Failure; });
}

}  // namespace Game::Models::Ai
