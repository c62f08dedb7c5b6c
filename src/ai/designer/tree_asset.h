#pragma once

#include <memory>
#include <string>

#include "engine/content/assets.h"

namespace BehaviourTreeDesigner {

// One behaviour tree, as XML.
class DesignerBehaviourTreeScriptable : public engine::DataAsset {
 public:
  // For authors.
  std::string description;
  std::string serializedBehaviorTree;
  // Content may keep the text in a file of its own, where it can have lines.
  std::shared_ptr<engine::TextAsset> file;

  void OnLoaded() override {
    if (file) serializedBehaviorTree = file->text;
  }

  RECORD(DesignerBehaviourTreeScriptable, (description), (serializedBehaviorTree), (file))
};

}  // namespace BehaviourTreeDesigner
