/*
 * Ties both providers to the current device: one draws from its generator, the other takes just a
 * seed from it.
 */
#include "core/utils/random/random_providers.h"

#include "engine/device/device.h"

namespace MvUtils::RandomProvider::Impl {

types::Random& EngineRandomProvider::Source() { return engine::Device::Current().random(); }

SystemRandomProvider::SystemRandomProvider() : random_(engine::Device::Current().random().NextSeed()) {}

}  // namespace MvUtils::RandomProvider::Impl
