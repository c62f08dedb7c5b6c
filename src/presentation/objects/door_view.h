#pragma once

#include <memory>

#include "engine/audio/audio_source.h"
#include "game_model/generated/opened_listener.h"
#include "game_model/generated/opened_removed_listener.h"
#include "presentation/audio/sound_fx_helper.h"
#include "presentation/objects/interactable_view.h"
#include "types/field_limits.h"

namespace Db::Sound {
struct IInteractSoundBase;
}

namespace Ecs::Views::Linkable::Impl {

// Seen from above.
ENUM(EOpenType, (CounterClockwise, 0), (Clockwise, 1))

// Swings one leaf, or two against each other, by a right angle. It must be closed when it is first
// linked.
class DoorView final : public InteractableView, public IOpenedListener, public IOpenedRemovedListener {
 public:
  // In seconds.
  static constexpr float ROTATION_TIME = 0.8f;

  void Inject(inject::Container& container) override;
  void OnCreated() override;
  void Link(ecs::Entity* entity, ecs::AnyContext& context) override;

  void OnOpened(GameEntity* /*entity*/) override { SetOpen(true); }
  void OnOpenedRemoved(GameEntity* /*entity*/) override { SetOpen(false); }

  RECORD_EXTENDS(DoorView, InteractableView, (openType_), (audioSource_), (doorTransform_),
                 (doorTransform2_, types::MayBeEmpty{}))

 private:
  // A door is never highlighted.
  void Show(Highlight /*highlight*/) override {}
  void SetOpen(bool open);
  void Swing();

  EOpenType openType_ = EOpenType::CounterClockwise;
  engine::Handle<engine::AudioSource> audioSource_;
  engine::Handle<engine::SceneObject> doorTransform_;
  // Only a double door has it.
  engine::Handle<engine::SceneObject> doorTransform2_;
  // In degrees: the angles of the closed door in the world, the yaw of its second leaf relative to that, and
  // how far the first leaf turns to open.
  types::Vector3 closedRotation_;
  float secondLeafYaw_ = 0;
  float swing_ = 0;
  bool isOpen_ = false;
  // May be null.
  const ::Db::Sound::IInteractSoundBase* soundBase_ = nullptr;
  std::shared_ptr<::Game::Utils::SoundFx::ISoundFxHelper> soundFxHelper_;
};

}  // namespace Ecs::Views::Linkable::Impl
