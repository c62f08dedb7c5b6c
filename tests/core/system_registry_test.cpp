/*
 * Checks which systems end up in a container and in what order. A registry collects systems in any
 * order and installs those that suit the mode and the build by its own fixed order; the install
 * helper binds one class at a time, in the order of the calls, going by the marks it implements.
 * Both work on a Composition whose mode is already set, and the tests read back the names of the
 * resolved systems.
 */
#include "core/binding/system_registry.h"

#include <gmock/gmock.h>

#include "core/binding/system_install_helper.h"
#include "core/models/match_mode_service.h"
#include "core/utils/storage/player_prefs_managers.h"
#include "ecs/systems.h"
#include "engine/device/device.h"
#include "types/class_name.h"

namespace {

using namespace Core::Models::MatchMode;
using engine::Platform;
using testing::ElementsAreArray;
using Names = std::vector<std::string>;

// Called like systems of the game.
struct FpsSystem final : Implements<ecs::ISystem> {};
struct SkySystem final : Implements<ecs::ISystem> {};
struct DebugGuiSystem final : Implements<ecs::ISystem> {};
// This system and the next are a pair split by mode marks, so at most one of them is bound in a
// given mode.
struct SpawnInitializeRegularSystem final : Implements<ecs::ISystem, IRegularModeOnly> {};
struct SpawnInitializeSandboxSystem final : Implements<ecs::ISystem, ISandboxModeOnly> {};

// These four names are not taken from the game. They serve the install helper, and the registry
// has to refuse them.
struct RegularOnly final : Implements<ecs::ISystem, IRegularModeOnly> {};
struct SandboxOnly final : Implements<ecs::ISystem, ISandboxModeOnly> {};
struct AppleOnly final : Implements<ecs::ISystem, Ecs::Utils::IApplePhonePlayerOnly> {};
struct SandboxOnAndroid final : Implements<ecs::ISystem, ISandboxModeOnly, Ecs::Utils::IAndroidPlayerOnly> {};

// A container with its match mode settled in the constructor, so installers that run on it later
// find the mode in place. Preferences stay in memory, so no case leaves a mode behind for the
// next.
struct Composition : inject::Container {
  explicit Composition(EMatchMode mode) {
    BindInterfaces<MvUtils::PlayerPrefs::Impl::InMemoryPlayerPrefsManager,
                   Core::Models::MatchMode::Impl::MatchModeService>()
        .Single();
    Resolve<IMatchModeService>().SetMode(mode);
  }

  Names Systems() {
    Names names;
    // The list comes in the order of binding, which is what the tests compare; the names come from
    // the dynamic type behind the interface.
    for (const ecs::ISystem* system : ResolveAll<ecs::ISystem>())
      names.push_back(types::ClassName(typeid(*system)));
    return names;
  }
};

TEST(SystemRegistry, BindsInTheFixedOrderWhatBelongsToBuildAndMode) {
  SystemRegistry registry;
  // Added in an order unlike the expected one, so the result shows the registry's own order and
  // not that of the calls.
  registry.Add<FpsSystem, DebugGuiSystem, SpawnInitializeSandboxSystem, SpawnInitializeRegularSystem,
               SkySystem>();
  const struct {
    EMatchMode mode;
    bool isDebug;
    Names bound;
  } cases[] = {
      {EMatchMode::Regular,
       true,
       {"SkySystem", "SpawnInitializeRegularSystem", "DebugGuiSystem", "FpsSystem"}},
      {EMatchMode::Regular, false, {"SkySystem", "SpawnInitializeRegularSystem", "FpsSystem"}},
      {EMatchMode::Sandbox,
       true,
       {"SkySystem", "SpawnInitializeSandboxSystem", "DebugGuiSystem", "FpsSystem"}},
      {EMatchMode::Sandbox, false, {"SkySystem", "SpawnInitializeSandboxSystem", "FpsSystem"}},
  };
  // One registry serves all four cases, so installing must not use it up; each container is new,
  // since bindings would pile up.
  for (const auto& [mode, isDebug, bound] : cases) {
    Composition container(mode);
    EcsClientInstaller::Install(container, registry, isDebug);
    EXPECT_THAT(container.Systems(), ElementsAreArray(bound));
  }
}

TEST(SystemRegistry, RefusesSystemsWithoutAPlaceOfTheirOwn) {
  SystemRegistry registry;
  EXPECT_THAT([&] { registry.Add<RegularOnly>(); },
              testing::ThrowsMessage<types::ArgumentError>(testing::HasSubstr("RegularOnly has no place")));
  // Naming a system twice is an error even within a single call.
  EXPECT_THROW((registry.Add<SkySystem, SkySystem>()), types::DuplicateKeyError);
}

// A platform mark outweighs a mode mark: on Android, SandboxOnAndroid is bound in regular mode
// too. In the Mac editor neither platform mark fits, so AppleOnly and SandboxOnAndroid both stay
// out, and SkySystem, without marks, is bound in each case.
TEST(SystemInstallHelper, GoesByTheMarksOfAClassAndByThePlatformsLast) {
  const struct {
    EMatchMode mode;
    Platform platform;
    Names bound;
  } cases[] = {
      {EMatchMode::Regular, Platform::Android, {"RegularOnly", "SandboxOnAndroid", "SkySystem"}},
      {EMatchMode::Sandbox, Platform::IPhonePlayer, {"SandboxOnly", "AppleOnly", "SkySystem"}},
      {EMatchMode::Regular, Platform::MacEditor, {"RegularOnly", "SkySystem"}},
  };
  for (const auto& [mode, platform, bound] : cases) {
    // Sets the platform for the case and has to live until the installs are done.
    const engine::Device device({.platform = platform});
    Composition container(mode);
    using Helper = Ecs::Utils::SystemInstallHelper;
    Helper::Install<RegularOnly>(container);
    Helper::Install<SandboxOnly>(container);
    Helper::Install<AppleOnly>(container);
    Helper::Install<SandboxOnAndroid>(container);
    Helper::Install<SkySystem>(container);
    EXPECT_THAT(container.Systems(), ElementsAreArray(bound));
  }
}

}  // namespace
