/*
 * Runs the program one device frame at a time and finds its state through the project's and the
 * scenes' containers. SwitchOn comes first, because the other methods use the device it creates.
 */
#include "journey.h"

#include <ranges>

#include "core/binding/resource_substitute.h"
#include "core/db/tables/services.h"
#include "engine/content/resources.h"
#include "project_root.h"
#include "windows/window.h"

namespace {

inject::Container& ContainerOf(const inject::Context* context, const std::string& name) {
  if (!context || !context->container()) throw types::InvalidOperationError(name + " is not running");
  return *context->container();
}

}  // namespace

void Journey::SwitchOn(engine::DeviceSettings settings) {
  if (settings.content.empty()) settings.content = ShippedContent();
  RegisterGameClasses();
  device_.emplace(settings);
  LoadFirstScene(*device_);
}

void Journey::ChooseBuild(const std::string& setting) {
  using namespace Db::BuildSetting;
  DiUtil::Test::Extensions::ResourceSubstitute::ReplaceSubstitute<IBuildSetting>(
      device_->resources().Load<Impls::BuildSetting>(setting));
}

void Journey::StartGame(engine::DeviceSettings settings) {
  SwitchOn(std::move(settings));
  FinishLoading();
}

void Journey::Play(double seconds) {
  // Unscaled time goes on while the game is paused, so the loop still ends. Whole frames are
  // stepped, so it may overrun slightly.
  const double end = device_->clock().unscaledTime() + seconds;
  while (device_->clock().unscaledTime() < end) device_->Step();
}

void Journey::FinishLoading() {
  bool wasLoading = false;
  for (int frame = 0; frame < 300; ++frame) {
    // The project does not exist in the first frames, and Project() would throw. The window is
    // looked at before the step, so one more frame runs after it has gone. Unless it has been
    // seen, this never returns early.
    const bool isLoading = inject::ProjectContext::Find() && WindowOf(Project()) == "Loading";
    device_->Step();
    if (wasLoading && !isLoading) return;
    wasLoading = isLoading;
  }
  FAIL() << "Loading did not finish: " << testing::PrintToString(log_.lines);
}

std::vector<std::string> Journey::LoadedScenes() {
  std::vector<std::string> names;
  // The first loaded scene is left out, so tests name only those that follow it.
  for (const auto& scene : device_->scenes().loaded() | std::views::drop(1)) names.push_back(scene->name());
  return names;
}

std::string Journey::WindowOf(inject::Container& container) {
  return container.Resolve<SimpleUi::IWindowState>().CurrentWindowName();
}

inject::Container& Journey::Project() { return ContainerOf(inject::ProjectContext::Find(), "The project"); }

inject::Container& Journey::SceneContainer(const std::string& contextName) {
  return ContainerOf(inject::SceneContext::Find(contextName), contextName);
}
