#pragma once

#include <string>

#include "ui/mode_window.h"

// The windows in which the player handles his belongings. Each has the inventory on its left.
namespace Game::Ui::Container {

// The one panel of the inventory, under which any window adds it.
struct IInventoryViewController {
  virtual ~IInventoryViewController() = default;
};

class EquipmentWindow final : public MatchModeRelatedWindowBase {
 public:
  std::string Name() const override { return "Equipment"; }

 private:
  void AddControllers() override;
};

// Shows the chest that its controller has been given.
class ChestWindow final : public MatchModeRelatedWindowBase {
 public:
  std::string Name() const override { return "Chest"; }

 private:
  void AddControllers() override;
};

class InboxWindow final : public MatchModeRelatedWindowBase {
 public:
  std::string Name() const override { return "Inbox"; }

 private:
  void AddControllers() override;
};

// Shows the container of the last SignalOpenDropContainer.
class DropContainerWindow final : public MatchModeRelatedWindowBase {
 public:
  std::string Name() const override { return "DropContainer"; }

 private:
  void AddControllers() override;
};

// Shows the container and the compartment of the last SignalOpenComplexContainer.
class ComplexDropContainerWindow final : public MatchModeRelatedWindowBase {
 public:
  std::string Name() const override { return "ComplexContainer"; }

 private:
  void AddControllers() override;
};

}  // namespace Game::Ui::Container
