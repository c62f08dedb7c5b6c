#pragma once

// Those who send events to a kit or to a server.
namespace Modules::Analytics::Backends {

// Flurry's installer and the component that it makes.
void RegisterFlurry();

}  // namespace Modules::Analytics::Backends
