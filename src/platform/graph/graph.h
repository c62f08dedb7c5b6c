#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/content/assets.h"
#include "graph/node.h"

namespace io {
struct JsonNode;
}

namespace graph {

// What files know of a class of nodes.
struct NodeClass {
  types::TypeToken type;
  std::unique_ptr<Node> (*create)();
  // Null when the class has no fields.
  const types::RecordType* (*fields)();
  // Where those fields are, for the functions of the description.
  void* (*record)(Node& node);
};

// Lets files name the class by its short name. Again for the same class is harmless.
void RegisterNodeClass(const NodeClass& entry);

template <std::derived_from<Node>... T>
void RegisterNodes() {
  (RegisterNodeClass({.type = types::TypeOf<T>(),
                      .create = []() -> std::unique_ptr<Node> { return std::make_unique<T>(); },
                      .fields = []() -> const types::RecordType* {
                        if constexpr (types::DescribedRecord<T>)
                          return &types::RecordTypeOf<T>();
                        else
                          return nullptr;
                      },
                      .record = [](Node& node) -> void* { return static_cast<T*>(&node); }}),
   ...);
}

class GraphText;

// An asset of connected nodes. Its file has them by name, each with its class, fields and connections:
//
//   "nodes": {
//     "Lamp": {"class": "LampNode", "watts": 40, "ports": {"input": "Switch", "colour": "Palette.first"}},
//     "Switch": {"class": "SwitchNode", "ports": {"output": [{"class": "LampNode"}, {"class": "BellNode"}]}}
//   }
//
// A connection is written at either of its ends, once. It names the other node and, unless that is "input" or
// "output", its port; or it holds a node that needs no name. A port's connections are those written at it,
// then those written elsewhere. A node that is null leaves an empty slot.
class NodeGraph : public engine::SelfReadingAsset {
 public:
  NodeGraph() = default;
  NodeGraph(const NodeGraph&) = delete;
  NodeGraph& operator=(const NodeGraph&) = delete;

  // In the order of the file; null for an empty slot.
  const std::vector<std::unique_ptr<Node>>& nodes() const { return nodes_; }

  void Read(const engine::AssetText& text) final;

 protected:
  // When the nodes are connected: reads all that the file has beside "nodes", and checks what the classes of
  // the nodes cannot tell.
  virtual void ReadOwn(const GraphText& text) = 0;

 private:
  std::vector<std::unique_ptr<Node>> nodes_;
};

// The file of a graph whose nodes have been read.
class GraphText {
 public:
  virtual const engine::AssetText& asset() const = 0;
  // The node that a text of the file names; a mistake at that place when there is none.
  virtual const Node& Named(const io::JsonNode& name) const = 0;
  // A mistake at the place of the node.
  [[noreturn]] virtual void Fail(const Node& node, const std::string& reason) const = 0;

 protected:
  ~GraphText() = default;
};

}  // namespace graph
