/*
 * Watches for particular happenings and passes them to virtual methods that a subclass implements.
 * Two handlers work from HandleAnalyticables: they collect the marked fields of all views,
 * subscribe to the controls found there and keep the subscriptions in a group. The others keep
 * nothing between calls and pick out the signals or operations that concern them. Attributes are
 * held by reference in the subscriptions, so they have to outlive the handler's listening.
 */
#include "analytics/pipeline/handler_bases.h"

#include <functional>
#include <vector>

#include "analytics/pipeline/attributes.h"
#include "engine/canvas/widgets.h"
#include "engine/content/marked_fields.h"
#include "engine/device/device.h"
#include "monetization/ad_signal.h"
#include "rx/scheduler.h"
#include "types/text.h"
#include "windows/windows_controller.h"

namespace Libs::Analytics {
namespace {

using AdWrapper::EAdState;
using AdWrapper::EAdType;

// One marked field of one view. It owns nothing and lives only while the controls are being hooked
// up.
template <class Attribute>
struct TaggedControl {
  const Attribute& attribute;
  // Null when the field holds no live object.
  engine::Object* control;
  const std::string& viewName;
  const char* fieldName;
};

template <class Attribute>
std::vector<TaggedControl<Attribute>> ControlsWith(std::span<IAnalyticable* const> analyticables) {
  std::vector<TaggedControl<Attribute>> controls;
  for (IAnalyticable* analyticable : analyticables) {
    // A cast to a reference, so an analyticable that is no Component raises std::bad_cast.
    auto& view = dynamic_cast<engine::Component&>(*analyticable);
    for (const auto& field : engine::MarkedFields<Attribute>(view))
      controls.push_back({field.attribute, field.object, view.Class().type.Name(), field.name});
  }
  return controls;
}

// The stream is the control's own, so the control is there whenever a value comes.
template <class... T, class Receiver>
rx::Subscription WhileAlive(const engine::Object& control, const rx::Stream<T...>& stream,
                            Receiver receiver) {
  return stream.Subscribe([&control, receiver](const T&... value) {
    if (!control.IsDestroyed()) receiver(value...);
  });
}

// Used both to write the segment's type and to compare it in IsCompletedVideo, so the two agree on
// lower case.
std::string TypeText(EAdType type) { return types::ToLower(types::EnumName(type)); }

}  // namespace

// A field that is neither button nor toggle, or holds no live object, ends the loop with an error;
// controls before it stay subscribed.
void AbstractUiEventHandler::HandleAnalyticables(std::span<IAnalyticable* const> analyticables) {
  for (const auto& tagged : ControlsWith<UiEventAttribute>(analyticables)) {
    const UiEventAttribute& event = tagged.attribute;
    const auto hook = [&](const auto& uses, std::function<void()> send) {
      engine::Object* const control = tagged.control;
      // The control and send are captured by value because the subscription outlives this pass of
      // the loop. Whatever the stream delivers is dropped, as send finds out for itself what it
      // needs.
      subscriptions_.Add(WhileAlive(*control, uses, [this, &event, control, send](auto...) {
        if (!event.PublishEventWithDelay) return send();
        // The control may be destroyed during the three frames, so a handle is asked again before
        // sending. A delayed toggle event tells the state at the time of sending: switched on and
        // off again within the delay, it reports off both times.
        subscriptions_.Add(engine::Device::Current().scheduler().AfterFrames(
            PublishEventDelayFrames, [alive = engine::Handle<engine::Object>(control), send] {
              if (alive) send();
            }));
      }));
    };
    if (auto* button = dynamic_cast<engine::Button*>(tagged.control)) {
      hook(button->clicked(),
           [this, &event] { SendButtonClickEvent(event.Event, event.ApplyPreviousWindowsNames); });
    } else if (auto* toggle = dynamic_cast<engine::Toggle*>(tagged.control)) {
      hook(toggle->States(), [this, &event, toggle] {
        SendChangeToggleEvent(event.Event, toggle->isOn(), event.ApplyPreviousWindowsNames);
      });
    } else {
      throw types::ArgumentError(
          "Ui event attribute can be applied only to UI.Button, UI.Toggle, analyticable: " + tagged.viewName +
          ", field: " + tagged.fieldName);
    }
  }
}

std::string AbstractUiEventHandler::GetWindowNamesInQueue() const {
  const std::vector<SimpleUi::IWindow*>& windows = windowController_.Windows();
  std::string names;
  // Goes from the last window to the first: Shop followed by Menu gives \":Menu:Shop\". Without
  // windows the text is empty.
  for (auto window = windows.rbegin(); window != windows.rend(); ++window)
    names.append(1, ':').append((*window)->Name());
  return names;
}

void AbstractAdHandler::HandleSignal(const Payload& payload) {
  const auto* ad = payload.As<AdWrapper::SignalAd>();
  if (!ad) return;
  types::ValueMap segment{{"type", TypeText(ad->AdType)}, {"state", types::TextOf(ad->State)}};
  // Optional parts are added only when present, so a missing key means that the ad gave none.
  if (ad->Error && !ad->Error->empty()) segment.Add("error", *ad->Error);
  if (ad->NetworkOrHttpError) segment.Add("networkOrHttpError", *ad->NetworkOrHttpError);
  segment.Add("sdk", types::TextOf(ad->SdkType));
  if (ad->AdPlace) segment.Add("place", ad->AdPlace->Place);
  if (ad->AdResponse) {
    // The response's arguments share the map with the keys above, so their names must differ from
    // those.
    for (const auto& [key, value] : ad->AdResponse->GetArguments()) {
      if (!value.IsEmpty()) segment.Add(key, value);
    }
  }
  // Both calls get the same segment by reference, so whatever the first override changes in it the
  // second one sees.
  PublishEvent(segment, ad->State == EAdState::Complete, ad->Duration);
  PublishEvent(ad->State, segment, ad->Duration);
}

// For segments as HandleSignal makes them: type and state must be there, since the results of Find
// are dereferenced unchecked. The type is compared in lower case, the state as the enumeration
// spells it.
bool AbstractAdHandler::IsCompletedVideo(const types::ValueMap& segment) {
  return segment.Find("type")->ToText() == TypeText(EAdType::Video) &&
         segment.Find("state")->ToText() == types::EnumName(EAdState::Complete);
}

void AbstractSaveSettingsHandler::HandleAnalyticables(std::span<IAnalyticable* const> analyticables) {
  for (const auto& tagged : ControlsWith<SettingsAttribute>(analyticables)) {
    // Binds to the attribute itself and not to the loop's element, which is gone once this method
    // returns. The auto parameter lets one lambda serve toggles and sliders.
    const auto publish = [this, &setting = tagged.attribute](auto value) {
      PublishEvent(setting.Parameter, static_cast<float>(value));
    };
    if (auto* toggle = dynamic_cast<engine::Toggle*>(tagged.control)) {
      subscriptions_.Add(WhileAlive(*toggle, toggle->States(), publish));
    } else if (auto* slider = dynamic_cast<engine::Slider*>(tagged.control)) {
      subscriptions_.Add(WhileAlive(*slider, slider->Values(), publish));
    } else {
      throw types::ArgumentError(
          "Settings attribute can be applied only to UI.Toggle and UI.Slider, analyticable: " +
          tagged.viewName);
    }
  }
}

void AbstractUpdateUsernameHandler::HandleSignalProxyAfter(const Proxifier::IReturnMessage& message) {
  if (!AttributeOf<UpdateUsernameAttribute>(message)) return;
  // Checked before front(), which needs an argument. The new name is taken from the call's
  // argument, not from its result.
  if (message.Args().size() != 1)
    throw types::ArgumentError("[AbstractChangeUsernameHandler] ArgCount should be equal 1");
  PublishChangeUsername(message.Args().front().ToText());
}

void AbstractViewHandler::HandleSignal(const Payload& payload) {
  // A payload has one type, so at most one of the two branches applies.
  if (const auto* active = payload.As<SimpleUi::SignalActiveWindow>())
    PublishOpenView(active->Window->Name());
  if (const auto* close = payload.As<SimpleUi::SignalCloseWindow>()) PublishCloseView(close->Window->Name());
}

}  // namespace Libs::Analytics
