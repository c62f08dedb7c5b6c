#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <vector>

class FreshProcess;

namespace engine {

// The layers of scene objects, by name: queries and cameras choose objects by a mask with one bit for each
// layer. The engine has "Default" (0) and "Ignore Raycast" (1); the program adds its own when it starts,
// always in the same order, and they last as long as the process.
class Layers {
 public:
  static constexpr int Count = 32;
  static constexpr int Default = 0;
  static constexpr int IgnoreRaycast = 1;

  // Gives the layer's index, also when it is there already. Raises InvalidOperationError when all are taken.
  static int Add(std::string_view name);
  // Raises KeyNotFoundError where there is no such layer.
  static int Index(std::string_view name);
  static int Mask(std::initializer_list<std::string_view> names);
  static int Mask(const std::vector<std::string>& names);
  // Raises ArgumentOutOfRangeError for a number that no layer can have.
  static void RequireIndex(int layer);

 private:
  friend class ::FreshProcess;  // tests begin with the engine's own layers

  static void RemoveAdded();
};

}  // namespace engine
