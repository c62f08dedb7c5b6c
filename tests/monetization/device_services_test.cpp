/*
 * Checks the services through which the game meets the phone and the network. The fixture is
 * switched on when it is constructed; a test then swaps the web transport, moves the clock or
 * sends a message as the system would, and reads the outcome from callbacks, from the fake phone's
 * record or from the log. A second SwitchOn within a test stands for a new start with the stored
 * data kept. The validators are tested without the fixture, against servers that run on this
 * machine.
 */
#include <cstdlib>

#include "analytics/identifiers.h"
#include "core/utils/storage/player_prefs.h"
#include "engine/content/scenes.h"
#include "engine/objects/messages.h"
#include "kits/notifications.h"
#include "loopback_server.h"
#include "monetization/certificate_validators.h"
#include "monetization/device/geo_location_service.h"
#include "monetization/device/network_connection_checker.h"
#include "monetization/device/notification_service.h"
#include "monetization/external_addresses.h"
#include "monetization/support_mail.h"
#include "monetization/vibration_service.h"
#include "project_fixture.h"
#include "web/curl_transport.h"

namespace {

using namespace MvUtils;
using testing::Contains;
using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;
using testing::Not;
using testing::StartsWith;
using types::TimeSpan;

class DeviceServices : public ProjectFixture {
 protected:
  DeviceServices() { SwitchOn(); }

