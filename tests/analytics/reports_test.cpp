/*
 * Runs the analytics client against a fake network and compares the addresses and bodies of what
 * it sends, from single events to crash reports and remote configuration. RunningClient supplies
 * the device, the recorded requests and a folder that outlives a run, so a second Run shows what
 * was stored. Reading the requests also empties the record, so a check sees only what came since
 * the last reading. Settings in config_ and auth_ must be in place before Start hands them to the
 * client.
 */
#include "analytics/client/store/local_store.h"
#include "running_client.h"

namespace {

using namespace Plugins::MvAnalytics;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::StartsWith;
using types::ValueMap;

using Reports = RunningClient;

// The JSON text that a body holds in that member, in compact form.
std::string Embedded(const std::string& body, const char* member) {
  // The member is a string whose content is JSON again, so it is parsed twice. Writing it out anew
  // evens out the spacing for the comparison.
  const std::string text = io::FromJson<ValueMap>(body).Find(member)->Get<std::string>();
  return io::ToJson(io::FromJson<types::Value>(text));
}

TEST_F(Reports, HaveTheirAddressesAndBodies) {
  // The expected addresses have a single slash after the server, so the client must cope with one
  // at the end of the setting.
  auth_.ServerUrl += '/';
  SwitchOn();
  // The reported tz is the offset without summer time, in milliseconds: 10800 s - 3600 s = 7200 s,
  // which gives 7200000.
  device_->clock().utcOffset(types::TimeSpan::FromSeconds(10800));
  device_->settings().summerTime = types::TimeSpan::FromSeconds(3600);
  Start();
  Sent();
  const std::string stamp = R"("ts":1700000000000,"tz":7200000.0,"appv":"1.2.3","rp":"Android"})";
  // Takes all requests since the last check and wants exactly one, so a call that should send
  // nothing is caught by the next expectation. The path ends in the device id and the ids of user
  // and location, with a dash for an unknown one. A failed ASSERT leaves only this lambda, not the
  // test.
  const auto expect = [&](web::Method method, const std::string& path, const std::string& body) {
    const std::vector<web::Request> sent = Sent();
    ASSERT_EQ(sent.size(), 1) << path;
    EXPECT_EQ(sent[0].method, method);
    EXPECT_EQ(sent[0].url, std::string(Server) + path + "/phone/-/-");
    EXPECT_EQ(sent[0].contentType, "application/json");
    EXPECT_EQ(sent[0].body, body);
  };
  const auto expectEvent = [&](const std::string& members) {
    expect(web::Method::Post, "/events", "[{" + members + ',' + stamp + ']');
  };

  // An event without a key must be dropped; otherwise the next check would find two requests.
  client_->Events().RecordEventAsync("", false);
  client_->Events().RecordEventAsync("plain", false);
  expectEvent(R"("key":"plain","count":1)");
  // Segments keep the order in which they were given, z before a, and the largest 64-bit integer
  // arrives without rounding. A sum that is given as 0 is written, while the plain event above has
  // none.
  client_->Events().RecordEventAsync("full", ValueMap{{"z", "ä"}, {"a", INT64_MAX}, {"on", true}}, false, 2,
                                     0, 1.5);
  expectEvent(
      R"("key":"full","count":2,"sum":0.0,"dur":1.5,"seg":{"z":"ä","a":9223372036854775807,"on":true})");
  // Ratings of 0 and 6 lie outside the range and send nothing, so the single request is the one
  // for 5.
  for (const int stars : {0, 6, 5}) client_->StarRating().ReportStarRatingAsync("android", "1.0", stars);
  expectEvent(
      R"("key":"[CLY]_star_rating","count":1,"seg":{"platform":"android","app_version":"1.0","rating":5})");

  // An empty list sends no request, so the body at index 0 belongs to the list with one event.
  client_->Events().ReportMultipleEventsAsync({});
  client_->Events().ReportMultipleEventsAsync({MvEventModel("one")});
  EXPECT_EQ(Embedded(SentBodies().at(0), "events"), R"([{"key":"one","count":1,)" + stamp + ']');

  client_->Balance().RecordChangeVirtualCurrencyBalance("coins", -3, "shop", "axe");
  expect(web::Method::Post, "/balances",
         R"({"vc":"coins","d":-3,"s":"shop","arg":"axe","ts":1700000000000,"appv":"1.2.3","rp":"Android"})");
  client_->ThirdParty().SetAppmetricaDeviceId("4/2");
  expect(web::Method::Post, "/thirdparty/appmetrica/deviceid/4%2F2", "null");

  Services::IUserDetailsMvService& details = client_->UserDetails();
  // Keys differ by case, and a later operation on a key replaces the earlier one and moves to the
  // end. Max on Level therefore ousts Set, and level comes first.
  details.Set("Level", 1);
  details.Increment("level");
  details.Max("Level", 2);
  // Saving does not use up the collected changes: the second save sends the same body.
  for (int save = 0; save < 2; ++save) {
    details.SaveAsync();
    expect(web::Method::Put, "/userprops",
           R"([{"key":"level","upd":{"op":2,"v":1}},{"key":"Level","upd":{"op":4,"v":2}}])");
  }
}

TEST_F(Reports, NumberEventsWithinASessionAndMarkTheFirstLaunch) {
  config_.EnableFirstAppLaunchSegment = true;
  Run();
  // The number counts events of one key within a session: craft gets 1 and later 2, while other
  // starts at 1 for itself.
  client_->Events().RecordEventAsync("craft", ValueMap{{"item", "Axe"}}, true);
  client_->Events().RecordEventAsync("other", true);
  client_->Events().RecordEventAsync(MvEventModel("craft"), true);
  EXPECT_THAT(SentBodies(),
              ElementsAre(HasSubstr(R"({"item":"Axe","numberInSameSession":1,"firstAppLaunch":true})"),
                          HasSubstr(R"({"numberInSameSession":1,)"),
                          HasSubstr(R"({"firstAppLaunch":true,"numberInSameSession":2})")));
  // A minute without a touch ends the session and the touch begins another, so craft starts at 1
  // again and no longer counts as the first launch. Their requests are thrown away before the
  // check.
  device_->Step(60);
  Touch();
  Sent();
  client_->Events().RecordEventAsync("craft", true);
  EXPECT_THAT(SentBodies(), ElementsAre(HasSubstr(R"({"numberInSameSession":1,"firstAppLaunch":false})")));
}

TEST_F(Reports, LogTheirErrorsInsteadOfRaisingThem) {
  // With manual handling no session begins at the start, so the launch segment cannot be worked
  // out. The error goes to the log, both calls return normally and nothing is sent.
  config_.EnableFirstAppLaunchSegment = config_.EnableManualSessionHandling = true;
  Run();
  client_->Events().RecordEventAsync("too early", false);
  client_->ReportAll();
  EXPECT_THAT(log_.troubles,
              ElementsAre("FirstLaunchAppHelper.Process should be called when session begins"));
  EXPECT_THAT(Sent(), IsEmpty());
}

TEST_F(Reports, TimeAViewFromItsFirstOpening) {
  Run();
  // The second opening does not restart the clock: two steps of 2 s give dur 4.0 at the first
  // close. The second close finds no open view and so reports no duration.
  for (int opening = 0; opening < 2; ++opening) {
    client_->Views().RecordOpenViewAsync("Map", true);
    device_->Step(2);
  }
  client_->Views().RecordCloseViewAsync("Map", false);
  client_->Views().RecordCloseViewAsync("Map", false);
  const std::string view = R"([{"key":"[CLY]_view","count":1,)";
  const std::string map = R"("seg":{"name":"Map","segment":"android",)";
  const std::string visit = map + R"("exit":0,"visit":1,"start":1,"bounce":0})";
  const std::string exit = map + R"("exit":1,"visit":0,"start":0,"bounce":0})";
  EXPECT_THAT(SentBodies(), ElementsAre(StartsWith(view + visit), StartsWith(view + visit),
                                        StartsWith(view + R"("dur":4.0,)" + exit), StartsWith(view + exit)));
}

TEST_F(Reports, OfAnInterruptedRunGoOutOnceAtAPause) {
  SwitchOn();
  {
    // Plays the part of a run that ended before its events were sent. The block closes this store
    // before the client starts.
    LocalStore store;
    store.nonViewEvents.Enqueue(MvEventModel("left", ValueMap{{"b", 2}, {"a", 0.5}}));
    store.viewEvents.Enqueue(MvEventModel(MvEventModel::ViewEvent));
  }
  Run();
  // The pause sends views first, although the other event was stored first, and the segment still
  // has b before a.
  device_->SetPaused(true);
  EXPECT_THAT(SentBodies(), ElementsAre(HasSubstr("[CLY]_view"), HasSubstr(R"("seg":{"b":2,"a":0.5})")));
  // The events went out at the pause, so a further run must find none left in the store.
  Run();
  device_->SetFocused(false);
  EXPECT_THAT(Sent(), IsEmpty());
}

TEST_F(Reports, TellOfCrashesWithTheLatestBreadcrumbs) {
  config_.EnableAutomaticCrashReporting = true;
  config_.TotalBreadcrumbsAllowed = 2;
  Run();
  // Without a path for crash reports the error stays in the log, although automatic reporting is
  // on.
  types::Log::Error("Nowhere to go");
  EXPECT_THAT(Sent(), IsEmpty());

  auth_.CrashReportPath = "crashes";
  Run();
  // The limit of 1000 counts characters, not bytes: these take 2000 bytes in UTF-8 and stay whole,
  // while the added cut falls away. Of the three breadcrumbs, old is lost because two are allowed.
  std::string longest;
  for (int count = 0; count < 1000; ++count) longest += "ä";
  for (const std::string& crumb : {std::string("old"), std::string("new"), longest + "cut"})
    client_->CrushReports().AddBreadcrumbs(crumb);
  device_->SetPaused(true);
  // Errors during a pause and mere warnings make no report, so of the logged lines only Broken
  // does. It counts as fatal, unlike the report sent by hand.
  types::Log::Error("While away");
  device_->SetPaused(false);
  device_->SetFocused(true);
  types::Log::Warning("No crash");
  types::Log::Error("Broken");
  client_->CrushReports().SendCrashReportAsync("By hand", "trace", types::LogKind::Log,
                                               ValueMap{{"level", 3}});

  const std::vector<web::Request> sent = Sent();
  ASSERT_EQ(sent.size(), 2);
  EXPECT_EQ(sent[0].url, std::string(Server) + "/crashes/phone/-/-");
  EXPECT_THAT(Embedded(sent[0].body, "crash"),
              testing::AllOf(HasSubstr(R"("_name":"Broken")"), HasSubstr(R"("_nonfatal":false)")));
  EXPECT_EQ(Embedded(sent[1].body, "crash"),
            R"({"_os":"android","_os_version":"Headless 1.0","_manufacture":"Headless","_device":"Phone",)"
            R"("_resolution":"1920 x 1080 @ 60Hz","_app_version":"1.2.3","_cpu":"Generic","_opengl":"None",)"
            R"("_ram_total":"4096","_bat":"-1","_orientation":"LandscapeLeft","_online":"True",)"
            R"("_name":"By hand","_error":"trace","_nonfatal":true,"_logs":"new\n)" +
                longest + R"(","_custom":{"level":3}})");
}

