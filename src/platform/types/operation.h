#pragma once

#include <cstddef>
#include <optional>
#include <span>
#include <string_view>
#include <utility>
#include <vector>

#include "types/for_each.h"
#include "types/value.h"

// OPERATIONS(ICraftService, (Craft, Analytic{}), (TakeItem)) stands in a class and describes operations of
// it, each with its attributes. An operation's name must be unique in its class.
#define OPERATIONS(Class, ...)                                                                       \
 public:                                                                                             \
  using DescribedClass = Class;                                                                      \
  static const std::vector<::types::Operation>& DescribeOperations() {                               \
    static const std::vector<::types::Operation> operations{FOR_EACH(OPERATION_ENTRY, __VA_ARGS__)}; \
    return operations;                                                                               \
  }

#define OPERATION_ENTRY(operation) OPERATION_ENTRY_ operation
#define OPERATION_ENTRY_(name, ...) \
  ::types::Operation::Of<&DescribedClass::name>(#name __VA_OPT__(, ) __VA_ARGS__),

namespace types {

// An operation of a class: what calls of it look like from outside, and a way to call it with boxed values.
struct Operation {
  const char* name;
  // Null for an operation without result.
  const ValueType* result;
  std::vector<const ValueType*> parameters;
  AttributeList attributes;
  // The target is an object of the class that describes the operation. An argument of another type than its
  // parameter is an InvalidCastError. The result is empty where there is none.
  Value (*call)(void* target, std::span<const Value> arguments);

  template <auto Member, class... A>
  static Operation Of(const char* name, A&&... attributes) {
    return OfMember<Member>(name, Member, MakeAttributes(std::forward<A>(attributes)...));
  }

 private:
  template <auto Member, class Result, class Class, class... Parameter>
  static Operation OfMember(const char* name, Result (Class::*)(Parameter...), AttributeList attributes) {
    return {name,
            ResultType<Result>(),
            {&ValueTypeOf<Parameter>()...},
            std::move(attributes),
            &Call<Member, Class, Result, Parameter...>};
  }
  template <auto Member, class Result, class Class, class... Parameter>
  static Operation OfMember(const char* name, Result (Class::*)(Parameter...) const,
                            AttributeList attributes) {
    return {name,
            ResultType<Result>(),
            {&ValueTypeOf<Parameter>()...},
            std::move(attributes),
            &Call<Member, Class, Result, Parameter...>};
  }

  template <class T>
  struct Unbox {
    static const T& From(const Value& argument) { return argument.Get<T>(); }
  };
  template <class T>
  struct Unbox<std::optional<T>> {
    static std::optional<T> From(const Value& argument) {
      return argument.IsEmpty() ? std::nullopt : std::optional<T>(argument.Get<T>());
    }
  };

  template <class Result>
  static const ValueType* ResultType() {
    if constexpr (std::is_void_v<Result>)
      return nullptr;
    else
      return &ValueTypeOf<Result>();
  }

  template <auto Member, class Class, class Result, class... Parameter>
  static Value Call(void* target, std::span<const Value> arguments) {
    if (arguments.size() != sizeof...(Parameter))
      throw ArgumentError("The operation takes another number of arguments");
    return [&]<std::size_t... Index>(std::index_sequence<Index...>)->Value {
      const auto call = [&] {
        return (static_cast<Class*>(target)->*Member)(
            Unbox<std::remove_cvref_t<Parameter>>::From(arguments[Index])...);
      };
      if constexpr (std::is_void_v<Result>) {
        call();
        return {};
      } else {
        return call();
      }
    }
    (std::index_sequence_for<Parameter...>());
  }
};

// The operation of that name, or null.
const Operation* FindOperation(const std::vector<Operation>& operations, std::string_view name);

}  // namespace types
