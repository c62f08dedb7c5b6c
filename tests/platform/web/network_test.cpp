#include "web/network.h"

#include <arpa/inet.h>
#include <gmock/gmock.h>
#include <sys/socket.h>
#include <unistd.h>

#include <chrono>
#include <thread>

#include "types/log.h"
#include "web/curl_transport.h"

namespace {

using testing::HasSubstr;
using testing::IsEmpty;

TEST(Requests, SendFormFieldsInOrder) {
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
  aborted->Abort();
  device.Step();
  EXPECT_TRUE(fine->IsDone());
  EXPECT_EQ(fine->Error(), "");
  EXPECT_EQ(fine->Body(), "text");
  EXPECT_EQ(missing->Status(), 404);
  EXPECT_EQ(missing->Error(), "HTTP error 404");
  EXPECT_EQ(lost->Error(), "No connection");
  EXPECT_THAT(aborted->Body(), IsEmpty());
  EXPECT_EQ(transport.requests.size(), 4u);
}

// Answers one request on this machine with a fixed text, and keeps what it was sent.
class Server {
 public:
  explicit Server(std::string answer) : socket_(socket(AF_INET, SOCK_STREAM, 0)) {
    sockaddr_in address{};
    address.sin_family = AF_INET;
    address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
    socklen_t size = sizeof address;
    bind(socket_, reinterpret_cast<sockaddr*>(&address), size);
    listen(socket_, 1);
    getsockname(socket_, reinterpret_cast<sockaddr*>(&address), &size);
    url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
    thread_ = std::jthread([this, answer = std::move(answer)] {
      const int client = accept(socket_, nullptr, nullptr);
      char bytes[4096];
      while (!received.ends_with("end=1")) {
        const auto count = read(client, bytes, sizeof bytes);
        if (count <= 0) break;
        received.append(bytes, count);
      }
      [[maybe_unused]] const auto written = write(client, answer.data(), answer.size());
      close(client);
    });
  }
  ~Server() {
    shutdown(socket_, SHUT_RDWR);
    thread_.join();
    close(socket_);
  }

  std::string url;
  std::string received;  // to be read once there is an answer

 private:
  int socket_;
  std::jthread thread_;
};

class RealNetworkTest : public testing::Test {
 protected:
  RealNetworkTest() { device.Part<web::Network>().Use<web::CurlTransport>(); }

  std::shared_ptr<web::Call> Post(const std::string& url) {
    auto call = web::Send(web::Request::Post(url, {{"password", "secret"}, {"end", "1"}}));
    EXPECT_FALSE(call->IsDone());
    for (int i = 0; i < 5000 && !call->IsDone(); ++i) {
      device.Step();
      std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return call;
  }

  engine::Device device;
};

TEST_F(RealNetworkTest, CarriesFormsAndAnswers) {
  Server server("HTTP/1.1 200 OK\r\nContent-Length: 5\r\n\r\ntable");
  const auto call = Post(server.url);
  EXPECT_EQ(call->Error(), "");
  EXPECT_EQ(call->Body(), "table");
  EXPECT_THAT(server.received, HasSubstr("Content-Type: application/x-www-form-urlencoded"));
  EXPECT_THAT(server.received, HasSubstr("\r\n\r\npassword=secret&end=1"));
}

TEST_F(RealNetworkTest, TellsFailuresApartAndLogsNothing) {
  int lines = 0;
  const auto listening = types::Log::Listen([&](const types::LogEntry&) { ++lines; });
  Server server("HTTP/1.1 503 Busy\r\nContent-Length: 4\r\n\r\nwait");
  const auto refused = Post(server.url);
  EXPECT_EQ(refused->Status(), 503);
  EXPECT_EQ(refused->Error(), "HTTP error 503");
  EXPECT_EQ(refused->Body(), "wait");
  const auto unreachable = Post("http://127.0.0.1:1");
  EXPECT_EQ(unreachable->Status(), 0);
  EXPECT_THAT(unreachable->Error(), HasSubstr("connect"));
  EXPECT_THAT(Post("file:///etc/hostname")->Error(), HasSubstr("protocol"));
  EXPECT_EQ(lines, 0);
}

}  // namespace
