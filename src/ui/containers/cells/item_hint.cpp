/*
 * Turns pointer events of a cell into signals on the bus, one to open the item popup at the cell's
 * position and one to close it; whoever holds the returned subscription decides how long that
 * lasts.
 */
#include "ui/containers/cells/item_hint.h"

#include "core/signals/messages.h"
#include "inject/signal_bus.h"
#include "ui/utils/long_press.h"

namespace Game::Ui::Container {

rx::Subscription ShowInfoOnLongPress(const engine::Component& cell, const engine::Component& area,
                                     const ::Db::EObjectType& kind, inject::SignalBus& signalBus) {
  constexpr float LongPressSeconds = 0.8f;
  return ::Core::Utils::Ui::OnPointerStayAsObservable(&area, LongPressSeconds)
      .Subscribe([&cell, &kind, &signalBus](const engine::PointerEvent&) {
        // The cell may have been emptied since the subscription was made, so this is tested when
        // the press completes.
        if (kind == ::Db::EObjectType::None) return;
        signalBus.Fire(Signals::SignalShowItemInfo{kind, cell.object().position()});
      });
}

rx::Subscription CloseInfoOn(const rx::Stream<engine::PointerEvent>& events, inject::SignalBus& signalBus) {
  return events.Subscribe(
      [&signalBus](const engine::PointerEvent&) { signalBus.Fire(Signals::SignalCloseItemInfo{}); });
}

}  // namespace Game::Ui::Container
