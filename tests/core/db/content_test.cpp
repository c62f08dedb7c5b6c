#include <gmock/gmock.h>

#include "core/game_classes.h"
#include "engine/device.h"
#include "engine/resources.h"

namespace {

TEST(Content, HasNoMistakes) {
  RegisterGameClasses();
  engine::Device device({.content = PROJECT_ROOT "/content"});
  EXPECT_THAT(device.resources().LoadAll(), testing::IsEmpty());
}

}  // namespace
