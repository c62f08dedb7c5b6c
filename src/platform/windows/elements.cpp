/*
 * Looks up elements by the names of window and element. The handler that Initialize subscribes
 * replaces the snapshot in window_ on each SignalActiveWindow. Find matches both halves of a Path
 * against that snapshot, so an element added later is not found until the next signal.
 */
#include "windows/elements.h"

#include "engine/objects/scene_object.h"
#include "types/errors.h"
#include "types/text.h"
#include "windows/window.h"

namespace SimpleUi {

int UiElementView::Id() const { return object().InstanceId(); }

WindowData::WindowData(std::string name, const std::vector<IUiElement*>& elements) : Name(std::move(name)) {
  for (IUiElement* element : elements) {
    const ElementData data(*element);
    if (!Elements.emplace(data.Name, data).second) {
      throw types::DuplicateKeyError("[WindowData] Two elements of the window " + Name + " are called " +
                                     data.Name);
    }
  }
}

Path::Path(std::string_view text) {
  std::vector<std::string_view> parts = types::Split(text, '.');
  // Empty parts do not count: ".Shop..Buy" gives Shop and Buy, while "Shop" and "A.B.C" throw.
  std::erase(parts, "");
  if (parts.size() != 2) {
    throw types::ArgumentError("[Path] Path to element not correct: " + std::string(text));
  }
  Window = parts[0];
  Element = parts[1];
}

void UiMapperManager::Initialize() {
  subscription_ = signalBus_.Subscribe<SignalActiveWindow>(
      [this](const SignalActiveWindow& signal) {
        // emplace destroys the old snapshot first, so after a DuplicateKeyError window_ is empty
        // and Find throws for every path.
        window_.emplace(signal.Window->Name(), signal.Window->GetUiElements());
      },
      windowLayer_);
}

IUiElement& UiMapperManager::Find(const Path& path) const {
  if (window_ && window_->Name == path.Window) {
    if (const auto found = window_->Elements.find(path.Element); found != window_->Elements.end()) {
      return *found->second.Element;
    }
  }
  throw types::KeyNotFoundError("[UiMapperManager] There is no element " + path.Element +
                                " in an active window " + path.Window);
}

}  // namespace SimpleUi
