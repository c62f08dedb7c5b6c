/*
 * Asks the Android side for a push token and brings the answer back through a component on a scene
 * object, whose stored callback links the two halves.
 */
#include "monetization/device/push_token.h"

#include <utility>

#include "engine/content/scenes.h"
#include "engine/device/device.h"
#include "engine/device/phone.h"
#include "engine/objects/scene_object.h"
#include "types/log.h"

namespace Notifications {

void AndroidBridge::OnTokenResult(const std::string& token) {
  // Calls a copy, so a callback that asks for a token again can replace the stored one while it
  // runs.
  if (const auto callback = onTokenResult) callback(token);
  // Not the token itself: whoever has it can send to this phone.
  types::Log::Info("[AndroidBridge] A push token has arrived");
}

AndroidNotificationsService::AndroidNotificationsService() {
  const auto object = engine::SceneObject::Create("[Android] Bridge");
  engine::Device::Current().scenes().Keep(*object);
  bridge_ = &object->Add<AndroidBridge>();
}

AndroidNotificationsService::~AndroidNotificationsService() {
  if (bridge_) engine::Destroy(bridge_->object());
}

void AndroidNotificationsService::GetToken(TokenCallback callback) {
  // Stored before the call to Android, so an answer that comes during it finds this callback.
  bridge_->onTokenResult = std::move(callback);
  engine::AndroidObject(engine::Device::Current().phone().android(),
                        "com.moravel.services.notifications.RemoteNotificationsService")
      .Call("getToken");
}

}  // namespace Notifications
