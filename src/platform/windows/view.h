#pragma once

#include <vector>

#include "engine/objects/component.h"
#include "types/interfaces.h"
#include "windows/elements.h"

namespace SimpleUi {

inline namespace Interfaces {

struct IUiView {
  virtual ~IUiView() = default;
  virtual bool IsShow() const = 0;
  virtual void Show() = 0;
  virtual void Hide() = 0;
  // Those that can be seen.
  virtual std::vector<IUiElement*> GetUiElements() = 0;
  // 0 lies in front of all other views on the canvas, higher numbers one place further back each.
  virtual void SetOrder(int index) = 0;
  virtual void SetParent(engine::SceneObject& parent) = 0;
  virtual void Destroy() = 0;
};

}  // namespace Interfaces

inline namespace Abstracts {

// Shows things and carries buttons; what they do is up to its controller. Stands on the root of a template.
class UiView : public Extends<engine::Component, IUiView> {
 public:
  bool IsShow() const override { return isShow_; }
  void Show() override;
  void Hide() override;
  std::vector<IUiElement*> GetUiElements() override;
  void SetOrder(int index) override;
  void SetParent(engine::SceneObject& parent) override;
  void Destroy() override;

 protected:
  virtual void OnShow() {}
  virtual void OnHide() {}

 private:
  bool isShow_ = false;
};

}  // namespace Abstracts
}  // namespace SimpleUi
