#include "engine/content/assets.h"

#include "engine/objects/class_names.h"
#include "engine/objects/object_tree.h"

namespace engine {
namespace {

ClassNames<AssetClass>& Registered() {
  static ClassNames<AssetClass> classes;
  return classes;
}

}  // namespace

Template::~Template() {
  if (root_) ObjectTree::Discard(*root_);
}

void AssetClasses::Register(const AssetClass& entry) { Registered().Add(entry); }

const AssetClass* AssetClasses::Find(std::string_view name) { return Registered().Find(name); }

}  // namespace engine
