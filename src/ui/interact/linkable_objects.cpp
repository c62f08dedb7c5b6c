/*
 * Passes each new InteractInfo of the linked entity to the processors of a view, and gives the
 * views the small operations that those processors use. A value that equals the last one stops at
 * once. Otherwise the processors that accept its type draw it, and Reset brings back the idle look
 * when there is nothing to draw. Two successes may follow each other without a Reset between them,
 * so a processor must itself undo what another may have left.
 */
#include "ui/interact/linkable_objects.h"

#include <utility>

#include "ui/interact/registration.h"

namespace Game::Ui::Interact {

void AInteractLinkableObject::Listen(GameEntity* entity) {
  entity->AddInteractInfoListener(this);
  Reset();
}

void AInteractLinkableObject::OnInteractInfo(GameEntity* /*entity*/,
                                             std::optional<::Ecs::Utils::InteractInfo> info) {
  // The first empty value equals the empty cache and stops here too, which is fine since Listen
  // has already reset the view.
  if (info == cachedInteractInfo_) return;
  cachedInteractInfo_ = info;

  // A failure shows only some parts; the others must not go on telling of the object before.
  if (info && !info->Success) Reset();
  // Stays false for an empty value and for a type that no processor accepts. A note, for instance,
  // has no crosshair processor, so the crosshair goes back to its default icon.
  bool isProcessed = false;
  for (IInteractProcessor* processor : processors_) {
    if (!info || !processor->CanProcess(*info)) continue;
    isProcessed = true;
    // Parameters is dereferenced either way, so a failure must carry its parameters just as a
    // success does.
    if (info->Success)
      processor->ProcessInteractSuccess(*info->Parameters);
    else
      processor->ProcessInteractFail(*info->Parameters);
  }
  if (!isProcessed) Reset();
}

void InteractLinkableButton::Reset() {
  if (!DurabilityElements) return;
  SetBarsVisible(false);
  FillBars(0, 0);
  ImageIcon->object().SetActive(false);
  ImageIconUnavailable->object().SetActive(false);
  ShadowTextInteract->SetActive(false);
}

// Dims the tool group to a quarter instead of hiding it. Reset leaves this state alone.
void InteractLinkableButton::SetAvailable(bool available) {
  constexpr float UnavailableAlpha = 0.25f;
  ButtonInteract->interactable(available);
  ToolImageGroup->alpha(available ? 1 : UnavailableAlpha);
}

// Only ImageIcon gets the new sprite; the other image is merely switched on.
void InteractLinkableButton::ShowIcon(std::shared_ptr<engine::Sprite> icon) {
  ImageIcon->sprite(std::move(icon));
  ImageIcon->object().SetActive(true);
  ImageIconUnavailable->object().SetActive(true);
}

// Processors call this without knowing which button they drive, so the check for missing bars is
// made here and in FillBars.
void InteractLinkableButton::SetBarsVisible(bool visible) {
  if (DurabilityElements) DurabilityElements->SetActive(visible);
}

void InteractLinkableButton::FillBars(float durability, float reload) {
  if (!DurabilityElements) return;
  ImageFillDurability->fillAmount(durability);
  ImageFillReload->fillAmount(reload);
}

void InteractLinkableCrosshair::Reset() {
  DefaultCrosshairIcon->SetActive(true);
  InteractIcon->object().SetActive(false);
  WeaponRecoil->SetActive(false);
}

void InteractLinkableText::SetVisible(bool visible) {
  Text->object().SetActive(visible);
  ShadowText->enabled(visible);
}

}  // namespace Game::Ui::Interact

void Modules::Ui::Interact::RegisterLinkableObjects() {
  using namespace Game::Ui::Interact;
  engine::RegisterComponent<InteractLinkableButton>();
  engine::RegisterComponent<InteractLinkableCrosshair>();
  engine::RegisterComponent<InteractLinkableText>();
}
