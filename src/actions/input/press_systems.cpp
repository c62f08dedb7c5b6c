// A press of the interact button, or a tap on something interactable, is offered to six systems in their
// order; the first that it concerns uses it up. They run before the detection, and so act on what the player
// saw in the last frame.

#include "actions/generated/action_context.h"
#include "actions/generated/input_context.h"
#include "actions/generated/input_matcher.h"
#include "actions/generated/touch_screen_component.h"
#include "actions/input/registration.h"
#include "actions/interact_parameters.h"
#include "actions/player_state.h"
#include "core/binding/system_registry.h"
#include "core/db/items/objects.h"
#include "core/find_entities.h"
#include "core/generated/object_type_component.h"
#include "core/signals/hints.h"
#include "core/systems/request_system.h"
#include "core/utils/scene/layers.h"
#include "engine/device/device.h"
#include "engine/objects/scene_object.h"
#include "engine/physics/physics.h"
#include "engine/rendering/camera.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/interact_info_component.h"
#include "game_model/generated/uid_component.h"
#include "inject/signal_bus.h"
#include "inventory/container_entities.h"
#include "inventory/container_requests.h"
#include "inventory/container_service.h"
#include "inventory/generated/container_context.h"
#include "monetization/revenue_targeting_holder.h"
#include "presentation/camera_holders.h"
#include "types/text.h"
#include "ui/alerts.h"

namespace Ecs::Input::Systems {
namespace {

using ::Db::EObjectType;
using ::Db::Icons::InteractType;
using ::Db::Objects::IObjectsSettingBase;
using ::Game::Models::Camera::IPlayerCameraHolder;
using ::Game::Models::Container::IContainerService;
using ::Game::Models::RevenueTargeting::ERevenueTargetingType;
using ::Game::Models::RevenueTargeting::IRevenueTargetingHolder;
using Utils::InteractInfo;

// The tap only asks for an interaction; with what is up to where the camera looks. Who builds has a button.
class TouchScreenToInteractSystem final : public ARequestSystem<InputEntity> {
 public:
  INJECT(TouchScreenToInteractSystem(InputContext& input, GameContext& game,
                                     IPlayerCameraHolder& cameraHolder))
      : ARequestSystem(input, InputMatcher::TouchScreen()),
        input_(input),
        game_(game),
        cameraHolder_(cameraHolder) {}

 private:
  void CarryOut(InputEntity& tap) override {
    const engine::Camera* const camera = cameraHolder_.GetCamera();
    if (!camera || Utils::IsPlacing(game_)) return;
    const types::Ray ray = camera->ScreenPointToRay(tap.touchScreen().TouchPosition);
    // The ray has no layer mask, so the nearest collider decides: a wall before an object takes
    // the hit, and the tap does nothing.
    const auto hit = engine::Device::Current().physics().Raycast(ray);
    if (hit && hit->object().layer() == ::Utils::Layers::InteractableLayer()) {
      input_.CreateEntity()->isInteract(true);
    }
  }

  InputContext& input_;
  const GameContext& game_;
  IPlayerCameraHolder& cameraHolder_;
};

// Base of the systems that take a press. OnAdded marks the press destroyed to use it up, or
// returns without that to leave it to the next system; the helpers read the target from the one
// InteractInfo in the Game context.
class AInteractSystem : public AAddedSystem<InputEntity> {
 protected:
  AInteractSystem(InputContext& input, GameContext& game)
      : AAddedSystem(input, InputMatcher::Interact()), game_(game) {}

  // Target reads the component unchecked, so without one a press reaches no OnAdded, not even that
  // of InteractWithItemSystem.
  bool Filter(InputEntity* press) override { return AAddedSystem::Filter(press) && game_.hasInteractInfo(); }

  // Null when there is nothing to interact with.
  const InteractInfo* Target() const {
    // The component may be there and hold nothing. The pointer leads into the component, so do not
    // keep it beyond the call.
    const auto& target = game_.interactInfo().Value;
    return target ? &*target : nullptr;
  }

  // Null for other kinds of target.
  template <class Parameters>
  const Parameters* TargetAs() const {
    return Target() ? Utils::ParametersAs<Parameters>(*Target()) : nullptr;
  }

  // Null also when the target names no object, or one that has gone.
  GameEntity* TargetEntity() const {
    const auto* const parameters = TargetAs<Utils::IInteractParameters>();
    return parameters ? GetEntityWithUid(game_, parameters->GetInteractedObjectUid()) : nullptr;
  }

  // A press while a weapon reloads is lost.
  void UseHeldItem() {
    GameEntity* const item = Utils::FindHeldItem(game_);
    // The countdown stands for the reload: while the item has one, the flag is not set and nothing
    // remembers the press.
    if (item && !item->hasCountdown()) item->isInteracting(true);
  }

