/*
 * Writes a designer's tree as XML text and reads it back, depth first both ways. A node becomes an
 * element named after its task, with its position, GUID and parameters as attributes and its
 * children nested inside. Nodes without a parent go under "unparented", so detached work is kept.
 * The task table joins class and name: it is searched by class when writing and by name when
 * reading.
 */
#include "ai/designer/serializer.h"

#include "ai/designer/task_types.h"
#include "ai/trees/task_names.h"
#include "io/xml.h"
#include "types/errors.h"
#include "types/log.h"
#include "types/text.h"

namespace BehaviourTreeDesigner::BehaviourTreeSerializer {
namespace {

using Tasks::ATaskScriptable;

const io::XmlElement& ElementOf(const io::XmlElement& document, std::string_view name) {
  const io::XmlElement* element = document.FindFirst(name);
  if (!element) throw types::FormatError("The tree has no element " + std::string(name));
  return *element;
}

float CoordinateOf(const io::XmlElement& element, const std::string& axis) {
  const std::string* text = element.FindAttribute(axis);
  if (!text) throw types::FormatError("The element " + element.name + " has no " + axis);
  return types::ParseFloat(*text);
}

// An unknown task still yields a node, so the read goes on. A NullScriptable takes no children:
// those below it are made and added to the data, but stay without a parent.
std::unique_ptr<ATaskScriptable> CreateNode(const std::string& elementName) {
  const std::string taskName = Game::Models::Ai::TaskNameOf(elementName);
  if (const TaskType* type = BehaviourTreeEditorUtils::GetTaskTypeByName(taskName)) return type->Create();
  types::Log::Error("[BehaviourTreeSerializer] " + elementName + " deserialization not implemented");
  return std::make_unique<Tasks::NullScriptable>();
}

}  // namespace

std::string Serialize(const BehaviorTreeData& data) {
  if (!data.rootNode) throw types::NullReferenceError("The tree has no root");
  io::XmlElement document{"behaviortree"};
  SerializeSubTree(*data.rootNode, document);
  // Taken only after the root is written: another element added to document.children could move
  // this one and leave the reference dangling.
  io::XmlElement& unparented = document.children.emplace_back(io::XmlElement{"unparented"});
  for (const auto& node : data.nodes) {
    // The root was written above, and a node with a parent is written below that parent.
    if (!node->Parent() && !dynamic_cast<const Tasks::RootScriptable*>(node.get()))
      SerializeSubTree(*node, unparented);
  }
  return io::WriteXml(document);
}

void SerializeSubTree(const ATaskScriptable& node, io::XmlElement& parent) {
  const std::string taskName(BehaviourTreeEditorUtils::GetTaskName(typeid(node)));
  io::XmlElement element{Game::Models::Ai::ElementNameOf(taskName)};
  element.SetAttribute("x", node.editorPosition.x);
  element.SetAttribute("y", node.editorPosition.y);
  element.SetAttribute("guid", node.GUID);
  node.Serialize(element);
  for (const ATaskScriptable* child : node.Children()) SerializeSubTree(*child, element);
  parent.children.push_back(std::move(element));
}

BehaviorTreeData Deserialize(std::string_view text) {
  const io::XmlElement document = io::ParseXml(text);
  BehaviorTreeData data;
  // A cast to a reference: if "root" made any other class, this would throw std::bad_cast.
  data.SetRoot(dynamic_cast<Tasks::RootScriptable&>(DeserializeSubTree(ElementOf(document, "root"), data)));
  const io::XmlElement& unparented = ElementOf(document, "unparented");
  for (const io::XmlElement& detached : unparented.children) DeserializeSubTree(detached, data);
  return data;
}

ATaskScriptable& DeserializeSubTree(const io::XmlElement& element, BehaviorTreeData& data) {
  std::unique_ptr<ATaskScriptable> made = CreateNode(element.name);
  made->editorPosition = {CoordinateOf(element, "x"), CoordinateOf(element, "y")};
  if (const std::string* guid = element.FindAttribute("guid")) made->GUID = *guid;
  made->Deserialize(element);
  // The data owns the node before its children are read. The node lives on the heap, so the
  // reference holds while the vector grows.
  ATaskScriptable& node = *data.nodes.emplace_back(std::move(made));
  for (const io::XmlElement& child : element.children) {
    if (child.name != "param") node.ConnectChild(DeserializeSubTree(child, data));
  }
  return node;
}

}  // namespace BehaviourTreeDesigner::BehaviourTreeSerializer
