#pragma once

#include <memory>
#include <vector>

#include "engine/content/assets.h"
#include "engine/content/resources.h"
#include "engine/device/device.h"
#include "engine/objects/scene_object.h"

// The component of a template in content/analytics/, to be changed before the game's first frame:
//
//   AnalyticsSettings<Impl::MvAnalytics>("MvAnalytics").Auth.ServerUrl = "https://service.invalid";
template <class T>
T& AnalyticsSettings(const char* templateName) {
  engine::Device& device = engine::Device::Current();
  // Held, or the changed template might be let go and loaded anew.
  auto& held = device.Part<std::vector<std::shared_ptr<engine::Template>>>();
  return *held.emplace_back(device.resources().Load<engine::Template>(templateName))
              ->Root()
              .template Get<T>();
}
