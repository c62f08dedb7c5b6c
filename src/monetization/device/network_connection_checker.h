#pragma once

#include <functional>

#include "rx/subscription.h"

namespace MvUtils::NetworkConnectionChecker {

// Finds out whether the internet can be reached now, and calls one of the two, either of which may be null:
// `fail` within this call when the phone knows that it is offline, otherwise in a later frame. Ending the
// subscription before that ends the check without an answer.
rx::Subscription Check(std::function<void()> success, std::function<void()> fail);

}  // namespace MvUtils::NetworkConnectionChecker
