#pragma once

#include "core/binding/module.h"

// What the phone offers: reviews, notifications, mail, vibration.
namespace Modules::Monetization::Device {

void RegisterClasses();
// These two are part of that.
void RegisterAppReview();
void RegisterLocalNotifications();

// In the project.
void BindPhoneAndWeb(inject::Container& container);
void BindPushToken(inject::Container& container);

// In the game scene.
void BindRateUsWindow(inject::Container& container);
void BindReviewLauncher(inject::Container& container);

}  // namespace Modules::Monetization::Device
