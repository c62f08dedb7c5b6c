#pragma once

#include <initializer_list>
#include <string_view>
#include <vector>

#include "types/value.h"

namespace graph {

class Node;

// Where a node is connected to others. Inputs are connected to outputs, any number of them.
class Port {
 public:
  enum class Direction { In, Out };

  Port(const Node& node, std::string_view name, Direction direction)
      : node_(&node), name_(name), direction_(direction) {}

  const Node& node() const { return *node_; }
  std::string_view name() const { return name_; }
  Direction direction() const { return direction_; }

  bool IsConnected() const { return !connections_.empty(); }
  // The first of the connections, or null.
  const Port* Connection() const { return IsConnected() ? connections_.front() : nullptr; }
  // The ports at the other ends, in their order.
  const std::vector<const Port*>& connections() const { return connections_; }

 private:
  friend class GraphReader;

  const Node* node_;
  std::string_view name_;
  Direction direction_;
  std::vector<const Port*> connections_;
};

// A part of a graph, shared by all who use that graph. A subclass declares its ports in its constructor,
// describes its fields with RECORD, and is registered with RegisterNodes.
class Node {
 public:
  Node(const Node&) = delete;
  Node& operator=(const Node&) = delete;
  virtual ~Node() = default;

  // A KeyNotFoundError for a port that the class does not declare.
  const Port& GetInputPort(std::string_view name) const { return GetPort(name, Port::Direction::In); }
  const Port& GetOutputPort(std::string_view name) const { return GetPort(name, Port::Direction::Out); }

  // What the node computes for one of its outputs. Unless a class says otherwise: nothing, and a warning.
  virtual types::Value GetValue(const Port& output) const;

  // The fallback while the input is not connected. Otherwise what the node at its first connection computes,
  // or the type's default when that is no T.
  template <class T>
  T GetInputValue(std::string_view name, const T& fallback) const {
    const Port* const source = GetInputPort(name).Connection();
    if (!source) return fallback;
    const types::Value value = source->node().GetValue(*source);
    return value.Is<T>() ? value.Get<T>() : T{};
  }

 protected:
  Node() = default;

  // The names are literals. A port that stands for a field is called like it.
  void DeclareInputs(std::initializer_list<const char*> names);
  void DeclareOutputs(std::initializer_list<const char*> names);

 private:
  friend class GraphReader;

  const Port& GetPort(std::string_view name, Port::Direction direction) const;

  std::vector<Port> ports_;
};

}  // namespace graph
