/*
 * Switches a recipe cell between its looks and plays the notification line. Each call sets every
 * part it governs, so nothing is left over from the state before.
 */
#include "ui/craft/views.h"

#include "ui/utils/fade.h"

namespace Game::Ui::Craft {
namespace {

constexpr float LockedAlpha = 0.3f;
constexpr float FadeSeconds = 0.2f;
constexpr float HoldSeconds = 2;

}  // namespace

void BlueprintContainerItemView::SetSelect(bool value) {
  SetState(value ? EBlueprintCraftState::Selected : EBlueprintCraftState::Default);
}

void BlueprintContainerItemView::SetState(EBlueprintCraftState state) {
  using enum EBlueprintCraftState;
  // The green image takes the place of the usual background, so exactly one of the two is active
  // in any state.
  actualBackgroundImage->object().SetActive(state != Green);
  ImageSelect->object().SetActive(state == Selected);
  greenImage->object().SetActive(state == Green);
  canvasGroup->alpha(state == Locked ? LockedAlpha : 1);
}

void Notification::Display(std::string text, bool success) {
  using ::Core::Utils::DoAlpha;
  imageBackground->color(success ? successColor : errorColor);
  textNotification->text(std::move(text));
  // Ends a sequence that is still running; otherwise two of them would drive the same alpha at
  // once.
  tween::KillAll(*canvasNotification);
  // The line takes 0.2 + 2 + 0.2 = 2.4 seconds from start to end.
  tween::Sequence()
      .Append(DoAlpha(*canvasNotification, 1, FadeSeconds))
      .AppendInterval(HoldSeconds)
      .Append(DoAlpha(*canvasNotification, 0, FadeSeconds));
}

}  // namespace Game::Ui::Craft
