#pragma once

#include <string>

#include "engine/canvas/canvas.h"

namespace Game::Ui::Container {

// Gives each child of its object a square of its own, in rows from the upper left corner of its rectangle.
// Cells that would not fit are made smaller, so that a finger reaches them all.
class CellGrid final : public engine::Component {
 public:
  using Requires = engine::RectTransform;

  // Arranges the children of that object, if it has a grid.
  static void ArrangeBelow(engine::SceneObject& root);

  RECORD(CellGrid, (pitch_), (cellName_))

 private:
  void Arrange() const;

  // From the middle of a cell of full size to that of the next.
  float pitch_ = 130;
  // Cells are called so, with their number from 1.
  std::string cellName_ = "Cell";
};

}  // namespace Game::Ui::Container
