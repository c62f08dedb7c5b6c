/*
 * Implements the accessors of IMvAnalytics once for both clients. Each accessor asks the virtual
 * services() for a set of references and returns one of them, so a subclass only has to own its
 * services and return ServiceSet::Of on the object that holds them. The set is fetched anew on
 * each access, and an error thrown by services() comes out of whichever accessor was called.
 */
#pragma once

#include "analytics/client/mv_analytics.h"
#include "engine/objects/component.h"

namespace Plugins::MvAnalytics::Impl {

// A client as a component. It hands out the services that its subclass has made.
class AClient : public engine::Component, public IMvAnalytics {
 public:
  Services::ICrushReportsMvService& CrushReports() final { return services().crushReports; }
  Services::IDeviceIdMvService& Device() final { return services().device; }
  Services::IEventMvService& Events() final { return services().events; }
  Services::IInitializationMvService& Initialization() final { return services().initialization; }
  Services::IOptionalParametersMvService& OptionalParameters() final { return services().optionalParameters; }
  Services::IRemoteConfigMvService& RemoteConfigs() final { return services().remoteConfigs; }
  Services::IStarRatingMvService& StarRating() final { return services().starRating; }
  Services::IUserDetailsMvService& UserDetails() final { return services().userDetails; }
  Services::IViewMvService& Views() final { return services().views; }
  Services::IBalanceMvService& Balance() final { return services().balance; }
  Services::IThirdPartyIdMvService& ThirdParty() final { return services().thirdParty; }

  // Views are reported before the other events, and both with addToRequestQueue false. A subclass
  // can add steps of its own, as MvAnalyticsWrapper does.
  void ReportAll() override {
    Events().ReportAllRecordedViewEventsAsync(false);
    Events().ReportAllRecordedNonViewEventsAsync(false);
  }

 protected:
  // Holds nothing but references, so returning it by value copies no service. The services have to
  // live as long as anyone uses what an accessor returned.
  struct ServiceSet {
    // Of an object whose members have these names.
    static ServiceSet Of(auto& all) {
      // The list fills the fields by position, so its order has to be that of the declarations
      // below. A new service needs an entry in both places.
      return {all.crushReports,  all.device,     all.events,      all.initialization, all.optionalParameters,
              all.remoteConfigs, all.starRating, all.userDetails, all.views,          all.balance,
              all.thirdParty};
    }

    Services::ICrushReportsMvService& crushReports;
    Services::IDeviceIdMvService& device;
    Services::IEventMvService& events;
    Services::IInitializationMvService& initialization;
    Services::IOptionalParametersMvService& optionalParameters;
    Services::IRemoteConfigMvService& remoteConfigs;
    Services::IStarRatingMvService& starRating;
    Services::IUserDetailsMvService& userDetails;
    Services::IViewMvService& views;
    Services::IBalanceMvService& balance;
    Services::IThirdPartyIdMvService& thirdParty;
  };

  virtual ServiceSet services() = 0;
};

}  // namespace Plugins::MvAnalytics::Impl
