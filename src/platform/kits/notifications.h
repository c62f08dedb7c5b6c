#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/objects/component.h"
#include "rx/subject.h"
#include "types/date_time.h"

// Messages that the phone shows the player at a set time.
namespace kits {

// A kind of notification, which the player can switch off in the phone's settings.
struct GameNotificationChannel {
  std::string Id;
  std::string Name;
  std::string Description;
};

struct GameNotification {
  int Id = 0;
  std::string Title = {};
  std::string Body = {};
  // The id of its channel.
  std::string Group = {};
  types::DateTime DeliveryTime = {};
  std::string SmallIcon = {};
  std::string LargeIcon = {};
  // Shown on the app's icon.
  std::optional<int> BadgeNumber = {};
};

struct PendingNotification {
  GameNotification Notification;
  // Asks the phone to keep it when the player returns to the app before it is due.
  bool Reschedule = false;
};

// Stands in for the phone's service. A notification whose time comes while the app is in front is delivered
// to it; one whose time came while the app was paused has expired when it returns.
class GameNotificationsManager final : public engine::Component {
 public:
  // False for a phone on which the player has switched notifications off.
  bool isAllowed = true;

  void Initialize(std::vector<GameNotificationChannel> channels);
  const std::vector<GameNotificationChannel>& channels() const { return channels_; }

  // An empty one with a new id; none before Initialize, or when they are not allowed.
  std::optional<GameNotification> CreateNotification();
  // Takes one that was created here. The entry is valid until the list changes.
  PendingNotification& ScheduleNotification(GameNotification notification);
  // Null before Initialize.
  const std::vector<PendingNotification>* PendingNotifications() const {
    return isInitialized_ ? &pending_ : nullptr;
  }
  void CancelNotification(int id);

  const rx::Stream<PendingNotification>& delivered() const { return delivered_; }
  const rx::Stream<PendingNotification>& expired() const { return expired_; }

  void OnUpdate() override;
  void OnApplicationPause(bool paused) override;

 private:
  void ReportDue(rx::Subject<PendingNotification>& listeners);

  bool isInitialized_ = false;
  bool isPaused_ = false;
  int lastId_ = 0;
  std::vector<GameNotificationChannel> channels_;
  std::vector<PendingNotification> pending_;
  rx::Subject<PendingNotification> delivered_;
  rx::Subject<PendingNotification> expired_;
};

// Lets content files name the classes of this layer.
void RegisterKitClasses();

}  // namespace kits
