#pragma once

#include <string>
#include <vector>

#include "engine/objects/object.h"
#include "types/maths.h"

namespace engine {
class Canvas;
class Device;
class SceneObject;
}  // namespace engine

// What a person before the phone would see, in words.
namespace touch_screen {

// Something on a canvas that handles touches.
struct Control {
  engine::Handle<engine::SceneObject> object;
  std::string name;
  // The texts and pictures on it, and where a toggle or slider stands.
  std::string caption;
  // Where a finger touches it, in pixels from the lower left corner; its middle when it is covered.
  types::Vector2 point;
  // Neither covered nor disabled.
  bool isReachable = false;
  // Something lies over all of it, such as the shade behind a dialog.
  bool isCovered = false;

  // As the list of controls has it, without its number.
  std::string ToString() const;
};

// An image whose object is tagged "Bar", or a slider that only shows.
struct Bar {
  std::string name;
  // From 0 to 1.
  float fill = 0;
  // The name of the reachable control that it stands on, if any.
  std::string control;
};

// A thing, or somebody, that the main camera has before it.
struct Sight {
  // What the game calls it, or else its object's name.
  std::string name;
  float distance = 0;
  // Degrees from the middle of the picture, to the right and upwards.
  float right = 0;
  float up = 0;
  // Whether it can walk about by itself.
  bool walks = false;
};

// Texts, bars and controls are in the order of the scenes' objects.
struct Screen {
  // Those that stand on no control or on a disabled one, without their markup, and the names of pictures that
  // stand on no control at all. A figure follows the picture or text to which it belongs.
  std::vector<std::string> texts;
  std::vector<Bar> bars;
  // All that are shown, reachable or not.
  std::vector<Control> controls;
  // Nearest first: whoever can walk, and of all else the nearest of each name, ten at most.
  std::vector<Sight> sights;
  // The game's own.
  std::vector<std::string> remarks;
  // Of the immediate GUI, as it was drawn.
  std::vector<std::string> debugTexts;

  // The controls that are numbered, from 1.
  std::vector<Control> Reachable() const;
  // In lines, each with its line feed.
  std::string ToString() const;
};

Screen Look(engine::Device& device);
// For those who look often: it does not search the scenes.
std::vector<Control> ReachableOn(engine::Device& device, const engine::Canvas& canvas);

}  // namespace touch_screen
