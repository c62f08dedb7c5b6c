/*
 * Builds a graph from its file in two passes. The first makes the nodes, looking up their classes
 * among the registered ones, and notes each written connection as a wire. The second turns the
 * wires into links between ports, when every name is known. Classes must therefore be registered
 * before a graph that uses them is read. The reader serves one read, and its wires and places
 * point into the text and the nodes, so both must stay where they are until it is done.
 */
#include "graph/graph.h"

#include <fmt/format.h>

#include <algorithm>
#include <map>
#include <span>

#include "engine/content/asset_text.h"
#include "types/class_name.h"

namespace graph {
namespace {

using io::JsonNode;

// Made at the first call, so registration also works while other static objects are still being
// initialised.
std::map<std::string, NodeClass>& NodeClasses() {
  static std::map<std::string, NodeClass> classes;
  return classes;
}

// A list's items, or the one value that stands in its place.
std::span<const JsonNode> OneOrMany(const JsonNode& value) {
  if (const auto* list = value.As<JsonNode::List>()) return *list;
  return {&value, 1};
}

}  // namespace

void RegisterNodeClass(const NodeClass& entry) {
  // A name that is taken keeps its first entry; the check below then tells a harmless repeat from
  // a clash of two types.
  const auto [found, isNew] = NodeClasses().emplace(entry.type.Name(), entry);
  if (found->second.type != entry.type)
    throw types::DuplicateKeyError("Two classes of nodes are called " + entry.type.Name());
}

class GraphReader final : public GraphText {
 public:
  GraphReader(const engine::AssetText& text, std::vector<std::unique_ptr<Node>>& nodes)
      : text_(text), nodes_(nodes) {}

  void Read() {
    const JsonNode* const given = text_.node().Find("nodes");
    if (!given) return;
    for (const io::JsonMember* member : text_.Members(*given)) {
      // An empty slot gets no name, so a connection that names it fails.
      if (member->value.IsNull())
        nodes_.emplace_back();
      else
        named_[member->name] = &ReadNode(member->value);
    }
    Connect();
  }

  const engine::AssetText& asset() const override { return text_; }

  const Node& Named(const JsonNode& name) const override { return Find(text_.Read<std::string>(name), name); }

  [[noreturn]] void Fail(const Node& node, const std::string& reason) const override {
    text_.Fail(*places_.at(&node), reason);
  }

 private:
  // A connection as it is written.
  struct Wire {
    Port* port;
    const JsonNode* target;
    // The node that stands in the place of a name, or null.
    Node* nameless = nullptr;
  };

  Node& ReadNode(const JsonNode& object) {
    const JsonNode* const className = object.Find("class");
    if (!className) text_.Fail(object, "A node needs a class");
    const std::string name = text_.Read<std::string>(*className);
    const auto found = NodeClasses().find(name);
    if (found == NodeClasses().end()) text_.Fail(*className, "There is no node class '" + name + "'");

    const NodeClass& nodeClass = found->second;
    // Nodes live on the heap, so this reference holds while nested nodes make the list grow. The
    // slot is taken before the ports are read: a Switch that holds two nameless lamps gives
    // Switch, lamp, lamp.
    Node& node = *nodes_.emplace_back(nodeClass.create());
    places_[&node] = &object;
    text_.ReadFields(object, nodeClass.type, nodeClass.fields(), nodeClass.record(node), {"class", "ports"});
    if (const JsonNode* ports = object.Find("ports")) ReadWires(*ports, node);
    return node;
  }

  void ReadWires(const JsonNode& ports, Node& node) {
    for (const io::JsonMember* member : text_.Members(ports)) {
      Port& port = PortOf(node, member->name, member->value);
      for (const JsonNode& target : OneOrMany(member->value)) {
        Node* const nameless = target.Is<JsonNode::Members>() ? &ReadNode(target) : nullptr;
        wires_.push_back({&port, &target, nameless});
      }
    }
  }

  void Connect() {
    std::vector<Port*> farEnds;
    for (const Wire& wire : wires_) {
      Port& farEnd = *farEnds.emplace_back(&FarEndOf(wire));
      if (farEnd.direction() == wire.port->direction()) {
        text_.Fail(*wire.target, fmt::format("A connection joins an input and an output, not '{}' and '{}'",
                                             wire.port->name(), farEnd.name()));
      }
      // Both ends are searched, for the second writing may stand at the other node: when B's input
      // names A's output, that output may already list B's input.
      if (std::ranges::count(wire.port->connections_, &farEnd) ||
          std::ranges::count(farEnd.connections_, wire.port))
        text_.Fail(*wire.target, "This connection is written twice");
      wire.port->connections_.push_back(&farEnd);
    }
    // Far ends are linked only now, after all near ends, or a port could list a connection written
    // elsewhere before its own. Both lists share their indices.
    for (std::size_t i = 0; i < wires_.size(); ++i) farEnds[i]->connections_.push_back(wires_[i].port);
  }

  Port& FarEndOf(const Wire& wire) const {
    const JsonNode& target = *wire.target;
    const std::string usual = wire.port->direction() == Port::Direction::In ? "output" : "input";
    if (wire.nameless) return PortOf(*wire.nameless, usual, target);

    const std::string path = text_.Read<std::string>(target);
    // The last dot divides: "Palette.first" is the port "first" of Palette, unless a node is
    // itself called "Palette.first", which then gives its usual port.
    const std::size_t dot = path.rfind('.');
    if (dot == std::string::npos || named_.contains(path)) return PortOf(Find(path, target), usual, target);
    return PortOf(Find(path.substr(0, dot), target), path.substr(dot + 1), target);
  }

  Node& Find(const std::string& name, const JsonNode& place) const {
    const auto found = named_.find(name);
    if (found == named_.end()) text_.Fail(place, "There is no node '" + name + "'");
    return *found->second;
  }

  Port& PortOf(Node& node, const std::string& name, const JsonNode& place) const {
    const auto found = std::ranges::find(node.ports_, std::string_view(name), &Port::name);
    if (found == node.ports_.end())
      text_.Fail(place, fmt::format("There is no port '{}' in {}", name, types::ClassName(typeid(node))));
    return *found;
  }

  const engine::AssetText& text_;
  std::vector<std::unique_ptr<Node>>& nodes_;
  std::map<std::string, Node*> named_;
  std::map<const Node*, const JsonNode*> places_;
  std::vector<Wire> wires_;
};

void NodeGraph::Read(const engine::AssetText& text) {
  GraphReader reader(text, nodes_);
  reader.Read();
  ReadOwn(reader);
}

}  // namespace graph
