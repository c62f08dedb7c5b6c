#pragma once

#include "core/values/objects.h"
#include "core/values/presentation.h"
#include "engine/particles/particle_system.h"
#include "game_model/generated/game_destroyed_listener.h"
#include "game_model/generated/interacting_listener.h"
#include "presentation/linking/linkable_view.h"
#include "rx/subscription.h"
#include "types/field_limits.h"

class ActionContext;
class GameContext;

namespace MvUtils::MvAudio {
struct IMvAudio;
}

namespace Ecs::Views::Linkable::Impl::Player::EquipItem {

struct IItemInHandHandler;

// Both are told when the player's animation reaches the moment of the blow.
struct IMeleeAttackEventHandler {
  virtual ~IMeleeAttackEventHandler() = default;
  virtual void OnMeleeAttackEvent() = 0;
};

struct IUseToolEventHandler {
  virtual ~IUseToolEventHandler() = default;
  virtual void OnUseToolEvent() = 0;
};

// The weapon or tool that the player holds. Its entity is flagged Interacting when he uses it; the view
// starts the attack or the work, and tells the rules when it takes effect.
class ItemInHand : public LinkableView,
                   public IInteractingListener,
                   public IGameDestroyedListener,
                   public IMeleeAttackEventHandler,
                   public IUseToolEventHandler {
 public:
  ::Db::EObjectType type = ::Db::EObjectType::None;
  // May be missing.
  engine::Handle<engine::ParticleSystem> FxMuzzleFlareFX;
  ::Db::Sound::ESoundFxType SfxInteractedSound = ::Db::Sound::ESoundFxType::None;

  // The item's; null while the view is not linked.
  GameEntity* Entity() const { return LinkedEntity(); }
  // Takes on the parent's pose.
  virtual void SetParent(engine::SceneObject& parent);

  void Inject(inject::Container& container) override;
  void Link(ecs::Entity* entity, ecs::AnyContext& context) override;

  void OnInteracting(GameEntity* item) override;
  void OnMeleeAttackEvent() override { TakeEffect(Use::Attack); }
  void OnUseToolEvent() override { TakeEffect(Use::Work); }
  void OnDestroyed(GameEntity* item) override;
  void OnDestroyed() override { shot_.Dispose(); }

  RECORD(ItemInHand, (type), (FxMuzzleFlareFX, types::MayBeEmpty{}), (SfxInteractedSound))

 private:
  enum class Use { Work, Attack, Shot };

  // Does nothing when the player's hands have been emptied since.
  void TakeEffect(Use use);

  MvUtils::MvAudio::IMvAudio* mvAudio_ = nullptr;
  IItemInHandHandler* itemInHandHandler_ = nullptr;
  ActionContext* action_ = nullptr;
  GameContext* game_ = nullptr;
  rx::SerialSubscription shot_;
};

}  // namespace Ecs::Views::Linkable::Impl::Player::EquipItem
