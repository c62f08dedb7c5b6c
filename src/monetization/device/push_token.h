#pragma once

#include "engine/objects/component.h"
#include "monetization/device/notification_service.h"
#include "types/interfaces.h"

namespace Notifications {

// Where the Android side of the app sends its answers.
class AndroidBridge final : public engine::Component {
 public:
  INotificationsService::TokenCallback onTokenResult;

  void OnTokenResult(const std::string& token);
};

class AndroidNotificationsService final : public Implements<INotificationsService> {
 public:
  // Makes the bridge, which stays when scenes change and goes with this service.
  AndroidNotificationsService();
  ~AndroidNotificationsService() override;

  void GetToken(TokenCallback callback) override;

 private:
  engine::Handle<AndroidBridge> bridge_;
};

class EditorNotificationsService final : public Implements<INotificationsService> {
 public:
  void GetToken(TokenCallback callback) override {
    if (callback) callback("editor-placeholder");
  }
};

// The one that the project binds.
class ProxyNotificationsService final : public Implements<INotificationsService> {
 public:
  void GetToken(TokenCallback callback) override { service_.GetToken(std::move(callback)); }

 private:
  AndroidNotificationsService service_;
};

}  // namespace Notifications
