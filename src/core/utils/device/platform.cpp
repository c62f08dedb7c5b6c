/*
 * Reads the running platform afresh from the current device's settings for each question, and lets
 * an installer bind only on the platform that its subclass names.
 */
#include "core/utils/device/platform.h"

using engine::Platform;

namespace {

Platform Running() { return engine::Device::Current().settings().platform; }

}  // namespace

bool Utils::PlatformUtils::IsIPhone() { return Running() == Platform::IPhonePlayer; }
bool Utils::PlatformUtils::IsAndroid() { return Running() == Platform::Android || IsEditor(); }
bool Utils::PlatformUtils::IsEditor() {
  return Running() == Platform::MacEditor || Running() == Platform::WindowsEditor;
}

int Utils::AndroidUtils::GetSDKInt() { return engine::Device::Current().settings().androidApiLevel; }

void Core::Utils::PlatformBasedMonoInstaller::InstallBindings(inject::Container& container) {
  // Compares exactly, unlike IsAndroid: an installer that requires Android binds nothing in an
  // editor.
  if (Running() == RequiredRuntimePlatform()) InternalInstallBindings(container);
}
