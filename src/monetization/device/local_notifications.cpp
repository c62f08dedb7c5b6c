/*
 * Schedules and cancels the phone's notifications for the game, and tells it when one is delivered
 * or expires. The installer makes the kit's manager and the service from templates, joins them
 * through Initialize and only then binds the service. Calls to schedule or cancel go straight to
 * the manager, so they need Initialize to have run. In the other direction, the manager's streams
 * are heard while the service is enabled, and end in a log line and the callback that the game has
 * set.
 */
#include <utility>

#include "core/binding/installer_templates.h"
#include "engine/device/device.h"
#include "engine/objects/instantiate.h"
#include "inject/context.h"
#include "kits/notifications.h"
#include "monetization/device/notification_service.h"
#include "monetization/device/registration.h"
#include "rx/scheduler.h"
#include "types/field_limits.h"
#include "types/log.h"
#include "types/text.h"

namespace Notifications {
namespace {

using kits::GameNotification;
using kits::GameNotificationsManager;
using kits::PendingNotification;

class NotificationService final : public Extends<engine::Component, INotificationService> {
 public:
  // Listening begins with whichever comes second, this call or the enabling of the component. If
  // the component was enabled first, OnEnabled found no manager and did nothing, so the
  // subscriptions are made here. Call it once: a second call on an enabled service would subscribe
  // again and double the reports.
  void Initialize(GameNotificationsManager& manager, std::vector<kits::GameNotificationChannel> channels) {
    manager_ = &manager;
    manager.Initialize(std::move(channels));
    if (IsActiveAndEnabled()) Listen();
  }

  void OnEnabled() override {
    if (manager_) Listen();
  }
  // Also drops deliveries that were waiting for the next frame; they are not reported later.
  void OnDisabled() override { subscriptions_.Clear(); }

  INotificationService& SetNotificationDeliveredCallback(Callback callback) override {
    deliveredCallback_ = std::move(callback);
    return *this;
  }

  INotificationService& SetNotificationExpiredCallback(Callback callback) override {
    expiredCallback_ = std::move(callback);
    return *this;
  }

  std::optional<int> ScheduleNotification(const std::string& title, const std::string& body,
                                          types::TimeSpan fromNow, std::optional<int> badgeNumber,
                                          bool reschedule, const std::string& channelId,
                                          const std::string& smallIcon,
                                          const std::string& largeIcon) override {
    std::optional<GameNotification> notification = manager_->CreateNotification();
    if (!notification) return std::nullopt;
    notification->Title = title;
    notification->Body = body;
    // The channel's id doubles as the group, so it is what CancelAllPendingNotificationItems has
    // to be given. Without one, the manager's first channel is used; the installer asks for a list
    // that is not empty.
    notification->Group = channelId.empty() ? manager_->channels().at(0).Id : channelId;
    // Turns the delay into a moment on the device's clock: at 12:00 a delay of 90 minutes gives
    // 13:30.
    notification->DeliveryTime = engine::Device::Current().clock().Now() + fromNow;
    notification->SmallIcon = smallIcon;
    notification->LargeIcon = largeIcon;
    notification->BadgeNumber = badgeNumber;
    // The flag belongs to the pending entry that the manager returns, so it can be set only after
    // scheduling.
    manager_->ScheduleNotification(*notification).Reschedule = reschedule;
    return notification->Id;
  }

  bool CancelPendingNotificationItem(int notificationId) override {
    return Cancel([&](const GameNotification& each) { return each.Id == notificationId; }) > 0;
  }

  // The result tells whether the manager has a list of pending notifications, not whether one was
  // cancelled: it is true even if the group had none.
  bool CancelAllPendingNotificationItems(const std::string& group) override {
    Cancel([&](const GameNotification& each) { return each.Group == group; });
    return manager_->PendingNotifications() != nullptr;
  }

 private:
  void Listen() {
    subscriptions_.Add(manager_->delivered().Subscribe([this](const PendingNotification& delivered) {
      // The report waits a frame, so the notification is copied; the reference need not last that
      // long. The callback is looked up when the report is made, so one set in the meantime is the
      // one called. Being in the same group, the wait ends with the other subscriptions.
      subscriptions_.Add(
          engine::Device::Current().scheduler().NextFrame([this, due = delivered.Notification] {
            Report("DELIVER: Notification with Title \"{0}\" and id {1} was delivered in the foreground", due,
                   deliveredCallback_);
          }));
    }));
    subscriptions_.Add(manager_->expired().Subscribe([this](const PendingNotification& expired) {
      Report("EXPIRE: Notification with Title \"{0}\" and id {1} has expired", expired.Notification,
             expiredCallback_);
    }));
  }

  // Takes the callback by value, so that it may set another in its place while it runs.
  static void Report(std::string_view format, const GameNotification& notification, Callback callback) {
    types::Log::Info(types::Format(format, notification.Title, notification.Id));
    if (callback) callback(notification.Id);
  }

  // Tells how many there were.
  std::size_t Cancel(const std::function<bool(const GameNotification&)>& isMeant) {
    // The ids are gathered first, because cancelling may change the list that the loop walks
    // through.
    std::vector<int> ids;
    if (const auto* pending = manager_->PendingNotifications()) {
      for (const PendingNotification& each : *pending) {
        if (isMeant(each.Notification)) ids.push_back(each.Notification.Id);
      }
    }
    for (const int id : ids) manager_->CancelNotification(id);
    return ids.size();
  }

  engine::Handle<GameNotificationsManager> manager_;
  Callback deliveredCallback_;
  Callback expiredCallback_;
  rx::SubscriptionGroup subscriptions_;
};

struct Channel {
  std::string id;
  std::string name;
  std::string description;

  RECORD(Channel, (id), (name), (description))
  RECORD_ATTRIBUTES(types::Required{})
};

class NotificationInstaller final : public inject::Installer {
 public:
  std::shared_ptr<engine::Template> notificationsManager;
  std::shared_ptr<engine::Template> notificationService;
  std::vector<Channel> channels;

  void InstallBindings(inject::Container& container) override {
    auto& manager = Installers::MakeBelow<GameNotificationsManager>(*this, notificationsManager);
    std::vector<kits::GameNotificationChannel> known;
    // The fields go over by position. All three are text, so a swapped order would still compile.
    for (const Channel& channel : channels) known.push_back({channel.id, channel.name, channel.description});
    auto& service = Installers::MakeBelow<NotificationService>(*this, notificationService);
    // Comes before the binding, so that whoever is given the service finds it with its manager.
    service.Initialize(manager, std::move(known));
    container.Bind<INotificationService>().FromInstance(engine::Handle<NotificationService>(&service));
  }

  RECORD(NotificationInstaller, (notificationsManager), (notificationService), (channels, types::NotEmpty{}))
  RECORD_ATTRIBUTES(types::Required{})
};

}  // namespace
}  // namespace Notifications

void Modules::Monetization::Device::RegisterLocalNotifications() {
  engine::RegisterComponent<Notifications::NotificationService>();
  engine::RegisterComponent<Notifications::NotificationInstaller>();
}
