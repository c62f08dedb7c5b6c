// Which signals and calls the back ends hear, and how these become events.

#include "analytics/pipeline/event_handler.h"
#include "back_ends_fixture.h"
#include "monetization/purchase_signals.h"

namespace {

using namespace Libs::Analytics;
using Libs::AdWrapper::SignalAd;
using Purchase::Services::SignalInAppPurchase;

// As the result of a call, its three fields all become parameters, Ready as the text False. Inside
// SignalNested only before=1 comes through: neither Ready nor After shows up in that event.
struct Inner {
  int Before = 1;
  bool Ready = false;
  int After = 2;

  RECORD(Inner, (Before), (Ready), (After))
};

// Ready is kept out of the parameters yet decides whether the signal is sent. An unset optional
// gives no parameter, the last of two overrides names the field, and an empty override leaves the
// default name, here blank.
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

// Before and Part.Before both claim the parameter before, so firing this signal raises
// DuplicateKeyError.
struct SignalTwice {
  int Before = 0;
  Inner Part;

  RECORD(SignalTwice, (Before), (Part))
  RECORD_ATTRIBUTES(ISignalAnalytic{})
};

struct ISource {
  virtual ~ISource() = default;
  virtual Inner Plain() = 0;

  OPERATIONS(ISource, (Plain, AnalyticAttribute{}))
};

TEST(NamePattern, BeginsAWordAtEveryCapital) {
  // A signal's name loses Signal once, so SignalSignalsAd still has signals in it, and FooSignal
  // keeps the underscore of the lost word. Field names lose nothing.
  const DefaultNamePattern pattern;
  EXPECT_EQ(pattern.GetEventNameBySignal("SignalSignalsAd"), "signals_ad");
  EXPECT_EQ(pattern.GetEventNameBySignal("FooSignal"), "foo_");
  EXPECT_EQ(pattern.GetEventParameterByField("signalOfSignalID"), "signal_of_signal_i_d");
}

TEST_F(BackEnds, MakeEventsByTheRulesOfAttributes) {
  DeclareInScene<SignalNested, SignalOnIPhone, SignalTwice>();
  Start({InstallMetrica});
  signals_.Fire(SignalNested{});
  // Ready is false here, so SendIf holds the signal back and only the first one makes an event.
  signals_.Fire(SignalNested{.Ready = false, .Part = {}, .Unset = {}});
  signals_.Fire(SignalOnIPhone{});
  Called<ISource>("Plain", {}, Inner{});
  EXPECT_EQ(Take(metrica_.events),
            (Texts{"nested{before=1;last=3;blank=4}", "inner{before=1;ready=False;after=2}"}));
  EXPECT_THROW(signals_.Fire(SignalTwice{}), types::DuplicateKeyError);
}

TEST_F(BackEnds, HearEachTypeOnceAndOnlyThoseOfTheirOwnScene) {
  DeclareInScene<SignalNested, SignalOnIPhone, SignalTwice>();
  Start({InstallMetrica});
  inject::Container menu(project_);
  // SignalOnIPhone is declared in the other scene too but must be listed once, and SignalTwice is
  // left out because it is declared under an id.
  menu.signals().Declare<SignalOnIPhone, SignalAd>();
  menu.signals().Declare<SignalTwice>({.id = "other"});
  EXPECT_EQ(SignalTypesGetter::GetSignalTypes(menu.signals()),
            (std::vector{&types::RecordTypeOf<SignalOnIPhone>(), &types::RecordTypeOf<SignalAd>(),
                         &types::RecordTypeOf<SignalInAppPurchase>()}));
  EXPECT_THROW(Bare().AddCustomSignalTypeWithId<SignalTwice>("a").AddCustomSignalTypeWithId<SignalTwice>("b"),
               types::DuplicateKeyError);
}

}  // namespace
