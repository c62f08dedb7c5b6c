#pragma once

#include <string_view>
#include <vector>

#include "graph/node.h"
#include "types/class_name.h"
#include "types/errors.h"

// The ways from a node to its neighbours.
namespace Game::Utils {
inline namespace NodeExtensions {

// The nodes at the other ends of a port, in their order; an InvalidCastError when one of them is no T.
template <class T>
std::vector<const T*> NodesAt(const graph::Port& port) {
  std::vector<const T*> nodes;
  for (const graph::Port* other : port.connections()) {
    const graph::Node& node = other->node();
    if (nodes.emplace_back(dynamic_cast<const T*>(&node))) continue;
    throw types::InvalidCastError(types::ClassName(typeid(node)) + " at '" + std::string(port.name()) +
                                  "' is no " + types::TypeName<T>());
  }
  return nodes;
}

// The node at a port's first connection; null when there is none, or when it is no T.
template <class T>
const T* FirstNodeAt(const graph::Port& port) {
  return port.IsConnected() ? dynamic_cast<const T*>(&port.Connection()->node()) : nullptr;
}

template <class T>
std::vector<const T*> GetInputValuesAsList(const graph::Node& node, std::string_view port) {
  return NodesAt<T>(node.GetInputPort(port));
}
template <class T>
std::vector<const T*> GetOutputValuesAsList(const graph::Node& node, std::string_view port) {
  return NodesAt<T>(node.GetOutputPort(port));
}
template <class T>
const T* GetInputValueCastTo(const graph::Node& node, std::string_view port) {
  return FirstNodeAt<T>(node.GetInputPort(port));
}
template <class T>
const T* GetOutputValueCastTo(const graph::Node& node, std::string_view port) {
  return FirstNodeAt<T>(node.GetOutputPort(port));
}

}  // namespace NodeExtensions
}  // namespace Game::Utils
