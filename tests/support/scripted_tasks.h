#pragma once

#include <map>
#include <string>
#include <utility>

#include "behaviour/tree_builder.h"

// Leaves that give what the test says, and a record of their lives: "(a" started, "a" updated, "a)" exited.
class ScriptedTasks {
 public:
  // Until it is told otherwise.
  std::map<char, behaviour::Status> gives;

  // One for each letter.
  behaviour::TreeBuilder& Add(behaviour::TreeBuilder& tree, std::string_view letters) {
    for (const char letter : letters) {
      const std::string name(1, letter);
      const auto update = [this, name] {
        Note(name);
        return gives.at(name.front());
      };
      tree.Do(
          name, update, [this, name] { Note("(" + name); }, [this, name] { Note(name + ")"); });
    }
    return tree;
  }

  // What happened in one tick, and how it came out.
  std::string Tick(behaviour::Tree& tree) {
    constexpr const char* Outcomes[] = {"Success", "Failure", "Continue"};
    Note(Outcomes[static_cast<int>(tree.Tick())]);
    return std::exchange(record_, {});
  }

 private:
  void Note(const std::string& event) { record_ += (record_.empty() ? "" : " ") + event; }

  std::string record_;
};
