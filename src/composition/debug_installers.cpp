/*
 * Adds bindings for development: a base installer checks the build type and hands over to its
 * subclass, which binds a debug settings object.
 */
#include "composition/debug_installers.h"

#include "core/binding/resource_substitute.h"

namespace Installers::Develop {

using namespace Db::BuildSetting;

void ADebugScriptableInstaller::InstallBindings(inject::Container& container) {
  // Any type other than Release passes, not just Debug.
  if (container.Resolve<IBuildSetting>().BuildType() != EBuildType::Release) InstallDebugBindings(container);
}

void ProjectDebugPrefabsInstaller::InstallDebugBindings(inject::Container& container) {
  DiUtil::Test::Extensions::ResourceSubstitute::BindFromSubstitute<IDebugSettingsBase>(container,
                                                                                       debugSettingsBase)
      .Single();
}

}  // namespace Installers::Develop
