/*
 * Sets up a project and a scene for the back-end tests and turns what the kits and the client
 * receive into text that can be compared. The constructor declares the signals and binds the
 * fakes, after which a test binds its own controls and calls Start(), or builds a back end by hand
 * from Bare(). Signals then go through the scene's bus. Take() and ClientCalls() empty what they
 * read, so each check sees only what is new.
 */
#include "back_ends_fixture.h"

#include <fstream>

#include "analytics/backends/flurry.h"
#include "analytics/backends/registration.h"
#include "monetization/purchase_signals.h"
#include "project_root.h"

using namespace Libs;
using AdWrapper::SignalAd;
using Purchase::Services::SignalInAppPurchase;

namespace {

// No shipped context lists that installer.
engine::DeviceSettings WithFlurryInstaller(const std::filesystem::path& content) {
  Modules::Analytics::Backends::RegisterFlurry();
  std::filesystem::copy(ShippedContent() / "analytics/Flurry.template.json", content);
  std::ofstream(content / "Context.template.json")
      << R"({"components": [{"class": "FlurryInstaller", "flurry": "Flurry"}]})";
  return {.content = content};
}

}  // namespace

// The members are built in the order the header declares them: the folder has to exist before the
// device reads its content, and the device before its kits are fetched.
BackEnds::BackEnds()
    : device_(WithFlurryInstaller(content_.path())),
      client_(Make<Plugins::MvAnalytics::Impl::MvAnalyticsWrapper>()),
      metrica_(device_.Part<kits::FakeAppMetrica>()),
      countly_(device_.Part<kits::FakeCountly>()),
      project_(std::make_shared<inject::Container>()),
      scene_(std::make_shared<inject::Container>(project_)),
      signals_(scene_->signals()) {
  project_->signals()
      .Declare<Proxifier::SignalProxyBefore, Proxifier::SignalProxyAfter, SignalAd, SignalInAppPurchase>();
  signals_.Declare<SimpleUi::SignalActiveWindow, SimpleUi::SignalCloseWindow>(
      {.id = SimpleUi::EWindowLayer::Local});
  project_->Bind<Plugins::MvAnalytics::IMvAnalytics>().FromInstance(client_);
  project_->Bind<kits::IYandexAppMetrica>().FromInstance(metrica_);
  project_->Bind<kits::ICountly>().FromInstance(countly_);
  scene_->Bind<SimpleUi::IWindowsController>().FromInstance(windows_);
}

BackEnds::~BackEnds() = default;

// The installers all run before the roots are created and the scene is initialized, so their order
// in the list does not decide what is already bound at that point.
void BackEnds::Start(std::initializer_list<void (*)(inject::Container&)> installers) {
  for (const auto install : installers) install(*scene_);
  scene_->CreateRoots();
  scene_->Initialize();
}

Analytics::AbstractAnalytic BackEnds::Bare() {
  return {scene_->ResolveAll<Analytics::IAnalyticable>(), signals_};
}

void BackEnds::EndAd(AdWrapper::EAdType type) {
  signals_.Fire(
      SignalAd{.AdPlace = {}, .AdType = type, .State = AdWrapper::EAdState::Complete, .Duration = 2.5});
}

BackEnds::Texts BackEnds::Take(kits::ReportedEvents& events) {
  Texts texts;
  for (const kits::ReportedEvent& event : std::exchange(events, {})) texts.push_back(event.ToString());
  return texts;
}

BackEnds::Texts BackEnds::ClientCalls() {
  Texts calls;
  for (const std::string& line : std::exchange(log_.lines, {})) {
    // The marker is 9 characters long, so the text kept starts right after it. Lines without the
    // marker are dropped, though they are cleared from the log as well.
    if (const auto end = line.find("Wrapper] "); end != line.npos) calls.push_back(line.substr(end + 9));
  }
  return calls;
}
