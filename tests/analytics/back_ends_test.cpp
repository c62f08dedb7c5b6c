#include <gmock/gmock.h>

#include <fstream>

#include "analytics/backends/app_metrica.h"
#include "analytics/backends/app_metrica_attributes.h"
#include "analytics/backends/countly.h"
#include "analytics/backends/engine_service.h"
#include "analytics/backends/flurry.h"
#include "analytics/backends/own_service.h"
#include "analytics/backends/service_installers.h"
#include "analytics/client/log_only_client.h"
#include "captured_log.h"
#include "core/signals/signal_types.h"
#include "engine/canvas/widgets.h"
#include "engine/content/resources.h"
#include "engine/objects/instantiate.h"
#include "engine/objects/scene_object.h"
#include "inject/context.h"
#include "monetization/ads/ad_signal.h"
#include "monetization/shop/purchase_signals.h"
#include "project_root.h"
#include "temporary_folder.h"
#include "ui/framework/windows_controller.h"

namespace {

using namespace Libs;
using namespace Libs::Analytics;
using AdWrapper::EAdState;
using AdWrapper::EAdType;
using AdWrapper::SignalAd;
using Purchase::Services::EProductName;
using Purchase::Services::EPurchaseState;
using Purchase::Services::SignalInAppPurchase;
using SimpleUi::EWindowLayer;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::ThrowsMessage;
using types::ArgumentError;
using Texts = std::vector<std::string>;
using Own = AnalyticsMoravel::UserProperties;
using Kit = AnalyticsCountly::UserProperties;

struct Inner {
  int Before = 1;
  bool Ready = false;
  int After = 2;

  RECORD(Inner, (Before), (Ready), (After))
};

struct SignalNested {
  bool Ready = true;
  Inner Part;
  std::optional<int> Unset;
  int Renamed = 3;
  int Blank = 4;

  RECORD(SignalNested, (Ready, IgnoreAttribute{}), (Part), (Unset),
         (Renamed, OverrideAttribute{"first"}, OverrideAttribute{"last"}), (Blank, OverrideAttribute{""}))
  RECORD_ATTRIBUTES(ISignalAnalytic{}, SendIfAttribute{"Ready"})
};

struct SignalOnIPhone {
  RECORD(SignalOnIPhone)
  RECORD_ATTRIBUTES(ISignalAnalytic{}, PlatformOnlyAttribute{{engine::Platform::IPhonePlayer}})
};

struct SignalTwice {
  int Before = 0;
  Inner Part;

  RECORD(SignalTwice, (Before), (Part))
  RECORD_ATTRIBUTES(ISignalAnalytic{})
};

struct SignalProgress {
  EAdType Kind = EAdType::Video;
  int Level = 7;
  int Days = 2;
  Texts Tools = {"Axe", "Pick"};

  RECORD(SignalProgress,
         (Kind, Own::SetUserCustomPropertyAttribute{"kind"},
          Kit::SetOnceAbstractUserCustomPropertyAttribute{"kind"}),
         (Level, Own::MaxAbstractUserCustomPropertyAttribute{"level"}),
         (Days, Kit::IncrementByAbstractUserCustomPropertyAttribute{"days"}),
         (Tools, Own::PushAbstractUserCustomPropertyAttribute{"tools"},
          Kit::PushUniqueAbstractUserCustomPropertyAttribute{"tools"}))
  RECORD_ATTRIBUTES(ISignalAnalytic{}, IgnoreAttribute{}, Own::UserCustomPropertyUpdaterAttribute{},
                    Kit::UserCustomPropertyUpdaterAttribute{})
};

struct IAccount {
  virtual ~IAccount() = default;
  virtual void Rename(std::string name) = 0;
  virtual void Earn() = 0;
  virtual int Score() = 0;
  virtual int Nameless() = 0;
  virtual Inner Plain() = 0;

  OPERATIONS(IAccount, (Rename, UpdateUsernameAttribute{}),
             (Earn, AnalyticsAppMetrica::AppMetricaRevenueEventAttribute{}),
             (Score, Own::MinAbstractUserCustomPropertyAttribute{"score"}),
             (Nameless, Own::SetUserCustomPropertyAttribute{}), (Plain, AnalyticAttribute{}))
};

class PanelView final : public Extends<engine::Component, IAnalyticable> {
 public:
  engine::Handle<engine::Button> Late;
  engine::Handle<engine::Toggle> Music;
  engine::Handle<engine::Slider> Volume;

