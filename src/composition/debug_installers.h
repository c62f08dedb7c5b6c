#pragma once

#include <memory>

#include "core/db/tables/services.h"
#include "inject/context.h"

namespace Installers::Develop {

// Binds nothing in release builds. Stands behind the installer that binds the build setting.
class ADebugScriptableInstaller : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) final;

 protected:
  virtual void InstallDebugBindings(inject::Container& container) = 0;
};

class ProjectDebugPrefabsInstaller final : public ADebugScriptableInstaller {
 public:
  std::shared_ptr<Db::BuildSetting::Impls::DebugSettingsBase> debugSettingsBase;

  RECORD(ProjectDebugPrefabsInstaller, (debugSettingsBase, types::Required{}))

 private:
  void InstallDebugBindings(inject::Container& container) override;
};

}  // namespace Installers::Develop
