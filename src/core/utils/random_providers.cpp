/*
 * Fetches the device's generator anew for each engine draw, but seeds the system provider's own
 * generator once, at construction.
 */
#include "core/utils/random_providers.h"

#include "engine/device.h"

namespace MvUtils::RandomProvider::Impl {

types::Random& EngineRandomProvider::Source() { return engine::Device::Current().random(); }

SystemRandomProvider::SystemRandomProvider() : random_(engine::Device::Current().random().NextSeed()) {}

}  // namespace MvUtils::RandomProvider::Impl
