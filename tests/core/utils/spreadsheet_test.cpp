/*
 * Requests a table through a fake network and collects the answers and the log lines. A request
 * runs as a routine of the device, so it gets on only while GetTable steps frames of a tenth of a
 * second. The tests cover a late answer, an error status and an answer that does not end.
 */
#include "core/utils/storage/spreadsheet.h"

#include <gmock/gmock.h>

#include "captured_log.h"
#include "engine/device/device.h"
#include "web/network.h"

namespace {

using namespace Plugins::Extensions::SpreadsheetUtil;
using testing::ElementsAre;
using testing::IsEmpty;

class SpreadsheetTest : public testing::Test {
 protected:
  SpreadsheetTest() {
    settings_->Url = "https://tables.example/run";
    // The space here and the ampersand in the password have to be escaped in the form.
    settings_->Spreadsheet = "book 1";
    settings_->Password = "a&b";
  }

  void GetTable(double seconds) {
    const Spreadsheet spreadsheet{SpreadsheetConnection(settings_)};
    device_.routines().Start(
        spreadsheet.GetTable("Weapons", [this](const std::string& text) { answers_.push_back(text); }));
    for (int frame = 0; frame < seconds * 10; ++frame) device_.Step(0.1);
  }

  engine::Device device_;
  // Puts the fake in place of the transport, so it has to come after the device.
  web::FakeTransport& server_ = device_.Part<web::Network>().Use<web::FakeTransport>();
  std::shared_ptr<SpreadsheetSettings> settings_ = std::make_shared<SpreadsheetSettings>();
  std::vector<std::string> answers_;
  CapturedLog log_;
};

TEST_F(SpreadsheetTest, HandsOverTheAnswer) {
  // Fifty frames are five seconds, within the six that are stepped below.
  server_.frames = 50;
  server_.reply = [](const web::Request&) { return web::FakeTransport::Reply{.body = R"({"List": []})"}; };
  GetTable(6);
  EXPECT_THAT(answers_, ElementsAre(R"({"List": []})"));
  EXPECT_THAT(log_.lines, IsEmpty());
  ASSERT_EQ(server_.requests.size(), 1u);
  EXPECT_EQ(server_.requests[0].url, "https://tables.example/run");
  // A bare ampersand would split the password into two fields.
  EXPECT_EQ(server_.requests[0].body, "action=GetTableMapped&type=Weapons&ssid=book%201&pass=a%26b");
}

TEST_F(SpreadsheetTest, LogsFailuresWithoutTheForm) {
  server_.reply = [](const web::Request&) { return web::FakeTransport::Reply{.status = 500}; };
  GetTable(1);
  // The whole line is compared, so the form, which holds the password, cannot slip into the log.
  EXPECT_THAT(log_.lines, ElementsAre("Connection error after 0.1 seconds: HTTP error 500 0.1"));
  EXPECT_THAT(answers_, IsEmpty());
}

// Begins its answer and never ends it.
struct StalledServer final : web::Transport {
  void Begin(web::Request, std::shared_ptr<web::Call> begun) override { call = std::move(begun); }
  void Step() override {
    // One more byte in each frame keeps the transfer busy, so a limit on idle time alone would not
    // end it.
    if (call) call->Receive("{", 1);
  }

  std::shared_ptr<web::Call> call;
};

TEST_F(SpreadsheetTest, GivesUpAfterRealSeconds) {
  const StalledServer& server = device_.Part<web::Network>().Use<StalledServer>();
  // Stops the game time, so the limit has to be measured by the unscaled clock.
  device_.clock().timeScale(0);
  GetTable(19);
  EXPECT_THAT(log_.lines, IsEmpty());
  // Two more seconds make 21 in all, which takes the request past its limit of 20.
  for (int frame = 0; frame < 20; ++frame) device_.Step(0.1);
  EXPECT_THAT(log_.lines, ElementsAre(testing::StartsWith("Time out: 20")));
  // Giving up also ends the call, which the server would have kept open.
  EXPECT_TRUE(server.call->IsDone());
  EXPECT_THAT(answers_, IsEmpty());
}

}  // namespace
