/*
 * Sets which panels make up each container window and picks the window for a drop container. Each
 * AddControllers lists its panels by type, with dragging, the inventory and closing common to them
 * all. A request to open a drop container reaches the signal system, which looks up the
 * compartments owned by that container, then fires a signal with the uids and opens the simple or
 * the complex window. The functions at the end enter views, system, windows and take-all handlers
 * in the registries they are given.
 */
#include "ui/containers/windows.h"

#include "core/binding/system_registry.h"
#include "core/find_entities.h"
#include "core/signals/container.h"
#include "game_model/generated/uid_component.h"
#include "inventory/generated/container_context.h"
#include "ui/containers/controllers.h"
#include "ui/containers/drag_view.h"
#include "ui/containers/drop_containers.h"
#include "ui/containers/equipment.h"
#include "ui/containers/registration.h"
#include "ui/dialogs/close.h"
#include "ui/generated/signal_open_drop_container_component.h"
#include "ui/signals/signal_system.h"
#include "ui/status/coins.h"
#include "ui/status/progress.h"

namespace Game::Ui::Container {

using namespace DropContainer;
using ::Core::Models::MatchMode::EMatchMode;

void EquipmentWindow::AddControllers() {
  AddController<DragViewController>();
  AddController<IInventoryViewController>();
  AddController<SkillPointsViewController>();
  AddController<ParametersPanelViewController>();
  AddController<EquipmentViewController>();
  AddController<CloseViewController>();
}

void ChestWindow::AddControllers() {
  // The coins panel is added in Regular matches only; in other modes the chest window goes without
  // it.
  AddControllerWhenInMode<CoinsViewController>(EMatchMode::Regular);
  AddController<DragViewController>();
  AddController<IInventoryViewController>();
  AddController<ChestViewController>();
  AddController<CloseViewController>();
}

void InboxWindow::AddControllers() {
  AddControllerWhenInMode<CoinsViewController>(EMatchMode::Regular);
  AddController<DragViewController>();
  AddController<IInventoryViewController>();
  AddController<InboxViewController>();
  AddController<CloseViewController>();
}

void DropContainerWindow::AddControllers() {
  AddController<DragViewController>();
  AddController<IInventoryViewController>();
  AddController<DropContainerViewController>();
  AddController<CloseViewController>();
}

void ComplexDropContainerWindow::AddControllers() {
  AddController<DragViewController>();
  AddController<IInventoryViewController>();
  AddController<InnerDropContainerViewController>();
  AddController<ComplexDropContainerViewController>();
  AddController<CloseViewController>();
}

}  // namespace Game::Ui::Container

namespace Ecs::Signal::Systems {
namespace {

using namespace ::Game::Signals::DropContainer;
using namespace ::Game::Ui::Container;

// Acts on entities that match SignalOpenDropContainer and passes their content on to the signal
// bus.
class SignalOpenDropContainerSystem final : public ASignalSystem {
 public:
  INJECT(SignalOpenDropContainerSystem(SignalContext& signal, inject::SignalBus& signalBus,
                                       ContainerContext& containers))
      : ASignalSystem(signal, SignalMatcher::SignalOpenDropContainer(), signalBus), containers_(containers) {}

 private:
  // Container 7 without a compartment opens the simple window for 7. If it owns compartment 9, the
  // complex window gets 9 as the inner and 7 as the main uid.
  void CarryOut(SignalEntity& request) override {
    const Uid main = request.signalOpenDropContainer().ContainerUid;
    const auto compartments = GetEntitiesWithOwner(containers_, main);
    // Checked before anything is fired, because the code below takes just the first compartment
    // and would pass over a second one.
    if (compartments.size() > 1)
      throw types::ArgumentError("Main container should contain only one inner container");
    // Leaving here also guarantees that begin() below points at an entity.
    if (compartments.empty()) return FireAndOpen<DropContainerWindow>(SignalOpenDropContainer{main});
    FireAndOpen<ComplexDropContainerWindow>(SignalOpenComplexContainer{
        .InnerContainerUid = (*compartments.begin())->uid().Value, .MainContainerUid = main});
  }

  const ContainerContext& containers_;
};

}  // namespace
}  // namespace Ecs::Signal::Systems

namespace Modules::Ui::Containers {

using namespace Game::Ui::Container;
using namespace Handlers::Items;

void RegisterViews() {
  RegisterItemGrid();
  RegisterSlots();
  RegisterSlotCollections();
  RegisterDragView();
  RegisterEquipmentView();
  RegisterStorageViews();
  RegisterDropContainerViews();
}

// Without this entry the system above would not be there to answer open requests.
void RegisterSystems(SystemRegistry& registry) {
  using namespace Ecs::Signal::Systems;
  registry.Add<SignalOpenDropContainerSystem>();
}

void BindWindows(inject::Container& container) {
  container
      .BindSelfAndInterfaces<EquipmentWindow, DropContainerWindow, ComplexDropContainerWindow, ChestWindow,
                             InboxWindow>()
      .Single();
}

// The template handler is bound once per view type: chest and inbox share a base, yet each needs
// its own instantiation.
void BindTakeAllHandlers(inject::Container& container) {
  container
      .BindSelfAndInterfaces<TakeAllHandler, TakeAllItemsContainerHandler<ChestView>,
                             TakeAllItemsContainerHandler<InboxView>, ComplexTakeAllHandler>()
      .Single();
}

}  // namespace Modules::Ui::Containers
