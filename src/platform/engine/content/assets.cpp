/*
 * Keeps the one registry of asset classes that files can name, and discards the tree a template
 * owns together with the template.
 */
#include "engine/content/assets.h"

#include "engine/objects/class_names.h"
#include "engine/objects/object_tree.h"

namespace engine {
namespace {

ClassNames<AssetClass>& RegisteredAssets() {
  // Made at first use, whichever caller comes first.
  static ClassNames<AssetClass> classes;
  return classes;
}

}  // namespace

Template::~Template() {
  if (root_) ObjectTree::Discard(*root_);
}

void AssetClasses::Register(const AssetClass& entry) { RegisteredAssets().Add(entry); }

const AssetClass* AssetClasses::Find(std::string_view name) { return RegisteredAssets().Find(name); }

}  // namespace engine
