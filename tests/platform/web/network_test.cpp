/*
 * Tests web calls first against a fake transport that answers after a set number of frames, then
 * against the curl transport talking to servers on the local machine. In both cases a test chooses
 * the transport on the device, sends a request and steps the device until the call ends, because
 * calls make progress as frames pass. The tests with real servers cover errors, limits, redirects
 * and certificate checks, and often look at what the server received as well as at the answer.
 */
#include "web/network.h"

#include <gmock/gmock.h>

#include "captured_log.h"
#include "loopback_server.h"
#include "types/text.h"
#include "web/curl_transport.h"

namespace {

using testing::ElementsAre;
using testing::HasSubstr;
using testing::IsEmpty;

TEST(Requests, SendFormFieldsInOrder) {
  // Names and values are percent-encoded as UTF-8 bytes, so é becomes %C3%A9, and a space becomes
  // %20 and not a plus sign.
  const auto request = web::Request::Post("https://tables.test", {{"type", "a b+c"}, {"action", "é&="}});
  EXPECT_EQ(request.body, "type=a%20b%2Bc&action=%C3%A9%26%3D");
}

TEST(FakeNetwork, AnswersAfterTheSetNumberOfFrames) {
  engine::Device device;
  auto& transport = device.Part<web::Network>().Use<web::FakeTransport>();
  transport.frames = 2;
  transport.reply = [](const web::Request& request) {
    if (request.url == "lost") return web::FakeTransport::Reply{.error = "No connection"};
    return web::FakeTransport::Reply{.status = request.url == "missing" ? 404 : 200, .body = "text"};
  };
  const auto fine = web::Send(web::Request::Get("fine"));
  const auto missing = web::Send(web::Request::Get("missing"));
  const auto lost = web::Send(web::Request::Get("lost"));
  const auto aborted = web::Send(web::Request::Get("aborted"));
  device.Step();
  EXPECT_FALSE(fine->IsDone());
  // The abort comes after one of the two frames, so the answer that is due in the next step must
  // no longer fill the body.
  aborted->Abort();
  device.Step();
  EXPECT_TRUE(fine->IsDone());
  EXPECT_EQ(fine->Error(), "");
  EXPECT_EQ(fine->Body(), "text");
  EXPECT_EQ(missing->Status(), 404);
  EXPECT_EQ(missing->Error(), "HTTP error 404");
  EXPECT_EQ(lost->Error(), "No connection");
  EXPECT_THAT(aborted->Body(), IsEmpty());
  // The aborted request counts too, as it was handed to the transport before the abort.
  EXPECT_EQ(transport.requests.size(), 4u);
}

TEST(FakeNetwork, TellsOfEndsOnceInALaterFrameUnlessNobodyWaitsAnyMore) {
  engine::Device device;
  CapturedLog log;
  std::vector<std::string> ended;
  const auto note = [&](std::string name) {
    return [&ended, name](const web::Call&) { ended.push_back(name); };
  };
  // Declared ahead of the first call because that call's callback captures it by reference; it is
  // assigned before the step that runs the callback.
  rx::Subscription cancelled;
  // All three calls end in the same step. This callback disposes of one that is still waiting its
  // turn, sends a new one and then throws. The exception must be logged without keeping the last
  // callback from running, and the follower has to wait for a later step.
  web::Send(web::Request::Get("first"), [&](const web::Call&) {
    cancelled.Dispose();
    web::Send(web::Request::Get("follower"), note("follower"));
    throw types::Error("Broken");
  });
  cancelled = web::Send(web::Request::Get("cancelled"), note("cancelled"));
  web::Send(web::Request::Get("last"), note("last"));
  device.Step();
  EXPECT_THAT(ended, ElementsAre("last"));
  device.Step();
  device.Step();
  EXPECT_THAT(ended, ElementsAre("last", "follower"));
  EXPECT_THAT(log.troubles, ElementsAre("Broken"));
}

class RealNetworkTest : public testing::Test {
 protected:
  RealNetworkTest() { device.Part<web::Network>().Use<web::CurlTransport>(authority.file()); }

  // Sends a request and steps the device until the call is done. The first check shows that
  // sending does not block. EXPECT is used because ASSERT works only in functions that return
  // void, so a call that never ends is still returned, with the test marked as failed.
  std::shared_ptr<web::Call> Fetch(web::Request request) {
    auto call = web::Send(std::move(request));
    EXPECT_FALSE(call->IsDone());
    EXPECT_TRUE(StepInRealTimeUntil([&] { return call->IsDone(); }));
    return call;
  }
  std::shared_ptr<web::Call> Get(std::string url) { return Fetch(web::Request::Get(std::move(url))); }

