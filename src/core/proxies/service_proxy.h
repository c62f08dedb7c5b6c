#pragma once

#include <algorithm>
#include <concepts>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <vector>

#include "core/proxies/notifier.h"
#include "types/errors.h"

namespace Proxifier {

inline namespace ProxifierUtils {

template <class T>
void AddMethodsOf(std::vector<const types::Operation*>& methods) {
  if constexpr (requires { requires std::same_as<typename T::DescribedClass, T>; }) {
    for (const types::Operation& method : T::DescribeOperations()) {
      if (!std::ranges::count(methods, &method)) methods.push_back(&method);
    }
  }
}

// The operations that the interface describes, then those of all interfaces that it extends.
template <class T>
std::vector<const types::Operation*> GetMethodsIncludingDerivedTypes() {
  std::vector<const types::Operation*> methods;
  AddMethodsOf<T>(methods);
  const auto addAll = [&]<class... Extended>(types::TypeList<Extended...>) {
    (AddMethodsOf<Extended>(methods), ...);
  };
  addAll(types::detail::OfferedBy<T>());
  return methods;
}

}  // namespace ProxifierUtils

// Stands before a service: passes its calls on and tells the notifier of each. Subclasses implement the
// operations that are to be announced with Call, and pass on the others themselves.
template <class TInterface>
class AServiceProxy : public Implements<TInterface> {
 public:
  AServiceProxy(TInterface& service, INotifier& notifier)
      : service_(service), notifier_(notifier), methods_(GetMethodsIncludingDerivedTypes<TInterface>()) {}

 protected:
  // Calls the operation that the interface describes under that name.
  template <class Result, class... Parameters>
  Result Call(std::string_view name, Result (TInterface::*operation)(Parameters...),
              std::type_identity_t<Parameters>... arguments) {
    const types::Operation* method = &Method(name);
    const std::vector<types::Value> args{types::Value(arguments)...};
    notifier_.Before(std::make_shared<MethodMessage>(method, args));
    if constexpr (std::is_void_v<Result>) {
      (service_.*operation)(std::forward<Parameters>(arguments)...);
      notifier_.After(std::make_shared<ReturnMessage>(method, args, types::Value()));
    } else {
      Result result = (service_.*operation)(std::forward<Parameters>(arguments)...);
      notifier_.After(std::make_shared<ReturnMessage>(method, args, types::Value(result)));
      return result;
    }
  }

  TInterface& service_;

 private:
  const types::Operation& Method(std::string_view name) const {
    const auto found = std::ranges::find(methods_, name, &types::Operation::name);
    if (found == methods_.end()) {
      throw types::KeyNotFoundError("[AServiceProxy] " + types::TypeName<TInterface>() +
                                    " describes no operation " + std::string(name));
    }
    return **found;
  }

  INotifier& notifier_;
  std::vector<const types::Operation*> methods_;
};

}  // namespace Proxifier
