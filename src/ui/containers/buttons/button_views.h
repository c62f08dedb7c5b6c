/*
 * Each interface hands a handler the widgets of one action and nothing else of the view, so a
 * screen implements just those for the buttons it has. The getters return references, so the
 * widget must exist when the handler is constructed.
 */
#pragma once

namespace engine {
class Button;
}
namespace Game::Ui::Interact {
class ButtonSwitcher;
}

// What the view of a container offers to the handlers of its buttons.
namespace Game::Ui::Container {

struct IUseItemView {
  virtual ~IUseItemView() = default;
  virtual engine::Button& GetUseButton() const = 0;
};

struct IEquipItemView {
  virtual ~IEquipItemView() = default;
  virtual engine::Button& GetEquipButton() const = 0;
};

struct IPlacementItemView {
  virtual ~IPlacementItemView() = default;
  virtual engine::Button& GetPlacementButton() const = 0;
};

struct ISplitItemView {
  virtual ~ISplitItemView() = default;
  virtual engine::Button& GetSplitButton() const = 0;
};

struct IDropItemView {
  virtual ~IDropItemView() = default;
  virtual engine::Button& GetDropButton() const = 0;
};

struct ITakeAllItemsView {
  virtual ~ITakeAllItemsView() = default;
  virtual engine::Button& GetTakeAllItemsButton() const = 0;
};

// Needed together with ITakeAllItemsView: the button reports the press, and the switcher shows
// whether there is anything to take.
struct ITakeAllSwitchableView {
  virtual ~ITakeAllSwitchableView() = default;
  virtual Interact::ButtonSwitcher& GetTakeAllSwitcher() const = 0;
};

// Two ways to the same grant, so a view must offer both buttons.
struct ITakeDoubleItemsView {
  virtual ~ITakeDoubleItemsView() = default;
  virtual engine::Button& GetTakeDoubleItemsForAdButton() const = 0;
  virtual engine::Button& GetTakeDoubleItemsForCoinsButton() const = 0;
};

struct IExpandView {
  virtual ~IExpandView() = default;
  virtual engine::Button& GetExpandButton() const = 0;
};

}  // namespace Game::Ui::Container
