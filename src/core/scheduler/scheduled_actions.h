#pragma once

#include <functional>
#include <optional>
#include <string_view>

#include "core/uid.h"

class SchedulerContext;
class SchedulerEntity;

// Delays and repeated actions in game time; they stand still while the game is paused. To cancel one, flag
// its entity destroyed. Without a uid it gets a new one. What an action raises is logged.
inline namespace SchedulerExtensions {

// Runs the action once.
SchedulerEntity* CreateTimerAction(SchedulerContext& context, std::function<void()> action, int timerSec,
                                   std::optional<Uid> uid = {});
// Runs the action again and again, at most once a frame: after a long frame it catches up in the next ones.
SchedulerEntity* CreateIntervalAction(SchedulerContext& context, std::function<void()> action,
                                      int intervalSec, std::optional<Uid> uid = {});
SchedulerEntity* CreateIntervalActionWithElapsed(SchedulerContext& context, std::function<void()> action,
                                                 int intervalSec, int elapsedSec,
                                                 std::optional<Uid> uid = {});

// The first of exactly that name that is not flagged destroyed, or null.
SchedulerEntity* GetEntityByName(SchedulerContext& context, std::string_view name);

}  // namespace SchedulerExtensions
