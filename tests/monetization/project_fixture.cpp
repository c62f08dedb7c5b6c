/*
 * Runs the shipped project on a simulated device and opens a small scene in it for tests of ads
 * and reviews. Switching on builds the device; entering the scene adds a child of the project's
 * container, with its own canvas, services and windows. Tests then let time pass, tap buttons by
 * name and read the window stack. The device has to exist before a scene is entered, and the scene
 * has to go before the device does.
 */
#include "project_fixture.h"

#include "composition/game_classes.h"
#include "core/db/tables/services.h"
#include "core/signals/game.h"
#include "core/signals/location.h"
#include "core/signals/messages.h"
#include "engine/content/resources.h"
#include "engine/content/scenes.h"
#include "engine/objects/instantiate.h"
#include "inject/context.h"
#include "monetization/ads/registration.h"
#include "monetization/device/registration.h"
#include "project_root.h"
#include "tap.h"
#include "windows/binding.h"

using SimpleUi::EWindowLayer;

void ProjectFixture::SwitchOn(bool isRelease, engine::DeviceSettings settings) {
  using namespace Db::BuildSetting;
  // A second call restarts the project: the old scene and device are gone before the new device is
  // made.
  SwitchOff();
  RegisterGameClasses();
  settings.content = ShippedContent();
  if (settings.persistentData.empty()) settings.persistentData = folder_.path();
  device_.emplace(settings);
  // The setting is loaded through the device's resources, so this cannot move above the line that
  // makes the device.
  DiUtil::Test::Extensions::ResourceSubstitute::ReplaceSubstitute<IBuildSetting>(
      device_->resources().Load<Impls::BuildSetting>(isRelease ? "ReleaseBuildSetting"
                                                               : "DebugBuildSetting"));
}

void ProjectFixture::SwitchOff() {
  // The scene is disposed while the device still runs. With neither of them there, nothing
  // happens, so the destructor may repeat the call.
  if (scene_) LeaveScene();
  device_.reset();
}

void ProjectFixture::EnterScene() {
  using namespace Game::Signals;
  scene_ = std::make_shared<inject::Container>(Project().shared_from_this());
  scene_->signals().Declare<SignalPause, SignalDisplayConsent, Location::SignalLocationDespawned>();
  scene_->signals().Subscribe<SignalPause>([this](const SignalPause& pause) { isPaused_ = pause.IsPaused; });
  SimpleUi::BindUiSignals(*scene_, EWindowLayer::Local);
  SimpleUi::BindWindowsController<SimpleUi::WindowsController>(*scene_, EWindowLayer::Local);
  canvas_ = &engine::Instantiate(*device_->resources().Load<engine::Template>("MenuCanvas"));
  SimpleUi::BindViews(*scene_, *canvas_, {"Yodo1ConsentDialogView", "RateUsView"});
  Modules::Monetization::Ads::BindConsentWindow(*scene_);
  Modules::Monetization::Ads::BindServices(*scene_);
  Modules::Monetization::Ads::BindResolvers(*scene_);
  Modules::Monetization::Device::BindRateUsWindow(*scene_);
  Modules::Monetization::Device::BindReviewLauncher(*scene_);
  // Roots are created and initialized after the last binding, so that they can find what was bound
  // above.
  scene_->CreateRoots();
  scene_->Initialize();
}

void ProjectFixture::LeaveScene() {
  // Needs an entered scene. The member is already null while the container is being disposed.
  std::exchange(scene_, nullptr)->Dispose();
  engine::Destroy(*std::exchange(canvas_, nullptr));
}

void ProjectFixture::Play(double seconds) {
  // The end is fixed once and whole frames are stepped, so the last one may run past it. Zero
  // seconds step no frame.
  const double end = device_->clock().unscaledTime() + seconds;
  while (device_->clock().unscaledTime() < end) device_->Step();
}

void ProjectFixture::Press(const std::string& objectName) {
  for (const auto& button : device_->scenes().FindAll<engine::Button>()) {
    if (button->object().name() == objectName) return Tap(button);
  }
  // This does not stop the test, which goes on without the tap.
  ADD_FAILURE() << objectName << " is not on the screen";
}

ProjectFixture::Names ProjectFixture::Windows(EWindowLayer layer) {
  inject::Container& container = layer == EWindowLayer::Project ? Project() : *scene_;
  Names names;
  for (const auto* window : container.Resolve<SimpleUi::IWindowsController>().Windows())
    names.push_back(window->Name());
  std::erase(names, "Empty");
  return names;
}

inject::Container& ProjectFixture::Project() { return *inject::ProjectContext::FindOrMake().container(); }
