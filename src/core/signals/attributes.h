#pragma once

#include "core/signals/analytics_attributes.h"
#include "core/signals/message_attributes.h"

namespace Game::Signals {

using ::Libs::Analytics::AppMetrica;
using ::Libs::Analytics::IgnoreAttribute;
using ::Libs::Analytics::ISignalAnalytic;
using ::Libs::Analytics::OverrideAttribute;
using ::Libs::Analytics::OwnAnalytics;
using ::Libs::Analytics::SendIfAttribute;

}  // namespace Game::Signals
