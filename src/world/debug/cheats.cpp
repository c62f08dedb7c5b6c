/*
 * Draws a developer panel and turns its buttons into the same request entities that the rest of
 * the game uses, so that nothing here changes an attribute or a container directly. The time scale
 * is the exception, as it goes straight to the device's clock. A second system draws the damage
 * switch and, in its Execute, marks health requests aimed at the player as destroyed. It therefore
 * has to run after they are created and before they are carried out.
 */
#include <cmath>
#include <limits>

#include "core/binding/system_registry.h"
#include "core/loop/hooks.h"
#include "core/require_player.h"
#include "core/values/player.h"
#include "engine/debug/gui.h"
#include "engine/device/clock.h"
#include "engine/device/device.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/uid_component.h"
#include "inventory/container_requests.h"
#include "inventory/generated/container_context.h"
#include "survival/attribute_requests.h"
#include "survival/deed_reports.h"
#include "survival/generated/attribute_action_context.h"
#include "survival/generated/attribute_action_matcher.h"
#include "survival/generated/change_health_component.h"
#include "survival/generated/skill_action_context.h"
#include "world/debug/registration.h"

namespace Ecs::Debug {
namespace {

using ::Db::EObjectType;
using engine::Device;

// For the panel, which hangs from the upper right corner of the screen.
types::Rect FromRightEdge(float distance, float y, float width, float height) {
  // The distance runs from the screen's right edge to the rectangle's left edge, so it includes
  // the width. On a screen 1920 wide, a distance of 300 gives x = 1620, and a width of 150 ends at
  // 1770.
  return {Device::Current().settings().screenSize.x - distance, y, width, height};
}

// The panel of cheats: the speed of time, the player's attributes and deeds, any item for free.
class DebugToolSystem final : public Implements<Interfaces::IGuiSystem> {
 public:
  INJECT(DebugToolSystem(GameContext& game, ContainerContext& containers,
                         AttributeActionContext& attributeRequests, PlayerActionContext& deeds,
                         SkillActionContext& skillRequests, ContainerActionContext& containerRequests))
      : game_(game),
        containers_(containers),
        attributeRequests_(attributeRequests),
        deeds_(deeds),
        skillRequests_(skillRequests),
        containerRequests_(containerRequests) {}

  void Gui() override {
    DrawTimeScale();
    DrawPlayerButtons();
    DrawItemChoice();
  }

 private:
  void DrawTimeScale() {
    const float chosen = gui_.HorizontalSlider(FromRightEdge(800, 10, 150, 30), timeScale_, 1, 10);
    // The slider is drawn on each pass, but the clock is written only when it has moved. Otherwise
    // the panel would keep overwriting a time scale that was set elsewhere.
    if (std::abs(chosen - timeScale_) <= 0.0001f) return;
    timeScale_ = chosen;
    Device::Current().clock().timeScale(chosen);
  }

  void DrawPlayerButtons() {
    using namespace AttributeAction;
    // The lowest finite float, sent as a change, outweighs whatever amount the attribute holds.
    // Where the value stops is decided by whoever carries out the request.
    constexpr float All = std::numeric_limits<float>::lowest();
    // Draws one button of the column and tells in the same call whether it was pressed. The player
    // is looked up only after a press, so drawing the column does not need one.
    const auto pressed = [this](float y, std::string_view text) {
      return gui_.Button(FromRightEdge(300, y, 150, 30), text);
    };
    // This is an ordinary health request, so it is dropped too while the damage switch is off.
    if (pressed(5, "Dead")) ChangeHealth(attributeRequests_, Player(), All);
    if (pressed(75, "Create Container Search")) PlayerAction::CreateContainerSearch(deeds_);
    if (pressed(110, "Set Stamina to Zero")) ChangeStamina(attributeRequests_, Player(), All);
    if (pressed(145, "Decrement Stamina")) ChangeStamina(attributeRequests_, Player(), -1);
    if (pressed(180, "Set Hunger to Zero")) ChangeHunger(attributeRequests_, Player(), All);
    if (pressed(215, "Decrement Hunger by 10")) ChangeHunger(attributeRequests_, Player(), -10);
    if (pressed(250, "Decrement Thirst by 10")) ChangeThirst(attributeRequests_, Player(), -10);
    if (pressed(285, "Add experience for container")) {
      skillRequests_.CreateEntity()->AddPlayerAction(::Db::Player::EPlayerAction::ContainerSearch);
    }
  }

