/*
 * Runs the crafting screens, from the choice of a recipe to the taking of the finished item. A
 * recipe container lists what a station can make, selects the first recipe and hands it to the
 * start panel, which sets the needs against the player's inventory. The slots panel links cells to
 * the station's craft slots, and the offer of missing ingredients sells them for coins or an ad.
 * Crafting presses do not change the crafting state here: they create craft action entities that
 * carry the request. The start panel depends on the container's Open for its station uid.
 */
#include "ui/craft/controllers.h"

#include <algorithm>
#include <string>

#include "core/find_entities.h"
#include "core/signals/crafting.h"
#include "crafting/generated/craft_action_context.h"
#include "crafting/generated/craft_action_matcher.h"
#include "crafting/generated/craft_slot_context.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/station_component.h"
#include "inject/signal_bus.h"
#include "inventory/container_entities.h"
#include "inventory/container_service.h"
#include "inventory/generated/container_context.h"
#include "types/log.h"
#include "types/text.h"
#include "windows/window_signals.h"

namespace Game::Ui::Craft {
namespace {

using Container::ContainerItemView;
using ::Core::Utils::CompleteActionSourceType;
using ::Db::Receipts::ItemVo;
using ::Db::Stations::StationType;

constexpr int LeastBlueprintCells = 10;
constexpr int LeastStationCells = 5;
// StationCraftSlotsViewController links no more slots than this; those beyond it get no buttons
// either.
constexpr int MostSlotCells = 4;

// A cell that reads "5/8", the first number red when it is short.
ContainerItemView& AddIngredient(Container::CollectionContainerItem& cells,
                                 const ::Db::Icons::IIconsDatabase& icons, ::Db::EObjectType type, int have,
                                 int need) {
  ContainerItemView& cell = cells.Create();
  cell.ObjectType = type;
  cell.ImageIcon->sprite(icons.GetIconObject(type));
  // Only a real shortage is red: 5 of 8 is red, 8 of 8 is green.
  const char* const colour = have < need ? "<size=25><color=#FF0000>" : "<size=25><color=#4CCE77>";
  cell.TextCount->text(types::Format("{0}{1}</color></size>/{2}", colour, have, need));
  return cell;
}

// 1 gives "1 piece", 3 gives "3 pieces".
std::string Pieces(int count) { return std::to_string(count) + (count > 1 ? " pieces" : " piece"); }

}  // namespace

// --- the panel of the selected recipe

template <std::derived_from<ACraftStartView> TView>
void ACraftStartViewController<TView>::Inject(inject::Container& container) {
  // The members filled here are pointers that the other methods use without a check, so this has
  // to run before them.
  SimpleUi::UiController<TView>::Inject(container);
  container.Fill(container_);
  container.Fill(craftAction_);
  container.Fill(iconsDatabase_);
  container.Fill(objectsSettingBase_);
  container.Fill(containerService_);
}

template <std::derived_from<ACraftStartView> TView>
void ACraftStartViewController<TView>::Initialize() {
  this->OnClick(*this->View().ButtonStart, [this] { Start(); });
  // The panel stays hidden, with no items, until a recipe is opened.
  Close();
}

template <std::derived_from<ACraftStartView> TView>
void ACraftStartViewController<TView>::Open(Items incomeItems, Items outcomeItems, int /*craftingTimeS*/) {
  // The items are stored before UpdateView, which reads them from the members. The crafting time
  // is not used here; the station panel's override shows it.
  incomeItems_ = std::move(incomeItems);
  outcomeItems_ = std::move(outcomeItems);
  this->SetOrder(0);
  this->View().CraftPanelRoot->SetActive(true);
  UpdateView();
}

template <std::derived_from<ACraftStartView> TView>
void ACraftStartViewController<TView>::UpdateView() {
  // A closed panel has no outcome, so a refresh does nothing, and front() below is never called on
  // an empty list.
  if (outcomeItems_.empty()) return;
  ShowIngredients();
  ShowResult(outcomeItems_.front());
}

template <std::derived_from<ACraftStartView> TView>
void ACraftStartViewController<TView>::Close() {
  this->View().CraftPanelRoot->SetActive(false);
  // The empty lists are what mark the panel as closed for UpdateView and Start.
  incomeItems_.clear();
  outcomeItems_.clear();
}

template <std::derived_from<ACraftStartView> TView>
void ACraftStartViewController<TView>::Start() {
  if (outcomeItems_.empty()) return;
  types::Log::Info(
      types::Format("[ACraftStartViewController] Start Craft, immediatelyCraft: {0}", immediatelyCraft_));
  // Just the type of the first outcome is sent, without a count. The last field, which the offer
  // of missing ingredients fills with ExecuteAction, stays null.
  const Models::Craft::CraftRequest request{currentStationUid_, outcomeItems_.front().Type, nullptr};
  // Both branches send the same request; the component it travels in tells an immediate craft from
  // an ordinary one.
  if (immediatelyCraft_)
    craftAction_->CreateEntity()->AddCraftImmediately(request);
  else
    craftAction_->CreateEntity()->AddCraft(request);
}

template <std::derived_from<ACraftStartView> TView>
void ACraftStartViewController<TView>::ShowIngredients() {
  Container::CollectionContainerItem& cells = *this->View().ContainerSource->CollectionContainerItem;
  const Uid inventory = GetInventoryUid(*container_);
  // Each refresh builds the cells anew; without this they would pile up behind the old ones.
  cells.Clear();
  for (const ItemVo& item : incomeItems_) {
    // Counts what lies in the inventory container alone, so items stored elsewhere do not make an
    // ingredient sufficient.
    const int have = containerService_->GetCurrentItemCountInContainerByType(item.Type, inventory);
    AddIngredient(cells, *iconsDatabase_, item.Type, have, item.Count);
  }
}

template <std::derived_from<ACraftStartView> TView>
void ACraftStartViewController<TView>::ShowResult(const ItemVo& item) {
  const auto& settings = objectsSettingBase_->GetObject(item.Type);
  CraftItemResultView& result = *this->View().ItemResult;
  result.ObjectType = item.Type;
  result.ImageIcon->sprite(iconsDatabase_->GetIconObject(item.Type));
  result.TextTitle->text(settings.Title);
  result.TextDescription->text(settings.Description);
  // A single item shows no number: 3 reads "3", 1 leaves the text empty.
  result.TextCount->text(item.Count > 1 ? std::to_string(item.Count) : "");
}

// The template's method bodies live in this file, so each view type needs its instantiation here;
// a new panel without one would fail to link.
template class ACraftStartViewController<BlueprintCraftStartView>;
template class ACraftStartViewController<StationCraftStartView>;

void BlueprintCraftStartViewController::OnShow() {
  using Signals::SignalTakeCraftedItem;
  results_.Set(signalBus_.Subscribe<SignalTakeCraftedItem>([this](const SignalTakeCraftedItem& taken) {
    // Items taken from other types of station are not announced on this panel.
    if (taken.StationType != StationType::Regular) return;
    const std::string& title = objectsSettingBase_->GetObject(taken.ItemType).Title;
    View().DisplayNotification(types::Format("You crafted <b>{0}</b> {1}.", taken.ItemCount, title), true);
  }));
}

void StationCraftStartViewController::Open(Items incomeItems, Items outcomeItems, int craftingTimeS) {
  ACraftStartViewController::Open(std::move(incomeItems), std::move(outcomeItems), craftingTimeS);
  // Shown as plain seconds: 90 reads "90".
  View().TextRemainingTime->text(std::to_string(craftingTimeS));
}

// --- the recipes

template <class TContainerView, class TStartController>
void ACraftContainerViewController<TContainerView, TStartController>::Inject(inject::Container& container) {
  Container::AContainerViewController<TContainerView>::Inject(container);
  container.Fill(craftStartViewController_);
  container.Fill(receiptService_);
}

template <class TContainerView, class TStartController>
void ACraftContainerViewController<TContainerView, TStartController>::Open(Uid stationUid,
                                                                           StationType stationType) {
  // Both the type and the uid must be in place before SlotSelect, which looks up the recipe by the
  // type and leads the player to a start button that sends the uid.
  stationType_ = stationType;
  craftStartViewController_->SetStationUid(stationUid);
  const std::vector<ItemVo> items = receiptService_->GetAllItemsForStation(stationType);
  const int leastCells = stationType == StationType::Regular ? LeastBlueprintCells : LeastStationCells;
  // Pads the grid with empty cells: 3 recipes at a Regular station give 10 cells, at another
  // station 5, while 12 recipes give 12.
  Container::AContainerViewController<TContainerView>::Open(
      items, std::max(static_cast<int>(items.size()), leastCells));
  // Tests the recipes and not the cells, since padding cells exist even where there is nothing to
  // craft.
  if (!items.empty()) SlotSelect((*this->View().CollectionContainerItem)[0]);
}

template <class TContainerView, class TStartController>
void ACraftContainerViewController<TContainerView, TStartController>::SlotSelect(ContainerItemView& slot) {
  Container::AContainerViewController<TContainerView>::SlotSelect(slot);
  // Kept so that OnShow can select the same cell again; the cell belongs to the collection.
  selected_ = &slot;
  const ::Db::EObjectType type = slot.ObjectType;
  // The ingredients, the yield and the time are looked up by item and station type together. The
  // outcome list gets exactly one entry, the one that the start panel shows and requests.
  craftStartViewController_->Open(receiptService_->GetIncomeObjects(stationType_, type),
                                  {{type, receiptService_->GetCount(type, stationType_)}},
                                  receiptService_->GetProcessTimeS(type, stationType_));
}

template <class TContainerView, class TStartController>
void ACraftContainerViewController<TContainerView, TStartController>::OnShow() {
  // Selecting again recounts the ingredients, as the inventory may have changed while the window
  // was hidden. Before the first selection there is nothing to repeat.
  if (selected_) SlotSelect(*selected_);
}

template class ACraftContainerViewController<BlueprintCraftContainerView, BlueprintCraftStartViewController>;
template class ACraftContainerViewController<StationCraftContainerView, StationCraftStartViewController>;

void BlueprintsContainerViewController::UpdateSlot(ContainerItemView& slot, const ItemVo& item) {
  ACraftContainerViewController::UpdateSlot(slot, item);
  // A cast to a reference throws std::bad_cast on failure, so the cells of this container must be
  // BlueprintContainerItemView.
  dynamic_cast<BlueprintContainerItemView&>(slot).SetTitle(objectsSettingBase_.GetObject(item.Type).Title);
}

void BlueprintsContainerViewController::OnShow() {
  ACraftContainerViewController::OnShow();
  // Must stay paired with the call in OnHide, or the setting would outlast the window.
  playerCameraHolder_.SetCameraBlueEnabled(true);
}

void BlueprintsContainerViewController::OnHide() {
  ACraftContainerViewController::OnHide();
  playerCameraHolder_.SetCameraBlueEnabled(false);
}

// --- a station's slots

void StationCraftSlotsViewController::Open(Uid stationUid) {
  const GameEntity* const station = GetEntityWithUid(game_, stationUid);
  // A missing station, or an entity without the component, yields None. The type goes only into
  // the log lines, so the slots are still shown.
  const StationType type = station && station->hasStation() ? station->station().Type : StationType::None;
  const auto slots = GetEntitiesWithInContainer(slots_, stationUid);
  CollectionStationCraftSlotItems& cells = *View().collectionStationCraftSlotItems;

  // Lets go of the former station first; otherwise its button subscriptions would stay alive
  // beside the new ones. Release also clears isLinked_, so the flag is set after it.
  Release();
  stationUid_ = stationUid;
  isLinked_ = true;
  cells.Resize(static_cast<int>(slots.size()));
  types::Log::Info(
      types::Format("[CraftSlotsViewController] Open -> stationType: {0}, entity crafting slots: {1}, view "
                    "crafting slots: {2}",
                    type, static_cast<int>(slots.size()), cells.Count()));
  int index = 0;
  for (CraftSlotEntity* slot : slots) {
    // With 5 slots, four are linked at indices 0 to 3, and the fifth ends the loop with a log
    // line.
    if (index == MostSlotCells) {
      return types::Log::Info(types::Format(
          "[CraftSlotsViewController] Open -> stationType: {0}, index: {1}, view crafting slots: {2}", type,
          index, cells.Count()));
    }
    CraftSlotItemView& cell = cells[index++];
    // Linked before SubscribeButtons, which reads the uid from the cell.
    cell.Link(slot, slots_);
    SubscribeButtons(cell);
  }
}

// A window that covered this one has let go of the slots.
void StationCraftSlotsViewController::OnShow() {
  // Skips the work while the links still stand. The uid is the one remembered by the last Open,
  // because Release does not clear it.
  if (!isLinked_) Open(stationUid_);
}

void StationCraftSlotsViewController::Release() {
  isLinked_ = false;
  View().collectionStationCraftSlotItems->UnlinkAll();
  presses_.Clear();
}

void StationCraftSlotsViewController::SubscribeButtons(CraftSlotItemView& cell) {
  // Copied, so that a press acts on the slot that was linked at subscription and does not read the
  // cell again.
  const Uid slot = cell.EntityUid;
  presses_.Add(cell.ButtonUnlock->clicked().Subscribe(
      [this, slot] { craftAction_.CreateEntity()->AddUnlockCraftingSlot(slot, nullptr); }));
  presses_.Add(cell.ButtonSpeedUp->clicked().Subscribe(
      [this, slot] { craftAction_.CreateEntity()->AddSpeedUpCraftingItem(slot); }));
  presses_.Add(cell.ButtonTake->clicked().Subscribe(
      [this, slot] { craftAction_.CreateEntity()->AddTakeCraftedItem(slot); }));
}

// --- the offer of missing ingredients

void FrictionlessCraftViewController::Initialize() {
  OnClick(*View().ButtonClose, [this] { Decline(); });
  OnClick(*View().CloseArea, [this] { Decline(); });
  OnClick(*View().ButtonAddResourcesForAd, [this] {
    // Another finger has pressed the other button in this frame.
    if (!craftAction_.GetGroup(CraftActionMatcher::FrictionlessCraft()).empty()) return;
    // Just asks for the ad, with this controller as a party to the request; unlike the coins
    // button, this handler does not add the items itself.
    if (EnsureSlot()) adsService_.Show(Libs::AdWrapper::AdRequest::Create(AdPlace, this));
  });
  OnClick(*View().ButtonAddResourcesForCoins, [this] {
    // Coins close the window, but only through the callback handed over with the action.
    if (EnsureSlot()) AddItems(CompleteActionSourceType::Coins, true);
  });
}

void FrictionlessCraftViewController::Open(const Models::Craft::FrictionlessCraftRequest& request) {
  // Stored because the buttons need it long after this call; Decline clears it.
  request_ = request;
  FrictionlessCraftView& view = View();
  view.ResultItem->sprite(iconsDatabase_.GetIconObject(request.CraftItemType));
  view.LackingItems->Clear();
  for (const Models::Craft::LackingItem& item : request.LackingItems) {
    AddIngredient(*view.LackingItems, iconsDatabase_, item.Type, item.InventoryCount, item.RequiredCount)
        .SetSelect(true);
  }
  view.TextCoinsCount->text(std::to_string(request.CoinsPrice));
  // With an initial count of 2 and 1 extra for the ad, the ad button reads "3 pieces" and the
  // coins button "2 pieces".
  view.TextItemCountForAds->text(Pieces(request.InitialCraftCount + request.ExtraForAd()));
  view.TextItemCountForCoins->text(Pieces(request.InitialCraftCount));
}

// The offer stays open after an ad that failed, and that craft may have taken the last free slot. A new
// request for the craft offers the next one.
bool FrictionlessCraftViewController::EnsureSlot() {
  // True also without a request, which leaves that case to the check in AddItems. On false the
  // caller must stop, as an ordinary craft has been requested instead.
  if (!request_ || craftService_.HasFreeCraftingSlot(request_->StationUid)) return true;
  craftAction_.CreateEntity()->AddCraft(
      {request_->StationUid, request_->CraftItemType, request_->ExecuteAction});
  return false;
}

void FrictionlessCraftViewController::AddItems(CompleteActionSourceType source, bool closeWhenCrafted) {
  if (!request_) return types::Log::Info("[FrictionlessCraftViewController] craft request is null");
  std::function<void()> whenCrafted;
  // The callback captures this, so the controller must still exist when the action calls it.
  // Without the wish to close, an empty function is passed.
  if (closeWhenCrafted) whenCrafted = [this] { Close(); };
  craftAction_.CreateEntity()->AddFrictionlessCraft(*request_, source, std::move(whenCrafted));
}

void FrictionlessCraftViewController::Decline() {
  // Dropped before closing, so that a later AddItems finds no request and only writes a log line.
  // Close by itself keeps the request.
  request_.reset();
  Close();
}

void FrictionlessCraftViewController::Close() {
  SimpleUi::CloseWindow(signalBus_, *this, SimpleUi::EWindowLayer::Local);
}

}  // namespace Game::Ui::Craft
