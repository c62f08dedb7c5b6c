/*
 * Holds scheduled notifications until the device's UTC clock reaches their delivery time. OnUpdate
 * sends due ones to the delivered stream; the return from a pause sends them to the expired one.
 * Both go through ReportDue, which takes them off the list, so that no entry is reported twice.
 */
#include "kits/notifications.h"

#include <algorithm>
#include <utility>

#include "engine/device/device.h"

namespace kits {

void GameNotificationsManager::Initialize(std::vector<GameNotificationChannel> channels) {
  channels_ = std::move(channels);
  isInitialized_ = true;
}

std::optional<GameNotification> GameNotificationsManager::CreateNotification() {
  if (!isInitialized_ || !isAllowed) return std::nullopt;
  // Raised before use, so the first id is 1; a refused call uses none up.
  return GameNotification{.Id = ++lastId_};
}

PendingNotification& GameNotificationsManager::ScheduleNotification(GameNotification notification) {
  return pending_.emplace_back(PendingNotification{std::move(notification)});
}

void GameNotificationsManager::CancelNotification(int id) {
  std::erase_if(pending_, [id](const PendingNotification& each) { return each.Notification.Id == id; });
}

void GameNotificationsManager::OnUpdate() {
  if (!isPaused_) ReportDue(delivered_);
}

void GameNotificationsManager::OnApplicationPause(bool paused) {
  // The exchange stores the new state and yields the old, so being told twice that the app runs
  // reports nothing.
  if (std::exchange(isPaused_, paused) && !paused) ReportDue(expired_);
}

void GameNotificationsManager::ReportDue(rx::Subject<PendingNotification>& listeners) {
  if (pending_.empty()) return;
  const types::DateTime now = engine::Device::Current().clock().UtcNow();
  const auto isDue = [now](const PendingNotification& each) { return each.Notification.DeliveryTime <= now; };
  // Taken out first: listeners may schedule and cancel.
  std::vector<PendingNotification> due;
  std::ranges::copy_if(pending_, std::back_inserter(due), isDue);
  std::erase_if(pending_, isDue);
  // A listener that cancels a later entry of this batch comes too late: it is still reported.
  for (const PendingNotification& each : due) listeners.Next(each);
}

void RegisterKitClasses() { engine::RegisterComponent<GameNotificationsManager>(); }

}  // namespace kits