  void DrawItemChoice() {
    if (gui_.Button(FromRightEdge(600, 10, 40, 40), "<")) TurnBy(-1);
    if (gui_.Button(FromRightEdge(360, 10, 40, 40), ">")) TurnBy(1);
    // The button between the arrows carries the chosen kind's name and adds one item of that kind.
    if (gui_.Button(FromRightEdge(560, 10, 200, 40), typeName_)) AddItem();
  }

  // The kinds of object are numbered from 0 without gaps.
  void TurnBy(int steps) {
    const auto count = static_cast<int>(types::EnumCount<EObjectType>());
    // Adding the count keeps the left side of % from going negative when stepping back from 0.
    // With 5 kinds, 0 and -1 give (0 - 1 + 5) % 5 = 4, and 4 and +1 give 10 % 5 = 0.
    type_ = static_cast<EObjectType>((static_cast<int>(type_) + steps + count) % count);
    typeName_ = types::EnumName(type_);
  }

  void AddItem() {
    const ContainerEntity* const inventory = containers_.inventoryEntity();
    // Until there is an inventory, the press has no effect.
    if (!inventory) return;
    CreateAddItemInContainer(containerRequests_,
                             {.ObjectType = type_,
                              .Count = 1,
                              .ContainerUid = inventory->uid().Value,
                              .Source = ::Game::Models::Container::ItemToContainerSource::Default});
  }

  Uid Player() const { return RequirePlayer(game_).uid().Value; }

  GameContext& game_;
  ContainerContext& containers_;
  AttributeActionContext& attributeRequests_;
  PlayerActionContext& deeds_;
  SkillActionContext& skillRequests_;
  ContainerActionContext& containerRequests_;
  engine::Gui& gui_ = Device::Current().Part<engine::Gui>();
  float timeScale_ = 1;
  EObjectType type_ = EObjectType::Plank;
  // Built from type_, so it must stay declared after it; TurnBy keeps the two in step.
  std::string typeName_ = types::EnumName(type_);
};

// While its switch is off, it drops the requests to change the player's health before they are carried out.
class DebugHealthSystem final : public Implements<ecs::IExecuteSystem, Interfaces::IGuiSystem> {
 public:
  INJECT(DebugHealthSystem(GameContext& game, AttributeActionContext& requests))
      : game_(game), healthRequests_(requests.GetGroup(AttributeActionMatcher::ChangeHealth())) {}

  // The toggle returns its new state. On means that damage reaches the player.
  void Gui() override { isActive_ = gui_.Toggle(FromRightEdge(750, 40, 150, 30), isActive_, "Damage"); }

  void Execute() override {
    const GameEntity* const player = game_.playerEntity();
    if (isActive_ || !player) return;
    for (AttributeActionEntity* request : healthRequests_) {
      // Requests for other targets pass untouched.
      if (request->changeHealth().Target == player->uid().Value) request->isDestroyed(true);
    }
  }

 private:
  GameContext& game_;
  const ecs::Group<AttributeActionEntity>& healthRequests_;
  engine::Gui& gui_ = Device::Current().Part<engine::Gui>();
  bool isActive_ = true;
};

}  // namespace
}  // namespace Ecs::Debug

void Modules::World::Debug::RegisterCheats(SystemRegistry& registry) {
  using namespace Ecs::Debug;
  registry.Add<DebugToolSystem, DebugHealthSystem>();
}
