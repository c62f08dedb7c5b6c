/*
 * Follows a session of the analytics client from its begin through extension to its end, with the
 * requests that are stored when the network fails. Time advances only through device steps and
 * touches, and a timer of 60 seconds decides whether a session is extended or ended. Failed or
 * unanswered requests pass through the local store and are replayed later or in the next run,
 * which shares the folder. The last tests swap the fake network for a real transport and a server
 * on the same machine.
 */
#include <set>

#include "analytics/client/store/local_store.h"
#include "engine/device/prefs.h"
#include "loopback_server.h"
#include "monetization/external_addresses.h"
#include "running_client.h"
#include "web/curl_transport.h"

namespace {

using namespace Plugins::MvAnalytics;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::StartsWith;
using Texts = std::vector<std::string>;

class Sessions : public RunningClient {
 protected:
  // The amount serves as a mark by which a test finds the request again: Spend(2) puts "d":-2 into
  // the body. Balance changes are also kept when the network fails, which events are not.
  void Spend(std::int64_t coins) {
    client_->Balance().RecordChangeVirtualCurrencyBalance("coins", -coins, "shop", {});
  }
};

TEST_F(Sessions, GoOnWhileTouchedAndBeginAgainAtTheNextTouch) {
  Run();
  // Stopped game time must not stop the session, whose timer runs on unscaled time.
  device_->clock().timeScale(0);
  device_->Step(30);
  // This touch lies within the first minute, so the timer extends the session at 30 + 29.5 + 0.5 =
  // 60 s and not before. The next minute has no touch and ends it; the one after that sends
  // nothing more.
  Touch();
  device_->Step(29.5);
  EXPECT_EQ(SentPaths(), Texts{});
  device_->Step(0.5);
  EXPECT_EQ(SentPaths(), Texts{"/sessions/extend/phone/-/-"});
  device_->Step(60);
  device_->Step(60);
  EXPECT_EQ(SentPaths(), Texts{"/sessions/end/phone/-/-"});

  // An event is sent even between sessions but begins none. Only the first touch does, and the
  // second finds the session running.
  client_->Events().RecordEventAsync("idle", false);
  Touch();
  Touch();
  EXPECT_EQ(SentPaths(), (Texts{"/events/phone/-/-", "/sessions/begin/-/phone/-/-"}));
}

TEST_F(Sessions, HandledByHandBeginAtATouchAndNeverEnd) {
  config_.EnableManualSessionHandling = true;
  SwitchOn();
  Start();
  EXPECT_EQ(SentPaths(), Texts{});
  Touch();
  // Ten minutes of idling and the quit send neither an extension nor an end, because both are left
  // to the game.
  device_->Step(600);
  Quit();
  EXPECT_EQ(SentPaths(), Texts{"/sessions/begin/-/phone/-/-"});
}

TEST_F(Sessions, TakeNothingButAnAddressFromTheEchoService) {
  // Only an answer that is an address as a whole, apart from white space around it, gets into the
  // path; otherwise a dash stands there. The length of 10 keeps the text behind the null
  // character, which a plain literal would lose. A valid address under status 503 does not count
  // either.
  const std::pair<Reply, std::string> cases[] = {
      {{.body = " 203.0.113.7\n"}, "203.0.113.7"},   {{.body = "2001:db8::1"}, "2001:db8::1"},
      {{.body = "../../userprops?"}, "-"},           {{.body = std::string("1.2.3.4\0/x", 10)}, "-"},
      {{.status = 503, .body = "203.0.113.7"}, "-"}, {Offline, "-"}};
  for (const auto& [echo, segment] : cases) {
    // The echo request is the only Get here, so the begin still gets an ordinary answer.
    reply_ = [&echo](const web::Request& request) {
      return request.method == web::Method::Get ? echo : Reply{};
    };
    SwitchOn();
    ExternalAddresses::Current().ipEcho = "https://echo.invalid";
    Start();
    device_->Step();
    EXPECT_EQ(SentPaths(), (Texts{"https://echo.invalid", "/sessions/begin/" + segment + "/phone/-/-"}));
    // reply_ refers into cases, which ends with this function, while the fixture's device would
    // live longer and could still ask it.
    device_.reset();
  }
}

TEST_F(Sessions, KeepTheFirstUserUidAndPassOverRubbish) {
  // The id is 2^53 + 1, which a double would round to an even number, so it must be read as an
  // integer. The location id is accepted as text.
  Always({.body = R"({"user_uid": 9007199254740993, "location_uid": "7"})"});
  Run();
  Spend(1);
  EXPECT_EQ(SentPaths(), Texts{"/balances/phone/9007199254740993/7"});

  // Each run gets an unreadable begin answer and logs it once. The user id comes from the store,
  // but the location id was not kept and falls back to a dash.
  for (const char* rubbish : {"<html>", "null", "[1]", R"({"user_uid": 1.5})"}) {
    log_.troubles.clear();
    Always({.body = rubbish});
    Run();
    Spend(1);
    EXPECT_EQ(SentPaths(), Texts{"/balances/phone/9007199254740993/-"}) << rubbish;
    EXPECT_THAT(log_.troubles, ElementsAre(HasSubstr("cannot be read")));
  }
}

TEST_F(Sessions, ChangeTheDeviceIdWithinOneTimerAndKeepIt) {
  Run();
  device_->Step(30);
  // Ends the session under the old id, and the touch begins one under the new id. By 105 s there
  // is one extension and no end; a second timer started here would tick at 90 s, find no new touch
  // and end the session.
  client_->Device().ChangeDeviceIdAndEndCurrentSessionAsync("a/b?c");
  Touch();
  device_->Step(30);
  device_->Step(45);
  // Merging sends nothing by itself. In a path both .. and an empty id become a dash, since ..
  // would be read as a step upwards, but the stored id stays as given.
  client_->Device().ChangeDeviceIdAndMergeSessionDataAsync("..");
  client_->ThirdParty().SetAppmetricaDeviceId("");
  EXPECT_EQ(SentPaths(),
            (Texts{"/sessions/end/phone/-/-", "/sessions/begin/-/a%2Fb%3Fc/-/-",
                   "/sessions/extend/a%2Fb%3Fc/-/-", "/thirdparty/appmetrica/deviceid/-/-/-/-"}));
  Run();
  EXPECT_EQ(client_->Device().DeviceId(), "..");
}

TEST_F(Sessions, DoNotBeginWithoutAServer) {
  auth_.ServerUrl.clear();
  SwitchOn();
  Start();
  Quit();
  EXPECT_EQ(log_.troubles, Texts{"Server URL is required."});
  EXPECT_EQ(Sent().size(), 0u);
}

// --- stored requests

TEST_F(Sessions, ReplayTheNewestFailuresOfTheNetworkOnce) {
  config_.StoredRequestLimit = 2;
  Run();
  Always(Offline);
  // The store holds two requests, so the oldest, with 1, makes room for 2 and 3.
  for (const int coins : {1, 2, 3}) Spend(coins);
  client_->Events().RecordEventAsync("not kept", false);
  device_->Step();
  Always({.status = 500});
  // Status 500 is an answer from the server, so this change is not stored. The touch makes the
  // coming timer extend the session.
  Spend(4);
  Touch();
  Sent();

  Always(Offline);
  // Reaches the first minute: the two stored changes go out again, followed by the extension. They
  // fail once more and are not kept a second time, so the next minute brings only the end.
  device_->Step(59.9);
  EXPECT_THAT(SentBodies(),
              ElementsAre(HasSubstr(R"("d":-2)"), HasSubstr(R"("d":-3)"), StartsWith(R"({"ts":)")));
  device_->Step(60);
  EXPECT_EQ(SentPaths(), Texts{"/sessions/end/phone/-/-"});
  EXPECT_EQ(log_.troubles, Texts{});
}

TEST_F(Sessions, KeepWhatIsUnansweredAtQuitForTheNextBegin) {
  Always({.body = R"({"user_uid": 5})"});
  Run();
  // Answers now take longer than the wait at a quit, so the change and the end both count as
  // unanswered and are stored.
  network_->frames = 1000;
  Spend(1);
  Quit();
  // After the quit an event is neither kept nor sent: the next run shows no trace of it.
  client_->Events().RecordEventAsync("after the end", true);

  SwitchOn();
  Start();
  EXPECT_EQ(SentPaths(),
            (Texts{"/balances/phone/5/-", "/sessions/end/phone/5/-", "/sessions/begin/-/phone/5/-"}));
  // This time the answers come within the wait.
  network_->frames = 50;
  Quit();
  SwitchOn();
  Start();
  EXPECT_EQ(SentPaths(), Texts{"/sessions/begin/-/phone/5/-"});
  EXPECT_EQ(log_.troubles, Texts{});
}

TEST_F(Sessions, AreStoredBeginFirstWhenTheEchoServiceHangs) {
  SwitchOn();
  ExternalAddresses::Current().ipEcho = "https://echo.invalid";
  network_->frames = 1000;
  Start();
  // A killed app would tell of no begin that waits for long.
  EXPECT_LT(Sent().at(0).timeLimitSeconds, 10);
  // The begin still waits for the address, so it is stored with a dash in its place. It has to
  // come before its end, and the next run replays them in that order ahead of its own begin.
  Quit();
  SwitchOn();
  Start();
  EXPECT_EQ(SentPaths(),
            (Texts{"/sessions/begin/-/phone/-/-", "/sessions/end/phone/-/-", "/sessions/begin/-/phone/-/-"}));
}

TEST_F(Sessions, EndOnceTheirBeginIsAnsweredWhenTheyAreShorterThanTheWaitForTheAddress) {
  Always({.body = R"({"user_uid": 42})"});
  SwitchOn();
  ExternalAddresses::Current().ipEcho = "https://echo.invalid";
  network_->frames = 1000;
  Start();
  // Only the echo request stays slow. The quit stops waiting for it, sends the begin without an
  // address and holds the end back until the answer has brought the user id 42.
  network_->frames = 1;
  Quit();
  EXPECT_EQ(SentPaths(),
            (Texts{"https://echo.invalid", "/sessions/begin/-/phone/-/-", "/sessions/end/phone/42/-"}));
}

TEST_F(Sessions, SpendTheOneReplayAtAQuitOfflineAndKeepTheEnd) {
  Run();
  Always(Offline);
  Spend(1);
  device_->Step();
  Sent();
  // The quit replays the stored change, which fails again and is given up, whereas the end fails
  // for the first time and is stored. So the next run sends the end but not the change.
  Quit();
  EXPECT_EQ(SentPaths(), (Texts{"/balances/phone/-/-", "/sessions/end/phone/-/-"}));
  SwitchOn();
  Start();
  EXPECT_EQ(SentPaths(), (Texts{"/sessions/end/phone/-/-", "/sessions/begin/-/phone/-/-"}));
}

TEST_F(Sessions, KeepABeginAfterAnyFailureButReadNoAnswerToItsReplay) {
  // A begin is stored even when the server answers with an error, unlike a balance change, and the
  // id in such an answer is ignored.
  Always({.status = 500, .body = R"({"user_uid": 5})"});
  Run();
  Always({.body = R"({"user_uid": 6})"});
  // The minute replays the begin and ends the idle session. The id 6 in the answer to the replay
  // is not taken over, so the change goes out without a user id.
  device_->Step(60);
  device_->Step();
  Spend(1);
  EXPECT_EQ(SentPaths(),
            (Texts{"/sessions/begin/-/phone/-/-", "/sessions/end/phone/-/-", "/balances/phone/-/-"}));
}

TEST_F(Sessions, BeginInSpiteOfDamagedRowsAndUid) {
  SwitchOn();
  device_->prefs().SetText("MvAnalytics.UserUid", "many");
  {
    LocalStore store;
    for (const char* json : {"{", "null", R"({"RequestType": 9, "RequestUrl": "x"})"})
      store.requestDao.Save({store.database.NewId(), json});
    store.requests.Enqueue({RequestType::Put, std::string(Server) + "/good", "{}"});
    store.nonViewEventDao.Save({store.database.NewId(), "[]"});
    store.nonViewEvents.Enqueue(MvEventModel("left", types::ValueMap{{"a", 1}}));
    // The damaged segment row points to the event enqueued just before, which must keep its own
    // segment. The event has to come first, because its Id is needed here.
    store.nonViewSegmentDao.Save({store.database.NewId(), "{}", store.nonViewEvents.Models().back().Id});
  }
  Start();
  EXPECT_EQ(SentPaths(), (Texts{"/good/phone/-/-", "/sessions/begin/-/phone/-/-"}));
  client_->ReportAll();
  EXPECT_THAT(SentBodies(), ElementsAre(HasSubstr(R"("seg":{"a":1})")));
  // Six complaints: the user id, three request rows, one event row and one segment row. The good
  // request and the good event still arrive.
  EXPECT_EQ(std::exchange(log_.troubles, {}).size(), 6);

  // The damage is reported once; another run finds nothing to complain about.
  Run();
  EXPECT_EQ(log_.troubles, Texts{});
}

TEST_F(Sessions, DoNotQuoteARequestThatCannotBeStored) {
  SwitchOn();
  LocalStore store;
  // Occupies the key that the next row would get, so that Enqueue fails in the database. The log
  // must name the failure without showing the body, which holds ids of the device.
  store.requestDao.Save({store.database.NewId() + 1, "takes the next row's key"});
  EXPECT_FALSE(store.requests.Enqueue({RequestType::Post, "begin", R"({"aid":"android-id"})"}));
  EXPECT_EQ(store.requests.Count(), 1);
  EXPECT_THAT(std::exchange(log_.troubles, {}),
              ElementsAre(testing::AllOf(HasSubstr("Request entity save failed"),
                                         testing::Not(HasSubstr("android-id")))));
}

// --- on the real network

TEST_F(Sessions, DeliverAFullQueueOnceWhenTheServerIsBack) {
  const LoopbackServer server;
  auth_.ServerUrl = server.url();
  Run();
  network_->frames = 1000;
  // One change fewer than the limit leaves room for the end that Quit adds, so the queue is
  // exactly full.
  for (int coins = 1; coins < config_.StoredRequestLimit; ++coins) Spend(coins);
  Quit();

  SwitchOn();
  device_->Part<web::Network>().Use<web::CurlTransport>();
  Start();
  // All stored requests plus the begin of this run. Resetting the device then sends its end, hence
  // one more in the final count.
  const std::size_t withBegin = config_.StoredRequestLimit + 1;
  device_->Part<web::Network>().WaitUntil([&] { return server.requests().size() >= withBegin; }, 60);
  device_.reset();
  // The set folds equal bodies together. With the total count it shows that no change is missing
  // and none came twice.
  std::set<std::string> bodies;
  for (const auto& request : server.requests()) {
    if (request.path.starts_with("/balances")) bodies.insert(request.body);
  }
  EXPECT_EQ(bodies.size(), config_.StoredRequestLimit - 1);
  EXPECT_EQ(server.requests().size(), withBegin + 1);
}

TEST_F(Sessions, ReachOnlyAServerThatPassesTheStandardCheck) {
  const TestAuthority authority;
  // The transport gets the same authority each time. A certificate for another name or one that
  // signed itself must stop the connection before any request arrives.
  const std::pair<ServerIdentity, bool> cases[] = {{authority.Issue(), true},
                                                   {authority.Issue("DNS:other.invalid"), false},
                                                   {TestAuthority::SelfSigned(), false}};
  for (const auto& [shown, isTrusted] : cases) {
    const LoopbackServer server({}, shown);
    auth_.ServerUrl = server.url();
    SwitchOn();
    device_->Part<web::Network>().Use<web::CurlTransport>(authority.file());
    Start();
    Spend(1);
    Quit();
    EXPECT_EQ(server.requests().empty(), !isTrusted);
  }
}

TEST_F(Sessions, OutliveAServerThatHangsOrDoesNotStopTalking) {
  // One server accepts the request and stays silent, the other sends 20 MiB of opening brackets.
  // Neither counts as an answer, so the begin is kept like the end.
  for (const LoopbackServer::Reply& reply :
       {LoopbackServer::Reply{.isSilent = true}, LoopbackServer::Reply{.body = std::string(20 << 20, '[')}}) {
    const LoopbackServer server(reply);
    auth_.ServerUrl = server.url();
    SwitchOn();
    device_->Part<web::Network>().Use<web::CurlTransport>();
    Start();
    // The request must have reached the server before the quit, or the test would not show an
    // answer that hangs.
    ASSERT_TRUE(StepInRealTimeUntil([&] { return !server.requests().empty(); }));
    Quit();

    // This run is back on the fake network, which records the replayed begin and end beside the
    // new begin.
    SwitchOn();
    Start();
    EXPECT_THAT(SentPaths(), testing::UnorderedElementsAre(HasSubstr("/begin/"), HasSubstr("/end/"),
                                                           HasSubstr("/begin/")));
  }
  EXPECT_EQ(log_.troubles, Texts{});
}

}  // namespace
