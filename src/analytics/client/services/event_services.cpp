/*
 * Turns recorded keys, screen visits and ratings into events and posts them to the service's event
 * address. A recorded event goes into one of two pending stores, for views or for the rest, and
 * both stores are then emptied into one request each. Custom events and ready-made lists skip the
 * stores and are posted directly. The view and rating services build segments and leave the
 * sending to the event service. Work that may throw runs inside Guarded, which keeps errors from
 * the caller.
 */
#include "analytics/client/services/event_services.h"

#include "analytics/device_report.h"
#include "analytics/guarded.h"
#include "analytics/identifiers.h"
#include "engine/device/device.h"

namespace Plugins::MvAnalytics::Services::Impls::Actual {
namespace {

constexpr int FewestStars = 1;
constexpr int MostStars = 5;

enum class Passage { Visit, Exit };

// Exactly one of "exit" and "visit" is 1: opening the view a session began with gives exit 0,
// visit 1, start 1, and closing it gives exit 1, visit 0, start 1.
types::ValueMap ViewSegment(const std::string& name, Passage passage, bool hasSessionBegunWithView) {
  return {{"name", name},
          {"segment", DeviceReport::EnginePlatform()},
          {"exit", passage == Passage::Exit ? 1 : 0},
          {"visit", passage == Passage::Visit ? 1 : 0},
          {"start", hasSessionBegunWithView ? 1 : 0},
          {"bounce", 0}};
}

types::DateTime UtcNow() { return engine::Device::Current().clock().UtcNow(); }

}  // namespace

// --- events

void EventMvService::RecordEventAsync(MvEventModel event, bool useNumberInSameSession) {
  Guarded([&] {
    // Before the event is queued, so that the stored event already has the segment.
    AddFirstAppSegment(event);
    // The key has to be read before the event is moved away below. The cast gives both branches
    // the common base type, which the conditional needs.
    AbstractEventRepository& pending = event.Key == MvEventModel::ViewEvent
                                           ? static_cast<AbstractEventRepository&>(store_.viewEvents)
                                           : store_.nonViewEvents;
    pending.Enqueue(std::move(event));
    // The local event has been moved from by now, so the number goes to the queued one, which is
    // the last.
    if (useNumberInSameSession) store_.eventNumbers.IncreaseNumberInSameSession(pending.Models().back());
    ReportAllRecordedViewEventsAsync(false);
    ReportAllRecordedNonViewEventsAsync(false);
  });
}

void EventMvService::RecordEventAsync(const std::string& key, bool useNumberInSameSession) {
  RecordEventAsync(key, {}, useNumberInSameSession, {}, {}, {});
}

void EventMvService::RecordEventAsync(const std::string& key, std::optional<types::ValueMap> segmentation,
                                      bool useNumberInSameSession, std::optional<int> count,
                                      std::optional<double> sum, std::optional<double> duration) {
  if (key.empty()) return;
  Guarded([&] {
    MvEventModel event(key, std::move(segmentation), count, sum, duration);
    if (useNumberInSameSession) store_.eventNumbers.IncreaseNumberInSameSession(event);
    // Passes false because the number was given above; passing the flag on would count one event
    // twice.
    RecordEventAsync(std::move(event), false);
  });
}

void EventMvService::ReportAllRecordedViewEventsAsync(bool addToRequestQueue) {
  Report(store_.viewEvents, addToRequestQueue);
}

void EventMvService::ReportAllRecordedNonViewEventsAsync(bool addToRequestQueue) {
  Report(store_.nonViewEvents, addToRequestQueue);
}

// Shared by both stores. With nothing pending no request is made, so recording an ordinary event
// does not post an empty list of views.
void EventMvService::Report(AbstractEventRepository& pending, bool addToRequestQueue) {
  if (pending.Count() == 0) return;
  Guarded([&] {
    const std::vector<MvEventModel> events(std::move_iterator(pending.Models().begin()),
                                           std::move_iterator(pending.Models().end()));
    // Has to follow the move, which leaves emptied models in the store. The events are forgotten
    // before the outcome of the request is known: if it fails, they survive only as a kept
    // request, when addToRequestQueue is true.
    pending.Clear();
    requestMvHelper_.PostAsync(mvUtils_.GetEventInputUrl(), CompactJson(events), addToRequestQueue);
  });
}

void EventMvService::ReportMultipleEventsAsync(std::vector<MvEventModel> events) {
  if (events.empty()) return;
  Guarded([&] {
    for (MvEventModel& event : events) AddFirstAppSegment(event);
    // The body is an object whose "events" member holds the list as a JSON text, not as a nested
    // array; Report posts the bare array instead.
    requestMvHelper_.PostAsync(mvUtils_.GetEventInputUrl(),
                               CompactJson(types::ValueMap{{"events", StoredJson(events)}}), false);
  });
}

void EventMvService::ReportCustomEventAsync(const std::string& key,
                                            std::optional<types::ValueMap> segmentation,
                                            std::optional<int> count, std::optional<double> sum,
                                            std::optional<double> duration) {
  if (key.empty()) return;
  Guarded([&] {
    // A list of one, so that the body is an array as in Report.
    std::vector events{MvEventModel(key, std::move(segmentation), count, sum, duration)};
    AddFirstAppSegment(events.front());
    requestMvHelper_.PostAsync(mvUtils_.GetEventInputUrl(), CompactJson(events), true);
  });
}

void EventMvService::AddFirstAppSegment(MvEventModel& event) const {
  if (configModel_.EnableFirstAppLaunchSegment)
    event.SetSegment("firstAppLaunch", FirstLaunchAppHelper::IsFirstLaunchApp());
}

// --- views and ratings

void ViewMvService::RecordOpenViewAsync(const std::string& name, bool hasSessionBegunWithView) {
  if (name.empty()) return;
  // Keeps an earlier time if the view is already open, so opening it twice does not restart the
  // measurement.
  viewToLastViewStartTime_.try_emplace(name, UtcNow());
  eventService_.RecordEventAsync(MvEventModel::ViewEvent,
                                 ViewSegment(name, Passage::Visit, hasSessionBegunWithView), false);
}

void ViewMvService::RecordCloseViewAsync(const std::string& name, bool hasSessionBegunWithView) {
  if (name.empty()) return;
  std::optional<double> duration;
  // Taking the entry out ends the measurement: opened at second 10 and again at 14, closed at 20,
  // the view lasted 10 seconds. A second close finds no entry and is recorded without a duration.
  if (const auto opened = viewToLastViewStartTime_.extract(name))
    duration = (UtcNow() - opened.mapped()).TotalSeconds();
  eventService_.RecordEventAsync(MvEventModel::ViewEvent,
                                 ViewSegment(name, Passage::Exit, hasSessionBegunWithView), false, {}, {},
                                 duration);
}

// Sent as a custom event, so it is posted alone and kept if the network fails, while visits go
// through the pending store.
void ViewMvService::ReportActionAsync(const std::string& type, int x, int y, int width, int height) {
  eventService_.ReportCustomEventAsync(
      MvEventModel::ViewActionEvent,
      types::ValueMap{{"type", type}, {"x", x}, {"y", y}, {"width", width}, {"height", height}});
}

void StarRatingMvService::ReportStarRatingAsync(const std::string& platform, const std::string& appVersion,
                                                int rating) {
  // Both bounds are allowed: 1 and 5 are reported, 0 and 6 are dropped without a log entry.
  if (rating < FewestStars || rating > MostStars) return;
  eventService_.ReportCustomEventAsync(
      MvEventModel::StarRatingEvent,
      types::ValueMap{{"platform", platform}, {"app_version", appVersion}, {"rating", rating}});
}

}  // namespace Plugins::MvAnalytics::Services::Impls::Actual
