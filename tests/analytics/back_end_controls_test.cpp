// What the back ends hear of controls, settings and screens.

#include "analytics/backends/app_metrica.h"
#include "analytics/backends/countly.h"
#include "analytics/backends/engine_service.h"
#include "analytics/backends/flurry.h"
#include "analytics/backends/own_service.h"
#include "back_ends_fixture.h"
#include "engine/canvas/widgets.h"
#include "engine/content/resources.h"
#include "engine/objects/instantiate.h"
#include "inject/context.h"

namespace {

using namespace Libs;
using namespace Libs::Analytics;
using AdWrapper::EAdType;
using SimpleUi::EWindowLayer;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::ThrowsMessage;
using types::ArgumentError;

// The attributes decide which handlers take up a control: Late is for interface events, Volume for
// settings, and Music for both, so one change of Music can be told twice.
class PanelView final : public Extends<engine::Component, IAnalyticable> {
 public:
  engine::Handle<engine::Button> Late;
  engine::Handle<engine::Toggle> Music;
  engine::Handle<engine::Slider> Volume;

  RECORD(PanelView, (Late, UiEventAttribute{"late", true, false}),
         (Music, UiEventAttribute{"music"}, SettingsAttribute{"music"}),
         (Volume, SettingsAttribute{"volume"}))
};

// Call this before Start() or Bare(), so that the panel is already bound when the back ends
// collect what they are to observe.
PanelView& BindPanel(inject::Container& scene) {
  PanelView& panel = engine::SceneObject::Create("Panel")->Add<PanelView>();
  panel.Late = &engine::SceneObject::Create("Late")->Add<engine::Button>();
  panel.Music = &engine::SceneObject::Create("Music")->Add<engine::Toggle>();
  panel.Volume = &engine::SceneObject::Create("Volume")->Add<engine::Slider>();
  scene.Bind<IAnalyticable>().FromInstance(panel);
  return panel;
}

TEST_F(BackEnds, HearControlsForAsLongAsTheyLive) {
  PanelView& panel = BindPanel(*scene_);
  Start({InstallMetrica});
  // The toggle is told first with its starting state, False, and then with the change, both within
  // two frames, while the click takes a third. The window stack holds Top before Bottom, but the
  // text lists them the other way round.
  panel.Music->isOn(true);
  panel.Late->clicked().Next();
  device_.Step();
  device_.Step();
  EXPECT_EQ(Take(metrica_.events), (Texts{"ui{toggle=music;isOn=False;windows=:Bottom:Top}",
                                          "ui{toggle=music;isOn=True;windows=:Bottom:Top}"}));
  device_.Step();
  EXPECT_EQ(Take(metrica_.events), Texts{"ui{button=late}"});

  // Late goes with its whole object and Music as a component alone. Four frames are more than the
  // three that the click needed above, so a report still waiting would have come out by then.
  panel.Late->clicked().Next();
  engine::Destroy(panel.Late->object());
  engine::Destroy(*panel.Music);
  panel.Music->isOn(false);
  for (int frame = 0; frame < 4; ++frame) device_.Step();
  EXPECT_EQ(Take(metrica_.events), Texts{});
}

TEST_F(BackEnds, DoNotStartWithATaggedFieldThatHoldsNoControl) {
  BindPanel(*scene_).Music = nullptr;
  // Each handler gets a bare back end of its own, so the failed Init() of one cannot affect the
  // other. The empty field is noticed at Init(), before any control is used.
  EXPECT_THAT([&] { Bare().AddHandler<AnalyticsEngine::EngineUiHandler>(windows_).Init(); },
              ThrowsMessage<ArgumentError>(HasSubstr("UI.Toggle, analyticable: PanelView, field: Music")));
  EXPECT_THAT([&] { Bare().AddHandler<AnalyticsAppMetrica::AppMetricaSaveSettingsHandler>(metrica_).Init(); },
              ThrowsMessage<ArgumentError>(HasSubstr("UI.Slider, analyticable: PanelView")));
}

TEST_F(BackEnds, FlurryAndTheEngineHearSignalsAndAdsAndFlurryAlsoScreens) {
  // The fixture wrote this template. Its installer adds its bindings to the scene before Start()
  // runs the one for the Flurry service.
  const auto context = device_.resources().Load<engine::Template>("Context");
  engine::Instantiate(*context).Get<inject::Installer>()->InstallBindings(*scene_);
  BindPanel(*scene_);
  Start({AnalyticsFlurry::FlurryServiceInstaller::Install, AnalyticsEngine::EngineServiceInstaller::Install});
  signals_.Fire(SimpleUi::SignalCloseWindow{&windows_.top}, EWindowLayer::Local);
  EndAd(EAdType::Video);

  Texts expected{"ad{ad_type=Video;state=Complete;sdk_type=Emulator;duration=2.5}", "ad.impression.vast",
                 "ad{type=video;state=Complete;sdk=Emulator;duration=2.5}"};
  EXPECT_EQ(Take(device_.Part<kits::FakeEngineAnalytics>().events), expected);
  // Both back ends hear the same three events of the ad. Flurry's other three go in front, because
  // the toggle's starting state and the closed window come before the ad ends.
  expected.insert(expected.begin(), {"ui{toggle=music;isOn=False;windows=:Bottom:Top}", "close_window{}",
                                     "closeview{view=Top}"});
  EXPECT_EQ(Take(device_.Part<kits::FakeFlurry>().events), expected);
}

TEST_F(BackEnds, CanBeGivenTheHandlersForControlsSettingsAndScreens) {
  using namespace AnalyticsMoravel::Handlers;
  using namespace AnalyticsCountly;
  PanelView& panel = BindPanel(*scene_);
  AbstractAnalytic backEnd = Bare();
  backEnd.AddHandler<MvAnalyticsUiHandler>(windows_, client_)
      .AddHandler<MvAnalyticsSaveSettingsHandler>(client_)
      .AddHandler<MvAnalyticsViewHandler>(client_)
      .AddHandler<CountlyUiHandler>(windows_, countly_)
      .AddHandler<CountlySaveSettingsHandler>(countly_)
      .AddHandler<CountlyViewHandler>(countly_)
      .AddCustomSignalTypeWithId<SimpleUi::SignalActiveWindow>(EWindowLayer::Local)
      .Init();
  // Whatever the handlers reported while starting is thrown away here, so the lists below hold
  // only what the three actions cause.
  ClientCalls();
  countly_.calls.clear();

  // No frame passes before the checks, so these handlers have to report at once. Music gives two
  // lines, True as an interface event and 1 as a setting, while Volume gives only the setting.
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