TEST_F(Reports, FallBackOnTheLastGoodConfiguration) {
  phoneId_ = "a&b";
  // Starts a new run for each reply, so an old configuration can only come from storage. The begin
  // gets an ordinary answer first, and the given reply meets the configuration request alone.
  const auto fetch = [&](const Reply& reply) {
    Always({});
    Run();
    Always(reply);
    client_->RemoteConfigs().InitConfig();
    device_->Step();
    const auto& configs = client_->RemoteConfigs().Configs();
    return configs ? configs->ToString() : "none";
  };
  EXPECT_EQ(fetch(Offline), "none");
  EXPECT_THAT(SentPaths(), ElementsAre("/o/sdk/a%26b/-/-?&device_id=a%26b&method=fetch_remote_config"));
  EXPECT_EQ(fetch({.body = R"({"old": 1})"}), "old=1");
  // A good answer replaces the stored configuration instead of being merged into it: old is gone.
  EXPECT_EQ(fetch({.body = R"({"speed": 2, "mode": "easy"})"}), "speed=2;mode=easy");
  // JSON that is no object, an error status with a readable body and a dead network all leave the
  // stored configuration in force.
  for (const Reply& failure : {Reply{.body = "[1]"}, Reply{.body = "null"}, Reply{500, "{}"}, Offline})
    EXPECT_EQ(fetch(failure), "speed=2;mode=easy");
}

}  // namespace
