/*
 * Puts a device on each of four platforms in turn and compares the platform queries, and an
 * installer tied to the iPhone, with a table.
 */
#include "core/utils/device/platform.h"

#include <gtest/gtest.h>

#include "engine/objects/scene_object.h"

namespace {

using engine::Platform;

struct IPhoneInstaller : Core::Utils::PlatformBasedMonoInstaller {
  Platform RequiredRuntimePlatform() const override { return Platform::IPhonePlayer; }
  // Binding its own type leaves a mark in the container that shows whether the installer ran.
  void InternalInstallBindings(inject::Container& container) override { container.Bind<IPhoneInstaller>(); }
};

// Editors answer yes to IsAndroid as well, so that query alone does not tell a phone from an
// editor.
TEST(PlatformUtils, CountEditorsAsAndroid) {
  const struct {
    Platform platform;
    bool isIPhone, isAndroid, isEditor;
  } cases[] = {
      {Platform::IPhonePlayer, true, false, false},
      {Platform::Android, false, true, false},
      {Platform::MacEditor, false, true, true},
      {Platform::WindowsEditor, false, true, true},
  };
  for (const auto& expected : cases) {
    // The queries take no device, so each case needs its own one alive while they are asked.
    engine::Device device({.platform = expected.platform});
    EXPECT_EQ(Utils::PlatformUtils::IsIPhone(), expected.isIPhone);
    EXPECT_EQ(Utils::PlatformUtils::IsAndroid(), expected.isAndroid);
    EXPECT_EQ(Utils::PlatformUtils::IsEditor(), expected.isEditor);

    inject::Container container;
    engine::SceneObject::Create()->Add<IPhoneInstaller>().InstallBindings(container);
    EXPECT_EQ(container.IsBound<IPhoneInstaller>(), expected.isIPhone);
  }
}

}  // namespace
