/*
 * Chooses between the client that talks to a server and the one that only logs, makes it from its
 * template and binds it as IMvAnalytics, so that users of the interface need not know which one
 * they got. The choice is made once, when the bindings are installed.
 */
#include "analytics/client/registration.h"

#include "analytics/client/client.h"
#include "analytics/client/log_only_client.h"
#include "core/binding/installer_templates.h"
#include "web/network.h"

using Client = Plugins::MvAnalytics::Impl::MvAnalytics;
using LogOnlyClient = Plugins::MvAnalytics::Impl::MvAnalyticsWrapper;

namespace Libs::AnalyticsMoravel {
namespace {

class MvAnalyticsInstaller final : public inject::Installer {
 public:
  std::shared_ptr<engine::Template> mvAnalytics;
  // Takes the other's place where that would reach no server, and would take the stored requests as
  // delivered.
  std::shared_ptr<engine::Template> mvAnalyticsWrapper;

  void InstallBindings(inject::Container& container) override {
    using Plugins::MvAnalytics::IMvAnalytics;
    // The address is read from the template, before a client exists. If it is empty, the network
    // is not asked at all.
    const bool hasServer = !Installers::ComponentOf<Client>(mvAnalytics).Auth.ServerUrl.empty() &&
                           engine::Device::Current().Part<web::Network>().HasServers();
    engine::Handle<IMvAnalytics> client;
    if (hasServer)
      client = &Installers::MakeBelow<Client>(*this, mvAnalytics);
    else
      client = &Installers::MakeBelow<LogOnlyClient>(*this, mvAnalyticsWrapper);
    container.Bind<IMvAnalytics>().FromInstance(client);
  }

  RECORD(MvAnalyticsInstaller, (mvAnalytics), (mvAnalyticsWrapper))
};

}  // namespace
}  // namespace Libs::AnalyticsMoravel

void Modules::Analytics::Client::RegisterClasses() {
  // The leading colons are needed: inside this function a plain Client would name the enclosing
  // namespace and not the alias above.
  engine::RegisterComponent<::Client>();
  engine::RegisterComponent<::LogOnlyClient>();
  engine::RegisterComponent<Libs::AnalyticsMoravel::MvAnalyticsInstaller>();
}