  RECORD(PanelView, (Late, UiEventAttribute{"late", true, false}),
         (Music, UiEventAttribute{"music"}, SettingsAttribute{"music"}),
         (Volume, SettingsAttribute{"volume"}))
};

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

// No shipped context lists that installer.
engine::DeviceSettings WithFlurryInstaller(const std::filesystem::path& content) {
  AnalyticsFlurry::RegisterClasses();
  std::filesystem::copy(ShippedContent() / "analytics/Flurry.template.json", content);
  std::ofstream(content / "Context.template.json")
      << R"({"components": [{"class": "FlurryInstaller", "flurry": "Flurry"}]})";
  return {.content = content};
}

class BackEnds : public testing::Test {
 protected:
  BackEnds() {
    Game::Signals::RegisterMarkedSignals<SignalAd, SignalInAppPurchase, SignalNested, SignalOnIPhone,
                                         SignalTwice, SignalProgress>();
    project_->signals()
        .Declare<Proxifier::SignalProxyBefore, Proxifier::SignalProxyAfter, SignalAd, SignalInAppPurchase>();
    signals_.Declare<SignalNested, SignalOnIPhone, SignalTwice, SignalProgress>();
    signals_.Declare<SimpleUi::SignalActiveWindow, SimpleUi::SignalCloseWindow>({.id = EWindowLayer::Local});
    project_->Bind<Plugins::MvAnalytics::IMvAnalytics>().FromInstance(client_);
    project_->Bind<kits::IYandexAppMetrica>().FromInstance(metrica_);
    project_->Bind<kits::ICountly>().FromInstance(countly_);
    scene_->Bind<SimpleUi::IWindowsController>().FromInstance(windows_);
  }

  template <class T>
  static T& Make() {
    return engine::SceneObject::Create("Object")->Add<T>();
  }
  PanelView& BindPanel() {
    PanelView& panel = Make<PanelView>();
    panel.Late = &Make<engine::Button>();
    panel.Music = &Make<engine::Toggle>();
    panel.Volume = &Make<engine::Slider>();
    scene_->Bind<IAnalyticable>().FromInstance(panel);
    return panel;
  }
  void Start(std::initializer_list<void (*)(inject::Container&)> installers) {
    for (const auto install : installers) install(*scene_);
    scene_->CreateRoots();
    scene_->Initialize();
  }
  // A back end of the scene that is yet to be given its handlers.
  AbstractAnalytic Bare() { return {scene_->ResolveAll<IAnalyticable>(), signals_}; }

  void Called(const char* operation, std::vector<types::Value> args = {}, types::Value result = {}) {
    signals_.Fire(Proxifier::SignalProxyAfter{std::make_shared<Proxifier::ReturnMessage>(
        types::FindOperation(IAccount::DescribeOperations(), operation), std::move(args),
        std::move(result))});
  }
  void EndAd(EAdType type) {
    signals_.Fire(SignalAd{.AdPlace = {}, .AdType = type, .State = EAdState::Complete, .Duration = 2.5});
  }

  // These two tell what came since they were last asked.
  static Texts Take(kits::ReportedEvents& events) {
    Texts texts;
    for (const kits::ReportedEvent& event : std::exchange(events, {})) texts.push_back(event.ToString());
    return texts;
  }
  Texts ClientCalls() {
    Texts calls;
    for (const std::string& line : std::exchange(log_.lines, {})) {
      if (const auto end = line.find("Wrapper] "); end != line.npos) calls.push_back(line.substr(end + 9));
    }
    return calls;
  }

  static constexpr auto InstallOwn = &AnalyticsMoravel::MvAnalyticsServiceInstaller::Install;
  static constexpr auto InstallMetrica = &AnalyticsAppMetrica::AppMetricaServiceInstaller::Install;
  static constexpr auto InstallCountly = &AnalyticsCountly::CountlyServiceInstaller::Install;

