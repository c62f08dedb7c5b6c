#include "core/binding/resource_substitute.h"

#include "types/errors.h"

namespace DiUtil::Test::Extensions {
namespace {

template <class Map, class Substitute>
void AddTo(Map& map, types::TypeToken contract, Substitute substitute) {
  if (!map.try_emplace(contract, std::move(substitute)).second) {
    throw types::DuplicateKeyError("[ResourceSubstitute] There is a substitute for " + contract.Name());
  }
}

}  // namespace

void ResourceSubstitute::Add(types::TypeToken contract, inject::Instance instance) {
  AddTo(substituteData_, contract, std::move(instance));
}

void ResourceSubstitute::Add(types::TypeToken contract, const inject::Class& substitute) {
  AddTo(substituteType_, contract, &substitute);
}

void ResourceSubstitute::Clear() {
  substituteType_.clear();
  substituteData_.clear();
}

}  // namespace DiUtil::Test::Extensions
