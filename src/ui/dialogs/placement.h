/*
 * Declares the window that is open while something is being placed, with its buttons and the
 * controller that answers them. The controller keeps references to three contexts and the preview
 * service and has no state of its own. What a click does therefore depends on the contexts at that
 * moment.
 */
#pragma once

#include "core/signals/analytics_attributes.h"
#include "engine/canvas/widgets.h"
#include "windows/window.h"

class ActionContext;
class GameContext;
class InputContext;

namespace Game::Models::Constructions {
struct IConstructionPreviewService;
}

// Takes the place of the HUD while the player places or moves something.
namespace Game::Ui {

class PlacementView final : public Extends<SimpleUi::UiView, Libs::Analytics::IAnalyticable> {
 public:
  engine::Handle<engine::Button> ButtonInteract;
  engine::Handle<engine::Button> ButtonRight;
  engine::Handle<engine::Button> ButtonLeft;
  engine::Handle<engine::Button> ButtonCancel;

  // Confirming and cancelling carry the name of an analytics event; the two buttons that turn the
  // preview carry none.
  RECORD(PlacementView, (ButtonInteract, Libs::Analytics::UiEventAttribute{"placement_interact"}),
         (ButtonRight), (ButtonLeft), (ButtonCancel, Libs::Analytics::UiEventAttribute{"placement_cancel"}))
};

class PlacementViewController final
    : public Extends<SimpleUi::UiController<PlacementView>, inject::IInitializable> {
 public:
  INJECT(PlacementViewController(GameContext& game, ActionContext& action, InputContext& input,
                                 Models::Constructions::IConstructionPreviewService& preview))
      : game_(game), action_(action), input_(input), preview_(preview) {}

  void Initialize() override;

 private:
  void Confirm();

  GameContext& game_;
  ActionContext& action_;
  InputContext& input_;
  Models::Constructions::IConstructionPreviewService& preview_;
};

class PlacementWindow final : public SimpleUi::WindowBase {
 public:
  std::string Name() const override { return "Placement"; }

 protected:
  void AddControllers() override;
};

}  // namespace Game::Ui
