#pragma once

#include <functional>
#include <string>
#include <utility>

#include "inject/signal_bus.h"
#include "types/enums.h"
#include "types/type_token.h"

namespace SimpleUi {

inline namespace Interfaces {
struct IUiController;
struct IWindow;
}  // namespace Interfaces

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

// Closes the top window or, if it says which, the highest of those. What a later window covers goes as soon
// as it is uncovered; only the popups over a full window go with it.
struct SignalBackWindow {
  std::function<bool(const IWindow&)> Which = {};
};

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

// These close one window and never another, whatever has opened or closed meanwhile: the one of that name or
// type, or the one that shows the controller's view.
void CloseWindow(inject::SignalBus& signalBus, std::string name, EWindowLayer layer);
void CloseWindow(inject::SignalBus& signalBus, const IUiController& controller, EWindowLayer layer);

template <class TWindow>
void CloseWindow(inject::SignalBus& signalBus, EWindowLayer layer) {
  const auto isOfType = [](const IWindow& window) {
    return dynamic_cast<const TWindow*>(&window) != nullptr;
  };
  signalBus.Fire(SignalBackWindow{isOfType}, layer);
}

// For a window whose controller shows one thing at a time: however often it is asked for, it is open once,
// and on top.
template <class TWindow>
void OpenWindowOnce(inject::SignalBus& signalBus, const auto& controller, EWindowLayer layer) {
  if (controller.InFocus()) return;
  CloseWindow(signalBus, controller, layer);
  OpenWindow<TWindow>(signalBus, layer);
}

}  // namespace SignalExtensions
}  // namespace SimpleUi
