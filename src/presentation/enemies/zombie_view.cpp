// What a zombie looks and sounds like, and what its animations tell the rules.

#include "core/db/presentation/sounds.h"
#include "core/db/world/enemies.h"
#include "core/utils/random/random.h"
#include "game_model/generated/ai_current_attack_data_component.h"
#include "game_model/generated/enemy_type_component.h"
#include "game_model/generated/fake_dead_listener.h"
#include "game_model/generated/fake_dead_removed_listener.h"
#include "game_model/generated/game_entity.h"
#include "game_model/generated/target_listener.h"
#include "game_model/generated/target_removed_listener.h"
#include "game_model/generated/uid_component.h"
#include "inject/container.h"
#include "presentation/characters/callback_state_machines.h"
#include "presentation/characters/model_views.h"
#include "presentation/enemies/ai_view.h"
#include "presentation/enemies/animation.h"
#include "presentation/enemies/registration.h"
#include "rx/scheduler.h"

namespace Ecs::Views::Linkable::Impl::Ai::Zombie {
namespace {

using namespace Animation::Behaviours;
using ::Db::Ai::Attack::EAttackType;
using ::Db::Sound::ClipWithVolume;
using ::Db::Sound::IZombieSoundBase;
namespace Keys = Animation::AnimationKeys;

// With more than this to go, in metres, its legs move.
constexpr float WalkDistance = 0.4f;
constexpr double IdleVoiceSeconds = 5;
// Compared with a random value on each tick of the idle voice: 0.5 or more lets the zombie speak,
// anything less keeps it quiet.
constexpr float SilenceChance = 0.5f;

bool LiesDown(const GameEntity& entity) { return entity.isDead() || entity.isFakeDead(); }

}  // namespace

// Turns what happens to the entity into animator flags and sounds, and passes moments of the
// animation back to the entity. Link hooks up the listeners and the idle voice, while PutOn and
// TakeOff hook and unhook the callbacks of the model worn at the time. An attack thus runs in a
// circle: OnAiAttack starts the animation, its trigger calls Strike, and its exit removes the
// AiAttack component.
class ZombieView final : public AAiView,
                         public IFakeDeadListener,
                         public IFakeDeadRemovedListener,
                         public ITargetListener,
                         public ITargetRemovedListener {
 public:
  void Inject(inject::Container& container) override {
    AAiView::Inject(container);
    container.Fill(soundBase_, randomProvider_);
  }

  void Link(ecs::Entity* entity, ecs::AnyContext& context) override {
    AAiView::Link(entity, context);
    GameEntity* const own = LinkedEntity();
    own->AddFakeDeadListener(this);
    own->AddFakeDeadRemovedListener(this);
    own->AddTargetListener(this);
    own->AddTargetRemovedListener(this);
    idleVoice_.Set(engine::Device::Current().scheduler().Every(IdleVoiceSeconds, [this] { Grumble(); }));
  }

  void DestroyObject() override {
    // Forgotten here so that the first target after another Link is met with the aggression sound
    // again.
    alreadyHasTarget_ = false;
    idleVoice_.Clear();
    AAiView::DestroyObject();
  }

  void OnDestroyed() override {
    idleVoice_.Dispose();
    modelCallbacks_.Dispose();
  }

  void OnLateUpdate() override {
    AAiView::OnLateUpdate();
    // Off the mesh the flag keeps its last value. On it, a remaining distance of exactly 0.4
    // already counts as standing.
    if (animator() && NavMeshAgent().isOnNavMesh())
      Show(Keys::Walk, NavMeshAgent().remainingDistance() > WalkDistance);
  }

  void OnAiAttack(GameEntity* entity, ::Uid /*target*/) override {
    if (!animator()) return;
    // The type goes in before the Attack flag, so that the animator knows which attack to play by
    // the time it is told to start.
    animator()->SetInt(Keys::AttackType, static_cast<int>(entity->aiCurrentAttackData().Value->attackType));
    Show(Keys::Attack, true);
  }

  void OnInteracted(GameEntity* entity) override {
    if (LiesDown(*entity)) return;
    Show(Keys::Impact, true);
    Say(*entity, &IZombieSoundBase::GetRandomImpact);
  }

  void OnDead(GameEntity* entity) override { Fall(*entity); }
  void OnFakeDead(GameEntity* entity) override { Fall(*entity); }
  void OnFakeDeadRemoved(GameEntity* /*entity*/) override { Rise(); }
  void OnNearDeath(GameEntity* /*entity*/) override { Show(Keys::NearDeath, true); }
  void OnNearDeathRemoved(GameEntity* /*entity*/) override { Show(Keys::NearDeath, false); }

  void OnTarget(GameEntity* entity, ::Uid /*target*/) override {
    // The sound marks the step from no target to some target. A switch from one target straight to
    // another stays silent, because the flag falls only in OnTargetRemoved or DestroyObject.
    if (!std::exchange(alreadyHasTarget_, true)) Say(*entity, &IZombieSoundBase::GetRandomAggression);
  }
  void OnTargetRemoved(GameEntity* /*entity*/) override { alreadyHasTarget_ = false; }

 private:
  using Voice = ClipWithVolume (IZombieSoundBase::*)(::Db::Ai::EEnemyType) const;

  void PutOn(GameEntity& entity, AModelView& model) override {
    AAiView::PutOn(entity, model);
    for (const auto* attack : animator()->GetBehaviours<AttackCallbackStateMachine>()) {
      modelCallbacks_.Add(attack->Trigger().Subscribe([this] { Strike(*LinkedEntity()); }));
      modelCallbacks_.Add(attack->Exit().Subscribe([this] {
        // The component may be gone by the time the animation ends, hence the check before
        // removing it.
        if (LinkedEntity()->hasAiAttack()) LinkedEntity()->RemoveAiAttack();
      }));
    }
    for (const auto* wake : animator()->GetBehaviours<WakeCallbackStateMachine>())
      modelCallbacks_.Add(wake->Exit().Subscribe([this] { LinkedEntity()->isAiWaking(false); }));
    model.AssignUid(entity.uid().Value);
    // A model can be put on after its entity fell, and the flag set by Fall went to the animator
    // of that time. Taking it from the entity's present state makes the new model lie down or
    // stand as it should.
    Show(Keys::Die, LiesDown(entity));
  }

  void TakeOff(AModelView& model) override {
    // The callbacks go before the base class takes the model off, so that its state machines no
    // longer reach the entity through this view.
    modelCallbacks_.Clear();
    AAiView::TakeOff(model);
  }

  void Strike(GameEntity& entity) {
    // Set at the trigger moment of the animation rather than when the attack begins. It happens
    // even without attack data; in that case just the sound is left out.
    entity.isAiAttacking(true);
    if (!entity.hasAiCurrentAttackData()) return;
    const Voice voice = VoiceOf(entity.aiCurrentAttackData().Value->attackType);
    const auto [clip, volume] = (soundBase_->*voice)(entity.enemyType().Value);
    SoundFxHelper().PlayOneShot(clip, volume);
  }

  // Picks the method of the sound base for an attack. Types other than First and Second end in an
  // exception, so a new type that zombies may use needs a branch here.
  static Voice VoiceOf(EAttackType type) {
    if (type == EAttackType::First) return &IZombieSoundBase::GetRandomFirstAttack;
    if (type == EAttackType::Second) return &IZombieSoundBase::GetRandomSecondAttack;
    throw types::ArgumentOutOfRangeError("attackType", std::to_string(static_cast<int>(type)),
                                         "[ZombieView] No zombie attacks that way");
  }

  // Real and feigned death look and sound the same. Of the two, feigned death alone is undone, by
  // Rise when its component is removed.
  void Fall(const GameEntity& entity) {
    SetUpright(false);
    Show(Keys::Die, true);
    Say(entity, &IZombieSoundBase::GetRandomDeath);
  }

  void Rise() {
    SetUpright(true);
    Show(Keys::Die, false);
  }

  void Grumble() {
    const GameEntity* const entity = LinkedEntity();
    // Ticks go on while the view is linked, whatever state the zombie is in, so each one has to
    // check. The enemy type is among the checks because Say reads it to choose a clip.
    if (!entity || LiesDown(*entity) || entity->isInteracted() || !entity->hasEnemyType()) return;
    // A sound that is still playing, such as an impact or a death cry, is not cut off by idle
    // grumbling.
    if (!SoundFxHelper().IsPlaying() && randomProvider_->Value() >= SilenceChance)
      Say(*entity, &IZombieSoundBase::GetRandomCalm);
  }

  // Without an animator the change is dropped, not kept for the next model.
  void Show(int key, bool on) {
    if (animator()) animator()->SetBool(key, on);
  }

  // The voice is a pointer to one of the sound base's methods, so one function serves every kind
  // of cry. The entity must have an enemy type.
  void Say(const GameEntity& entity, Voice voice) {
    const auto [clip, volume] = (soundBase_->*voice)(entity.enemyType().Value);
    SoundFxHelper().Play(clip, volume);
  }

  IZombieSoundBase* soundBase_ = nullptr;
  MvUtils::RandomProvider::IRandomProvider* randomProvider_ = nullptr;
  bool alreadyHasTarget_ = false;
  rx::SerialSubscription idleVoice_;
  rx::SubscriptionGroup modelCallbacks_;
};

}  // namespace Ecs::Views::Linkable::Impl::Ai::Zombie

void Modules::Presentation::Enemies::RegisterViews() {
  engine::RegisterComponent<Ecs::Views::Linkable::Impl::Ai::Zombie::ZombieView>();

  using namespace Ecs::Views::Linkable::Impl::Ai::Animation::Behaviours;
  engine::RegisterStateBehaviour<AttackExitStateMachine>();
  engine::RegisterStateBehaviour<ImpactExitStateMachine>();
  engine::RegisterStateBehaviour<AttackRandomStateMachine>();
  engine::RegisterStateBehaviour<DieRandomStateMachine>();
  engine::RegisterStateBehaviour<ImpactRandomStateMachine>();
}
