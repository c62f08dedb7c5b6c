#pragma once

#include <string>
#include <vector>

namespace engine {

class SceneObject;

// The game's own words for what a player sees, for whoever tells him in place of a picture.
class Narrator {
 public:
  virtual ~Narrator() = default;

  // What the game's screens call the thing; empty when they have no name for it.
  virtual std::string TitleOf(const SceneObject& thing) const = 0;
  // What only the looks of things say at the moment, in a sentence each.
  virtual std::vector<std::string> Remarks() const = 0;
};

}  // namespace engine
