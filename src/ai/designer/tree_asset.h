#pragma once

#include <memory>
#include <string>

#include "ai/designer/serializer.h"
#include "engine/content/assets.h"
#include "types/field_limits.h"

namespace BehaviourTreeDesigner {

// One behaviour tree, as XML.
class DesignerBehaviourTreeScriptable : public engine::DataAsset {
 public:
  // For authors.
  std::string description;
  std::string serializedBehaviorTree;
  // Content may keep the text in a file of its own, where it can have lines.
  std::shared_ptr<engine::TextAsset> file;

  void Serialize(const BehaviorTreeData& data) {
    serializedBehaviorTree = BehaviourTreeSerializer::Serialize(data);
  }
  BehaviorTreeData Deserialize() const {
    BehaviorTreeData data = BehaviourTreeSerializer::Deserialize(serializedBehaviorTree);
    data.Name = name();
    return data;
  }
  static void SerializeSubTree(const Tasks::ATaskScriptable& node, io::XmlElement& parent) {
    BehaviourTreeSerializer::SerializeSubTree(node, parent);
  }
  static Tasks::ATaskScriptable& DeserializeSubTree(const io::XmlElement& element, BehaviorTreeData& data) {
    return BehaviourTreeSerializer::DeserializeSubTree(element, data);
  }

  void OnLoaded() override {
    if (file) serializedBehaviorTree = file->text;
  }

  RECORD(DesignerBehaviourTreeScriptable, (description), (serializedBehaviorTree),
         (file, types::MayBeEmpty{}))
};

}  // namespace BehaviourTreeDesigner
