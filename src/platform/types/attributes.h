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
    Add(TypeOf<A>(), new A(std::move(attribute)), [](const void* own) { delete static_cast<const A*>(own); });
  }

  // The first of its kind, or null.
  template <class A>
  const A* Find() const {
    return static_cast<const A*>(Find(TypeOf<A>()));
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
  void Add(TypeToken kind, const void* attribute, void (*destroy)(const void*));
  const void* Find(TypeToken wanted) const;

  std::vector<std::pair<TypeToken, std::shared_ptr<const void>>> entries_;
};

}  // namespace types
