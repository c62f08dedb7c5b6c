/*
 * Counts the children that are not flagged destroyed, looks for a number of columns at which all
 * of them fit, then names, places and scales each one from the middle of the rectangle.
 */
#include "ui/containers/cells/cell_grid.h"

#include <algorithm>
#include <vector>

#include "engine/objects/scene_object.h"

namespace Game::Ui::Container {

void CellGrid::ArrangeBelow(engine::SceneObject& root) {
  if (const auto* grid = root.Get<CellGrid>()) grid->Arrange();
}

void CellGrid::Arrange() const {
  const types::Vector2 area = object().Get<engine::RectTransform>()->sizeDelta();
  if (area.x < 1 || area.y < 1 || pitch_ < 1) return;

  std::vector<engine::SceneObject*> cells(object().children().begin(), object().children().end());
  std::erase_if(cells, [](const engine::SceneObject* cell) { return cell->IsDestroyed(); });
  const int count = static_cast<int>(cells.size());

  int columns = std::max(1, static_cast<int>(area.x / pitch_));
  // More columns make the cells smaller and so add rows. With an area of 300 by 200, a pitch of
  // 130 and 5 cells, 2 columns give 1 row; 3 columns give a pitch of 100 and 2 rows, room for 6.
  const auto pitchOfColumns = [&] { return std::min(pitch_, area.x / static_cast<float>(columns)); };
  while (columns * static_cast<int>(area.y / pitchOfColumns()) < count) ++columns;

  const float pitch = pitchOfColumns();
  const float scale = pitch / pitch_;
  for (int i = 0; i < count; ++i) {
    engine::SceneObject& cell = *cells[static_cast<std::size_t>(i)];
    const auto column = static_cast<float>(i % columns);
    const auto row = static_cast<float>(i / columns);
    cell.name(cellName_ + " " + std::to_string(i + 1));
    cell.localPosition({(column + 0.5f) * pitch - area.x / 2, area.y / 2 - (row + 0.5f) * pitch, 0});
    cell.localScale({scale, scale, 1});
  }
}

}  // namespace Game::Ui::Container
