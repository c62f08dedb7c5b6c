/*
 * Shows a row of buff icons and lets an icon blink in the last quarter of its buff's time.
 * Whenever a buff comes or goes, the row is cleared and filled again from the buffs of the same
 * owner. Each element linked there listens to its own buff's countdown, which starts the blinking.
 */
#include "ui/status/buffs.h"

#include "core/find_entities.h"
#include "core/utils/scene/scene_helpers.h"
#include "engine/canvas/canvas.h"
#include "engine/objects/required_component.h"
#include "game_model/generated/owner_component.h"
#include "survival/buff_model.h"
#include "survival/generated/buff_context.h"
#include "survival/generated/buff_model_component.h"
#include "ui/status/registration.h"
#include "windows/binding.h"

namespace Game::Ui::Buffs {

void BuffElement::Listen(BuffEntity* buff) {
  imageIcon->sprite(buff->buffModel().Value->Sprite);
  imageIcon->object().SetActive(true);
  buff->AddBuffCountdownListener(this);
  buff->AddBuffCountdownRemovedListener(this);
}

void BuffElement::Reset() {
  imageIcon->object().SetActive(false);
  tweener_.Kill();
}

void BuffElement::OnCountdown(BuffEntity* buff, float secondsLeft) {
  constexpr float BlinkingShare = 0.25f;
  constexpr float FadeSeconds = 0.2f;
  // With a duration of 40 seconds the limit is 40 * 0.25 = 10, so blinking starts below 10. A
  // tween that is there already is kept, or each countdown step would start another.
  if (tweener_ || secondsLeft >= buff->buffModel().Value->DurationS * BlinkingShare) return;
  tweener_ = ::Utils::DOAlpha(*imageIcon, 0, FadeSeconds)
                 .SetEase(tween::Linear)
                 .SetLoops(tween::Endless, tween::Loop::Yoyo);
}

void BuffsViewController::InitializeUi() {
  constexpr int InitialElements = 10;
  View().Buffs->Resize(InitialElements);
}

void BuffsViewController::RebuildFor(const BuffEntity& changed) {
  const auto owned = GetEntitiesWithOwner(buffs_, changed.owner().Uid);
  LinkableBuffsElements& row = *View().Buffs;
  row.Clear();
  row.Resize(static_cast<int>(owned.size()));

  int place = 0;
  for (BuffEntity* buff : owned) {
    // Skipped buffs leave no gap, as place grows only for drawn ones: with the second of three
    // skipped, the icons stand at 0 and at one width.
    if (buff->isDestroyed() || !buff->buffModel().Value->Sprite) continue;
    BuffElement& element = row[place];
    auto& frame = engine::RequiredComponent<engine::RectTransform>(element.object());
    frame.anchoredPosition({static_cast<float>(place++) * frame.sizeDelta().x, 0});
    element.Link(buff, buffs_);
  }
}

}  // namespace Game::Ui::Buffs

void Modules::Ui::Status::RegisterBuffsView() {
  using namespace Game::Ui::Buffs;
  engine::RegisterComponent<BuffElement>();
  engine::RegisterComponent<LinkableBuffsElements>();
  SimpleUi::RegisterView<BuffsViewController, BuffsView>();
}
