// How objects stand to others: below a parent, near the player, in his hands.

#include "core/binding/system_registry.h"
#include "core/db/player/player.h"
#include "core/find_entities.h"
#include "core/generated/object_type_component.h"
#include "core/loop/time_provider.h"
#include "core/systems/game_system_bases.h"
#include "core/systems/interval_execute_system.h"
#include "core/systems/request_system.h"
#include "engine/objects/scene_object.h"
#include "game_model/generated/countdown_component.h"
#include "game_model/generated/durability_component.h"
#include "game_model/generated/game_matcher.h"
#include "game_model/generated/item_in_hands_component.h"
#include "game_model/generated/parent_component.h"
#include "game_model/generated/position_component.h"
#include "game_model/generated/transform_component.h"
#include "game_model/generated/uid_component.h"
#include "inventory/generated/container_item_context.h"
#include "types/log.h"
#include "types/text.h"
#include "world/game_entities.h"
#include "world/objects/game_object_factory.h"
#include "world/objects/registration.h"

namespace Ecs::Game::Systems {
namespace {

using Components::Events::ItemInHandsComponent;
using ::Game::Utils::Factories::IGameObjectFactory;

// Tells a child's view what to hang on.
class ParentSystem final : public AAddedSystem<GameEntity> {
 public:
  INJECT(ParentSystem(GameContext& game)) : AAddedSystem(game, GameMatcher::Parent()), game_(game) {}

 private:
  void OnAdded(GameEntity& child) override {
    // Taken as a copy, since ReplaceParent below swaps the component that it is read from.
    const Uid parentUid = child.parent().Uid;
    const GameEntity* const parent = parentUid == Uid::Empty ? nullptr : GetEntityWithUid(game_, parentUid);
    // An empty Uid or one that no entity bears ends the matter here without another try, unlike a
    // parent that exists but has no transform yet.
    if (!parent) return;
    if (parent->hasTransform())
      child.ReplaceParentTransform(parent->transform().Value);
    else
      child.ReplaceParent(parentUid);  // comes again in the next frame, until the parent has a view
  }

  GameContext& game_;
};

// Flags interactive objects as near the player or not. An object that leaves the group, for
// instance by becoming invisible, is no longer visited, so this system leaves its flag at the last
// value.
class NearbyPlayerSystem final : public IntervalExecuteSystem {
 public:
  INJECT(NearbyPlayerSystem(GameContext& game, MvUtils::TimeProvider::ITimeProvider& time,
                            Db::Player::IGameSettingsBase& settings))
      : IntervalExecuteSystem(time, IntervalSeconds),
        game_(game),
        objects_(game.GetGroup(GameMatcher::AllOf(GameMatcher::Link(), GameMatcher::CanBeInteracted())
                                   .AnyOf(GameMatcher::DropContainer(), GameMatcher::Note(),
                                          GameMatcher::Loot(), GameMatcher::Resource(), GameMatcher::Door())
                                   .NoneOf(GameMatcher::Invisible(), GameMatcher::Destroyed()))),
        distance_(settings.PlayerSettings().NearbyDistance) {}

 private:
  // The flag may lag behind the player's movement by about this long.
  static constexpr float IntervalSeconds = 0.5f;

  void UpdateInterval() override {
    const GameEntity* const player = game_.playerEntity();
    // Without a player no flag is touched; they stay as the last pass left them.
    if (!player) return;
    const types::Vector3 from = player->position().Value;
    for (GameEntity* object : objects_) {
      // An object with neither component has no place to measure from.
      if (!object->hasTransform() && !object->hasPosition()) continue;
      // Comparing squares saves a root: with a distance of 3, an object 2 to the side and 2 ahead
      // gives 8 <= 9 and is near. Exactly 3 away still counts. Setting the flag does not disturb
      // the loop, as the group's matcher does not mention NearbyPlayer.
      object->isNearbyPlayer((GetPosition(*object) - from).SquaredLength() <= distance_ * distance_);
    }
  }

