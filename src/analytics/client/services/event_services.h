/*
 * Declares the services through which the client records events, views and star ratings. The event
 * service is built on the configuration, the utilities, the request helper and the local store.
 * The view and rating services hold the event interface instead, so they need no queue or request
 * code of their own.
 */
#pragma once

#include <map>

#include "analytics/client/mv_analytics.h"
#include "analytics/client/settings.h"
#include "analytics/client/transport/request_helper.h"

namespace Plugins::MvAnalytics::Services::Impls::Actual {

// Its four collaborators are held by reference and not owned, so each of them has to outlive this
// service.
class EventMvService final : public IEventMvService {
 public:
  EventMvService(const MvConfigModel& configModel, const IMvUtils& mvUtils, RequestMvHelper& requestMvHelper,
                 LocalStore& store)
      : configModel_(configModel), mvUtils_(mvUtils), requestMvHelper_(requestMvHelper), store_(store) {}

  void RecordEventAsync(MvEventModel event, bool useNumberInSameSession) override;
  void RecordEventAsync(const std::string& key, bool useNumberInSameSession) override;
  void RecordEventAsync(const std::string& key, std::optional<types::ValueMap> segmentation,
                        bool useNumberInSameSession, std::optional<int> count, std::optional<double> sum,
                        std::optional<double> duration) override;
  void ReportAllRecordedViewEventsAsync(bool addToRequestQueue) override;
  void ReportAllRecordedNonViewEventsAsync(bool addToRequestQueue) override;
  void ReportMultipleEventsAsync(std::vector<MvEventModel> events) override;
  void ReportCustomEventAsync(const std::string& key, std::optional<types::ValueMap> segmentation,
                              std::optional<int> count, std::optional<double> sum,
                              std::optional<double> duration) override;

 private:
  // Changes the passed event in place; being const, it leaves the service's own members as they
  // are.
  void AddFirstAppSegment(MvEventModel& event) const;
  // The queue is a parameter, so view and non-view events can share one way of reporting.
  void Report(AbstractEventRepository& pending, bool addToRequestQueue);

  const MvConfigModel& configModel_;
  const IMvUtils& mvUtils_;
  RequestMvHelper& requestMvHelper_;
  LocalStore& store_;
};

class ViewMvService final : public IViewMvService {
 public:
  // The event service is borrowed, so it has to be built first and destroyed last.
  explicit ViewMvService(IEventMvService& eventService) : eventService_(eventService) {}

  void RecordOpenViewAsync(const std::string& name, bool hasSessionBegunWithView) override;
  void RecordCloseViewAsync(const std::string& name, bool hasSessionBegunWithView) override;
  // What the player did where on a screen of that size, as a custom event.
  void ReportActionAsync(const std::string& type, int x, int y, int width, int height);

 private:
  IEventMvService& eventService_;
  // Keyed by the view's name, so a name has at most one start time, and two open views of the same
  // name would share it.
  std::map<std::string, types::DateTime> viewToLastViewStartTime_;
};

class StarRatingMvService final : public IStarRatingMvService {
 public:
  explicit StarRatingMvService(IEventMvService& eventService) : eventService_(eventService) {}

  void ReportStarRatingAsync(const std::string& platform, const std::string& appVersion, int rating) override;

 private:
  IEventMvService& eventService_;
};

}  // namespace Plugins::MvAnalytics::Services::Impls::Actual
