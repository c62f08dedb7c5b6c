/*
 * Checks the analytics client and the two log senders, GELF and Loggly, from their settings to
 * what goes over the wire. A test switches the device on, changes the network and settings it
 * needs, and then lets the project load, so that loading finds them in place. Fake transports
 * record the requests, while loopback servers with curl show what a server really receives. Tests
 * of the log senders and of the project's end wait in the splash, where the game's own start adds
 * nothing.
 */
#include <thread>

#include "analytics/client/client.h"
#include "analytics/logging/gelf_logger.h"
#include "analytics/logging/loggly.h"
#include "analytics_settings.h"
#include "engine/canvas/pointer.h"
#include "engine/device/prefs.h"
#include "journey.h"
#include "kits/app_metrica.h"
#include "loopback_server.h"
#include "monetization/external_addresses.h"
#include "web/curl_transport.h"

namespace {

using Plugins::GelfLogger::GelfLogger;
using Plugins::Loggly::Loggly;
using Plugins::MvAnalytics::IMvAnalytics;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using types::Log;
using Client = Plugins::MvAnalytics::Impl::MvAnalytics;

class Analytics : public Journey {
 protected:
  web::FakeTransport& UseFakeNetwork() { return device_->Part<web::Network>().Use<web::FakeTransport>(); }

