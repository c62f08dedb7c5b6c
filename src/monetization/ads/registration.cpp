/*
 * Puts the ad classes into the containers and makes the installers, assets and view known to the
 * engine. One installer binds the wrappers, and three others compete to supply the managers
 * beneath them, either emulators or the Yodo1 ones. The order in which they run therefore decides
 * which managers a build gets. BindServices and BindConsentWindow bind the parts that sit on top.
 */
#include "monetization/ads/registration.h"

#include "core/db/services/services.h"
#include "core/utils/device/platform.h"
#include "monetization/ad_signal.h"
#include "monetization/ads/ad_battle_table.h"
#include "monetization/ads/ad_emulator.h"
#include "monetization/ads/ads_services.h"
#include "monetization/ads/consent.h"
#include "monetization/ads/yodo1_adapter.h"
#include "ui/project/load_window.h"
#include "windows/binding.h"

namespace Libs::AdWrapper {
namespace {

class AdWrapperInstaller final : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) override {
    Modules::Monetization::Ads::BindWrappers(container);
  }
};

// Of the three installers below, the first that finds the project without managers and is meant for the build
// binds them.
bool HasManagers(const inject::Container& container) { return container.IsBound<IRewardVideoManager>(); }

// The rewarded one takes the project's settings, which scenarios replace.
void BindEmulators(inject::Container& container,
                   const std::shared_ptr<AdManagerEmulatorSettings>& interstitial) {
  // The rewarded manager stands for both kinds, because each installer binds the two together.
  // Binding again would leave two candidates for one interface.
  if (HasManagers(container)) return;
  container.Bind<IAdEmulatorSettings>()
      .FromInstance(interstitial)
      .WhenInjectedInto<InterstitialAdManagerEmulator>();
  container.BindInterfaces<RewardVideoAdManagerEmulator, InterstitialAdManagerEmulator>().Single();
}

class DebugAdEmulatorInstaller final : public inject::Installer {
 public:
  std::shared_ptr<AdManagerEmulatorSettings> interstitialSettings;

  void InstallBindings(inject::Container& container) override {
    using namespace Db::BuildSetting;
    // Resolved while bindings are still being made, so IBuildSetting must already be bound when
    // this installer runs.
    if (container.Resolve<IBuildSetting>().BuildType() == EBuildType::Debug)
      BindEmulators(container, interstitialSettings);
  }

  RECORD(DebugAdEmulatorInstaller, (interstitialSettings, types::Required{}))
};

class IosAdEmulatorInstaller final : public Core::Utils::PlatformBasedMonoInstaller {
 public:
  std::shared_ptr<AdManagerEmulatorSettings> interstitialSettings;

  RECORD(IosAdEmulatorInstaller, (interstitialSettings, types::Required{}))

 protected:
  // Limits the emulators to this platform, whatever the build type; the debug installer asks for
  // the build type instead.
  engine::Platform RequiredRuntimePlatform() const override { return engine::Platform::IPhonePlayer; }
  void InternalInstallBindings(inject::Container& container) override {
    BindEmulators(container, interstitialSettings);
  }
};

class Yodo1Installer final : public inject::Installer {
 public:
  Yodo1::Yodo1Settings settings;

  void InstallBindings(inject::Container& container) override {
    using namespace Yodo1;
    if (HasManagers(container)) return;
    // The kit comes from the device and is not created here. Consent is given to this same object.
    container.Bind<kits::IAdKit>().FromInstance(engine::Device::Current().Part<kits::FakeAdKit>());
    // A copy, so later changes to the installer's own settings do not reach the managers.
    container.Bind<Yodo1Settings>().FromInstance(std::make_shared<Yodo1Settings>(settings)).Single();
    container.BindSelfAndInterfaces<Yodo1ConsentDialog>().Single();
    container.BindInterfaces<Yodo1InterstitialManager, Yodo1RewardVideoManager>().Single();
  }

  RECORD(Yodo1Installer, (settings))
};

}  // namespace
}  // namespace Libs::AdWrapper

namespace Modules::Monetization::Ads {

using namespace Libs::AdWrapper;

// How long the player is made to wait for an ad.
constexpr float RewardVideoLimitSeconds = 20;
// Half the wait for a rewarded video. When it is over, the service drops the request and closes
// the load window.
constexpr float InterstitialLimitSeconds = 10;

void RegisterClasses() {
  engine::RegisterAsset<DB::BattleResolver::AdBattleResolveConditionsBase>();
  engine::RegisterAsset<AdManagerEmulatorSettings>();
  engine::RegisterComponent<AdWrapperInstaller>();
  engine::RegisterComponent<DebugAdEmulatorInstaller>();
  engine::RegisterComponent<IosAdEmulatorInstaller>();
  engine::RegisterComponent<Yodo1Installer>();
  SimpleUi::RegisterView<Yodo1::Yodo1ConsentDialogController, Yodo1::Yodo1ConsentDialogView>();
}

void BindConsentWindow(inject::Container& container) {
  // Bound under its own class too, because the consent dialog opens the window by naming that
  // class.
  container.BindSelfAndInterfaces<Yodo1::ConsentWindow>().Single();
}

void BindServices(inject::Container& container) {
  // The limit fills the float parameter of the constructor, while the wrapper and the load
  // controller come from the container. With Single, one object holds the timer and the window
  // flag for its kind of ad.
  container.BindInterfaces<RewardVideoService>().WithArguments(RewardVideoLimitSeconds).Single();
  container.BindInterfaces<InterstitialService>().WithArguments(InterstitialLimitSeconds).Single();
}

}  // namespace Modules::Monetization::Ads
