/*
 * Keeps the shared state in step with the app. Refresh finds the containers of project, game and
 * menu while a scene loads, and reads their open windows after each frame; Note and Count write
 * what happens to the trail and the tally.
 */
#include "stage.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <numeric>
#include <ranges>

#include "core/models/match_mode.h"
#include "inject/context.h"
#include "windows/windows_controller.h"

namespace random_play {
namespace {

constexpr std::size_t TrailLines = 60;

void Attach(Layer& layer, const inject::Context* context) {
  if (!context || !context->container()) return;
  // Held weakly, so that the layer turns false once the app lets the container go; the controller
  // may be used only while it is true.
  layer.container = context->container()->weak_from_this();
  layer.controller = &layer->Resolve<SimpleUi::IWindowsController>();
}

}  // namespace

std::size_t Dice::ByWeight(const std::vector<float>& weights) {
  std::vector<float> sums(weights.size());
  std::partial_sum(weights.begin(), weights.end(), sums.begin());
  // For weights 1, 0, 3 the sums are 1, 1, 4: a draw of 0.25 looks for 1 and finds place 0, a draw
  // of 0.5 looks for 2 and finds place 2. Drawing from just above 0 keeps a leading weight of 0
  // from being chosen.
  return std::ranges::lower_bound(sums, sums.back() * Between(1e-6f, 1.0f)) - sums.begin();
}

bool Layer::Has(std::string_view window) const { return std::ranges::find(windows, window) != windows.end(); }

void Stage::Refresh() {
  if (IsLoading()) {
    project.container = game.container = menu.container = {};
    Attach(project, inject::ProjectContext::Find());
    Attach(game, inject::SceneContext::Find("GameContext"));
    Attach(menu, inject::SceneContext::Find("MenuContext"));
  }
  for (Layer* layer : {&project, &game, &menu}) {
    std::vector<std::string> windows;
    layer->screen.clear();
    if (*layer) {
      for (const SimpleUi::IWindow* window : layer->controller->Windows() | std::views::reverse) {
        windows.push_back(window->Name());
        if (!dynamic_cast<const SimpleUi::IPopUp*>(window)) layer->screen = windows.back();
      }
    }
    if (windows == layer->windows) continue;
    for (const std::string& window : windows) {
      if (!layer->Has(window)) ++tally["window " + window];
    }
    Note(fmt::format("windows: {}", fmt::join(windows, " < ")));
    ++windowChanges;
    layer->windows = std::move(windows);
  }
}

bool Stage::IsSandbox() const {
  using namespace Core::Models::MatchMode;
  return project->Resolve<IMatchModeService>().CurrentMode() == EMatchMode::Sandbox;
}

void Stage::Note(const std::string& what) {
  if (trail.size() == TrailLines) trail.pop_front();
  trail.push_back(fmt::format("{:9.2f}  {}", seconds, what));
}

void Stage::Count(const std::string& what) {
  ++tally[what];
  Note(what);
}

}  // namespace random_play
