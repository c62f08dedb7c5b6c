/*
 * Declares the Countly back end, the attributes that mark members for it, and three handlers that
 * can be added to it by hand. Countly serves both as the type the container builds and as the tag
 * that sets its user property attributes apart from those of other back ends. The handlers take
 * the kit by reference and do not own it, so it must outlive them.
 */
#pragma once

#include "analytics/backends/shared_handlers.h"
#include "analytics/pipeline/abstract_analytic.h"
#include "analytics/pipeline/attributes.h"
#include "analytics/pipeline/user_properties.h"
#include "kits/countly.h"

// Purchases, videos and the player's properties; other signals make no event here. What the kit raises is
// logged.
namespace Libs::AnalyticsCountly {

// Adds nothing to its base but a type of its own, which the container and UserProperties need to
// tell the back ends apart.
class Countly final : public Analytics::AbstractAnalytic {
 public:
  INJECT(Countly(std::vector<Analytics::IAnalyticable*> analyticables, inject::SignalBus& signalBus))
      : AbstractAnalytic(std::move(analyticables), signalBus) {}
};

using UserProperties = Analytics::UserPropertyAttributes<Countly>;

ENUM(CountlyEventParameterType, (None, 0), (Sum, 1), (Duration, 2))

// No handler reads it.
struct CountlyEventAttribute : Analytics::AAnalyticAttribute {
  // This constructor and the next are for events without parameters; the next one forwards here
  // with an empty condition field.
  CountlyEventAttribute(std::string event, std::string sendEventConditionFieldName,
                        bool useNumberInSameSession)
      : AAnalyticAttribute(std::move(event), std::move(sendEventConditionFieldName)),
        UseNumberInSameSession(useNumberInSameSession) {}
  CountlyEventAttribute(std::string event, bool useNumberInSameSession)
      : CountlyEventAttribute(std::move(event), "", useNumberInSameSession) {}
  // Takes the names of the parameters to send and the name under which the returned value goes.
  CountlyEventAttribute(std::string event, std::vector<std::string> params, std::string returnValueParameter,
                        bool useNumberInSameSession)
      : AAnalyticAttribute(std::move(event), std::move(params), std::move(returnValueParameter)),
        UseNumberInSameSession(useNumberInSameSession) {}
  // The flag's type is deduced, so nothing is converted on the way in: a text literal arrives as a
  // const char* and has to satisfy Analytics::Flag itself. With a plain bool it would silently
  // turn into true.
  CountlyEventAttribute(std::string event, std::vector<std::string> params,
                        Analytics::Flag auto returnValueParameterAsClass, bool useNumberInSameSession)
      : AAnalyticAttribute(std::move(event), std::move(params), returnValueParameterAsClass),
        UseNumberInSameSession(useNumberInSameSession) {}
  CountlyEventAttribute(std::string event, Analytics::Flag auto returnValueParameterAsClass,
                        bool useNumberInSameSession)
      : AAnalyticAttribute(std::move(event), returnValueParameterAsClass),
        UseNumberInSameSession(useNumberInSameSession) {}
  // The one constructor that sets ParameterType; UseNumberInSameSession keeps its default of false
  // here. With the others it is the reverse: they set the flag and leave the type at None.
  CountlyEventAttribute(std::string event, CountlyEventParameterType parameterType)
      : AAnalyticAttribute(std::move(event), ""), ParameterType(parameterType) {}

  bool UseNumberInSameSession = false;
  CountlyEventParameterType ParameterType = CountlyEventParameterType::None;
};

// --- These three are not among the handlers that the back end is installed with.

class CountlyUiHandler final : public Analytics::ASegmentUiHandler {
 public:
  CountlyUiHandler(SimpleUi::IWindowsController& windowController, kits::ICountly& kit);
};

class CountlySaveSettingsHandler final : public Analytics::ASettingsSender {
 public:
  explicit CountlySaveSettingsHandler(kits::ICountly& kit);
};

class CountlyViewHandler final : public Analytics::AbstractViewHandler {
 public:
  explicit CountlyViewHandler(kits::ICountly& kit) : kit_(kit) {}

 private:
  // The base class calls these two when a view opens or closes; they are private because nobody
  // else should.
  void PublishOpenView(const std::string& name) override;
  void PublishCloseView(const std::string& name) override;

  kits::ICountly& kit_;
};

}  // namespace Libs::AnalyticsCountly