  GameContext& game_;
};

// Offers the tool that a resource needs, for an ad or for coins.
class InteractNoToolSystem final : public AInteractSystem {
 public:
  INJECT(InteractNoToolSystem(InputContext& input, GameContext& game, ContainerContext& containers,
                              ContainerActionContext& requests, IContainerService& containerService,
                              IRevenueTargetingHolder& revenueTargeting, IObjectsSettingBase& objects,
                              inject::SignalBus& signalBus))
      : AInteractSystem(input, game),
        containers_(containers),
        requests_(requests),
        containerService_(containerService),
        revenueTargeting_(revenueTargeting),
        objects_(objects),
        signalBus_(signalBus) {}

 private:
  void OnAdded(InputEntity& press) override {
    const auto* const resource = TargetAs<Utils::ResourceInteractParameters>();
    // Takes only a resource whose info denies success; one that can be harvested goes on to
    // InteractWithItemSystem, which uses the held item.
    if (!resource || Target()->Success || Target()->Type != InteractType::Resource) return;
    // Taken before the tool is looked at, so that a resource that no tool harvests uses the press
    // up too and does not set off the held item.
    press.isDestroyed(true);

    const EObjectType tool = resource->ToolTypeRequired;
    if (tool == EObjectType::None) return;
    // The signal goes out whether or not there is room for the tool; only the offer depends on
    // that.
    signalBus_.Fire(::Game::Signals::SignalToolRequired{tool});
    if (containerService_.CanAddItem(tool, 1, GetInventoryUid(containers_))) Offer(tool);
  }

  void Offer(EObjectType tool) {
    using ::Core::Models::Hint::EHintType;
    using ::Core::Utils::CompleteActionSourceType;
    const auto& texts = ::Core::Models::Hint::HintTexts::GetTexts(EHintType::AddRequiredTool);
    // Decides text and price together: a paying player gets the fixed text and pays coins, any
    // other gets the text of the hint and an ad.
    const bool pays = revenueTargeting_.Type() == ERevenueTargetingType::Paying;
    // May run after Offer has returned, so the tool is captured by value. The contexts are
    // captured by reference and must outlive the hint.
    const auto give = [&requests = requests_, &containers = containers_, tool] {
      CreateAddItemInInventoryOrInbox(requests, containers, tool, 1,
                                      ::Game::Models::Container::ItemToContainerSource::Hint);
    };
    signalBus_.Fire(::Game::Signals::Hint::SignalDisplayHint{
        .Message = types::Format(pays ? "Get \n{0}" : texts.Message, tool),
        .ButtonText = texts.ButtonText,
        .Type = EHintType::AddRequiredTool,
        .CompleteActionSourceType = pays ? CompleteActionSourceType::Coins : CompleteActionSourceType::Ads,
        .CoinPrice = objects_.GetObject(tool).CoinsEquivalentPerOne,
        .ExecuteAction = give,
        .ObjectType = tool});
  }

  ContainerContext& containers_;
  ContainerActionContext& requests_;
  IContainerService& containerService_;
  IRevenueTargetingHolder& revenueTargeting_;
  IObjectsSettingBase& objects_;
  inject::SignalBus& signalBus_;
};

// For a kind of object that has a command of its own, whatever the type of the target says.
class AInteractWithObjectSystem : public AInteractSystem {
 protected:
  using Command = void (ActionEntity::*)(Uid);

  // The command points to the method of ActionEntity that adds the subclass's component. A
  // subclass supplies it and Concerns; OnAdded does the rest.
  AInteractWithObjectSystem(InputContext& input, ActionContext& action, GameContext& game, Command command)
      : AInteractSystem(input, game), action_(action), command_(command) {}

  static bool IsOfType(const GameEntity& object, EObjectType type) {
    return object.hasObjectType() && object.objectType().Value == type;
  }

 private:
  virtual bool Concerns(const GameEntity& object) const = 0;

  // The Success of the target is not asked for either. If the object has gone, the press is left
  // as it is and ends in InteractWithItemSystem.
  void OnAdded(InputEntity& press) final {
    const GameEntity* const object = TargetEntity();
    if (!object || !Concerns(*object)) return;
    press.isDestroyed(true);
    (action_.CreateEntity()->*command_)(object->uid().Value);
  }

  ActionContext& action_;
  Command command_;
};

struct InteractWithDropContainerSystem final : AInteractWithObjectSystem {
  INJECT(InteractWithDropContainerSystem(InputContext& input, ActionContext& action, GameContext& game))
      : AInteractWithObjectSystem(input, action, game, &ActionEntity::AddInteractedWithDropContainer) {}

