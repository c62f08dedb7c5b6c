/*
 * Decides whether a system is bound by sending a request through a chain of processors, each of
 * which looks for one marker interface on the system's class. The answer starts as yes; a
 * processor that finds its marker overwrites it and the others leave it alone, so the last match
 * decides. Install binds the system as a single instance if the answer ends as yes.
 */
#include "core/binding/system_install_helper.h"

#include <algorithm>

#include "core/utils/flow/processor_chain.h"
#include "engine/device/device.h"

namespace Ecs::Utils {
namespace {

using namespace ::Core::Models::MatchMode;
using namespace ::MvUtils::ProcessorChain;

struct Request {
  const inject::Class* SystemType;
  EMatchMode MatchMode;
};

struct Response {
  bool Bind;
};

// Decides about the systems that bear a mark, whatever earlier processors said.
template <class Marker, auto wanted>
class MarkerProcessor final : public IProcessor<Request, Response> {
 public:
  void DoProcess(Request request, Response& response, IProcessorChain<Request, Response>& chain) override {
    if (std::ranges::count(request.SystemType->interfaces, types::TypeOf<Marker>(),
                           &inject::Contract::type)) {
      response.Bind = Holds(request, wanted);
    }
    // Passed on even after a no, since a later marker may overrule it.
    chain.DoProcess(request, response);
  }

 private:
  static bool Holds(const Request& request, EMatchMode mode) { return request.MatchMode == mode; }
  static bool Holds(const Request&, engine::Platform platform) {
    return engine::Device::Current().settings().platform == platform;
  }
};

using RegularModeProcessor = MarkerProcessor<IRegularModeOnly, EMatchMode::Regular>;
using SandboxModeProcessor = MarkerProcessor<ISandboxModeOnly, EMatchMode::Sandbox>;
using ApplePhonePlayerProcessor = MarkerProcessor<IApplePhonePlayerOnly, engine::Platform::IPhonePlayer>;
using AndroidPlayerProcessor = MarkerProcessor<IAndroidPlayerOnly, engine::Platform::Android>;

using Chain = ::MvUtils::ProcessorChain::Impl::ProcessorChain<Request, Response>;

Chain CreateChain() {
  Chain chain;
  // Platforms come after modes so that their marks win: a system marked for Sandbox and Android is
  // refused by the second processor in Regular mode, yet bound on Android by the fourth.
  chain.AddProcessor(std::make_shared<RegularModeProcessor>())
      .AddProcessor(std::make_shared<SandboxModeProcessor>())
      .AddProcessor(std::make_shared<ApplePhonePlayerProcessor>())
      .AddProcessor(std::make_shared<AndroidPlayerProcessor>());
  return chain;
}

}  // namespace

void SystemInstallHelper::Install(inject::Container& container, const inject::Class& system) {
  static Chain chain = CreateChain();
  // The chain is kept between calls, so each pass has to start it afresh.
  chain.Reset();
  Response response{.Bind = true};
  chain.DoProcess({&system, container.Resolve<IMatchModeService>().CurrentMode()}, response);
  if (response.Bind) container.BindSelfAndInterfaces(system).Single();
}

}  // namespace Ecs::Utils
