#include "scenarios/harness/integration_test.h"

#include "engine/content/scenes.h"
#include "engine/device/device.h"
#include "inject/context.h"
#include "scenarios/doubles/placement.h"
#include "scenarios/harness/fresh_process.h"
#include "ui/status/coins.h"

namespace Tests::Abstracts {

void MvIntegrationTest::SetUp() {
  FreshProcess();
  Game::Ui::CoinsView::Instant = false;
  Helpers::Mock::PlacementService::BuildPosition = {};
  Helpers::Mock::PlacementService::BuildRotation = {};
  SubstituteResources();
}

void MvIntegrationTest::TearDown() {
  DiUtil::Test::Extensions::ResourceSubstitute::Clear();
  // The project's context goes last, with the other kept objects: the scenes use its services to their end.
  engine::Device::Current().scenes().UnloadAll();
}

}  // namespace Tests::Abstracts

inject::Container* Plugins::UITest::Utils::DiUtils::Container() {
  for (const engine::SceneObject* root : engine::Device::Current().scenes().Active().roots()) {
    if (const auto* context = root->Get<inject::Context>()) return context->container();
  }
  return nullptr;
}
