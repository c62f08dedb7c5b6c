#pragma once

#include <string>

#include "core/db/patch.h"
#include "engine/content/assets.h"
#include "types/interfaces.h"
#include "types/record.h"

namespace Db::SettingsPatch {

// On a field of a table that patches may give. An optional record is replaced when the patch has one, a plain
// value always.
struct Patched {
  // For a list: the field that tells its records apart. Each that the patch has, too, is replaced in its
  // place; none is added.
  std::string key = {};
};

namespace PatchExtension {

void ApplyPatch(const types::RecordType& type, void* table, const void* patch);

// An ArgumentError when the patch is for another class.
template <class TPatch>
const TPatch& CastTo(const Core::Utils::SettingsPatch::IPatch& patch) {
  if (const auto* found = dynamic_cast<const TPatch*>(&patch)) return *found;
  throw types::ArgumentError("Patch Settings should have type " + types::FullTypeName<TPatch>());
}

}  // namespace PatchExtension

// A table that takes patches of its own class, for the fields that are marked as Patched.
template <class Table, RemoteConfigParameter parameter, class... Contracts>
struct APatchableTable : Extends<engine::DataAsset, Contracts..., Core::Utils::SettingsPatch::IPatch,
                                 IRemoteConfigParameterGetter> {
  RemoteConfigParameter GetRemoteConfigParameter() const final { return parameter; }
  void ApplyPatch(const Core::Utils::SettingsPatch::IPatch& patch) final {
    PatchExtension::ApplyPatch(types::RecordTypeOf<Table>(), static_cast<Table*>(this),
                               &PatchExtension::CastTo<Table>(patch));
  }
};

}  // namespace Db::SettingsPatch
