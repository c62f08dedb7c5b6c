/*
 * Fills two rows of buttons from the structure database and the receipts, and turns a press into
 * an item to be placed. Pressing a structure rebuilds the second row with its pieces and selects
 * the first of them. Selecting a piece hands it to the placement service, and the frames are then
 * drawn from what that service reports, not from the press. Material counts are read afresh from
 * the player's inventory. Inject has to run before InitializeUi, which already uses the services.
 */
#include "ui/building/fast_building.h"

#include "actions/generated/input_context.h"
#include "actions/generated/placement_mode_component.h"
#include "core/db/presentation/icons.h"
#include "crafting/placement_service.h"
#include "crafting/receipt_service.h"
#include "engine/objects/lifetime.h"
#include "inventory/container_entities.h"
#include "inventory/container_service.h"
#include "inventory/generated/container_context.h"
#include "types/text.h"
#include "ui/building/registration.h"
#include "ui/containers/cells/cell_grid.h"
#include "windows/binding.h"

namespace Game::Ui::FastBuilding {
namespace {

using ::Db::EObjectType;

// Puts the entries side by side, each named after what it stands for.
void Arrange(const auto& row, const auto& nameOf) {
  Container::CellGrid::ArrangeBelow(*row.collectionRoot);
  for (const auto& entry : row) entry->object().name(nameOf(*entry));
}

// The player came with an item of his inventory.
bool IsPieceGiven(const InputContext& input) {
  // The component may be present and still hold None, which counts as nothing given, just like its
  // absence.
  return input.hasPlacementMode() && input.placementMode().PlaceObjectType != EObjectType::None;
}

}  // namespace

void FastResourceView::Count(int count) {
  count_ = count;
  countText->text(std::to_string(count));
}

void FastBuildingController::Inject(inject::Container& container) {
  UiController::Inject(container);
  container.Fill(structures_, structureIcons_, icons_, receipts_, placement_, containerService_, containers_,
                 input_);
}

// Builds the first row once from the database. The row is cleared first, so a repeated call would
// not list the structures twice.
void FastBuildingController::InitializeUi() {
  PrimitiveStructureCollection& row = *View().primitiveStructureCollection;
  row.Clear();
  for (const ::Db::Building::PrimitiveStructureVo& structure : structures_->PrimitiveStructures()) {
    PrimitiveStructureView& entry = row.Create();
    entry.structureIcon->sprite(structureIcons_->Get(structure.structureType));
    // The entry keeps the address and no copy, so the structure must outlive the entry.
    entry.StructureVo = &structure;
    // The handler captures the entry by reference, so the subscription is tied to the entry's
    // object and ends with it.
    engine::EndWith(entry.object(),
                    entry.structureButton->clicked().Subscribe([this, &entry] { SelectStructure(entry); }));
  }
  Arrange(row,
          [](const auto& entry) { return types::Format("Structure {0}", entry.StructureVo->structureType); });
  // This also fills the second row, which has no pieces until a structure is selected, and begins
  // placement of the first piece.
  SelectStructure(row[0]);
}

void FastBuildingController::OnShow() {
  // What is moved stays in his hands, whatever he would press here.
  if (placement_->ChangePlaceObjectUid()) return Hide();
  const FastResourcesCollection& row = *View().fastResourcesCollection;
  // The counts are refreshed in either case, since FramePieceInHand and SelectResource touch only
  // the frames and the placement.
  for (const auto& resource : row) Recount(*resource);
  if (IsPieceGiven(*input_))
    FramePieceInHand();
  else
    SelectResource(row[0]);
}

// Entries are compared by address, so the argument must be an entry of the row itself; a copy
// would leave every frame off.
void FastBuildingController::SelectStructure(const PrimitiveStructureView& selected) {
  for (const auto& entry : *View().primitiveStructureCollection)
    entry->frame->object().SetActive(&*entry == &selected);
  FastResourcesCollection& row = *View().fastResourcesCollection;
  // The pieces of the former structure go first. A structure with three outcome items then gives
  // three entries, in the order of that list.
  row.Clear();
  for (const EObjectType piece : selected.StructureVo->outcomeItems)
    AddResource(selected.StructureVo->stationType, piece);
  Arrange(row, [](const auto& entry) { return types::Format("Piece {0}", entry.OutputItem); });
  SelectResource(row[0]);
}

// Only the first ingredient is shown: if a receipt lists wood and then nails, the entry has the
// icon and the count of wood. A receipt without ingredients throws before an entry is created, so
// no half-filled one stays in the row.
void FastBuildingController::AddResource(::Db::Stations::StationType station, EObjectType piece) {
  const auto ingredients = receipts_->GetIncomeObjects(station, piece);
  if (ingredients.empty())
    throw types::Error(
        types::Format("[FastBuildingController] The receipt of {0} has no ingredients", piece));
  const ::Db::Receipts::ItemVo material = ingredients.front();
  FastResourceView& entry = View().fastResourcesCollection->Create();
  entry.resourceIcon->sprite(icons_->GetIconObject(material.Type));
  entry.ResourceVo = material;
  entry.OutputItem = piece;
  // Needs the material that was stored just above, because the count is looked up by its type.
  Recount(entry);
  engine::EndWith(entry.object(),
                  entry.resourceButton->clicked().Subscribe([this, &entry] { SelectResource(entry); }));
}

// The order matters: the frames follow the service's current object, so placement has to begin
// before they are drawn.
void FastBuildingController::SelectResource(const FastResourceView& selected) {
  placement_->BeginPlacementItem(selected.OutputItem);
  FramePieceInHand();
}

// None when it came from the inventory and stands in another row.
void FastBuildingController::FramePieceInHand() const {
  // Goes through the whole row, so the frame of the former piece is switched off in the same pass.
  for (const auto& entry : *View().fastResourcesCollection)
    entry->frame->object().SetActive(entry->OutputItem == placement_->PlacementObject());
}

// The count that is told is not added: it may have gone into the inbox.
void FastBuildingController::HandleAddingItems(EObjectType type, int /*count*/, bool isInventoryOrInbox) {
  if (isInventoryOrInbox) Recount(type);
}

void FastBuildingController::HandleRemovingItems(EObjectType type, int /*count*/, bool isInventory) {
  if (isInventory) Recount(type);
}

// Does not stop at the first match, as several pieces may be made of one material: if three are,
// all three labels change.
void FastBuildingController::Recount(EObjectType material) const {
  for (const auto& resource : *View().fastResourcesCollection) {
    if (resource->ResourceVo.Type == material) Recount(*resource);
  }
}

// Takes the total from the container instead of applying a difference, so calling it twice does no
// harm.
void FastBuildingController::Recount(FastResourceView& resource) const {
  resource.Count(containerService_->GetCurrentItemCountInContainerByType(resource.ResourceVo.Type,
                                                                         GetInventoryUid(*containers_)));
}

}  // namespace Game::Ui::FastBuilding

void Modules::Ui::Building::RegisterViews() {
  using namespace Game::Ui::FastBuilding;
  engine::RegisterComponent<PrimitiveStructureView>();
  engine::RegisterComponent<FastResourceView>();
  engine::RegisterComponent<PrimitiveStructureCollection>();
  engine::RegisterComponent<FastResourcesCollection>();
  SimpleUi::RegisterView<FastBuildingController, FastBuildingView>();
}
