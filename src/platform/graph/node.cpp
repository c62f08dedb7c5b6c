/*
 * Gives nodes their ports and finds them again by name and direction. Values are pulled: an
 * input's first connection leads to the output of another node, whose GetValue is then asked for
 * it.
 */
#include "graph/node.h"

#include <fmt/format.h>

#include "types/class_name.h"
#include "types/errors.h"
#include "types/log.h"

namespace graph {

types::Value Node::GetValue(const Port& output) const {
  types::Log::Warning(
      fmt::format("{} computes no value for its port '{}'", types::ClassName(typeid(*this)), output.name()));
  return {};
}

void Node::DeclareInputs(std::initializer_list<const char*> names) {
  // The port keeps a view of the name and no copy, so the text must outlive the node.
  for (const char* name : names) ports_.emplace_back(*this, name, Port::Direction::In);
}

void Node::DeclareOutputs(std::initializer_list<const char*> names) {
  for (const char* name : names) ports_.emplace_back(*this, name, Port::Direction::Out);
}

const Port& Node::GetPort(std::string_view name, Port::Direction direction) const {
  for (const Port& port : ports_) {
    if (port.name() == name && port.direction() == direction) return port;
  }
  throw types::KeyNotFoundError(fmt::format("There is no {} '{}' in {}",
                                            direction == Port::Direction::In ? "input" : "output", name,
                                            types::ClassName(typeid(*this))));
}

}  // namespace graph
