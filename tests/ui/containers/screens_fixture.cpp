/*
 * Puts the container windows on a game canvas over an empty HUD and gives tests short calls to
 * fill, work and read them. The constructor collects modules, bindings and fakes, and SetUp then
 * starts the game, sizes the inventory and opens the HUD. The Make functions and Put change
 * entities without stepping, while opening a window or moving the finger steps frames, so
 * arranging comes before acting. Uids tie the parts together: what a Make function returns is
 * passed on to open that container.
 */
#include "screens_fixture.h"

#include "core/db/items/objects.h"
#include "core/uid_generator.h"
#include "game_canvas.h"
#include "game_model/generated/game_context.h"
#include "inventory/container_item_factory.h"
#include "monetization/module.h"
#include "presentation/canvas_holder.h"
#include "presentation/module.h"
#include "types/text.h"
#include "ui/containers/controllers.h"
#include "ui/containers/registration.h"
#include "ui/dialogs/registration.h"
#include "ui/drag_slot_handler.h"
#include "ui/generated/signal_context.h"
#include "ui/paid_actions/registration.h"
#include "windows/binding.h"

using SimpleUi::EWindowLayer;

namespace {

// Opening a window or finishing a gesture steps this many frames before returning, so a test can
// look at the screen at once.
constexpr int FramesToAnswer = 3;

void BindScreens(inject::Container& container) {
  BindLocalWindows<EmptyHud>(container);
  // Unbinding comes first: after the calls below it would drop whatever they bind for these two
  // interfaces.
  container.Unbind<IDragSlotHandler>();
  container.Unbind<Game::Models::Canvas::ICanvasHolder>();
  engine::SceneObject& canvas = MakeGameCanvas();
  Modules::Presentation::BindCanvas(container, canvas);
  // clang-format off
  SimpleUi::BindViews(container, canvas, {
      "SkillPointsView", "ParametersPanelView", "CoinsView", "CloseView", "DropContainerView",
      "ComplexDropContainerView", "InnerDropContainerView", "ChestView", "InboxView", "IapPurchaseView",
      "DragView", "FrictionlessIapPurchaseView", "ItemInfoView", "EquipmentView", "ActionForVideoView",
      "VideoAdOrCoinsView", "ActionForCoinsView", "KeysCoinsOrAdsView", "Yodo1ConsentDialogView",
      "ResourcesForVideoView", "IapPurchaseResourcesView", "InboxAddingItemsView", "RateUsView",
      "InventoryView"});
  // clang-format on
}

touch_screen::Control ControlCalled(const std::string& name) {
  const auto controls = touch_screen::Look(engine::Device::Current()).controls;
  const auto found = std::ranges::find(controls, name, &touch_screen::Control::name);
  // A name that is not on the screen gives a default Control instead of an error, so CanPress and
  // PlaceOf answer with that default's values.
  return found == controls.end() ? touch_screen::Control{} : *found;
}

}  // namespace

ContainerScreens::ContainerScreens() {
  using namespace Modules;
  UseSurvival();
  UseInventory();
  Use(Monetization::BindGameWindows, Monetization::BindGameServices, Ui::PaidActions::RegisterSystems,
      Ui::PaidActions::BindWindows, Ui::PaidActions::BindHandlers);
  Use(Ui::Containers::RegisterSystems, Ui::Containers::BindWindows, Ui::Containers::BindTakeAllHandlers,
      Ui::Containers::BindInventoryHandlers, Ui::Dialogs::BindItemInfoWindow, BindScreens);
  Fake<IRewardVideoService>(ad_);
  Fake<Game::Models::Camera::IPlayerCameraHolder>(camera_);
}

void ContainerScreens::SetUp() {
  Start();
  inventory_ = GetInventoryUid(contexts().container());
  // The first number is the slots at the start and the second those on sale, so the inventory can
  // grow from 10 to 25. The capacity below has to agree with the first.
  Container(inventory_).ReplaceContainerSettings({10, 15, 20});
  Container(inventory_).ReplaceCapacity(10);
  Open("Hud");
}

Uid ContainerScreens::MakeChest(int capacity) {
  ContainerEntity& chest = *contexts().container().CreateEntity();
  chest.AddUid(UidGenerator::Next());
  chest.AddCapacity(capacity);
  chest.AddStation(Db::Stations::StationType::Chest);
  // The capacity is also the first setting: MakeChest(4) gives 4 slots now and 2 more on sale.
  chest.AddContainerSettings({capacity, 2, 15});
  return chest.uid().Value;
}

