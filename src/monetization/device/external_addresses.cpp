/*
 * Keeps the outside addresses with the device, so that callers share one changeable set.
 */
#include "monetization/external_addresses.h"

#include "engine/content/resources.h"
#include "engine/device/device.h"

namespace {

struct AddressesOfDevice {
  explicit AddressesOfDevice(engine::Device& device)
      : addresses(device.resources().Load<ExternalAddresses>("ExternalAddresses")) {
    // Without the resource a default object steps in, so Current has something to refer to.
    if (!addresses) addresses = std::make_shared<ExternalAddresses>();
  }

  std::shared_ptr<ExternalAddresses> addresses;
};

}  // namespace

ExternalAddresses& ExternalAddresses::Current() {
  return *engine::Device::Current().Part<AddressesOfDevice>().addresses;
}
