#pragma once

#include <span>
#include <vector>

#include "engine/canvas/canvas.h"
#include "inject/service.h"

namespace SimpleUi {

inline namespace Interfaces {

// Lets touches reach only some of the objects on a canvas.
struct IUiFilter {
  virtual ~IUiFilter() = default;
  // While set, none of them.
  virtual bool BlockAll() const = 0;
  virtual void BlockAll(bool block) = 0;
  // Adds instance ids to those of the objects that stay touchable; all do as long as there are no ids.
  virtual void SetFilter(std::span<const int> ids) = 0;
  // Forgets the ids.
  virtual void DropFilter() = 0;
};

}  // namespace Interfaces

class CustomGraphicRaycaster final : public Extends<engine::GraphicRaycaster, IUiFilter> {
 public:
  void Raycast(const types::Vector2& point, std::vector<engine::Graphic*>& hits) const override;

  bool BlockAll() const override { return blockAll_; }
  void BlockAll(bool block) override { blockAll_ = block; }
  void SetFilter(std::span<const int> ids) override;
  void DropFilter() override { filter_.clear(); }

 private:
  std::vector<int> filter_;
  bool blockAll_ = false;
};

// Passes a filter on to the canvas.
class UiFilterManager final {
 public:
  INJECT(UiFilterManager(IUiFilter& filter)) : filter_(filter) {}

  void SetFilter(std::span<const int> ids) { filter_.SetFilter(ids); }
  void DropFilter() { filter_.DropFilter(); }

 private:
  IUiFilter& filter_;
};

}  // namespace SimpleUi
