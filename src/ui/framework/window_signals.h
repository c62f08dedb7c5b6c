#pragma once

#include <string>
#include <utility>

#include "inject/signal_bus.h"
#include "types/enums.h"
#include "types/type_token.h"

namespace SimpleUi {

inline namespace Interfaces {
struct IWindow;
}

// Each layer has a stack of windows: a scene has its own, and that of the project lies over all scenes. The
// layer is the id of all signals below.
ENUM(EWindowLayer, (Local, 0), (Project, 1))

// --- what anybody may ask of a layer

// Gives the type of the window or its name.
struct SignalOpenWindow {
  types::TypeToken Type = {};
  std::string Name = {};
};

// Closes all windows but the first one opened.
struct SignalOpenRootWindow {};

// Closes the top window.
struct SignalBackWindow {};

// --- what a layer tells

// It was opened.
struct SignalShowWindow {
  IWindow* Window;
};

// It is the top window now, because it was opened or because those above it were closed.
struct SignalActiveWindow {
  IWindow* Window;
};

struct SignalFocusWindow {
  IWindow* Window;
};

struct SignalCloseWindow {
  IWindow* Window;
};

inline namespace SignalExtensions {

inline void OpenWindow(inject::SignalBus& signalBus, types::TypeToken type, EWindowLayer layer) {
  signalBus.Fire(SignalOpenWindow{.Type = type}, layer);
}

template <class TWindow>
void OpenWindow(inject::SignalBus& signalBus, EWindowLayer layer) {
  OpenWindow(signalBus, types::TypeOf<TWindow>(), layer);
}

inline void OpenWindow(inject::SignalBus& signalBus, std::string name, EWindowLayer layer) {
  signalBus.Fire(SignalOpenWindow{.Name = std::move(name)}, layer);
}

inline void BackWindow(inject::SignalBus& signalBus, EWindowLayer layer) {
  signalBus.Fire(SignalBackWindow{}, layer);
}

}  // namespace SignalExtensions
}  // namespace SimpleUi
