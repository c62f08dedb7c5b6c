// Turns signals into lines of the game log and into notifications, as their attributes say.

#include <map>
#include <vector>

#include "core/binding/system_registry.h"
#include "core/db/items/objects.h"
#include "core/db/presentation/icons.h"
#include "core/db/presentation/messages.h"
#include "core/signals/message_attributes.h"
#include "core/signals/messages.h"
#include "ecs/systems.h"
#include "engine/device/device.h"
#include "inject/signal_bus.h"
#include "rx/scheduler.h"
#include "types/text.h"
#include "ui/log/registration.h"

namespace Game::Ui {
namespace {

using namespace Signals;

// What fills the gaps of a pattern, in the order of their indices.
class Arguments {
 public:
  // A second value for an index throws instead of replacing the first, so the fields of one signal
  // type must each have an index of their own.
  void Add(int index, types::Value value) {
    if (!values_.emplace(index, std::move(value)).second)
      throw types::DuplicateKeyError(types::Format("Two fields of a signal are the argument {0}", index));
  }

  // Hands the values on by position, in ascending order of index. A gap closes up: with the
  // indices 0 and 2 alone, the value of 2 comes second in the list, so the indices of a signal
  // should run from 0 without a break.
  std::string Fill(std::string_view pattern) const {
    std::vector<types::Value> inOrder;
    for (const auto& [index, value] : values_) inOrder.push_back(value);
    return types::FormatValues(pattern, inOrder);
  }

 private:
  std::map<int, types::Value> values_;
};

// Hears all signals that carry the mark.
template <class Mark>
class AMarkedSignalsListener : public Implements<inject::IDisposable> {
 public:
  // Nothing is heard until this has run; the constructor only keeps the bus. Call it once, since a
  // second call would subscribe again beside the first and handle each signal twice.
  void Configure() {
    for (const types::RecordType* type : signalBus_.DeclaredWith<Mark>()) {
      // The bus passes the signal as an untyped pointer, so the callback keeps the type under
      // which it subscribed; the fields are read by it.
      subscriptions_.Add(signalBus_.Subscribe(
          type->token(), [this, type](const void* signal) { HandleSignal(*type, signal); }));
    }
  }
  void Dispose() override { subscriptions_.Dispose(); }

 protected:
  explicit AMarkedSignalsListener(inject::SignalBus& signalBus) : signalBus_(signalBus) {}

  // The signal must be an instance of the given type, because its fields are read straight out of
  // that memory.
  virtual void HandleSignal(const types::RecordType& type, const void* signal) = 0;

  inject::SignalBus& signalBus_;

 private:
  rx::SubscriptionGroup subscriptions_;
};

// Builds a line from the attributes of a signal's type and fields, then fires it on the same bus
// as a SignalDisplayLog, which DisplayLogViewController shows.
class GameLog final : public AMarkedSignalsListener<ISignalGameLog> {
 public:
  INJECT(GameLog(::Db::GameLog::IGameLogsBase& patterns, ::Db::Objects::IObjectsSettingBase& objects,
                 ::Db::Icons::IIconsDatabase& icons, inject::SignalBus& signalBus))
      : AMarkedSignalsListener(signalBus), patterns_(patterns), objects_(objects), icons_(icons) {}

 private:
  // A type that has the mark but no GameLogAttribute makes no line.
  void HandleSignal(const types::RecordType& type, const void* signal) override {
    const auto* const line = type.attributes().Find<GameLogAttribute>();
    if (!line) return;

    Arguments args;
    std::shared_ptr<engine::Sprite> icon;
    for (const types::Field& field : type.fields()) {
      types::Value value(field.Type(), field.In(signal));
      const auto* const ignored = field.attributes.Find<GameLogIgnoreIfEqualAttribute>();
      // This gives up the whole line, not just the field. The comparison comes before the exchange
      // below, so it sees the field's own value and not an object's title.
      if (ignored && ignored->Value == value) return;
      // A field with this attribute must be a bool; false suppresses the line.
      if (field.attributes.Find<GameLogActivateAttribute>() && !value.Get<bool>()) return;

      const auto* const argument = field.attributes.Find<GameLogAttribute>();
      if (!argument) continue;
      // An object type is shown by its title, and its icon goes with the line. Of several such
      // arguments the last gives the icon; without one the icon stays null.
      if (value.Is<::Db::EObjectType>()) {
        const auto object = value.Get<::Db::EObjectType>();
        icon = icons_.GetIconObject(object);
        value = objects_.GetObject(object).Title;
      }
      args.Add(argument->ArgumentIndex, std::move(value));
    }
    const ::Db::GameLog::GameLogVo& row = patterns_.GetPatternByLogType(line->Type);
    signalBus_.Fire(SignalDisplayLog{args.Fill(row.Pattern), row.DisplayShadow, icon});
  }

  ::Db::GameLog::IGameLogsBase& patterns_;
  ::Db::Objects::IObjectsSettingBase& objects_;
  ::Db::Icons::IIconsDatabase& icons_;
};

// Works as GameLog does, but has no conditions on fields and puts their values into the pattern as
// they are.
class GameNotifications final : public AMarkedSignalsListener<ISignalGameNotification> {
 public:
  INJECT(GameNotifications(::Db::GameNotification::IGameNotificationBase& patterns,
                           inject::SignalBus& signalBus))
      : AMarkedSignalsListener(signalBus), patterns_(patterns) {}

 private:
  void HandleSignal(const types::RecordType& type, const void* signal) override {
    const auto* const notification = type.attributes().Find<GameNotificationAttribute>();
    if (!notification) return;

    Arguments args;
    for (const types::Field& field : type.fields()) {
      if (const auto* argument = field.attributes.Find<GameNotificationAttribute>())
        args.Add(argument->ArgumentIndex, {field.Type(), field.In(signal)});
    }
    const std::string message = args.Fill(patterns_.GetPatternByNotificationType(notification->Type));
    // An empty text is dropped here, so it takes no turn in the queue of notifications.
    if (!message.empty()) signalBus_.Fire(SignalShowNotification{message});
  }

  ::Db::GameNotification::IGameNotificationBase& patterns_;
};

// Begins late, so that what the player is given at the start makes no lines.
class GameLogInitializeSystem final : public Implements<ecs::IInitializeSystem> {
 public:
  INJECT(GameLogInitializeSystem(GameLog& log, GameNotifications& notifications))
      : log_(log), notifications_(notifications) {}

  void Initialize() override {
    constexpr int SilentFrames = 30;
    // Counts frames, not time: 30 frames are half a second at 60 frames per second. Signals fired
    // before then find neither listener subscribed.
    timer_.Set(engine::Device::Current().scheduler().AfterFrames(SilentFrames, [this] {
      log_.Configure();
      notifications_.Configure();
    }));
  }

 private:
  GameLog& log_;
  GameNotifications& notifications_;
  rx::SerialSubscription timer_;
};

}  // namespace
}  // namespace Game::Ui

void Modules::Ui::Log::RegisterSystems(SystemRegistry& registry) {
  using namespace Game::Ui;
  registry.Add<GameLogInitializeSystem>();
}

void Modules::Ui::Log::BindServices(inject::Container& container) {
  using namespace Game::Ui;
  // Bound as themselves for GameLogInitializeSystem, which takes them by class, and by their
  // interfaces for IDisposable. They are single so that the objects it configures are also the
  // ones disposed of.
  container.BindSelfAndInterfaces<GameLog, GameNotifications>().Single();
}
