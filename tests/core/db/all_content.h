#pragma once

#include <gtest/gtest.h>

#include <memory>
#include <string>

#include "composition/game_classes.h"
#include "engine/content/resources.h"
#include "engine/device/device.h"
#include "project_root.h"

// Tests of the files that the game is played with.
class AllContent : public testing::Test {
 protected:
  AllContent() { RegisterGameClasses(); }

  // The game's own table of the class.
  template <class Table>
  std::shared_ptr<Table> Load(const std::string& folder) {
    return device_.resources().Load<Table>(folder + "/" + types::TypeName<Table>());
  }

  engine::Device device_{{.content = ShippedContent()}};
};
