#pragma once

#include <deque>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/device/device.h"
#include "types/random.h"

namespace inject {
class Container;
}
namespace SimpleUi {
inline namespace Interfaces {
struct IWindowsController;
}
}  // namespace SimpleUi

namespace random_play {

// The player's own, so that his choices do not use up the game's random numbers.
class Dice {
 public:
  explicit Dice(std::uint64_t seed) : random_(seed) {}

  std::uint64_t Seed() { return random_.NextSeed(); }
  bool Chance(float share) { return random_.Value() < share; }
  // Both ends included.
  int Between(int least, int most) { return random_.Range(least, most + 1); }
  float Between(float least, float most) { return random_.Range(least, most); }
  template <class List>
  auto OneOf(const List& list) {
    return list[Between(0, static_cast<int>(std::size(list)) - 1)];
  }
  // The place of one of the weights; not all of them may be 0.
  std::size_t ByWeight(const std::vector<float>& weights);

 private:
  types::Random random_;
};

// How often each thing has happened.
using Tally = std::map<std::string, int>;

// The services and open windows of the project, the game or the menu.
struct Layer {
  std::weak_ptr<inject::Container> container;
  const SimpleUi::IWindowsController* controller = nullptr;
  // The top one last.
  std::vector<std::string> windows;
  // The top one that is no popup.
  std::string screen;

  explicit operator bool() const { return !container.expired(); }
  inject::Container* operator->() const { return container.lock().get(); }
  bool Has(std::string_view window) const;
  bool HasOnTop(std::string_view window) const { return !windows.empty() && windows.back() == window; }
};

// What hands, fate and watch share during the play of one seed.
struct Stage {
  explicit Stage(std::uint64_t seed) : dice(seed) {}

  // Brings the layers up to date, after a frame.
  void Refresh();
  // Between the splash screen, the game and the menu.
  bool IsLoading() const { return project.Has("Loading") || (!game && !menu); }
  bool IsInGame() const { return game && !IsLoading(); }
  // Neither a window nor a popup lies over the HUD.
  bool ShowsHudAlone() const { return IsInGame() && game.windows.size() == 1 && project.windows.size() == 1; }
  bool IsSandbox() const;

  // Adds a line to the trail.
  void Note(const std::string& what);
  // Adds it to the tally as well.
  void Count(const std::string& what);

  Dice dice;
  std::optional<engine::Device> device;
  Layer project, game, menu;
  int windowChanges = 0;
  // Played so far, over all restarts.
  double seconds = 0;
  Tally tally;
  // The last touches and events.
  std::deque<std::string> trail;
};

}  // namespace random_play
