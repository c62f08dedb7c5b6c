#pragma once

#include <algorithm>
#include <memory>
#include <string>

#include "core/binding/resource_substitute.h"
#include "core/proxies/notifier.h"
#include "inject/factory.h"

namespace Proxifier {

// The proxy class of each interface that can be bound to one; composition/service_proxies.h names them.
template <class TInterface>
struct ProxyOf {
  using Type = void;
};

// Bind a service so that whoever asks for the interface gets its proxy. Whoever asks for the class, or for
// another interface of it, gets the service itself: there is one, behind both. The binder is the service's.
inline namespace ProxifierBindingExtensions {

template <class TInterface>
class ProxyFactory final : public Implements<inject::IFactory<std::unique_ptr<TInterface>>> {
 public:
  INJECT(ProxyFactory(TInterface& service, INotifier& notifier)) : interface_(service), notifier_(notifier) {}

  std::unique_ptr<TInterface> Create() override {
    using Proxy = typename ProxyOf<TInterface>::Type;
    if constexpr (std::is_void_v<Proxy>) {
      const std::string& name = types::TypeName<TInterface>();
      throw types::NullReferenceError("[ProxifierBindingExtensions] Can't find proxy type for class: " +
                                      name.substr(std::min(name.find_first_not_of('I'), name.size())));
    } else {
      return std::make_unique<Proxy>(interface_, notifier_);
    }
  }

 private:
  TInterface& interface_;
  INotifier& notifier_;
};

// The service itself, for all but the interface.
template <class TInterface>
inject::Binder BindProxiedService(inject::Container& container, const inject::Class& service) {
  inject::Binder binding = container.BindSelfAndInterfaces(service).Cached().template Without<TInterface>();
  container.Bind<TInterface>()
      .FromMethod([type = service.type](inject::Container& container) {
        return &container.Resolve<TInterface>(type);
      })
      .template WhenInjectedInto<ProxyFactory<TInterface>>();
  return binding;
}

template <class TInterface>
inject::Binder BindProxy(inject::Container& container) {
  return container.Bind<TInterface>().template FromFactory<ProxyFactory<TInterface>>();
}

template <class TInterface, class TClass>
inject::Binder BindToProxyAsSingle(inject::Container& container) {
  BindProxy<TInterface>(container).Single();
  return BindProxiedService<TInterface>(container, inject::ClassOf<TClass>());
}

// Everyone gets a proxy of their own.
template <class TInterface, class TClass>
inject::Binder BindToProxyAsTransient(inject::Container& container) {
  BindProxy<TInterface>(container).Transient();
  return BindProxiedService<TInterface>(container, inject::ClassOf<TClass>());
}

// The substitute class of the interface, if there is one, takes the place of the service.
template <class TInterface, class TClass>
inject::Binder BindToProxyFromSubstituteAsSingle(inject::Container& container) {
  const inject::Class* substitute =
      DiUtil::Test::Extensions::ResourceSubstitute::GetSubstituteType<TInterface>();
  BindProxy<TInterface>(container).Single();
  return BindProxiedService<TInterface>(container, substitute ? *substitute : inject::ClassOf<TClass>());
}

}  // namespace ProxifierBindingExtensions
}  // namespace Proxifier
