/*
 * Moves the "Aim" parameter of the crosshair's animator and flashes the hit indicator. Initialize
 * must come first, as it takes the crosshair from the view and starts listening to the player's
 * target. From then on the aim swings endlessly between a resting value and a common middle one;
 * the resting value depends on whether there is a target. Shots and hits are reported from outside
 * and do nothing while there is no crosshair.
 */
#include "core/require_player.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/target_listener.h"
#include "game_model/generated/target_removed_listener.h"
#include "ui/interact/interact_view.h"
#include "ui/interact/registration.h"
#include "ui/utils/fade.h"
#include "ui/weapon_crosshair_handler.h"

namespace Game::Ui::Interact {
namespace {

// Lets the crosshair breathe: tighter while the player has a target, and with a jolt at each shot.
class WeaponCrosshairHandler final : public Implements<IWeaponCrosshairHandler, inject::IDisposable>,
                                     public ITargetListener,
                                     public ITargetRemovedListener {
 public:
  INJECT(WeaponCrosshairHandler(GameContext& game)) : game_(game) {}

  void Initialize(InteractView& view) override {
    crosshair_ = view.InteractCrosshair;
    // The player must exist by the time this is called.
    GameEntity& player = RequirePlayer(game_);
    player.AddTargetListener(this);
    player.AddTargetRemovedListener(this);
    // Makes SetHasTarget(true) below count as a change; it would otherwise return early and start
    // no movement if the flag were still set.
    hasTarget_ = false;
    if (player.hasTarget())
      SetHasTarget(true);
    else
      Pulse();
  }

  void Dispose() override {
    if (crosshair_) tween::KillAll(*crosshair_->crosshairAnimator);
  }

  void OnTarget(GameEntity* /*player*/, Uid /*target*/) override { SetHasTarget(true); }
  void OnTargetRemoved(GameEntity* /*player*/) override { SetHasTarget(false); }

  void OnShoot() override {
    if (!crosshair_) return;
    aimTween_.Kill();
    AimTo(RestingAim() - RecoilDip, RecoilSeconds).OnComplete([this] { Pulse(); });
  }

  void OnHit() override {
    if (!crosshair_) return;
    engine::CanvasGroup& indicator = *crosshair_->hitIndicatorGroup;
    // A hit during the last flash replaces it, so that two sequences never pull at the same alpha.
    // A full flash lasts 0.15 + 0.3 = 0.45 seconds.
    shootIndicatorTween_.Kill();
    shootIndicatorTween_ = tween::Sequence()
                               .Append(::Core::Utils::DoAlpha(indicator, 1, HitFadeInSeconds))
                               .Append(::Core::Utils::DoAlpha(indicator, 0, HitFadeOutSeconds));
  }

 private:
  static inline const int AimHash = engine::Animator::Hash("Aim");
  static constexpr float AimWithTarget = 1;
  static constexpr float AimWithoutTarget = 0.2f;
  // A pulse goes from the resting aim to this one and back.
  static constexpr float PulseAim = 0.6f;
  static constexpr float SwingSeconds = 2;
  // Taken off the resting aim at a shot: 1 - 0.2 = 0.8 with a target, 0.2 - 0.2 = 0 without.
  static constexpr float RecoilDip = 0.2f;
  static constexpr float RecoilSeconds = 0.15f;
  static constexpr float HitFadeInSeconds = 0.15f;
  static constexpr float HitFadeOutSeconds = 0.3f;

  float RestingAim() const { return hasTarget_ ? AimWithTarget : AimWithoutTarget; }

  void SetHasTarget(bool hasTarget) {
    // The flag is stored even without a crosshair. A switch from one target to another changes
    // nothing here, so the running pulse is not disturbed.
    if (std::exchange(hasTarget_, hasTarget) == hasTarget || !crosshair_) return;
    aimTween_.Kill();
    // Glides to the new resting aim first, so the pulse starts from there without a jump.
    aimTween_ = AimTo(RestingAim(), SwingSeconds).OnComplete([this] { Pulse(); });
  }

  void Pulse() {
    aimTween_.Kill();
    // One round takes 2 + 2 = 4 seconds: 0.2 to 0.6 and back without a target, 1 to 0.6 and back
    // with one.
    aimTween_ = tween::Sequence()
                    .Append(AimTo(PulseAim, SwingSeconds))
                    .Append(AimTo(RestingAim(), SwingSeconds))
                    .SetLoops(tween::Endless);
  }

  // Dereferences the crosshair, so callers must know that it is set. The animator is made the
  // tween's target because Dispose looks tweens up by it.
  tween::Tween AimTo(float aim, float seconds) {
    engine::Animator& animator = *crosshair_->crosshairAnimator;
    return tween::To([&animator] { return animator.GetFloat(AimHash); },
                     [&animator](float value) { animator.SetFloat(AimHash, value); }, aim, seconds)
        .SetTarget(animator);
  }

  GameContext& game_;
  engine::Handle<InteractLinkableCrosshair> crosshair_;
  bool hasTarget_ = false;
  tween::Tween aimTween_;
  tween::Tween shootIndicatorTween_;
};

}  // namespace
}  // namespace Game::Ui::Interact

void Modules::Ui::Interact::BindCrosshairHandler(inject::Container& container) {
  using namespace Game::Ui::Interact;
  // Single, because the handler keeps the state of one crosshair, and whoever reports a shot must
  // reach the same object that was initialized with the view.
  container.BindInterfaces<WeaponCrosshairHandler>().Single();
}
