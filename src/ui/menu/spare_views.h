/*
 * Declares a home button with its controller, and the parts from which ranking lists are built.
 * Only the home button has behaviour here; the ranking types hold handles and colours for other
 * code to fill in.
 */
#pragma once

// The game itself does not use this.

#include <vector>

#include "core/loop/bootstrap.h"
#include "core/signals/analytics_attributes.h"
#include "engine/canvas/widgets.h"
#include "presentation/ui_sounds.h"
#include "windows/collections/lists.h"
#include "windows/controller.h"

// A home button, and the rows of rankings.
namespace Game::Ui {

class HomeView final
    : public Extends<SimpleUi::UiView, Libs::Analytics::IAnalyticable, MvUtils::MvAudio::IMvUiSoundPlayable> {
 public:
  engine::Handle<engine::Button> Home;

  RECORD(HomeView,
         (Home, MvUtils::MvAudio::UiSoundAttribute{"Click"}, Libs::Analytics::UiEventAttribute{"home"}))
};

// Its button ends the main loop.
class HomeController final : public Extends<SimpleUi::UiController<HomeView>, inject::IInitializable> {
 public:
  INJECT(HomeController(IBootstrap& bootstrap)) : bootstrap_(bootstrap) {}

  // Subscribes the button; the bootstrap is untouched until the click.
  void Initialize() override;

 private:
  // Not owned, though a click disposes it.
  IBootstrap& bootstrap_;
};

// One row of a result list, made as a view so that CollectionResultRankItem can hold it.
class ResultRankItemView final : public SimpleUi::UiView {
 public:
  engine::Handle<engine::Image> imageIcon;
  engine::Handle<engine::Image> ImagePlayerRankPlace;
  engine::Handle<engine::Text> textPlace;
  engine::Handle<engine::Text> textName;
  engine::Handle<engine::Text> textScore;

  RECORD(ResultRankItemView, (imageIcon), (ImagePlayerRankPlace), (textPlace), (textName), (textScore))
};

// Adds nothing to the list template; it gives this use a type of its own that can be registered as
// a component.
class CollectionResultRankItem final : public SimpleUi::UiListCollection<ResultRankItemView> {};

// A plain component and not a view, so it has no controller and its fields are set from outside.
class PlayerResultPlace final : public engine::Component {
 public:
  engine::Handle<engine::Image> icon;
  engine::Handle<engine::Text> place;
  engine::Handle<engine::Text> points;
  engine::Handle<engine::Text> username;

  RECORD(PlayerResultPlace, (icon), (place), (points), (username))
};

class PlayerPlace final : public engine::Component {
 public:
  engine::Handle<engine::Image> ImageBackGround;
  // A colour value kept beside the handles; nothing in this class applies it to TextValue.
  types::Color TextColor;
  engine::Handle<engine::Text> TextValue;

  RECORD(PlayerPlace, (ImageBackGround), (TextColor), (TextValue))
};

class InGameLeaderboardView final : public SimpleUi::UiView {
 public:
  // Colours for places in general and for the player's own are kept once here, not in each
  // PlayerPlace.
  types::Color DefaultPlaceColor;
  types::Color PlayerPlaceColor;
  types::Color PlayerTextColor;
  // Handles to places that exist elsewhere, so the size of the list is fixed by whoever fills it.
  std::vector<engine::Handle<PlayerPlace>> PlayerPlaces;

  RECORD(InGameLeaderboardView, (DefaultPlaceColor), (PlayerPlaceColor), (PlayerTextColor), (PlayerPlaces))
};

}  // namespace Game::Ui
