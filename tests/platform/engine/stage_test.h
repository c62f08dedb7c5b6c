#pragma once

#include <gmock/gmock.h>

#include <string>

#include "engine/content/resources.h"
#include "engine/device/device.h"
#include "engine/objects/instantiate.h"
#include "io/files.h"

namespace engine {

// A device whose content is one file of assets.
class StageTest : public testing::Test {
 protected:
  // Gives the mistakes in it.
  std::vector<std::string> Load(const std::string& assets) {
    const std::filesystem::path& folder = device_.settings().persistentData;
    io::WriteText(folder / "stage.assets.json", assets);
    resources_ = std::make_unique<Resources>(folder);
    return resources_->LoadAll();
  }

  // The component of a new copy of the template.
  template <class T>
  T& Make(std::string_view name) {
    return *Instantiate(*resources_->Load<Template>(name)).Get<T>();
  }

  void StepFrames(int count) {
    for (int frame = 0; frame < count; ++frame) device_.Step();
  }

  Device device_;
  std::unique_ptr<Resources> resources_;
};

}  // namespace engine
