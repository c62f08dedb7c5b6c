/*
 * Keeps substitutes in two static maps keyed by contract, one for objects and one for classes, and
 * makes bindings that prefer a substitute object. The lookup happens while the binding is made, so
 * a substitute must be added before the installer runs. The maps are independent, and a contract
 * may have an entry in both.
 */
#include "core/binding/resource_substitute.h"

#include "types/errors.h"

namespace DiUtil::Test::Extensions {
namespace {

template <class Map, class Substitute>
void AddTo(Map& map, types::TypeToken contract, Substitute substitute) {
  // try_emplace leaves an existing entry alone, so after the error the first substitute is still
  // in force.
  if (!map.try_emplace(contract, std::move(substitute)).second) {
    throw types::DuplicateKeyError("[ResourceSubstitute] There is a substitute for " + contract.Name());
  }
}

}  // namespace

void ResourceSubstitute::Add(types::TypeToken contract, inject::Instance instance) {
  AddTo(substituteData_, contract, std::move(instance));
}

void ResourceSubstitute::Add(types::TypeToken contract, const inject::Class& substitute) {
  // Stores only the address, so the class description must outlive the entry.
  AddTo(substituteType_, contract, &substitute);
}

inject::Instance ResourceSubstitute::FindData(types::TypeToken contract) {
  const auto found = substituteData_.find(contract);
  return found == substituteData_.end() ? inject::Instance() : found->second;
}

const inject::Class* ResourceSubstitute::FindType(types::TypeToken contract) {
  const auto found = substituteType_.find(contract);
  return found == substituteType_.end() ? nullptr : found->second;
}

inject::Binder ResourceSubstitute::FromSubstitute(inject::Binder binding, types::TypeToken contract,
                                                  inject::Instance instance) {
  // An instance with a null object means that nothing was found.
  const inject::Instance substitute = FindData(contract);
  return binding.From(substitute.object ? substitute : instance);
}

inject::Binder ResourceSubstitute::BindSubstituteOrClass(inject::Container& container,
                                                         const inject::Class& contract,
                                                         const inject::Class& otherwise) {
  // Only the object map is asked here; a substitute class for the contract has no effect. A found
  // object is bound to the contract alone, the default class to its interfaces.
  const inject::Instance substitute = FindData(contract.type);
  return substitute.object ? container.Bind(contract).From(substitute) : container.BindInterfaces(otherwise);
}

void ResourceSubstitute::Clear() {
  substituteType_.clear();
  substituteData_.clear();
}

}  // namespace DiUtil::Test::Extensions
