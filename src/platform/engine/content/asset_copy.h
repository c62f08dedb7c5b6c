#pragma once

#include <concepts>
#include <memory>
#include <typeinfo>

#include "engine/content/assets.h"
#include "types/errors.h"

namespace engine {

// A data asset to change without touching the one that everybody shares, as if its file had been loaded
// again: name and described fields are copied, with all their lists and records, and what the asset has
// cached is not. The assets that it refers to stay shared. T must be the asset's very class, or an
// InvalidCastError is raised.
template <std::derived_from<DataAsset> T>
std::shared_ptr<T> DeepCopy(const T& original) {
  if (typeid(original) != typeid(T)) {
    throw types::InvalidCastError("\"" + original.name() + "\" is more than a " + types::TypeName<T>());
  }
  using Record = typename T::DescribedAs;
  auto copy = std::make_shared<T>();
  copy->Asset::name(original.Asset::name());
  for (const types::Field& field : types::RecordTypeOf<Record>().fields()) {
    field.Type().Assign(field.In(static_cast<Record*>(copy.get())),
                        field.In(static_cast<const Record*>(&original)));
  }
  copy->OnLoaded();
  return copy;
}

}  // namespace engine