  GameContext& game_;
  const ecs::Group<GameEntity>& objects_;
  // Read from the settings once, when the system is built.
  float distance_;
};

// The item in the player's hands has a Game entity, under the Uid of its stack.
class ChangeItemInHandSystem final : public AGameComponentReplacedReactiveSystem<ItemInHandsComponent, Uid> {
 public:
  INJECT(ChangeItemInHandSystem(GameContext& game, ContainerItemContext& stacks, IGameObjectFactory& factory,
                                MvUtils::TimeProvider::ITimeProvider& time))
      : AGameComponentReplacedReactiveSystem(this, game, 1, Uid::Empty),
        game_(game),
        stacks_(stacks),
        factory_(factory),
        time_(time) {}

 private:
  // A missing component counts as empty hands, just like one that holds the empty Uid.
  Uid GetValue(const ItemInHandsComponent* held) const override { return held ? held->ItemUid : Uid::Empty; }

  // From empty hands to an item only Equip runs, and back to empty hands only Disarm. In a swap
  // Disarm must come first: it stores the reload that Equip may carry on, and it frees the Uid
  // that Equip may use again.
  void OnReplaced(GameEntity* entity, Uid last, Uid next) override {
    if (!entity->isPlayer()) return;
    if (last != Uid::Empty) Disarm(last);
    if (next != Uid::Empty) Equip(next, entity->uid().Value);
  }

  void Disarm(Uid itemUid) {
    GameEntity* const item = GetEntityWithUid(game_, itemUid);
    if (!item) return;
    // Stores the moment the reload ends, not the seconds left, so that it runs on while the item
    // is away: at time 100 with 1.5 seconds left the end is 101.5. There is room for one reload,
    // and a later item with a countdown overwrites it. An item without one leaves it alone.
    if (item->hasCountdown()) reload_ = {itemUid, time_.Time() + item->countdown().CurrentTimeS};
    item->RemoveUid();  // the same item may be taken up again at once
    item->isDestroyed(true);
  }

  // Makes the entity for the stack with this Uid and gives it to the player. Without such a stack
  // it logs an error and the hands stay without an entity.
  void Equip(Uid itemUid, Uid playerUid) {
    const ContainerItemEntity* const stack = GetEntityWithUid(stacks_, itemUid);
    if (!stack) return types::Log::Error(types::Format("[ChangeItemInHandSystem] No item {0}", itemUid));
    // Made under the Uid of the stack, so that Disarm can find the entity by the Uid that was in
    // the player's hands.
    GameEntity* const item = factory_.Create(stack->objectType().Value, itemUid);
    // The stack's own durability takes the place of any that the factory set from the tables.
    if (stack->hasDurability()) item->ReplaceDurability(stack->durability().Value);
    // With a stored end of 101.5, the same item taken up at 101 gets a countdown of 0.5 seconds;
    // at 102 the rest is -0.5 and it comes without one. Another item does not match the Uid and
    // gets none from here.
    if (const float left = reload_.End - time_.Time(); reload_.WeaponUid == itemUid && left > 0)
      item->AddCountdown(left);
    item->ReplaceOwner(playerUid);
    item->isEquipped(true);
    item->isInstantiate(true);
  }

  GameContext& game_;
  ContainerItemContext& stacks_;
  IGameObjectFactory& factory_;
  const MvUtils::TimeProvider::ITimeProvider& time_;
  // A weapon goes on reloading while a tool has taken its place.
  struct {
    // Empty until an item with a countdown is put away. Equip is not called with the empty Uid, so
    // this start value matches no item.
    Uid WeaponUid = Uid::Empty;
    float End = 0;
  } reload_;
};

}  // namespace
}  // namespace Ecs::Game::Systems

void Modules::World::Objects::RegisterAttachmentSystems(SystemRegistry& registry) {
  using namespace Ecs::Game::Systems;
  registry.Add<ParentSystem, NearbyPlayerSystem, ChangeItemInHandSystem>();
}
