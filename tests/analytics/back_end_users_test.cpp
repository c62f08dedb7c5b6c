// What the back ends tell of the user: properties, name and revenue.

#include "analytics/app_metrica_attributes.h"
#include "analytics/backends/countly.h"
#include "analytics/backends/own_service.h"
#include "back_ends_fixture.h"
#include "monetization/purchase_signals.h"

namespace {

using namespace Libs;
using namespace Libs::Analytics;
using AdWrapper::EAdType;
using Purchase::Services::EProductName;
using Purchase::Services::EPurchaseState;
using Purchase::Services::SignalInAppPurchase;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::ThrowsMessage;
using types::ArgumentError;
using Own = AnalyticsMoravel::UserProperties;
using Kit = AnalyticsCountly::UserProperties;

// Some fields carry attributes of both back ends and others of just one: Level is for Own and Days
// for Kit. Each back end acts on its own attributes alone, so one signal leads to different
// updates in the two.
struct SignalProgress {
  EAdType Kind = EAdType::Video;
  int Level = 7;
  int Days = 2;
  std::vector<std::string> Tools = {"Axe", "Pick"};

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

// Nothing implements this contract. Called() needs only the described operations, from which it
// builds the message that a real call would leave behind.
struct IAccount {
  virtual ~IAccount() = default;
  virtual void Rename(std::string name) = 0;
  virtual void Earn() = 0;
  virtual int Score() = 0;
  virtual int Nameless() = 0;

  OPERATIONS(IAccount, (Rename, UpdateUsernameAttribute{}),
             (Earn, AnalyticsAppMetrica::AppMetricaRevenueEventAttribute{}),
             (Score, Own::MinAbstractUserCustomPropertyAttribute{"score"}),
             (Nameless, Own::SetUserCustomPropertyAttribute{}))
};

TEST_F(BackEnds, UpdateThePropertiesThatTheirOwnAttributesName) {
  DeclareInScene<SignalProgress>();
  Start({InstallOwn, InstallCountly});
  signals_.Fire(SignalProgress{});
  // For this operation the value comes from the result of the call, 12, and not from its
  // arguments.
  Called<IAccount>("Score", {}, 12);
  EXPECT_EQ(ClientCalls(), (Texts{"Set, key: kind, value: Video", "Max, key: level, value: 7",
                                  "Min, key: score, value: 12"}));
  EXPECT_EQ(Take(countly_.calls),
            (Texts{"SetOnce{kind=Video}", "IncrementBy{days=2}", "PushUnique{tools=Axe, Pick}"}));
  // An update needs a result, a key and a value of the right kind. The three checks leave out one
  // at a time: no result, an attribute without a key, and text where a number belongs.
  EXPECT_THAT([&] { Called<IAccount>("Score"); },
              ThrowsMessage<ArgumentError>(HasSubstr("should not be Null")));
  EXPECT_THAT([&] { Called<IAccount>("Nameless", {}, 1); },
              ThrowsMessage<ArgumentError>(HasSubstr("null or empty")));
  EXPECT_THROW(Called<IAccount>("Score", {}, "many"), types::InvalidCastError);
}

TEST_F(BackEnds, TellOfANewNameAndOfRevenue) {
  Start({InstallOwn, InstallMetrica, InstallCountly});
  Called<IAccount>("Rename", {"Ann"});
  EXPECT_EQ(ClientCalls(),
            (Texts{"Set, key: Username, value: Ann", "SaveAsync", "RecordEventAsync, key: change_username"}));
  EXPECT_EQ(Take(metrica_.events), Texts{"change_username"});
  EXPECT_EQ(Take(countly_.calls), (Texts{"Set{Username=Ann}", "Save{}"}));
  // Countly sets and saves the name at once but records the event a frame later, so its calls are
  // taken twice, before and after this step.
  device_.Step();
  EXPECT_THAT(Take(countly_.calls), ElementsAre(HasSubstr("RecordEvent{key=change_username;")));
  EXPECT_THROW(Called<IAccount>("Rename"), ArgumentError);

  // The first four arguments become price, quantity, currency and product, in that order. The
  // other three are not passed on, so Receipt and Payload stay empty. A price alone, as in the
  // last check, is too little.
  Called<IAccount>("Earn", {1.5, 2, "EUR", "pack", "a", "b", "c"});
  ASSERT_EQ(metrica_.revenues.size(), 1u);
  EXPECT_EQ(types::FieldsText(metrica_.revenues[0]),
            "Price: 1.5, PriceDecimal: , Quantity: 2, Currency: EUR, ProductID: pack, Receipt: , Payload: ");
  EXPECT_THROW(Called<IAccount>("Earn", {1.5}), ArgumentError);
}

TEST_F(BackEnds, CountlyHearsOnlyOfFinishedVideosAndPurchases) {
  Start({InstallCountly});
  // The interstitial and the failed purchase come first and must leave no trace: the list below
  // begins with the video.
  EndAd(EAdType::Interstitial);
  EndAd(EAdType::Video);
  signals_.Fire(SignalInAppPurchase::Fail(EProductName::KeyPack, {}));
  signals_.Fire(SignalInAppPurchase::Build(
      EProductName::KeyPack, kits::StoreProduct{"keys", "$2", 2, "USD", "t1"}, EPurchaseState::Complete));
  EXPECT_EQ(Take(countly_.calls),
            (Texts{"RecordEvent{key=ad.impression.vast;segmentation=type=video;state=Complete;sdk=Emulator;"
                   "numbered=True;count=1;sum=0;duration=2.5}",
                   "RecordEvent{key=iap;segmentation=productId=keys;price=2;currency=USD;transactionId=t1;"
                   "quantity=1;numbered=True;count=1;sum=0;duration=0}"}));
  // A purchase reported as complete but without a product is refused with an error that reaches
  // whoever fires the signal.
  EXPECT_THROW(signals_.Fire(SignalInAppPurchase::Build(EProductName::KeyPack, {}, EPurchaseState::Complete)),
               ArgumentError);

  // An error inside the kit, by contrast, ends up in the log, and EndAd() returns as usual.
  countly_.isBroken = true;
  EndAd(EAdType::Video);
  EXPECT_THAT(log_.troubles, ElementsAre(HasSubstr("broken")));
}

}  // namespace
