#pragma once

#include "core/values/objects.h"
#include "engine/canvas/pointer.h"

namespace inject {
class SignalBus;
}

// How all cells open and close the popup that tells what an item is.
namespace Game::Ui::Container {

// When a finger has rested on the area, unless the cell is empty. The kind is read at that moment; it and the
// cell must outlive the subscription.
rx::Subscription ShowInfoOnLongPress(const engine::Component& cell, const engine::Component& area,
                                     const ::Db::EObjectType& kind, inject::SignalBus& signalBus);
rx::Subscription CloseInfoOn(const rx::Stream<engine::PointerEvent>& events, inject::SignalBus& signalBus);

}  // namespace Game::Ui::Container
