/*
 * Lets a test gather systems with Bind, build the loop from them with Compose and then play it
 * frame by frame with Frame. The probes made by Bind share calls_, which Frame returns.
 */
#pragma once

#include <gmock/gmock.h>

#include <functional>

#include "captured_log.h"
#include "core/contexts.h"
#include "core/loop/main_bootstrap.h"
#include "engine/device/device.h"
#include "inject/container.h"
#include "probe_systems.h"

// A scene's container with the main loop and what drives its hooks.
class MainLoop : public testing::Test {
 protected:
  template <class... Hooks>
  std::shared_ptr<Probes::Probe<Hooks...>> Bind(const std::string& name) {
    return Bind(std::make_shared<Probes::Probe<Hooks...>>(calls_, name));
  }
  template <class T>
  std::shared_ptr<T> Bind(std::shared_ptr<T> system) {
    // The lambda copies the pointer, so the system lives on when a test ignores what Bind returns.
    bindings_.push_back(
        [=](inject::Container& container) { container.BindInterfaces<T>().FromInstance(system); });
    return system;
  }

  IBootstrap& Compose();

  // With one physics step.
  Probes::Calls Frame() {
    // Drops earlier calls, including those made outside a frame.
    calls_.clear();
    device_.Step(0.0201);
    return calls_;
  }

  Probes::Calls calls_;
  CapturedLog log_;
  Contexts contexts_;
  std::vector<std::function<void(inject::Container&)>> bindings_;
  engine::Device device_;
};
