/*
 * Switches a view's scene object on and off and places it among its siblings, calling the hooks
 * after the switch.
 */
#include "windows/view.h"

#include "engine/objects/scene_object.h"

namespace SimpleUi {

void UiView::Show() {
  object().SetActive(true);
  isShow_ = true;
  OnShow();
}

void UiView::Hide() {
  object().SetActive(false);
  isShow_ = false;
  OnHide();
}

std::vector<IUiElement*> UiView::GetUiElements() { return object().GetAllInChildren<IUiElement>(); }

void UiView::SetOrder(int index) {
  const engine::SceneObject* parent = object().parent();
  // Of 5 children, index 0 goes to place 4, the last, and index 1 to place 3.
  if (parent) object().SetSiblingIndex(static_cast<int>(parent->children().size()) - 1 - index);
}

void UiView::SetParent(engine::SceneObject& parent) {
  object().SetParent(&parent, engine::SceneObject::KeepPose::Local);
}

void UiView::Destroy() { engine::Destroy(object()); }

}  // namespace SimpleUi
