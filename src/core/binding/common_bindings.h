#pragma once

#include <memory>

#include "core/models/match_mode.h"
#include "inject/container.h"
#include "inject/factory.h"

// Bindings that several installers make.
namespace DiUtil::Extensions {

// The game itself does not use this.
inline namespace DiBindFactoryExtensions {

// BindFactoryInterface<DropFactory, std::unique_ptr<Drop>, Uid>(container) serves IFactory<…> by that class.
template <class Factory, class Product, class... Parameters>
inject::Binder BindFactoryInterface(inject::Container& container) {
  return container.Bind<inject::IFactory<Product, Parameters...>>().template To<Factory>().Single();
}

}  // namespace DiBindFactoryExtensions

// The game itself does not use this.
inline namespace DiBindDefaultValueWithFactoryExtension {

template <class Contract>
using ValueFactory = inject::IFactory<std::shared_ptr<Contract>>;

// What the factory makes, or the default when it makes nothing.
template <class Contract>
std::shared_ptr<Contract> GetTContract(ValueFactory<Contract>& factory,
                                       std::shared_ptr<Contract> defaultValue) {
  std::shared_ptr<Contract> product = factory.Create();
  return product ? product : defaultValue;
}

// Lets the factory, which must outlive the container, replace what is bound to the contract now.
template <class Contract>
inject::Binder RebindValue(inject::Container& container, ValueFactory<Contract>& factory) {
  const std::shared_ptr<Contract> current = container.ResolveShared<Contract>();
  return container.Rebind<Contract>()
      .FromMethod([&factory, current] { return GetTContract<Contract>(factory, current); })
      .Single();
}

}  // namespace DiBindDefaultValueWithFactoryExtension

inline namespace MatchModeBindExtensions {

// The class that serves in a mode, by its interfaces.
template <class Regular, class Sandbox>
inject::Binder BindInterfacesTo(inject::Container& container, Core::Models::MatchMode::EMatchMode mode) {
  if (mode == Core::Models::MatchMode::EMatchMode::Sandbox) return container.BindInterfaces<Sandbox>();
  return container.BindInterfaces<Regular>();
}

}  // namespace MatchModeBindExtensions
}  // namespace DiUtil::Extensions
