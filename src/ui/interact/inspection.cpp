/*
 * Follows the search of one container, on the display and on the jump button. Show points both at
 * the same Uid: the handler listens for BeingInspected and switches the button, while the view
 * listens for the countdown and switches its images. Hide releases both, and has to come before
 * the same target can be shown again.
 */
#include "ui/interact/inspection.h"

#include "core/find_entities.h"
#include "game_model/generated/being_inspected_listener.h"
#include "game_model/generated/being_inspected_removed_listener.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/inspection_time_component.h"
#include "types/log.h"
#include "ui/interact/interact_view.h"
#include "ui/interact/registration.h"
#include "windows/binding.h"

namespace Game::Ui::Interact {
namespace {

class InspectionInteractHandler final : public Implements<IInspectionInteractHandler>,
                                        public IBeingInspectedListener,
                                        public IBeingInspectedRemovedListener {
 public:
  INJECT(InspectionInteractHandler(GameContext& game, InteractViewController& buttons))
      : game_(game), buttons_(buttons) {}

  void Configure(Uid uid) override {
    Unlisten();
    GameEntity* const container = GetEntityWithUid(game_, uid);
    // Unlisten has already cleared currentUid_, so an unknown Uid leaves nothing to undo later.
    if (!container) return;
    currentUid_ = uid;
    container->AddBeingInspectedListener(this);
    container->AddBeingInspectedRemovedListener(this);
  }

  void Reset() override {
    Unlisten();
    // The removal of BeingInspected is no longer heard from here on, so a search still running
    // would otherwise keep the button hidden.
    buttons_.SetInspecting(false);
  }

  void OnBeingInspected(GameEntity* /*entity*/) override { buttons_.SetInspecting(true); }
  void OnBeingInspectedRemoved(GameEntity* /*entity*/) override { buttons_.SetInspecting(false); }

 private:
  void Unlisten() {
    // The container is looked up again by its Uid instead of being held by pointer, as it may be
    // gone by now.
    GameEntity* const container = GetEntityWithUid(game_, std::exchange(currentUid_, Uid::Empty));
    if (container) container->StopListening(*this);
  }

  GameContext& game_;
  InteractViewController& buttons_;
  Uid currentUid_ = Uid::Empty;
};

}  // namespace

// The countdown is the search: a second press takes BeingInspected away, but does not end it.
void InspectionView::Listen(GameEntity* entity) {
  entity->AddGameCountdownListener(this);
  entity->AddGameCountdownRemovedListener(this);
  // Chooses between Locked and Inspected only; a search that is already running appears with the
  // next OnCountdown.
  ShowCurrentStatus(*entity);
}

void InspectionView::OnCountdown(GameEntity* entity, float currentTimeS) {
  Display(Status::Inspecting);
  const float wholeTimeS = entity->hasInspectionTime() ? entity->inspectionTime().ConstTimeS : 0;
  // The countdown holds the time left, so the bar fills up: with 1 s left of 4 s it stands at 1 -
  // 1/4 = 0.75. Without an InspectionTime the bar keeps its value, which also avoids a division by
  // zero.
  if (wholeTimeS != 0) InspectingTimeSlider->value(1 - currentTimeS / wholeTimeS);
}

void InspectionView::ShowCurrentStatus(const GameEntity& entity) {
  // This also runs when the countdown is removed, so isInspected must be set by then for a
  // finished search to show as Inspected.
  Display(entity.isInspected() ? Status::Inspected : Status::Locked);
}

void InspectionView::Display(Status status) {
  LockedImage->object().SetActive(status == Status::Locked);
  InspectingImage->object().SetActive(status == Status::Inspecting);
  InspectingTimeSlider->object().SetActive(status == Status::Inspecting);
  InspectedImage->object().SetActive(status == Status::Inspected);
}

void InspectionViewController::Show(Uid targetUid) {
  // Another target may follow without Hide, because Configure and Unlink let go of the old one.
  // Uid::Empty is refused as well while nothing is shown, since it equals the idle value.
  if (targetUid == currentTargetUid_)
    return types::Log::Error("[InspectionViewController] Second Show without Hide, this is an error");
  currentTargetUid_ = targetUid;
  inspectionInteractHandler_.Configure(targetUid);
  View().Unlink();
  View().Link(GetEntityWithUid(game_, targetUid), game_);
}

void InspectionViewController::Hide() {
  View().Unlink();
  inspectionInteractHandler_.Reset();
  currentTargetUid_ = Uid::Empty;
}

}  // namespace Game::Ui::Interact

void Modules::Ui::Interact::RegisterInspectionView() {
  using namespace Game::Ui::Interact;
  SimpleUi::RegisterView<InspectionViewController, InspectionView>();
}

void Modules::Ui::Interact::BindInspectionHandler(inject::Container& container) {
  using namespace Game::Ui::Interact;
  container.BindInterfaces<InspectionInteractHandler>().Single();
}