  // Members are destroyed in reverse order, so the device goes first, while the authority whose
  // file its transport was given still exists.
  TestAuthority authority;
  engine::Device device;
};

TEST_F(RealNetworkTest, CarriesFormsAndAnswers) {
  LoopbackServer server({.body = "table"});
  const auto call =
      Fetch(web::Request::Post(server.url() + "/sheet", {{"password", "secret"}, {"end", "1"}}));
  EXPECT_EQ(call->Error(), "");
  EXPECT_EQ(call->Body(), "table");
  const LoopbackServer::Request received = server.requests().at(0);
  EXPECT_EQ(received.method + " " + received.path, "POST /sheet");
  EXPECT_THAT(received.head, HasSubstr("Content-Type: application/x-www-form-urlencoded"));
  EXPECT_EQ(received.body, "password=secret&end=1");
}

TEST_F(RealNetworkTest, TellsFailuresApartAndLogsNothing) {
  CapturedLog log;
  LoopbackServer server({.status = 503, .body = "wait"});
  const auto refused = Get(server.url());
  EXPECT_EQ(refused->Status(), 503);
  EXPECT_EQ(refused->Error(), "HTTP error 503");
  // An HTTP error still carries the body that the server sent with it.
  EXPECT_EQ(refused->Body(), "wait");
  EXPECT_TRUE(refused->IsHttpError() && !refused->IsNetworkError());
  const auto unreachable = Get("http://127.0.0.1:1");
  EXPECT_TRUE(unreachable->IsNetworkError() && !unreachable->IsHttpError());
  EXPECT_THAT(unreachable->Error(), HasSubstr("connect"));
  EXPECT_THAT(Get("file:///etc/hostname")->Error(), HasSubstr("protocol"));
  EXPECT_THAT(log.lines, IsEmpty());
}

TEST_F(RealNetworkTest, GivesUpOnServersThatAreTooSlowOrSayTooMuch) {
  LoopbackServer silent({.isSilent = true});
  EXPECT_THAT(Fetch({.url = silent.url(), .timeLimitSeconds = 0.1})->Error(), HasSubstr("Timeout"));
  LoopbackServer talkative({.body = std::string(1000, 'x')});
  // The limit is inclusive: 1,000 bytes fit a limit of 1,000, and one byte less turns the answer
  // into an error.
  EXPECT_EQ(Fetch({.url = talkative.url(), .maxAnswerBytes = 1000})->Error(), "");
  EXPECT_EQ(Fetch({.url = talkative.url(), .maxAnswerBytes = 999})->Error(), "The answer is too large");
}

TEST_F(RealNetworkTest, SendsTheWholeRequestToARedirectOnlyWhereThatIsAskedFor) {
  const LoopbackServer target;
  for (const int status : {301, 302, 303, 307}) {
    const LoopbackServer moved({.status = status, .headers = "Location: " + target.url() + "\r\n"});
    for (const web::Method method : {web::Method::Post, web::Method::Put}) {
      // With resendsBody set, the second server must receive the same method and body as the first
      // for all four statuses, even 303, after which clients commonly switch to GET.
      EXPECT_EQ(Fetch({.method = method, .url = moved.url(), .body = "sent", .resendsBody = true})->Status(),
                200);
      EXPECT_EQ(target.requests().back().method, moved.requests().back().method);
      EXPECT_EQ(target.requests().back().body, "sent");
    }
  }
  const LoopbackServer answered({.status = 302, .headers = "Location: " + target.url() + "\r\n"});
  Fetch(web::Request::Post(answered.url(), {{"a", "1"}}));
  // Without that setting a POST answered by 302 goes on as a GET.
  EXPECT_EQ(target.requests().back().method, "GET");
}

TEST_F(RealNetworkTest, NeverFollowsASecureAddressToAPlainOne) {
  LoopbackServer plain;
  LoopbackServer secure({.status = 302, .headers = "Location: " + plain.url() + "\r\n"}, authority.Issue());
  EXPECT_TRUE(Get(secure.url())->IsNetworkError());
  // In capitals the scheme reads HTTPS, so the rule must not depend on the case of the address.
  EXPECT_TRUE(Get(types::ToUpper(secure.url()))->IsNetworkError());
  // Both requests did reach the secure server, which shows that they failed at the redirect and
  // not earlier.
  EXPECT_EQ(secure.requests().size(), 2u);
  EXPECT_THAT(plain.requests(), IsEmpty());
}

TEST_F(RealNetworkTest, AsksACertificateHandlerInPlaceOfTheStandardCheck) {
  struct Handler final : web::CertificateHandler {
    bool ValidateCertificate(const std::string&, const web::Certificate&,
                             const std::vector<web::Certificate>&, web::PolicyErrors errors) const override {
      found = {errors.chainErrors, errors.nameMismatch};
      return accepts;
    }
    // Mutable because ValidateCertificate is const and yet has to note the errors it was given.
    mutable std::pair<bool, bool> found;
    bool accepts = true;
  };
  const std::pair<ServerIdentity, std::pair<bool, bool>> cases[] = {
      {authority.Issue(), {false, false}},
      {TestAuthority::SelfSigned(), {true, false}},
      {authority.Issue("DNS:elsewhere.invalid"), {false, true}}};
  for (const auto& [identity, errors] : cases) {
    LoopbackServer server({}, identity);
    const auto handler = std::make_shared<Handler>();
    // The handler's answer decides alone: the call succeeds even where the chain or the name is
    // wrong, and the handler is still told which of them it was.
    EXPECT_EQ(Fetch({.url = server.url(), .certificateHandler = handler})->Status(), 200);
    EXPECT_EQ(handler->found, errors);
    // Neither of the next two lives on what was accepted just now.
    handler->accepts = false;
    EXPECT_TRUE(Fetch({.url = server.url(), .certificateHandler = handler})->IsNetworkError());
    // The count stays at one because a refused certificate ends the connection before the request
    // is sent.
    EXPECT_EQ(server.requests().size(), 1u);
    // Without a handler the standard check applies again, so only the identity with neither error
    // gets through.
    EXPECT_EQ(Get(server.url())->IsNetworkError(), errors.first || errors.second);
  }
}

}  // namespace
