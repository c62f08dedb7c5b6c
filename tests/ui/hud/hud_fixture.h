/*
 * Runs the HUD with its panels, touches controls by name and reads back what is on the screen. The
 * constructor only prepares the panels; a test calls Begin itself, after putting in its fakes and
 * overrides. Screen looks anew at each call, so a result that was kept does not follow later
 * frames.
 */
#pragma once

#include <string>
#include <vector>

#include "engine/device/device.h"
#include "rules_test.h"
#include "running_hud.h"
#include "survival/generated/attribute_context.h"
#include "touch_screen/finger.h"
#include "ui/generated/signal_context.h"
#include "windows/windows_controller.h"

// Looks at the HUD's panels and touches them as a person does.
class HudFixture : public RulesTest {
 protected:
  HudFixture() { UseHudPanels(*this); }

  void Begin() { StartWithHudPanels(*this); }

  static touch_screen::Screen Screen() { return touch_screen::Look(engine::Device::Current()); }
  static std::vector<std::string> Texts() { return Screen().texts; }
  // -1 for one that is not shown.
  static float Bar(const std::string& name) {
    // The fill is a share of the whole, so 37.5 of 50 reads as 0.75.
    for (const auto& bar : Screen().bars) {
      if (bar.name == name) return bar.fill;
    }
    return -1;
  }
  static void Tap(const std::string& control) {
    touch_screen::Finger(engine::Device::Current()).Do("tap \"" + control + "\"");
  }

  template <class Signal>
  void Fire(const Signal& signal) {
    GameScene().signals().Fire(signal);
  }
  // The systems take up such an entity when a frame is stepped, while Fire sends its signal
  // straight away.
  SignalEntity& Raise() { return *contexts().signal().CreateEntity(); }
  AttributeEntity& Body() { return *contexts().attribute().playerEntity(); }

  void CoverTheHud() { SimpleUi::OpenWindow(GameScene().signals(), "Panels", SimpleUi::EWindowLayer::Local); }
  std::string TopWindow() { return Get<SimpleUi::IWindowsController>().Windows().at(0)->Name(); }
};
