#include "core/db/items/container_settings.h"
#include "inventory/container_entities.h"
#include "inventory/generated/container_context.h"
#include "inventory/module.h"
#include "monetization/module.h"
#include "presentation/canvas_holder.h"
#include "presentation/location_view.h"
#include "running_rules.h"
#include "ui/drag_slot_handler.h"
#include "ui/inspection_controller.h"

namespace {

// The value of Boots serves as a count, which holds while the types count up from 1 and Boots is
// the last.
constexpr int EquipmentSlots = static_cast<int>(Db::Objects::EEquipmentType::Boots);

// One object for three contracts. Screen positions come back unchanged, so a test can reckon in
// the coordinates it put in.
struct NoScreens final
    : Implements<IDragSlotHandler, IInspectionController, Game::Models::Canvas::ICanvasHolder> {
  void DrawSlot(const ContainerItemEntity&, const types::Vector3&) override {}
  void HideSlot() override {}
  void Show(Uid) override {}
  void Hide() override {}
  types::Rect GetRect() const override { return {}; }
  types::Vector3 GetPositionFromScreenPosition(const types::Vector3& position) const override {
    return position;
  }
};

void BindBareLocation(inject::Container& container) {
  using namespace Ecs::Views::Linkable::Impl::Location;
  const engine::Handle<LocationView> view = &engine::SceneObject::Create("Location")->Add<LocationView>();
  view->locationName = "Nowhere";
  container.Bind<ILocationViewHolder>().FromInstance(view).Single();
}

}  // namespace

void RunningRules::UseInventory() {
  Use(Modules::Inventory::RegisterSystems, Modules::Inventory::BindGameServices,
      Modules::Inventory::BindEquipment, Modules::Monetization::BindPaidActions,
      [](inject::Container& container) {
        container.BindInterfaces<NoScreens>().Single();
        BindBareLocation(container);
      });
  AfterPlayer([this] {
    ContainerContext& containers = contexts().container();
    CreateInventory(containers, PlayerUid(),
                    Get<Db::Container::IInventorySettingsBase>().ContainerSettings());
    CreateEquipment(containers, PlayerUid())->AddCapacity(EquipmentSlots);
    CreateInbox(containers, PlayerUid());
  });
}
