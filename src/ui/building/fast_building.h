/*
 * Declares the panel's view, the entries of its two rows and the controller that drives them. Each
 * entry carries the data it stands for beside its widgets, so a click handler needs nothing but
 * the entry. The controller keeps no selection of its own: what is chosen lives in the placement
 * service, and what is owned lives in the container service.
 */
#pragma once

#include "core/db/items/fast_building.h"
#include "core/db/items/receipts.h"
#include "engine/canvas/widgets.h"
#include "ui/signals/container_listeners.h"
#include "ui/ui_initializable.h"
#include "windows/collections/lists.h"
#include "windows/controller.h"

class ContainerContext;
class InputContext;

namespace Db::Icons {
struct IIconsDatabase;
struct IPrimitiveStructureIconBase;
}  // namespace Db::Icons
namespace Ecs::Game::Services {
struct IReceiptService;
}
namespace Game::Models::Container {
struct IContainerService;
}
namespace Game::Models::Placement {
struct IPlacementService;
}

// The two rows of the placement window in which the player chooses what to build: a kind of structure, and
// one of its pieces by the material.
namespace Game::Ui::FastBuilding {

class PrimitiveStructureView final : public SimpleUi::UiView {
 public:
  engine::Handle<engine::Image> structureIcon;
  engine::Handle<engine::Image> frame;
  engine::Handle<engine::Button> structureButton;
  // Not owned. It is null until InitializeUi sets it, and SelectStructure reads it without a
  // check.
  const ::Db::Building::PrimitiveStructureVo* StructureVo = nullptr;

  void DestroyMe() { Destroy(); }

  // Lists the widget handles only; the structure is set by code when the row is built.
  RECORD(PrimitiveStructureView, (structureIcon), (frame), (structureButton))
};

// Two entries may share a material and differ in the piece, so frames are matched by OutputItem
// and counts by ResourceVo.Type.
class FastResourceView final : public SimpleUi::UiView {
 public:
  engine::Handle<engine::Text> countText;
  engine::Handle<engine::Image> resourceIcon;
  engine::Handle<engine::Image> frame;
  engine::Handle<engine::Button> resourceButton;
  // The material, and the piece that is made of it.
  ::Db::Receipts::ItemVo ResourceVo;
  ::Db::EObjectType OutputItem = ::Db::EObjectType::None;

  // Of the material in the inventory.
  int Count() const { return count_; }
  // Sets the number and the label together; writing count_ alone would leave the old text on
  // screen.
  void Count(int count);
  void DestroyMe() { Destroy(); }

  RECORD(FastResourceView, (countText), (resourceIcon), (frame), (resourceButton))

 private:
  int count_ = 0;
};

class PrimitiveStructureCollection final : public SimpleUi::UiListCollection<PrimitiveStructureView> {};
class FastResourcesCollection final : public SimpleUi::UiListCollection<FastResourceView> {};

class FastBuildingView final : public SimpleUi::UiView {
 public:
  engine::Handle<PrimitiveStructureCollection> primitiveStructureCollection;
  engine::Handle<FastResourcesCollection> fastResourcesCollection;

  RECORD(FastBuildingView, (primitiveStructureCollection), (fastResourcesCollection))
};

// Besides filling the rows it listens to items that come and go, so that the counts stay right
// while the panel is open.
class FastBuildingController final
    : public Extends<SimpleUi::UiController<FastBuildingView>, MvUtils::Interfaces::IUiInitializable,
                     IItemAddHandler, IItemRemoveHandler> {
 public:
  void Inject(inject::Container& container) override;
  void InitializeUi() override;

  // Here and in the removal handler the count is ignored: the event only says which material to
  // count again.
  void HandleAddingItems(::Db::EObjectType type, int count, bool isInventoryOrInbox) override;
  void HandleRemovingItems(::Db::EObjectType type, int count, bool isInventory) override;

 private:
  // May hide the panel again at once, when an object that already stands is being moved.
  void OnShow() override;

  // Clears the second row, so a reference to one of its entries must not be used after this call.
  void SelectStructure(const PrimitiveStructureView& selected);
  void AddResource(::Db::Stations::StationType station, ::Db::EObjectType piece);
  void SelectResource(const FastResourceView& selected);
  // Const because it changes widgets and no member; the piece in hand is asked of the placement
  // service.
  void FramePieceInHand() const;
  void Recount(FastResourceView& resource) const;
  // Finds the entries of that material and passes each to the other overload.
  void Recount(::Db::EObjectType material) const;

  ::Db::Building::IFastBuildingBase* structures_ = nullptr;
  ::Db::Icons::IPrimitiveStructureIconBase* structureIcons_ = nullptr;
  ::Db::Icons::IIconsDatabase* icons_ = nullptr;
  // Like the other pointers here, it is null until Inject has run and is used without a check.
  Ecs::Game::Services::IReceiptService* receipts_ = nullptr;
  Models::Placement::IPlacementService* placement_ = nullptr;
  Models::Container::IContainerService* containerService_ = nullptr;
  ContainerContext* containers_ = nullptr;
  InputContext* input_ = nullptr;
};

}  // namespace Game::Ui::FastBuilding
