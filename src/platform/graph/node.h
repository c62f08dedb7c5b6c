#pragma once

#include <string_view>

#include "types/value.h"

namespace graph {

// One node of a graph.
class Node {
 public:
  virtual ~Node() = default;

  // What it computes for one of its output ports. A node that computes nothing warns and gives no value.
  virtual types::Value GetValue(std::string_view port) const;
};

}  // namespace graph
