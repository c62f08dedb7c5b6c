/*
 * Checks what the phone reports, how Android objects are released and how messages find their
 * methods by name. The phone reads the device's settings anew each time, and Android calls leave a
 * list that can be compared. Messages go through a table filled by RegisterMessage, and failures
 * end up in the log instead of reaching the sender.
 */
#include "engine/device/phone.h"

#include <gmock/gmock.h>

#include "captured_log.h"
#include "engine/device/device.h"
#include "engine/objects/messages.h"
#include "engine/objects/scene_object.h"

namespace {

using namespace engine;
using testing::ElementsAre;
using testing::HasSubstr;

TEST(Phone, TellsOfItsScreenAndLanguageAsTheyAreNow) {
  Device device{{.language = "de"}};
  const Phone& phone = device.phone();
  EXPECT_EQ(phone.Resolution(), "1920 x 1080 @ 60Hz");
  EXPECT_EQ(phone.Orientation(), ScreenOrientation::LandscapeLeft);
  EXPECT_EQ(phone.LanguageName(), "German");
  // Changed after the phone was obtained: higher than wide now means portrait.
  device.settings().screenSize = {720, 1280};
  device.settings().language = "xx";
  EXPECT_EQ(phone.Orientation(), ScreenOrientation::Portrait);
  EXPECT_EQ(phone.LanguageName(), "Unknown");
}

TEST(Phone, AndroidObjectIsReleasedAlsoWhenItsCallFails) {
  Device device;
  Android& android = device.phone().android();
  android.Implement("a.Push", "getToken", [] { throw types::Error("no service"); });
  EXPECT_THROW(AndroidObject(android, "a.Push").Call("getToken"), types::Error);
  // The release is listed although the call threw, since the temporary object ends as the
  // exception leaves the statement.
  EXPECT_THAT(android.calls(), ElementsAre("new a.Push", "a.Push.getToken", "release a.Push"));
}

struct Bridge : Component {
  void OnToken(const std::string& token) {
    if (token.empty()) throw types::Error("no token");
    heard += token;
  }
  void OnStep(int foot) { heard += std::to_string(foot); }
  std::string heard;
};

TEST(Messages, ReachTheRegisteredMethodsOfOneActiveObject) {
  Device device;
  CapturedLog log;
  // Registering the same method again must not deliver twice, or "abc" would be heard two times.
  for (int twice = 0; twice < 2; ++twice) RegisterMessage("OnToken", &Bridge::OnToken);
  RegisterMessage("OnStep", &Bridge::OnStep);
  const auto object = SceneObject::Create("[Android] Bridge");
  Bridge& bridge = object->Add<Bridge>();
  Bridge& child = SceneObject::Create("Child", object.Get())->Add<Bridge>();

  SendMessageTo("[Android] Bridge", "OnToken", "abc");
  EXPECT_TRUE(SendMessage(*object, "OnStep", 7));
  // The text does not fit the int parameter, so the method is not called.
  EXPECT_FALSE(SendMessage(*object, "OnStep", "not a number"));
  EXPECT_FALSE(SendMessage(*object, "OnDestroyed", 0));
  // The method throws, yet the message counts as taken and the error is logged.
  EXPECT_TRUE(SendMessage(*object, "OnToken", ""));
  object->SetActive(false);
  // An inactive object is not found by name. The logged line names the object and the message but
  // leaves out the text sent.
  SendMessageTo("[Android] Bridge", "OnToken", "secret");

  EXPECT_EQ(bridge.heard, "abc7");
  EXPECT_EQ(child.heard, "");
  EXPECT_THAT(log.troubles,
              ElementsAre(HasSubstr("no token"), "No object \"[Android] Bridge\" takes the message OnToken"));
}

}  // namespace
