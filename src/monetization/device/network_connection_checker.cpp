/*
 * Takes the phone's own word first and, where an echo address is set, lets the status of a web
 * request decide which of the two callbacks is run.
 */
#include "monetization/device/network_connection_checker.h"

#include <utility>

#include "engine/device/device.h"
#include "engine/device/phone.h"
#include "monetization/external_addresses.h"
#include "rx/scheduler.h"
#include "web/network.h"

namespace MvUtils::NetworkConnectionChecker {

rx::Subscription Check(std::function<void()> success, std::function<void()> fail) {
  // Copied into whichever wait is chosen, so the callbacks outlive this call.
  const auto answer = [success = std::move(success), fail = std::move(fail)](bool isOnline) {
    if (const auto& callback = isOnline ? success : fail) callback();
  };
  engine::Device& device = engine::Device::Current();
  if (device.phone().isReachable()) {
    const std::string& echo = ExternalAddresses::Current().ipEcho;
    if (echo.empty())
      return device.scheduler().NextFrame([answer, &device] { answer(device.phone().isReachable()); });
    try {
      // Just 200 counts as online; a 204 or a 404 calls fail.
      return web::Send(web::Request::Get(echo),
                       [answer](const web::Call& call) { answer(call.Status() == 200); });
    } catch (const std::exception&) {
      // A request that cannot even start is as good as no connection.
    }
  }
  // Reached when the phone is offline or the request threw, so both answer within this call.
  answer(false);
  return {};
}

}  // namespace MvUtils::NetworkConnectionChecker
