#pragma once

#include <memory>
#include <vector>

#include "engine/objects/object.h"

namespace engine {
class SceneObject;
}

namespace Game::Models::Mission {
class MissionGraph;
}

namespace Game::Models::Note::Triggers {
class ANoteCreationTrigger;
}

namespace Game::Models::Note {

// Where a location holds a note, and the mission that starts when the player picks the note up.
class INoteModel {
 public:
  virtual ~INoteModel() = default;
  virtual const std::shared_ptr<Mission::MissionGraph>& MissionGraph() const = 0;
  virtual engine::SceneObject& Transform() const = 0;
  // All of them must be satisfied before the note comes into the world.
  virtual const std::vector<engine::Handle<Triggers::ANoteCreationTrigger>>& CreationTriggers() = 0;
};

}  // namespace Game::Models::Note
