#pragma once

#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/objects/component.h"
#include "inject/service.h"
#include "rx/subscription.h"
#include "windows/window_signals.h"

// Parts of views that can be named and highlighted from outside, by a tutorial for instance.
namespace SimpleUi {

inline namespace Interfaces {

struct IUiElement {
  virtual ~IUiElement() = default;
  virtual std::string Name() const = 0;
  // The instance id of its scene object.
  virtual int Id() const = 0;
  virtual void Highlight() = 0;
  virtual void Reset() = 0;
};

}  // namespace Interfaces

inline namespace Abstracts {

class UiElementView : public Extends<engine::Component, IUiElement> {
 public:
  int Id() const override;
};

}  // namespace Abstracts

struct ElementData {
  explicit ElementData(IUiElement& element) : Name(element.Name()), Element(&element) {}

  std::string Name;
  engine::Handle<IUiElement> Element;
};

// A window with its elements by name.
struct WindowData {
  // A DuplicateKeyError when two elements share a name.
  WindowData(std::string name, const std::vector<IUiElement*>& elements);

  std::string Name;
  std::unordered_map<std::string, ElementData> Elements;
};

// Written as "Window.Element".
struct Path {
  // An ArgumentError for any other text.
  explicit Path(std::string_view text);

  std::string Window;
  std::string Element;
};

// Reaches the elements of the window that is active on a layer; a KeyNotFoundError for all others.
class UiMapperManager final : public Implements<inject::IInitializable, inject::IDisposable> {
 public:
  INJECT(UiMapperManager(inject::SignalBus& signalBus, EWindowLayer windowLayer))
      : signalBus_(signalBus), windowLayer_(windowLayer) {}

  void Initialize() override;
  void Dispose() override { subscription_.Dispose(); }

  void Highlight(const Path& path) const { Find(path).Highlight(); }
  void Reset(const Path& path) const { Find(path).Reset(); }
  int GetElementId(const Path& path) const { return Find(path).Id(); }

 private:
  IUiElement& Find(const Path& path) const;

  inject::SignalBus& signalBus_;
  EWindowLayer windowLayer_;
  rx::Subscription subscription_;
  std::optional<WindowData> window_;
};

}  // namespace SimpleUi
