#pragma once

#include <functional>
#include <optional>
#include <string>

#include "types/date_time.h"

namespace Notifications {

// Notifications that the game sets for a later time on the phone itself.
struct INotificationService {
  using Callback = std::function<void(std::optional<int> notificationId)>;

  virtual ~INotificationService() = default;
  // For one whose time has come while the app was in front, and while it was not.
  virtual INotificationService& SetNotificationDeliveredCallback(Callback callback) = 0;
  virtual INotificationService& SetNotificationExpiredCallback(Callback callback) = 0;
  // Gives its id, or none when the phone takes no notification. Without a channel it goes to the first.
  virtual std::optional<int> ScheduleNotification(const std::string& title, const std::string& body,
                                                  types::TimeSpan fromNow,
                                                  std::optional<int> badgeNumber = {},
                                                  bool reschedule = false, const std::string& channelId = {},
                                                  const std::string& smallIcon = {},
                                                  const std::string& largeIcon = {}) = 0;
  // False when there is no such notification.
  virtual bool CancelPendingNotificationItem(int notificationId) = 0;
  // Those of one channel. False only when the phone keeps no list of them.
  virtual bool CancelAllPendingNotificationItems(const std::string& group) = 0;
};

// The game itself does not use this.
// Notifications that a server pushes to the phone.
struct INotificationsService {
  using TokenCallback = std::function<void(const std::string& token)>;

  virtual ~INotificationsService() = default;
  // Asks for what a server needs to reach this phone. The answer may come later or never, and goes to whoever
  // asked last.
  virtual void GetToken(TokenCallback callback) = 0;
};

}  // namespace Notifications
