#pragma once

#include <memory>
#include <unordered_map>
#include <utility>

#include "inject/container.h"

namespace DiUtil::Test::Extensions {

// What scripted scenarios put in the place of the game's own services and tables: a class or an object for
// each contract. Installers ask here before they bind the normal implementation; a binding keeps what it
// found. Empty in normal play. It lasts as long as the process.
class ResourceSubstitute {
 public:
  // An error when the contract has a substitute of the same kind already. Smart pointers and handles are
  // kept; whoever gives a plain reference keeps the object until all containers that use it are gone.
  template <class Contract, class Object>
  static void AddSubstitute(Object&& instance) {
    Add(types::TypeOf<Contract>(), inject::detail::InstanceOf<Contract>(std::forward<Object>(instance)));
  }
  template <class Contract, class Substitute>
  static void AddSubstitute() {
    Add(types::TypeOf<Contract>(), ClassFor<Contract, Substitute>());
  }
  template <class Contract, class Object>
  static void ReplaceSubstitute(Object&& instance) {
    substituteData_[types::TypeOf<Contract>()] =
        inject::detail::InstanceOf<Contract>(std::forward<Object>(instance));
  }
  template <class Contract, class Substitute>
  static void ReplaceSubstitute() {
    substituteType_[types::TypeOf<Contract>()] = &ClassFor<Contract, Substitute>();
  }
  // Whether there was any.
  template <class Contract>
  static bool RemoveSubstitute() {
    const std::size_t removed =
        substituteType_.erase(types::TypeOf<Contract>()) + substituteData_.erase(types::TypeOf<Contract>());
    return removed != 0;
  }
  static void Clear();

  // Null when there is none.
  template <class Contract>
  static std::shared_ptr<Contract> GetSubstituteData() {
    const inject::Instance found = FindData(types::TypeOf<Contract>());
    return {found.owner, static_cast<Contract*>(found.object)};
  }
  template <class Contract>
  static const inject::Class* GetSubstituteType() {
    return FindType(types::TypeOf<Contract>());
  }

  // --- binding: the caller adds lifetime, arguments and conditions

  // The substitute object; otherwise the default class by its interfaces.
  template <class Contract, class Default>
  static inject::Binder BindFromSubstitute(inject::Container& container) {
    return BindSubstituteOrClass(container, inject::ClassOf<Contract>(), inject::ClassOf<Default>());
  }
  // The substitute object, otherwise the one given.
  template <class Contract, class Object>
  static inject::Binder BindFromSubstitute(inject::Container& container, Object&& instance) {
    return FromSubstitute(container.Bind<Contract>(), std::forward<Object>(instance));
  }
  template <class Contract, class Object>
  static inject::Binder FromSubstitute(inject::SourceBinder<Contract> binding, Object&& instance) {
    return FromSubstitute(binding, types::TypeOf<Contract>(),
                          inject::detail::InstanceOf<Contract>(std::forward<Object>(instance)));
  }
  // The same for a contract that is known only at run time.
  static inject::Binder FromSubstitute(inject::Binder binding, types::TypeToken contract,
                                       inject::Instance instance);
  // Each object under its own class.
  template <class... Objects>
  static void BindFromSubstitutions(inject::Container& container, Objects&... instances) {
    (BindFromSubstitute<Objects>(container, instances), ...);
  }

  // The substitute class, otherwise the default one, by its interfaces.
  template <class Contract, class Default>
  static inject::Binder BindSubstituteInterfacesTo(inject::Container& container) {
    const inject::Class* substitute = GetSubstituteType<Contract>();
    return container.BindInterfaces(substitute ? *substitute : ClassFor<Contract, Default>());
  }
  // The substitute class by its interfaces, otherwise the substitute object, otherwise the default class by
  // its interfaces, made by Create() of the factory.
  template <class Contract, class Default, class Factory>
  static inject::Binder BindSubstituteInterfacesToFromFactory(inject::Container& container) {
    if (const inject::Class* type = GetSubstituteType<Contract>()) return container.BindInterfaces(*type);
    if (const auto substitute = GetSubstituteData<Contract>())
      return container.Bind<Contract>().FromInstance(substitute);
    return container.BindInterfaces<Default>().template FromFactory<Factory>();
  }

 private:
  template <class Contract, class Implementation>
  static const inject::Class& ClassFor() {
    static_assert(std::derived_from<Implementation, Contract>);
    return inject::ClassOf<Implementation>();
  }

  static inject::Instance FindData(types::TypeToken contract);
  static const inject::Class* FindType(types::TypeToken contract);
  static inject::Binder BindSubstituteOrClass(inject::Container& container, const inject::Class& contract,
                                              const inject::Class& otherwise);
  static void Add(types::TypeToken contract, inject::Instance instance);
  static void Add(types::TypeToken contract, const inject::Class& substitute);

  static inline std::unordered_map<types::TypeToken, const inject::Class*> substituteType_;
  static inline std::unordered_map<types::TypeToken, inject::Instance> substituteData_;
};

}  // namespace DiUtil::Test::Extensions