  web::FakeTransport& AnswerWith(const web::FakeTransport::Reply& reply) {
    auto& network = device_->Part<web::Network>().Use<web::FakeTransport>();
    // Captures the reply by value, since callers pass temporaries that are gone before the first
    // request.
    network.reply = [reply](const web::Request&) { return reply; };
    return network;
  }
  // The city, or "failed".
  std::string Locate() {
    // Both callbacks append, so an answer given twice, or success together with failure, would
    // show in the text. They refer to this local, so the answer has to come within the time played
    // below.
    std::string answers;
    Project().Resolve<GeoLocation::IGeoLocationService>().RetrieveLocation(
        [&](const GeoLocation::LocationVo& location) { answers += location.City; },
        [&] { answers += "failed"; });
    Play(0.1);
    return answers;
  }
  void PassHours(double hours) {
    // Sets the clock without playing a frame, so only what compares times notices the hours.
    device_->clock().SetUtcNow(device_->clock().UtcNow() + TimeSpan::FromSeconds(hours * 3600));
  }
};

TEST_F(DeviceServices, SendNothingWithTheShippedAddresses) {
  const auto& network = AnswerWith({});
  bool isOnline = false;
  NetworkConnectionChecker::Check([&] { isOnline = true; }, nullptr);
  // The answer never comes within the call itself. It arrives in the time that Locate plays, and
  // without any request having been sent.
  EXPECT_FALSE(isOnline);
  EXPECT_EQ(Locate(), "failed");
  EXPECT_TRUE(isOnline);
  EXPECT_THAT(network.requests, IsEmpty());
  EXPECT_THAT(log_.troubles, IsEmpty());
}

TEST_F(DeviceServices, UseALocationForADayAndSurviveBadOnes) {
  ExternalAddresses::Current().geoLocation = "https://where.invalid";
  auto& prefs = Project().Resolve<PlayerPrefs::IPlayerPrefsManager>();
  // A stored entry that cannot be read has to count as none and lead to a fresh request.
  prefs.SetValue("GeoLoc", std::string("{damaged"));
  AnswerWith({.body = R"({"geoplugin_city": "Ghent", "geoplugin_dmaCode": null, "geoplugin_credit": "x"})"});
  EXPECT_EQ(Locate(), "Ghent");
  AnswerWith({.body = R"({"geoplugin_city": "Oslo"})"});
  // At 23 hours the stored city still serves, although the network would now say Oslo; two more
  // make 25 and the entry is too old.
  PassHours(23);
  EXPECT_EQ(Locate(), "Ghent");
  PassHours(2);
  EXPECT_EQ(Locate(), "Oslo");
  EXPECT_THAT(log_.troubles, IsEmpty());

  // Makes the stored Oslo too old as well; otherwise it would be the answer and no failure would
  // be met.
  PassHours(25);
  const web::FakeTransport::Reply failures[] = {
      {.body = ""},     {.body = "null"}, {.body = "<html>"}, {.body = "[1]"}, {.status = 500, .body = "{}"},
      {.error = "Lost"}};
  for (const auto& failure : failures) {
    AnswerWith(failure);
    EXPECT_EQ(Locate(), "failed");
    // Takes the troubles out while checking them, so each failure has to log exactly one line of
    // its own and TearDown or a later round finds none of these.
    EXPECT_THAT(std::exchange(log_.troubles, {}),
                ElementsAre(StartsWith("[GeoLocationService] Retrieve location: ")));
  }
  // Failed requests leave the old entry in place.
  EXPECT_THAT(prefs.GetValue<std::string>("GeoLoc"), HasSubstr("Oslo"));
}

TEST_F(DeviceServices, VibrateUntilThePlayerSwitchesItOff) {
  auto& vibration = Project().Resolve<Vibration::IVibrationService>();
  vibration.Vibrate();
  vibration.Enabled(false);
  vibration.Vibrate();
  // The second call came after switching off, so only the first reached the phone.
  EXPECT_EQ(Phone().vibrations(), 1);
  SwitchOn();
  EXPECT_FALSE(Project().Resolve<Vibration::IVibrationService>().Enabled());
}

TEST_F(DeviceServices, OpenASupportMailThatNoIdentifierCanBreak) {
  // Has characters with a meaning in a mail address. Unescaped, "&bcc=c" would end the subject and
  // start a field of its own; escaped it reads "%26bcc%3Dc".
  SwitchOn(false, {.deviceId = "a+b&bcc=c"});
  const auto now = types::DateTime::FromUnixSeconds(0);
  Project().Resolve<MailService::IMailService>().Open(SupportMailUtil::GenerateMail(now));
  const std::string url = Phone().openedUrls().at(0);
  EXPECT_THAT(
      url,
      StartsWith("mailto:support%40moravel.invalid?subject=Velkaro%20issue%2C%20a%2Bb%26bcc%3Dc&body=Hello"));
  EXPECT_THAT(url, HasSubstr("%0AUser%20id%3A%20Unknown%0A"));
  // Larger than 32 bits can hold, so an identifier cut short on its way would show in the text.
  Plugins::MvAnalytics::UserUidHelper::SaveUserUid(9'000'000'000);
  EXPECT_THAT(SupportMailUtil::GenerateMail(now).Body,
              testing::EndsWith("\nUser id: 9000000000\nUtc time: 01/01/1970 00:00:00 +00:00"));
}

TEST_F(DeviceServices, ScheduleCancelDeliverAndExpireNotifications) {
  auto& service = Project().Resolve<Notifications::INotificationService>();
  std::vector<std::optional<int>> delivered, expired;
  service.SetNotificationDeliveredCallback([&](auto id) { delivered.push_back(id); })
      .SetNotificationExpiredCallback([&](auto id) { expired.push_back(id); });
  const auto schedule = [&](double seconds, const std::string& channel) {
    return service.ScheduleNotification("Title", "Body", TimeSpan::FromSeconds(seconds), {}, false, channel);
  };
  schedule(1, "");
  schedule(1, "game");
  const auto cancelled = schedule(1, "crafting"), soon = schedule(1, "crafting"),
             late = schedule(5, "crafting");
  // Takes away the first two, which were due after one second like soon; otherwise they would
  // appear among the delivered.
  EXPECT_TRUE(service.CancelAllPendingNotificationItems("game"));
  EXPECT_TRUE(service.CancelPendingNotificationItem(cancelled.value()));
  // Cancelling the same one again finds nothing pending.
  EXPECT_FALSE(service.CancelPendingNotificationItem(cancelled.value()));
  Play(2);
  device_->SetPaused(true);
  // The late one is due after 5 seconds, but only 2 were played. Its time passes during the pause,
  // so on return it is reported as expired and not as delivered.
  PassHours(1);
  device_->SetPaused(false);
  Play(1);
  EXPECT_THAT(delivered, ElementsAre(soon));
  EXPECT_THAT(expired, ElementsAre(late));

  device_->scenes().FindAll<kits::GameNotificationsManager>().at(0)->isAllowed = false;
  // Without permission there is no identifier to return, so callers have to check before they use
  // the value.
  EXPECT_EQ(schedule(1, ""), std::nullopt);
}

TEST_F(DeviceServices, GiveThePushTokenToWhoAskedLastAndKeepItOutOfTheLog) {
  const std::string className = "com.moravel.services.notifications.RemoteNotificationsService";
  auto& service = Project().Resolve<Notifications::INotificationsService>();
  Names tokens;
  // Nobody has asked yet, so this result has to be dropped without harm.
  engine::SendMessageTo("[Android] Bridge", "OnTokenResult", "unasked");
  service.GetToken([&](const std::string&) { tokens.push_back("replaced"); });
  // Takes the place of the callback before it; the token goes to this one alone.
  service.GetToken([&](const std::string& token) { tokens.push_back(token); });
  engine::SendMessageTo("[Android] Bridge", "OnTokenResult", "s3cret");
  EXPECT_THAT(tokens, ElementsAre("s3cret"));
  EXPECT_THAT(log_.lines, Not(Contains(HasSubstr("s3cret"))));

  Phone().android().Implement(className, "getToken", [] { throw types::Error("No such service"); });
  EXPECT_THROW(service.GetToken(nullptr), types::Error);
  // The last recorded call is the release, so the Java class is let go even when the call on it
  // throws.
  EXPECT_EQ(Phone().android().calls().back(), "release " + className);
}

TEST(CertificateValidators, DecideOverRealServers) {
  using namespace Certificates;
  const TestAuthority authority;
  engine::Device device;
  device.Part<web::Network>().Use<web::CurlTransport>(authority.file());
  // In spite of its name it turns servers away: the second and third below do not pass.
  const auto standard = std::make_shared<X509CertificateValidatorAlwaysTrue>();
  const auto pinnedTo = [](const ServerIdentity& identity) {
    // Pins the public key alone, without regard to issuer or host name.
    return std::make_shared<X509CertificateValidator>(identity.certificate.PublicKeyText().value());
  };
  // The flag says whether the standard validator accepts the server: one issued by the known
  // authority, one that signed itself, and one issued for another host.
  const std::pair<ServerIdentity, bool> servers[] = {{authority.Issue(), true},
                                                     {TestAuthority::SelfSigned(), false},
                                                     {authority.Issue("DNS:elsewhere.invalid"), false}};
  for (const auto& [identity, isGood] : servers) {
    const auto reaches = [&identity = identity](std::shared_ptr<const web::CertificateHandler> validator) {
      const LoopbackServer server({}, identity);
      const auto call = web::Send({.url = server.url(), .certificateHandler = std::move(validator)});
      EXPECT_TRUE(StepInRealTimeUntil([&] { return call->IsDone(); }));
      // The certificate is judged before anything is sent, so a refused server has seen no
      // request, and an accepted one has.
      EXPECT_EQ(server.requests().empty(), call->IsNetworkError());
      return call->Status() == 200;
    };
    EXPECT_EQ(reaches(standard), isGood);
    // The right key is enough, even for the servers that the standard validator refuses.
    EXPECT_TRUE(reaches(pinnedTo(identity)));
    // A newly issued identity has another key, so the pin refuses even the server with a good
    // certificate.
    EXPECT_FALSE(reaches(pinnedTo(authority.Issue())));
  }

  // Bare bytes are checked against the authorities of the machine.
  setenv("SSL_CERT_FILE", authority.file().c_str(), 1);
  EXPECT_TRUE(standard->ValidateCertificate(servers[0].first.certificate.data()));
  EXPECT_FALSE(standard->ValidateCertificate(servers[1].first.certificate.data()));
  unsetenv("SSL_CERT_FILE");
  const std::uint8_t junk[] = {1, 2, 3};
  // Bytes that are no certificate give a plain refusal, not an exception.
  EXPECT_FALSE(standard->ValidateCertificate(junk));
  EXPECT_FALSE(X509CertificateValidator("").ValidateCertificate(junk));
}

}  // namespace