  // Has to run before the project loads. The slash in the token makes its escaping visible in the
  // address as se%2Fcret, and the part after it is the same in both forms, so a search of the log
  // for cret finds either.
  static void SendLogsTo(const std::string& gelfUrl, const std::string& key, const std::string& logglyUrl) {
    GelfLogger& gelf = AnalyticsSettings<GelfLogger>("GelfLogger");
    gelf.host = gelfUrl;
    gelf.publicCerKey->text = key;
    Loggly& loggly = AnalyticsSettings<Loggly>("Loggly");
    loggly.baseUrl = logglyUrl;
    loggly.token = "se/cret";
  }
  // The project with its senders, whose start is not followed by the game's.
  void WaitInSplash() {
    device_->Part<kits::FakeAppMetrica>().deviceId.reset();
    Play(1);
  }
};

TEST_F(Analytics, AsShippedSendNothingAndOnlyCountSessions) {
  // The second round starts from the same folder, so the saved count goes from 1 to 2 although
  // nothing is sent.
  for (const int session : {1, 2}) {
    SwitchOn({.persistentData = folder_.path()});
    const web::FakeTransport& network = UseFakeNetwork();
    FinishLoading();
    Project().Resolve<IMvAnalytics>().Events().RecordEventAsync("craft", types::ValueMap{{"item", "Axe"}},
                                                                true, 1, 0);
    Play(0.1);
    EXPECT_THAT(network.requests, IsEmpty());
    EXPECT_EQ(device_->prefs().GetInt(GelfLogger::SessionSaveKey), session);
    EXPECT_EQ(device_->prefs().GetInt(Loggly::SessionSaveKey), session);
  }
  EXPECT_THAT(log_.lines,
              Contains("[EventMvServiceWrapper] RecordEventAsync, key: craft, segments: item=Axe, "
                       "count: 1, sum: 0, dur: "));
  EXPECT_THAT(log_.troubles, IsEmpty());
}

TEST_F(Analytics, TellARealServerOfAWholeSession) {
  const LoopbackServer server([](const LoopbackServer::Request& request) -> LoopbackServer::Reply {
    // The echoed address ends in a line break that the begin path must not contain. The ids 42 and
    // 7 come back in the paths of later requests, where the begin request still has -/-.
    return {.body = request.path == "/ip" ? "203.0.113.7\n" : R"({"user_uid":42,"location_uid":7})"};
  });
  // The one request to that path that holds that text, with its time taken out.
  const auto bodyTo = [&](const std::string& path, const std::string& text = {}) {
    std::vector<std::string> bodies;
    StepInRealTimeUntil([&] {
      // Bodies are gathered within one round, and the waiting ends with the first round that finds
      // one, so a request is not counted twice.
      for (const LoopbackServer::Request& request : server.requests()) {
        if (request.method == "POST" && request.path == path && request.body.find(text) != std::string::npos)
          bodies.push_back(request.body);
      }
      return !bodies.empty();
    });
    // Other counts come back as text, such as 2 requests, so the comparison in the caller fails
    // and shows the number.
    if (bodies.size() != 1) return std::to_string(bodies.size()) + " requests";
    // The 5 skips "ts": and the 13 covers a time in milliseconds, so a number of 13 digits becomes
    // T.
    return bodies[0].replace(bodies[0].find(R"("ts":1700000)") + 5, 13, "T");
  };
  SwitchOn({.deviceId = "phone"});
  device_->Part<web::Network>().Use<web::CurlTransport>();
  Client& settings = AnalyticsSettings<Client>("MvAnalytics");
  settings.Auth.ServerUrl = server.url() + "/api";
  ExternalAddresses::Current().ipEcho = server.url() + "/ip";
  FinishLoading();

  const std::string metrics =
      R"("metrics":{"_os":"android","_os_version":"Headless 1.0","_device":"Headless",)"
      R"("_resolution":"1920 x 1080 @ 60Hz","_app_version":"1.2.3","_density":"400","_locale":"English"},)";
  EXPECT_EQ(bodyTo("/api/sessions/begin/203.0.113.7/phone/-/-"),
            R"({"aid":"0123456789abcdef","ts":T,)" + metrics + R"("rp":"Android"})");
  auto& client = dynamic_cast<Client&>(Project().Resolve<IMvAnalytics>());
  // Events go to a path with the ids in it, so the test waits for the begin reply to be stored
  // before recording.
  ASSERT_TRUE(StepInRealTimeUntil([&] { return device_->prefs().Has("MvAnalytics.UserUid"); }));

  client.Events().RecordEventAsync("craft", types::ValueMap{{"item", "Axe"}}, true, 1, 0);
  client.Balance().RecordChangeVirtualCurrencyBalance("coins", -3, "shop", "axe");
  EXPECT_EQ(bodyTo("/api/events/phone/42/7", R"("key":"craft")"),
            R"([{"key":"craft","count":1,"sum":0.0,"seg":{"item":"Axe","numberInSameSession":1},"ts":T,)"
            R"("tz":0.0,"appv":"1.2.3","rp":"Android"}])");
  EXPECT_EQ(bodyTo("/api/balances/phone/42/7", "axe"),
            R"({"vc":"coins","d":-3,"s":"shop","arg":"axe","ts":T,"appv":"1.2.3","rp":"Android"})");

  // Game time stands still while a step as long as SessionDuration passes, so the session must be
  // extended by time that timeScale does not slow.
  device_->clock().timeScale(0);
  device_->Part<engine::Pointers>().Press({});
  device_->Step(settings.Config.SessionDuration);
  EXPECT_EQ(bodyTo("/api/sessions/extend/phone/42/7"), R"({"ts":T})");

  device_->Quit();
  device_->Step();
  device_->Part<web::Network>().Use<web::FakeTransport>();  // no frame carries anything after the quit
  EXPECT_EQ(bodyTo("/api/sessions/end/phone/42/7"), R"({"ts":T,)" + metrics + R"("rp":"Android"})");
  EXPECT_THAT(server.requests(), Contains(testing::Field(&LoopbackServer::Request::path,
                                                         HasSubstr("/api/thirdparty/appmetrica/deviceid/"))));
  EXPECT_THAT(log_.troubles, IsEmpty());
}

TEST_F(Analytics, EndTheSessionWithTheProject) {
  SwitchOn();
  const web::FakeTransport& network = UseFakeNetwork();
  AnalyticsSettings<Client>("MvAnalytics").Auth.ServerUrl = "https://service.invalid";
  WaitInSplash();
  EXPECT_EQ(Client::Instance(), &Project().Resolve<IMvAnalytics>());
  engine::Destroy(inject::ProjectContext::Find()->object());
  device_->Step();
  EXPECT_EQ(Client::Instance(), nullptr);
  EXPECT_THAT(network.requests.back().url, HasSubstr("/sessions/end/"));
  EXPECT_THAT(log_.troubles, IsEmpty());
}

// A server that is not there would take what waits to be sent.
TEST_F(Analytics, OnlyWriteToTheLogWithoutANetwork) {
  // The address is set but no transport is put in, and then no real client may exist.
  SwitchOn();
  AnalyticsSettings<Client>("MvAnalytics").Auth.ServerUrl = "https://service.invalid";
  WaitInSplash();
  EXPECT_EQ(Client::Instance(), nullptr);
}

TEST_F(Analytics, SendErrorsAndTaggedLinesUntilTheFirstException) {
  SwitchOn({.deviceId = "phone"});
  web::FakeTransport& network = UseFakeNetwork();
  SendLogsTo("https://gelf.invalid/gelf", "key", "https://logs.invalid");
  WaitInSplash();
  Project().Resolve<Plugins::GelfLogger::IGelfLogger>().AddNamespace("Splash");
  Project().Resolve<Plugins::Loggly::ILoggly>().AddNamespace("Splash");
  network.requests.clear();
  device_->clock().SetUtcNow(types::DateTime::FromUnixSeconds(1000));

  // None of these may appear below, since ElementsAre accounts for each request. A tag needs its
  // brackets in order, which the second text lacks.
  for (const char* dropped :
       {"No tag", "] [Inventory", "[RequestMvHelper] x", "[AndroidIdHelper] x", "[SplashView] x"})
    Log::Info(dropped);
  IMvAnalytics& logOnly = Project().Resolve<IMvAnalytics>();
  logOnly.Events().RecordEventAsync("dropped", true);
  logOnly.Balance().RecordChangeVirtualCurrencyBalance("coins", 1, "dropped", {});
  logOnly.ThirdParty().SetAppmetricaDeviceId("dropped");
  Log::Warning("[Inventory] Warning");
  Log::Assert("[Inventory] Assert");
  // Logged from another thread; join fixes its place before the next line. The tag is found in the
  // middle of the text and becomes _class_type.
  std::thread([] { Log::Info("Now [Inventory] is full"); }).join();
  // Expected at GELF and not at Loggly, so the two senders choose their tags separately.
  Log::Info("[CreateNewItemProcessor] For one of them");
  Log::Error("Error");
  // The first exception is the last thing sent: Second and Later are expected in neither list.
  Log::Exception(std::runtime_error("First"));
  Log::Exception(std::runtime_error("Second"));
  Log::Error("Later");
  device_->Step();

  // GELF requests are told apart by their certificate handler, which Loggly requests lack.
  std::vector<std::string> gelf, loggly;
  for (const web::Request& request : network.requests) {
    EXPECT_THAT(request.url, testing::AnyOf("https://gelf.invalid/gelf",
                                            "https://logs.invalid/inputs/se%2Fcret/tag/http"));
    EXPECT_EQ(request.contentType, "application/x-www-form-urlencoded");
    (request.certificateHandler ? gelf : loggly).push_back(request.body);
  }
  EXPECT_THAT(
      gelf,
      ElementsAre(
          R"({"version":"1.1","host":"game","short_message":"Now [Inventory] is full","timestamp":1000,)"
          R"("level":6,"_os":"android","_os_version":"Headless 1.0","_device":"Phone",)"
          R"("_device_uid":"phone","_resolution":"1920 x 1080 @ 60Hz","_app_version":"1.2.3",)"
          R"("_app_id":"local.headless.game","_app_name":"Game","_cpu":"Generic","_opengl":"None",)"
          R"("_memory_size":"4096","_gpu_memory_size":"1024","_battery":"-1",)"
          R"("_orientation":"LandscapeLeft","_online":"True","_session":"1","_stack_trace":"",)"
          R"("_class_type":"Inventory"})",
          HasSubstr("For one of them"), HasSubstr(R"("Error","timestamp":1000,"level":3)"),
          HasSubstr(R"("First","timestamp":1000,"level":2)")));
  EXPECT_THAT(
      loggly,
      ElementsAre(
          R"({"LogType":3,"OS":"android","OSVersion":"Headless 1.0","Device":"Phone","DeviceUid":"phone",)"
          R"("Session":1,"Resolution":"1920 x 1080 @ 60Hz","AppVersion":"1.2.3",)"
          R"("AppId":"local.headless.game","AppName":"Game","Cpu":"Generic","Opengl":"None",)"
          R"("MemorySize":"4096","GpuMemorySize":1024,"Battery":"-1","Orientation":"LandscapeLeft",)"
          R"("Online":"True","Message":"Now [Inventory] is full","StackTrace":""})",
          HasSubstr(R"("Message":"Error")"), HasSubstr(R"({"LogType":4,)")));
}

TEST_F(Analytics, SendNoLogInTheClearOrWithoutAKey) {
  // Either condition is enough to silence GELF: an address without encryption, or a key of mere
  // white space. Loggly has a plain http address in both rounds.
  for (const auto& [gelfUrl, key] :
       {std::pair("http://gelf.invalid", "key"), {"https://gelf.invalid", " \n"}}) {
    SwitchOn();
    const web::FakeTransport& network = UseFakeNetwork();
    SendLogsTo(gelfUrl, key, "http://logs.invalid");
    WaitInSplash();
    Log::Error("Error");
    device_->Step();
    EXPECT_THAT(network.requests, IsEmpty());
  }
  EXPECT_THAT(log_.troubles, Contains("[Loggly] Nothing is sent: the address is not an https one"));
  EXPECT_THAT(log_.lines, Not(Contains(HasSubstr("cret"))));
}

TEST_F(Analytics, SendTheLogOnlyToServersThatProveWhoTheyAre) {
  const TestAuthority authority;
  const ServerIdentity pinned = TestAuthority::SelfSigned();
  // Each round gives both servers the same certificate. A self-signed one matches the key pinned
  // for GELF but comes from no authority; an issued one satisfies Loggly and has the wrong key for
  // GELF. One server receives the log and the other nothing.
  for (const bool hasPinnedKey : {true, false}) {
    // The one that an authority vouches for is Loggly's, and the wrong one for GELF.
    const ServerIdentity shown = hasPinnedKey ? pinned : authority.Issue();
    const LoopbackServer elsewhere({}, shown);
    // 307 asks for the same request, body included, at another address, so following it would hand
    // the log to elsewhere, which must stay empty.
    const LoopbackServer::Reply redirect{.status = 307, .headers = "Location: " + elsewhere.url() + "\r\n"};
    const LoopbackServer gelf(redirect, shown);
    const LoopbackServer loggly(redirect, shown);
    SwitchOn();
    device_->Part<web::Network>().Use<web::CurlTransport>(authority.file());
    SendLogsTo(gelf.url(), *pinned.certificate.PublicKeyText() + '\n', loggly.url());
    WaitInSplash();
    Log::Error("Broken");

    const LoopbackServer& trusted = hasPinnedKey ? gelf : loggly;
    EXPECT_TRUE(StepInRealTimeUntil([&] {
      return std::ranges::any_of(trusted.requests(), [](const LoopbackServer::Request& request) {
        return request.body.find(R"("Broken")") != std::string::npos;
      });
    }));
    // The condition is never met, so this lets 0.3 seconds pass in which an unwanted request could
    // still arrive.
    device_->Part<web::Network>().WaitUntil([] { return false; }, 0.3);
    EXPECT_THAT((hasPinnedKey ? loggly : gelf).requests(), IsEmpty());
    EXPECT_THAT(elsewhere.requests(), IsEmpty());
    // Ends the device before the servers of this round are destroyed.
    device_.reset();
  }
}

}  // namespace
