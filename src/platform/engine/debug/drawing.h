#pragma once

#include <span>
#include <utility>
#include <vector>

#include "engine/device/frame.h"

namespace engine {

// What is drawn anew in every frame. Its entries are used again, so that a steady frame allocates nothing.
template <class Entry>
class Drawing {
 public:
  explicit Drawing(FrameLoop& frame)
      : hook_(frame.On(Moment::FrameEnd, [this] {
          std::swap(drawn_, shown_);
          shownCount_ = std::exchange(drawnCount_, 0);
        })) {}
  Drawing(const Drawing&) = delete;
  Drawing& operator=(const Drawing&) = delete;

  // The caller writes every field: they hold the values of an earlier frame.
  Entry& Add() {
    if (drawnCount_ == drawn_.size()) drawn_.emplace_back();
    return drawn_[drawnCount_++];
  }
  // Those of the last whole frame, in order.
  std::span<const Entry> Shown() const { return {shown_.data(), shownCount_}; }

 private:
  std::vector<Entry> drawn_;
  std::vector<Entry> shown_;
  std::size_t drawnCount_ = 0;
  std::size_t shownCount_ = 0;
  Hook hook_;
};

}  // namespace engine