  CapturedLog log_;
  TemporaryFolder content_;
  engine::Device device_{WithFlurryInstaller(content_.path())};
  Plugins::MvAnalytics::IMvAnalytics& client_ = Make<Plugins::MvAnalytics::Impl::MvAnalyticsWrapper>();
  kits::FakeAppMetrica& metrica_ = device_.Part<kits::FakeAppMetrica>();
  kits::FakeCountly& countly_ = device_.Part<kits::FakeCountly>();
  TwoWindows windows_;
  std::shared_ptr<inject::Container> project_ = std::make_shared<inject::Container>();
  std::shared_ptr<inject::Container> scene_ = std::make_shared<inject::Container>(project_);
  inject::SignalBus& signals_ = scene_->signals();
};

TEST(NamePattern, BeginsAWordAtEveryCapital) {
  const DefaultNamePattern pattern;
  EXPECT_EQ(pattern.GetEventNameBySignal("SignalSignalsAd"), "signals_ad");
  EXPECT_EQ(pattern.GetEventNameBySignal("FooSignal"), "foo_");
  EXPECT_EQ(pattern.GetEventParameterByField("signalOfSignalID"), "signal_of_signal_i_d");
}

TEST_F(BackEnds, MakeEventsByTheRulesOfAttributes) {
  Start({InstallMetrica});
  signals_.Fire(SignalNested{});
  signals_.Fire(SignalNested{.Ready = false, .Part = {}, .Unset = {}});
  signals_.Fire(SignalOnIPhone{});
  Called("Plain", {}, Inner{});
  EXPECT_THAT(Take(metrica_.events),
              ElementsAre("nested{before=1;last=3;blank=4}", "inner{before=1;ready=False;after=2}"));
  EXPECT_THROW(signals_.Fire(SignalTwice{}), types::DuplicateKeyError);
}

TEST_F(BackEnds, HearEachTypeOnceAndOnlyThoseOfTheirOwnScene) {
  Start({InstallMetrica});
  inject::Container menu(project_);
  menu.signals().Declare<SignalOnIPhone, SignalAd>();
  menu.signals().Declare<SignalTwice>({.id = "other"});
  EXPECT_THAT(SignalTypesGetter::GetSignalTypes(menu.signals()),
              ElementsAre(&types::RecordTypeOf<SignalOnIPhone>(), &types::RecordTypeOf<SignalAd>(),
                          &types::RecordTypeOf<SignalInAppPurchase>()));
  EXPECT_THROW(Bare().AddCustomSignalTypeWithId<SignalTwice>("a").AddCustomSignalTypeWithId<SignalTwice>("b"),
               types::DuplicateKeyError);
}

TEST_F(BackEnds, HearControlsForAsLongAsTheyLive) {
  PanelView& panel = BindPanel();
  Start({InstallMetrica});
  panel.Music->isOn(true);
  panel.Late->clicked().Next();
  device_.Step();
  device_.Step();
  EXPECT_THAT(Take(metrica_.events), ElementsAre("ui{toggle=music;isOn=False;windows=:Bottom:Top}",
                                                 "ui{toggle=music;isOn=True;windows=:Bottom:Top}"));
  device_.Step();
  EXPECT_THAT(Take(metrica_.events), ElementsAre("ui{button=late}"));

  panel.Late->clicked().Next();
  engine::Destroy(panel.Late->object());
  engine::Destroy(*panel.Music);
  panel.Music->isOn(false);
  for (int frame = 0; frame < 4; ++frame) device_.Step();
  EXPECT_THAT(metrica_.events, IsEmpty());
}

TEST_F(BackEnds, DoNotStartWithATaggedFieldThatHoldsNoControl) {
  BindPanel().Music = nullptr;
  EXPECT_THAT([&] { Bare().AddHandler<AnalyticsEngine::EngineUiHandler>(windows_).Init(); },
              ThrowsMessage<ArgumentError>(HasSubstr("UI.Toggle, analyticable: PanelView, field: Music")));
  EXPECT_THAT([&] { Bare().AddHandler<AnalyticsAppMetrica::AppMetricaSaveSettingsHandler>(metrica_).Init(); },
              ThrowsMessage<ArgumentError>(HasSubstr("UI.Slider, analyticable: PanelView")));
}

TEST_F(BackEnds, UpdateThePropertiesThatTheirOwnAttributesName) {
  Start({InstallOwn, InstallCountly});
  signals_.Fire(SignalProgress{});
  Called("Score", {}, 12);
  EXPECT_THAT(ClientCalls(), ElementsAre("Set, key: kind, value: Video", "Max, key: level, value: 7",
                                         "Min, key: score, value: 12"));
  EXPECT_THAT(Take(countly_.calls),
              ElementsAre("SetOnce{kind=Video}", "IncrementBy{days=2}", "PushUnique{tools=Axe, Pick}"));
  EXPECT_THAT([&] { Called("Score"); }, ThrowsMessage<ArgumentError>(HasSubstr("should not be Null")));
  EXPECT_THAT([&] { Called("Nameless", {}, 1); }, ThrowsMessage<ArgumentError>(HasSubstr("null or empty")));
  EXPECT_THROW(Called("Score", {}, "many"), types::InvalidCastError);
}

TEST_F(BackEnds, TellOfANewNameAndOfRevenue) {
  Start({InstallOwn, InstallMetrica, InstallCountly});
  Called("Rename", {"Ann"});
  EXPECT_THAT(ClientCalls(), ElementsAre("Set, key: Username, value: Ann", "SaveAsync",
                                         "RecordEventAsync, key: change_username"));
  EXPECT_THAT(Take(metrica_.events), ElementsAre("change_username"));
  EXPECT_THAT(Take(countly_.calls), ElementsAre("Set{Username=Ann}", "Save{}"));
  device_.Step();
  EXPECT_THAT(Take(countly_.calls), ElementsAre(HasSubstr("RecordEvent{key=change_username;")));
  EXPECT_THROW(Called("Rename"), ArgumentError);

  Called("Earn", {1.5, 2, "EUR", "pack", "a", "b", "c"});
  ASSERT_EQ(metrica_.revenues.size(), 1u);
  EXPECT_EQ(types::FieldsText(metrica_.revenues[0]),
            "Price: 1.5, PriceDecimal: , Quantity: 2, Currency: EUR, ProductID: pack, Receipt: , Payload: ");
  EXPECT_THROW(Called("Earn", {1.5}), ArgumentError);
}

TEST_F(BackEnds, CountlyHearsOnlyOfFinishedVideosAndPurchases) {
  Start({InstallCountly});
  EndAd(EAdType::Interstitial);
  EndAd(EAdType::Video);
  signals_.Fire(SignalInAppPurchase::Fail(EProductName::KeyPack, {}));
  signals_.Fire(SignalInAppPurchase::Build(
      EProductName::KeyPack, kits::StoreProduct{"keys", "$2", 2, "USD", "t1"}, EPurchaseState::Complete));
  EXPECT_THAT(
      Take(countly_.calls),
      ElementsAre("RecordEvent{key=ad.impression.vast;segmentation=type=video;state=Complete;sdk=Emulator;"
                  "numbered=True;count=1;sum=0;duration=2.5}",
                  "RecordEvent{key=iap;segmentation=productId=keys;price=2;currency=USD;transactionId=t1;"
                  "quantity=1;numbered=True;count=1;sum=0;duration=0}"));
  EXPECT_THROW(signals_.Fire(SignalInAppPurchase::Build(EProductName::KeyPack, {}, EPurchaseState::Complete)),
               ArgumentError);

  countly_.isBroken = true;
  EndAd(EAdType::Video);
  EXPECT_THAT(log_.troubles, ElementsAre(HasSubstr("broken")));
}

TEST_F(BackEnds, FlurryAndTheEngineHearSignalsAndAdsAndFlurryAlsoScreens) {
  const auto context = device_.resources().Load<engine::Template>("Context");
  engine::Instantiate(*context).Get<inject::Installer>()->InstallBindings(*scene_);
  BindPanel();
  Start({AnalyticsFlurry::FlurryServiceInstaller::Install, AnalyticsEngine::EngineServiceInstaller::Install});
  signals_.Fire(SimpleUi::SignalCloseWindow{&windows_.top}, EWindowLayer::Local);
  EndAd(EAdType::Video);

  Texts expected{"ad{ad_type=Video;state=Complete;sdk_type=Emulator;duration=2.5}", "ad.impression.vast",
                 "ad{type=video;state=Complete;sdk=Emulator;duration=2.5}"};
  EXPECT_EQ(Take(device_.Part<kits::FakeEngineAnalytics>().events), expected);
  expected.insert(expected.begin(), {"ui{toggle=music;isOn=False;windows=:Bottom:Top}", "close_window{}",
                                     "closeview{view=Top}"});
  EXPECT_EQ(Take(device_.Part<kits::FakeFlurry>().events), expected);
}

TEST_F(BackEnds, CanBeGivenTheHandlersForControlsSettingsAndScreens) {
  using namespace AnalyticsMoravel::Handlers;
  using namespace AnalyticsCountly;
  PanelView& panel = BindPanel();
  AbstractAnalytic backEnd = Bare();
  backEnd.AddHandler<MvAnalyticsUiHandler>(windows_, client_)
      .AddHandler<MvAnalyticsSaveSettingsHandler>(client_)
      .AddHandler<MvAnalyticsViewHandler>(client_)
      .AddHandler<CountlyUiHandler>(windows_, countly_)
      .AddHandler<CountlySaveSettingsHandler>(countly_)
      .AddHandler<CountlyViewHandler>(countly_)
      .AddCustomSignalTypeWithId<SimpleUi::SignalActiveWindow>(EWindowLayer::Local)
      .Init();
  ClientCalls();
  countly_.calls.clear();

  panel.Music->isOn(true);
  panel.Volume->value(0.5f);
  signals_.Fire(SimpleUi::SignalActiveWindow{&windows_.top}, EWindowLayer::Local);
  const auto toggled = HasSubstr("key=music;type=toggle;value=True;windows=:Bottom:Top");
  const auto switchedOn = HasSubstr("parameter=music;value=1");
  const auto slid = HasSubstr("parameter=volume;value=0.5");
  EXPECT_THAT(ClientCalls(), ElementsAre(toggled, switchedOn, slid, HasSubstr("OpenViewAsync, name: Top")));
  EXPECT_THAT(Take(countly_.calls), ElementsAre(toggled, switchedOn, slid, "RecordOpenView{Top=False}"));
}

}  // namespace
