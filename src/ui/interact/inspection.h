/*
 * Ties the display of a container's search to one target at a time. The controller receives a Uid,
 * links the view to the entity that has it and gives the same Uid to the handler for the jump
 * button. From then on the view and the handler react to the entity's events on their own, without
 * the controller.
 */
#pragma once

#include "engine/canvas/widgets.h"
#include "game_model/generated/game_countdown_listener.h"
#include "game_model/generated/game_countdown_removed_listener.h"
#include "game_model/generated/game_entity.h"
#include "ui/inspection_controller.h"
#include "ui/linkable_view.h"
#include "ui/ui_initializable.h"
#include "windows/controller.h"

class GameContext;

namespace Game::Ui::Interact {

// Whether the container that it is linked to has been searched, and how far a running search has come.
class InspectionView final : public ::Core::Utils::GameLinkableUiView,
                             public IGameCountdownListener,
                             public IGameCountdownRemovedListener {
 public:
  // Display keeps at most one of the three images active; the slider comes and goes with
  // InspectingImage.
  engine::Handle<engine::Image> InspectedImage;
  engine::Handle<engine::Image> LockedImage;
  engine::Handle<engine::Image> InspectingImage;
  engine::Handle<engine::Slider> InspectingTimeSlider;

  void Listen(GameEntity* entity) override;
  void Reset() override { Display(Status::None); }

  void OnCountdown(GameEntity* entity, float currentTimeS) override;
  // The countdown ends both when a search is finished and when it is broken off, so the entity's
  // own flag decides what to show.
  void OnCountdownRemoved(GameEntity* entity) override { ShowCurrentStatus(*entity); }

  RECORD(InspectionView, (InspectedImage), (LockedImage), (InspectingImage), (InspectingTimeSlider))

 private:
  // None hides everything and is the look after Reset. Locked covers a search that was never begun
  // as well as one that was broken off.
  enum class Status { None, Locked, Inspecting, Inspected };

  void ShowCurrentStatus(const GameEntity& entity);
  void Display(Status status);
};

// Takes the jump button away while one container is being searched.
struct IInspectionInteractHandler {
  virtual ~IInspectionInteractHandler() = default;
  // Replaces the container of an earlier call. The button does not change here, but when
  // BeingInspected is next added or removed.
  virtual void Configure(Uid uid) = 0;
  // Forgets the container and brings the button back.
  virtual void Reset() = 0;
};

class InspectionViewController final
    : public Extends<SimpleUi::UiController<InspectionView>, IInspectionController,
                     MvUtils::Interfaces::IUiInitializable> {
 public:
  INJECT(InspectionViewController(GameContext& game, IInspectionInteractHandler& inspectionInteractHandler))
      : game_(game), inspectionInteractHandler_(inspectionInteractHandler) {}

  void InitializeUi() override { View().Reset(); }
  void Show(Uid targetUid) override;
  void Hide() override;

 private:
  GameContext& game_;
  IInspectionInteractHandler& inspectionInteractHandler_;
  // Uid::Empty while nothing is shown; Show compares against it to notice a repeated call.
  Uid currentTargetUid_ = Uid::Empty;
};

}  // namespace Game::Ui::Interact
