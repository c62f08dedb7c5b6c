#include "graph/node.h"

#include "types/class_name.h"
#include "types/log.h"

namespace graph {

types::Value Node::GetValue(std::string_view port) const {
  types::Log::Warning(types::ClassName(typeid(*this)) + " computes no value for its port " +
                      std::string(port));
  return {};
}

}  // namespace graph