  bool Concerns(const GameEntity& object) const override {
    // Told by the type of the object itself, since UsableInteractParameters also serve usables and
    // notes and carry no type.
    return IsOfType(object, EObjectType::DropContainer);
  }
};

struct InteractWithNoiseSourceSystem final : AInteractWithObjectSystem {
  INJECT(InteractWithNoiseSourceSystem(InputContext& input, ActionContext& action, GameContext& game))
      : AInteractWithObjectSystem(input, action, game, &ActionEntity::AddInteractedWithNoiseSource) {}

  // Goes by the component, whatever the object type. As this system is registered before the one
  // for doors, a door with a NoiseSource would be taken here.
  bool Concerns(const GameEntity& object) const override { return object.hasNoiseSource(); }
};

struct InteractWithDoorSystem final : AInteractWithObjectSystem {
  INJECT(InteractWithDoorSystem(InputContext& input, ActionContext& action, GameContext& game))
      : AInteractWithObjectSystem(input, action, game, &ActionEntity::AddInteractedWithDoor) {}

  // A locked door is taken as well: DoorInteractParameters::Locked is not looked at, and the
  // command carries only the Uid.
  bool Concerns(const GameEntity& object) const override { return IsOfType(object, EObjectType::Door); }
};

class AttackTargetSystem final : public AInteractSystem {
 public:
  INJECT(AttackTargetSystem(InputContext& input, GameContext& game)) : AInteractSystem(input, game) {}

 private:
  void OnAdded(InputEntity& press) override {
    // These parameters describe the weapon in hand and name no object, so the systems registered
    // before this one pass such a press on.
    if (!TargetAs<Utils::WeaponInteractParameters>()) return;
    // Used up even if UseHeldItem does nothing, so a press during a reload goes no further.
    press.isDestroyed(true);
    UseHeldItem();
  }
};

// Takes every press that the others have left.
class InteractWithItemSystem final : public AInteractSystem {
 public:
  INJECT(InteractWithItemSystem(InputContext& input, ActionContext& action, GameContext& game,
                                inject::SignalBus& signalBus))
      : AInteractSystem(input, game), input_(input), action_(action), signalBus_(signalBus) {}

 private:
  void OnAdded(InputEntity& press) override {
    press.isDestroyed(true);
    const InteractInfo* const target = Target();
    if (!target) return;
    switch (target->Type) {
      case InteractType::None:
      case InteractType::Weapon:
      // Only a door that has gone since it was seen comes this far.
      case InteractType::Door:
        return;
      case InteractType::Loot:
      case InteractType::Station:
      case InteractType::Placement:
      case InteractType::Usable:
      case InteractType::Note:
      case InteractType::Balloon:
      // Comes this far only when the object has gone or has no NoiseSource; otherwise
      // InteractWithNoiseSourceSystem has taken the press.
      case InteractType::NoiseSource:
        // A bare flag without a Uid: the command itself does not say which object was meant.
        return action_.CreateEntity()->isInteractedWithItem(true);
      // InteractNoToolSystem has already taken those with resource parameters that lack success.
      case InteractType::Resource:
        return UseHeldItem();
      case InteractType::PlacedObject:
        return BeginMoving(*target);
    }
    // Every case returns, so only a type that the switch does not list gets here. A new
    // InteractType needs a case, or a press on it throws.
    types::ThrowUnhandled(target->Type);
  }

  void BeginMoving(const InteractInfo& target) {
    if (!target.Success) {
      return ShowAlert(signalBus_, "Cannot move this object.\nPerhaps then another object above it.");
    }
    // The info can outlast its object; then nothing is moved and no alert is shown.
    const GameEntity* const object = TargetEntity();
    if (!object) return;
    // The object type is read unchecked, so whatever is offered as a PlacedObject must have one.
    input_.ReplacePlacementMode(object->objectType().Value, object->uid().Value);
    action_.CreateEntity()->isInteractedWithItem(true);
  }

  InputContext& input_;
  ActionContext& action_;
  inject::SignalBus& signalBus_;
};

}  // namespace
}  // namespace Ecs::Input::Systems

void Modules::Actions::Input::RegisterPressSystems(SystemRegistry& registry) {
  using namespace Ecs::Input::Systems;
  // The order decides who goes first. InteractWithItemSystem takes whatever reaches it, so it has
  // to stay last and a new taker belongs before it. InteractNoToolSystem must precede it, or a
  // resource without its tool would set off the held item.
  registry.Add<TouchScreenToInteractSystem, InteractNoToolSystem, InteractWithDropContainerSystem,
               InteractWithNoiseSourceSystem, InteractWithDoorSystem, AttackTargetSystem,
               InteractWithItemSystem>();
}
