/*
 * Turns the game's analytics signals into calls on the IMvAnalytics client. MvAnalyticsInitializer
 * adds six handlers to the back end and then starts it; they share one client and pick the service
 * that fits, be it events, user details or balance. SinkOf wraps the client as the function
 * through which the shared UI and settings handlers send. The handlers hold the client by
 * reference, so it has to outlive them.
 */
#include "analytics/backends/own_service.h"

#include "analytics/backends/service_installers.h"
#include "core/signals/game.h"
#include "monetization/ad_request.h"
#include "monetization/app_review_service.h"
#include "types/text.h"

namespace Libs::AnalyticsMoravel {
namespace Handlers {

using Analytics::Payload;
using types::Log;
using types::ValueMap;

class MvAnalyticsEventHandler final : public Analytics::AEventHandler {
 public:
  explicit MvAnalyticsEventHandler(IMvAnalytics& client)
      : AEventHandler(Analytics::OwnAnalytics), client_(client) {}

 private:
  void SendEvent(const std::string& name, const ValueMap& parameters) override {
    Log::Info("[MvAnalyticsEventHandler] Send event: " + name + ", segments: \n" + parameters.ToString());
    // After the flag come a count of 1 and a sum of 0; the duration is left to its default.
    client_.Events().RecordEventAsync(name, parameters, true, 1, 0);
  }

  IMvAnalytics& client_;
};

namespace {

class MvAnalyticsUserPropertyUpdateHandler final : public Analytics::AUserPropertyUpdateHandler {
 public:
  explicit MvAnalyticsUserPropertyUpdateHandler(IMvAnalytics& client)
      : AUserPropertyUpdateHandler("MvAnalyticsUserPropertyUpdateHandler", UserProperties()),
        client_(client) {}

 private:
  void Apply(Analytics::UserCustomPropertyOperationType operationType, const std::string& key,
             const types::Value& value) override {
    using enum Analytics::UserCustomPropertyOperationType;
    // The service keeps no lists.
    if (operationType == Push || operationType == PushUnique || operationType == Pull) return;
    // What is left are the operations on single values. The type argument matches the std::int64_t
    // that IncrementBy, Multiply, Max and Min of the user details take.
    ApplyTo<std::int64_t>(client_.UserDetails(), operationType, key, value);
  }

  IMvAnalytics& client_;
};

class MvAnalyticsChangeVirtualBalanceHandler final : public Analytics::IAnalyticHandler {
 public:
  explicit MvAnalyticsChangeVirtualBalanceHandler(IMvAnalytics& client) : client_(client) {}

  void HandleSignal(const Payload& payload) override {
    const auto* change = payload.As<Game::Signals::SignalChangeVirtualCurrencyBalance>();
    // A missing source name and an empty one are treated alike, and both drop the change. Past
    // this line Source.Name surely holds a value, which the dereference below relies on.
    if (!change || change->Source.Name.value_or("").empty()) return;
    client_.Balance().RecordChangeVirtualCurrencyBalance(change->Currency, change->Delta,
                                                         *change->Source.Name, change->Source.Argument);
  }

 private:
  IMvAnalytics& client_;
};

class MvAnalyticsAdHandler final : public Analytics::AbstractAdHandler {
 public:
  explicit MvAnalyticsAdHandler(IMvAnalytics& client) : client_(client) {}

 private:
  using AbstractAdHandler::PublishEvent;
  void PublishEvent(AdWrapper::EAdState state, ValueMap& segment, std::optional<double> duration) override {
    std::string key = "ad.impression.vast";
    // A finished ad keeps the bare key, and another state adds its name in lower case: a state
    // named Xyz would give "ad.impression.vast.xyz".
    if (state != AdWrapper::EAdState::Complete) key += '.' + types::ToLower(types::EnumName(state));
    client_.Events().RecordEventAsync(key, segment, true, 1, 0, duration);
  }

  IMvAnalytics& client_;
};

class MvAnalyticsRateUsHandler final : public Analytics::IAnalyticHandler {
 public:
  explicit MvAnalyticsRateUsHandler(IMvAnalytics& client) : client_(client) {}

