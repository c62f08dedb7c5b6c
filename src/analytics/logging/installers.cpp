/*
 * Puts the two log senders into the container. Each installer makes its sender from the template
 * it was given, through the shared Install, which also hands over the tags to keep quiet about and
 * binds the sender under its interface. RegisterClasses makes senders and installers known to the
 * engine.
 */
#include "analytics/logging/registration.h"

#include "analytics/client/log_only_client.h"
#include "analytics/logging/gelf_logger.h"
#include "analytics/logging/loggly.h"
#include "core/binding/installer_templates.h"

using Plugins::GelfLogger::GelfLogger;
using Plugins::GelfLogger::IGelfLogger;
using Plugins::Loggly::ILoggly;
using Plugins::Loggly::Loggly;

namespace Installers {
namespace {

// Those who tell of every event or request, and the one who logs the Android id.
constexpr const char* DeniedTags[] = {
    "RequestMvHelper",       "MvAnalyticsEventHandler", "MvAnalytics",
    "HintViewController",    "AppMetricaUiHandler",     "ALinkableContainerViewController",
    "AppMetricaViewHandler", "AndroidIdHelper",         "App Metrica"};

template <class Contract, class Sender>
Contract& Install(const inject::Installer& installer, inject::Container& container,
                  const std::shared_ptr<engine::Template>& original) {
  const engine::Handle<Contract> sender = &Installers::MakeBelow<Sender>(installer, original);
  // GelfLogger hands each tag to LogSender's Deny, which silences only plain log entries; errors
  // and exceptions are not held back by a tag.
  for (const char* tag : DeniedTags) sender->AddCustomName(tag);
  for (const char* tag : Plugins::MvAnalytics::Impl::MvAnalyticsWrapper::LogTags) sender->AddCustomName(tag);
  container.Bind<Contract>().FromInstance(sender);
  return *sender;
}

class GelfLoggerInstaller final : public inject::Installer {
 public:
  std::shared_ptr<engine::Template> gelfLogger;

  void InstallBindings(inject::Container& container) override {
    Install<IGelfLogger, GelfLogger>(*this, container, gelfLogger);
  }

  RECORD(GelfLoggerInstaller, (gelfLogger))
};

class LogglyInstaller final : public inject::Installer {
 public:
  std::shared_ptr<engine::Template> loggly;

  void InstallBindings(inject::Container& container) override {
    // Added for Loggly alone; the GELF installer does not pass this tag.
    Install<ILoggly, Loggly>(*this, container, loggly).AddCustomName("CreateNewItemProcessor");
  }

  RECORD(LogglyInstaller, (loggly))
};

}  // namespace
}  // namespace Installers

// The installers live in an unnamed namespace, so code elsewhere cannot name them and has to go
// through this function.
void Modules::Analytics::Logging::RegisterClasses() {
  engine::RegisterComponent<GelfLogger>();
  engine::RegisterComponent<Loggly>();
  engine::RegisterComponent<Installers::GelfLoggerInstaller>();
  engine::RegisterComponent<Installers::LogglyInstaller>();
}
