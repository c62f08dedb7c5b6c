#pragma once

#include <memory>
#include <utility>
#include <vector>

#include "types/type_token.h"

namespace types {

// Small values that sit on a record, a field or an operation and tell other layers how to treat it. An
// attribute is any copyable class; several of one kind may sit on one target. Looked up by exact class, in
// declaration order.
class AttributeList {
 public:
  template <class A>
  void Add(A attribute) {
    entries_.emplace_back(TypeOf<A>(), std::make_shared<const A>(std::move(attribute)));
  }

  // The first of its kind, or null.
  template <class A>
  const A* Find() const {
    for (const auto& [kind, attribute] : entries_) {
      if (kind == TypeOf<A>()) return static_cast<const A*>(attribute.get());
    }
    return nullptr;
  }

  template <class A>
  std::vector<const A*> All() const {
    std::vector<const A*> found;
    for (const auto& [kind, attribute] : entries_) {
      if (kind == TypeOf<A>()) found.push_back(static_cast<const A*>(attribute.get()));
    }
    return found;
  }

 private:
  std::vector<std::pair<TypeToken, std::shared_ptr<const void>>> entries_;
};

}  // namespace types