  void HandleSignal(const Payload& payload) override {
    const auto* prompt = payload.As<AppReview::SignalRateUsState>();
    if (!prompt) return;
    // The state is carried by the segment's key, not by its value, so different states show up as
    // different keys of the one "rateus" event.
    const ValueMap segment{{types::ToLower(types::EnumName(prompt->State)), ""}};
    client_.Events().RecordEventAsync("rateus", segment, false, 1, 0);
  }

 private:
  IMvAnalytics& client_;
};

class MvAnalyticsUpdateUsernameHandler final : public Analytics::AbstractUpdateUsernameHandler {
 public:
  explicit MvAnalyticsUpdateUsernameHandler(IMvAnalytics& client) : client_(client) {}

 private:
  void PublishChangeUsername(const std::string& username) override {
    // The name is set before the save is asked for, so that the save covers it. The event after it
    // carries just its key, without the new name.
    client_.UserDetails().Set("Username", username);
    client_.UserDetails().SaveAsync();
    client_.Events().RecordEventAsync("change_username", false);
  }

  IMvAnalytics& client_;
};

class MvAnalyticsInitializer final : public Implements<inject::IInitializable> {
 public:
  INJECT(MvAnalyticsInitializer(MvAnalytics& backEnd, IMvAnalytics& client))
      : backEnd_(backEnd), client_(client) {}

  void Initialize() override {
    // AddHandler passes the client on to each handler's constructor and returns the back end for
    // the next call. Init stands last, so that it finds the full set of handlers.
    backEnd_.AddHandler<MvAnalyticsEventHandler>(client_)
        .AddHandler<MvAnalyticsUserPropertyUpdateHandler>(client_)
        .AddHandler<MvAnalyticsChangeVirtualBalanceHandler>(client_)
        .AddHandler<MvAnalyticsAdHandler>(client_)
        .AddHandler<MvAnalyticsRateUsHandler>(client_)
        .AddHandler<MvAnalyticsUpdateUsernameHandler>(client_)
        .Init();
  }

 private:
  MvAnalytics& backEnd_;
  IMvAnalytics& client_;
};

// The returned function captures the client by reference and must not be called once the client is
// gone. It takes the segmentation by value, so it can move it into the event model.
Analytics::EventSink SinkOf(IMvAnalytics& client) {
  return [&client](const std::string& name, std::optional<ValueMap> segmentation) {
    client.Events().RecordEventAsync(Plugins::MvAnalytics::MvEventModel(name, std::move(segmentation), 1),
                                     false);
  };
}

}  // namespace

// The first tag marks the log lines of buttons and the second those of toggles. They differ only
// in the case of their first letter, so a search of the log has to allow for both.
MvAnalyticsUiHandler::MvAnalyticsUiHandler(SimpleUi::IWindowsController& windowController,
                                           IMvAnalytics& client)
    : ASegmentUiHandler("mvAnalyticsUiHandler", "MvAnalyticsUiHandler", windowController, SinkOf(client)) {}

MvAnalyticsSaveSettingsHandler::MvAnalyticsSaveSettingsHandler(IMvAnalytics& client)
    : ASettingsSender("MvAnalyticsSaveSettingsHandler", SinkOf(client)) {}

// Opening and closing go to the client's view service, which has its own calls for them, and not
// out as "openview" and "closeview" events as in AKitViewHandler.
void MvAnalyticsViewHandler::PublishOpenView(const std::string& name) {
  Log::Info("[MvAnalyticsViewHandler] Active window " + name);
  client_.Views().RecordOpenViewAsync(name, false);
}

void MvAnalyticsViewHandler::PublishCloseView(const std::string& name) {
  Log::Info("[MvAnalyticsViewHandler] Close window " + name);
  client_.Views().RecordCloseViewAsync(name, false);
}

}  // namespace Handlers

// The back end and its initializer are installed as a pair: the back end's own class adds no
// handlers, and gets them when the initializer runs.
void MvAnalyticsServiceInstaller::Install(inject::Container& container) {
  Analytics::InstallBackEnd<MvAnalytics, Handlers::MvAnalyticsInitializer>(container);
}

}  // namespace Libs::AnalyticsMoravel
