#pragma once

#include <memory>
#include <optional>

#include "types/value.h"

namespace Core::Utils {

// On a record: its values turn into values of another type by themselves.
struct ImplicitConversion {
  types::Value (*convert)(const void* record);
  types::TypeToken to;

  template <class From, class To>
  static ImplicitConversion Of() {
    return {
        [](const void* record) { return types::Value(static_cast<To>(*static_cast<const From*>(record))); },
        types::TypeOf<To>()};
  }
};

namespace AdditionalTypeExtensions {

// Gives the slot the value, if one of its type can be given to it without loss: it is of the slot's type or
// of a class below it, a narrower number, or converts by itself. No value fits where there may be none.
// Otherwise the slot stays as it is.
bool TryAssign(const types::ValueType& to, void* slot, const types::Value& from);

// A value of that type, made in the same way; nothing where it does not fit.
std::optional<types::Value> TryCast(const types::ValueType& to, const types::Value& from);

// Whether that would succeed.
bool IsCastableFrom(const types::ValueType& to, const types::Value& from);

}  // namespace AdditionalTypeExtensions
}  // namespace Core::Utils
