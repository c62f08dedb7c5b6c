/*
 * Checks that the fake answers a request for the device id at once while it has one, and otherwise
 * when Answer() is called, even from another thread.
 */
#include "kits/app_metrica.h"

#include <gmock/gmock.h>

#include <thread>

#include "rx/scheduler.h"

namespace {

using testing::ElementsAre;

TEST(FakeAppMetrica, AnswersAtOnceOrFromAnotherThread) {
  engine::Device device;
  auto& metrica = device.Part<kits::FakeAppMetrica>();
  std::vector<std::string> answers;
  const auto request = [&] {
    metrica.RequestAppMetricaDeviceID([&](const kits::IYandexAppMetrica::DeviceId& answer) {
      // Answers may arrive on another thread, so the list is only touched in a posted callback,
      // which runs in Step(). It holds a copy of the answer.
      device.scheduler().Post([&answers, answer] { answers.push_back(answer.error.value_or(answer.id)); });
    });
  };
  request();
  metrica.deviceId.reset();
  request();
  device.Step();
  EXPECT_THAT(answers, ElementsAre(device.settings().deviceId));
  std::thread([&] { metrica.Answer({"", "Network"}); }).join();
  device.Step();
  EXPECT_THAT(answers, ElementsAre(device.settings().deviceId, "Network"));
}

}  // namespace
