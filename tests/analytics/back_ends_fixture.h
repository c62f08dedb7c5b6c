#pragma once

#include <gmock/gmock.h>

#include "analytics/backends/service_installers.h"
#include "analytics/client/log_only_client.h"
#include "analytics/pipeline/abstract_analytic.h"
#include "captured_log.h"
#include "engine/device/device.h"
#include "engine/objects/scene_object.h"
#include "inject/container.h"
#include "kits/app_metrica.h"
#include "kits/countly.h"
#include "monetization/ad_signal.h"
#include "temporary_folder.h"
#include "windows/windows_controller.h"

struct NamedWindow final : SimpleUi::WindowBase {
  explicit NamedWindow(std::string name) : name(std::move(name)) {}
  std::string Name() const override { return name; }
  void AddControllers() override {}

  std::string name;
};

struct TwoWindows final : SimpleUi::IWindowsController {
  const std::vector<SimpleUi::IWindow*>& Windows() const override { return stack; }
  void Reset() override {}

  NamedWindow top{"Top"}, bottom{"Bottom"};
  std::vector<SimpleUi::IWindow*> stack{&top, &bottom};
};

// A project and a scene that are ready for analytics back ends, with stand-ins for the kits.
class BackEnds : public testing::Test {
 protected:
  using Texts = std::vector<std::string>;

  BackEnds();
  ~BackEnds() override;

  template <class T>
  static T& Make() {
    return engine::SceneObject::Create("Object")->Add<T>();
  }
  template <class... Signals>
  void DeclareInScene() {
    signals_.Declare<Signals...>();
  }
  void Start(std::initializer_list<void (*)(inject::Container&)> installers);
  // A back end of the scene that is yet to be given its handlers.
  Libs::Analytics::AbstractAnalytic Bare();

  // Tells of a call of that contract, as its proxy does.
  template <class Contract>
  void Called(const char* operation, std::vector<types::Value> args = {}, types::Value result = {}) {
    signals_.Fire(Proxifier::SignalProxyAfter{std::make_shared<Proxifier::ReturnMessage>(
        types::FindOperation(Contract::DescribeOperations(), operation), std::move(args),
        std::move(result))});
  }
  void EndAd(Libs::AdWrapper::EAdType type);

  // These two tell what came since they were last asked.
  static Texts Take(kits::ReportedEvents& events);
  Texts ClientCalls();

  static constexpr auto InstallOwn = &Libs::AnalyticsMoravel::MvAnalyticsServiceInstaller::Install;
  static constexpr auto InstallMetrica = &Libs::AnalyticsAppMetrica::AppMetricaServiceInstaller::Install;
  static constexpr auto InstallCountly = &Libs::AnalyticsCountly::CountlyServiceInstaller::Install;

  CapturedLog log_;
  TemporaryFolder content_;
  engine::Device device_;
  Plugins::MvAnalytics::IMvAnalytics& client_;
  kits::FakeAppMetrica& metrica_;
  kits::FakeCountly& countly_;
  TwoWindows windows_;
  std::shared_ptr<inject::Container> project_;
  std::shared_ptr<inject::Container> scene_;
  inject::SignalBus& signals_;
};