// Two entities come about, a game object and the container made for its uid. The uid returned is
// the object's, which is the one OpenLoot puts in its signal.
Uid ContainerScreens::MakeDropContainer() {
  GameEntity& object = *contexts().game().CreateEntity();
  object.AddUid(UidGenerator::Next());
  object.isDropContainer(true);
  CreateDropContainer(contexts().container(), object.uid().Value)->ReplaceCapacity(10);
  return object.uid().Value;
}

Uid ContainerScreens::MakeCompartment(Uid dropContainer) {
  ContainerEntity& compartment = *CreateInnerContainer(contexts().container(), dropContainer, 4);
  compartment.ReplaceCoins(20);
  // This is the compartment's own uid, so Put fills the compartment and not the container around
  // it.
  return compartment.uid().Value;
}

ContainerItemEntity& ContainerScreens::Put(Uid container, int slot, Db::EObjectType kind, int count) {
  ContainerItemEntity& stack = *Get<Game::Models::Container::IContainerItemFactory>().Create(kind);
  stack.ReplaceCount(count);
  // The limit comes from the settings of the kind, so stacks fill up as they do in the game.
  stack.ReplaceCapacity(Get<Db::Objects::IObjectsSettingBase>().GetObject(kind).MaxItemCountInSlot);
  stack.ReplaceIndex(slot);
  // The link to the container is set last, when count, capacity and slot are there for whatever
  // reacts to it.
  stack.ReplaceInContainer(container);
  return stack;
}

void ContainerScreens::Open(const std::string& window) {
  SimpleUi::OpenWindow(GameScene().signals(), window, EWindowLayer::Local);
  Step(FramesToAnswer);
}

void ContainerScreens::OpenChest(Uid chest) {
  // The chest has to be set before the window opens, since the request to open carries only the
  // window's name.
  Get<Game::Ui::Container::ChestViewController>().SetChestUid(chest);
  Open("Chest");
}

void ContainerScreens::OpenLoot(Uid dropContainer) {
  // Only the uid is sent here, and no window is named: opening the right one is left to the
  // systems that answer the signal.
  contexts().signal().CreateEntity()->AddSignalOpenDropContainer(dropContainer);
  Step(FramesToAnswer);
}

void ContainerScreens::Do(const std::string& line) {
  // The finger gets the fixture's own Step, so the frames it asks for during a gesture run the
  // whole game.
  touch_screen::Finger finger(engine::Device::Current(), [this] {
    Step();
    return true;
  });
  // An empty answer means the gesture was done. Any other text fails the test and is printed with
  // the line.
  EXPECT_EQ(finger.Do(line), "") << line;
  Step(FramesToAnswer);
}

// Reads the icons and count labels that are switched on, not the entities behind them. Empty slots
// are left out but still counted: wood in slot 0 and an apple without a count label in slot 2 give
// "0:Wood*50 2:Apple".
std::string ContainerScreens::Shown(const ILinkableContainerView& view) {
  std::string shown;
  int index = 0;
  for (const auto& slot : view.GetLinkableContainerItems()) {
    if (slot->ImageIcon->object().ActiveSelf()) {
      shown += types::Format("{0}{1}:{2}", shown.empty() ? "" : " ", index, slot->ObjectType());
      if (slot->TextCount->object().ActiveSelf()) shown += "*" + slot->TextCount->text();
    }
    ++index;
  }
  return shown;
}

std::string ContainerScreens::Buttons() {
  std::string shown;
  // The order is fixed here, so the result does not depend on how the buttons are laid out.
  for (const std::string name : {"Use", "PutOn", "Placement", "Split", "Drop"}) {
    if (CanPress("[InventoryView] Button - " + name)) shown += (shown.empty() ? "" : " ") + name;
  }
  return shown;
}

bool ContainerScreens::CanPress(const std::string& control) { return ControlCalled(control).isReachable; }

types::Vector2 ContainerScreens::PlaceOf(const std::string& control) { return ControlCalled(control).point; }

std::vector<std::string> ContainerScreens::Windows() {
  std::vector<std::string> names;
  for (const auto* window : Get<SimpleUi::IWindowsController>().Windows()) names.push_back(window->Name());
  // With the HUD taken out, an empty list means that no window lies over it.
  std::erase(names, "Hud");
  return names;
}
