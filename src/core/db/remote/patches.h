#pragma once

// The game itself does not use this.

#include <concepts>
#include <optional>

#include "core/db/patch.h"
#include "core/db/remote/settings.h"
#include "inject/factory.h"

namespace Db::SettingsPatch {

// Reads a table's patch from the remote values; nothing when there is none that fits.
template <class TPatch>
class SettingsBasePatchFactory final : public Implements<inject::IFactory<std::optional<TPatch>>> {
 public:
  SettingsBasePatchFactory(inject::Container& container, RemoteConfigParameter parameter)
      : container_(container), parameter_(parameter) {}

  std::optional<TPatch> Create() override {
    return container_.Resolve<IRemoteSettingsService>().GetModel<TPatch>(parameter_);
  }

 private:
  inject::Container& container_;
  RemoteConfigParameter parameter_;
};

namespace PatchExtension {

// Changes the table that the container has for the contract, if there is a remote patch for it. To be called
// once, after the table is bound and before anybody reads it.
template <std::derived_from<Core::Utils::SettingsPatch::IPatcher> TPatcher, class TPatch>
void ApplyPatch(inject::Container& container, RemoteConfigParameter parameter) {
  const auto patch = SettingsBasePatchFactory<TPatch>(container, parameter).Create();
  if (patch) container.Resolve<TPatcher>().ApplyPatch(*patch);
}

}  // namespace PatchExtension
}  // namespace Db::SettingsPatch
