#pragma once

#include <concepts>

#include "core/db/patch.h"
#include "core/db/remote_settings.h"
#include "inject/container.h"

namespace Db::SettingsPatch::PatchExtension {

// Changes the table that the container has for the contract, if there is a remote patch for it. To be called
// once, after the table is bound and before anybody reads it.
template <std::derived_from<Core::Utils::SettingsPatch::IPatcher> TPatcher, class TPatch>
void ApplyPatch(inject::Container& container, RemoteConfigParameter parameter) {
  const auto patch = container.Resolve<IRemoteSettingsService>().GetModel<TPatch>(parameter);
  if (patch) container.Resolve<TPatcher>().ApplyPatch(*patch);
}

}  // namespace Db::SettingsPatch::PatchExtension
