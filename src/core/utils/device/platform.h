#pragma once

#include "engine/device/device.h"
#include "inject/context.h"

namespace Utils::PlatformUtils {

bool IsIPhone();
// Editors count as Android, too.
bool IsAndroid();
bool IsEditor();

}  // namespace Utils::PlatformUtils

namespace Utils::AndroidUtils {

// The level of the system's programming interface, such as 21.
int GetSDKInt();

}  // namespace Utils::AndroidUtils

namespace Core::Utils {

// Installs on one platform alone.
class PlatformBasedMonoInstaller : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) final;

 protected:
  virtual engine::Platform RequiredRuntimePlatform() const = 0;
  virtual void InternalInstallBindings(inject::Container& container) = 0;
};

}  // namespace Core::Utils
