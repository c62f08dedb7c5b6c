/*
 * Declares a launcher that starts a review by itself and a rating window made of view and
 * controller. The window adds the controller, the controller takes clicks from the view's buttons,
 * and signals carry the request in and the outcome out. Neither the launcher nor the controller
 * reacts to signals before its Initialize has run.
 */
#pragma once

#include <functional>

#include "engine/canvas/widgets.h"
#include "monetization/app_review_service.h"
#include "windows/window.h"

// When and how the game scene asks the player for a review.
namespace AppReview {

// Begins the review when the player has left a location for the second time or later.
class ReviewLauncherManager final : public Implements<inject::IInitializable, inject::IDisposable> {
 public:
  INJECT(ReviewLauncherManager(inject::SignalBus& signalBus, IAppReviewService& appReviewService))
      : signalBus_(signalBus), appReviewService_(appReviewService) {}

  void Initialize() override;
  void Dispose() override { subscriptions_.Dispose(); }

 private:
  void BeginReview();

  inject::SignalBus& signalBus_;
  IAppReviewService& appReviewService_;
  // Holds the wait for despawns first, then the review request and its launch, so disposing ends
  // whichever stage is under way.
  rx::SubscriptionGroup subscriptions_;
};

class RateUsView final : public SimpleUi::UiView {
 public:
  engine::Handle<engine::Text> rateUsMessageText;
  engine::Handle<engine::Text> rateUsButtonText;
  // The controller's Initialize dereferences both buttons, so they must be set by then.
  engine::Handle<engine::Button> closeButton;
  engine::Handle<engine::Button> rateUsButton;

  RECORD(RateUsView, (rateUsMessageText), (rateUsButtonText), (closeButton), (rateUsButton))
};

class RateUsController final : public Extends<SimpleUi::UiController<RateUsView>, inject::IInitializable> {
 public:
  INJECT(RateUsController(inject::SignalBus& signalBus, IAppReviewService& appReviewService))
      : signalBus_(signalBus), appReviewService_(appReviewService) {}

  void Initialize() override;

 protected:
  void OnShow() override;

 private:
  void CloseWith(ERateUsState state);

  inject::SignalBus& signalBus_;
  IAppReviewService& appReviewService_;
  rx::SerialSubscription requests_;
  // Replaced by each request to open; a click on the rate button runs the latest.
  std::function<void()> rateUsCommand_;
};

class RateUsWindow final : public Extends<SimpleUi::WindowBase, SimpleUi::IPopUp> {
 public:
  std::string Name() const override { return "RateUs"; }

 protected:
  void AddControllers() override { AddController<RateUsController>(); }
};

}  // namespace AppReview
