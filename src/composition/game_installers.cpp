// Composes the scene "Game", apart from its screens.

#include "actions/module.h"
#include "ai/module.h"
#include "analytics/module.h"
#include "composition/context_bindings.h"
#include "composition/game_signals.h"
#include "composition/game_systems.h"
#include "composition/helpers_installer.h"
#include "composition/installers.h"
#include "composition/service_proxies.h"
#include "core/binding/resource_substitute.h"
#include "core/contexts.h"
#include "core/db/services/services.h"
#include "core/models/match_mode.h"
#include "core/module.h"
#include "crafting/building/placement.h"
#include "crafting/module.h"
#include "engine/objects/scene_object.h"
#include "inject/context.h"
#include "inventory/module.h"
#include "monetization/module.h"
#include "persistence/module.h"
#include "presentation/location_view.h"
#include "presentation/module.h"
#include "quests/module.h"
#include "survival/module.h"
#include "types/log.h"
#include "types/value.h"
#include "ui/module.h"
#include "world/location_despawn.h"
#include "world/module.h"

namespace Installers {
namespace {

using Db::BuildSetting::EBuildType;

// Resolves on the spot, so the build setting must be within the container's reach before an
// installer calls this.
EBuildType BuildTypeIn(inject::Container& container) {
  return container.Resolve<Db::BuildSetting::IBuildSetting>().BuildType();
}

// The entities, all systems and the main loop.
class EcsInstaller final : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) override {
    // Asked for while bindings are still being made, so the match mode service has to be available
    // before this installer runs. The mode is only logged here and decides nothing.
    const auto mode = container.Resolve<Core::Models::MatchMode::IMatchModeService>().CurrentMode();
    types::Log::Info("[EcsInstaller] Game mode: " + types::TextOf(mode));

    // Systems ask for the contexts that they work on, not for all of them.
    Contexts& contexts = Contexts::sharedInstance();
    // The ID is the name of the scene object that carries this installer, so renaming that object
    // changes the ID under which the contexts are bound.
    container.Bind<Contexts>().FromInstance(contexts).WithId(object().name());
    BindContexts(container, contexts);

    // The flag is true in every build type but Release, while DebugInstaller below asks for Debug
    // alone.
    EcsClientInstaller::Install(container, GameSystems(), BuildTypeIn(container) != EBuildType::Release);
    // Takes the same contexts object as the bindings above, so that listeners, cleanups and
    // systems all work on the same entities.
    BindEventSystems(container, contexts);
    BindDestroyedCleanups(container, contexts);
    Modules::Core::BindMainLoop(container);
  }
};

// The services of the game.
class GameInstaller final : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) override {
    // Comes before the services are bound, so that whatever is created on the way already finds
    // its signals declared.
    DeclareGameSignals(container);
    Modules::Analytics::BindBackEnds(container);
    Modules::Core::BindGameServices(container);
    Modules::Presentation::BindGameServices(container);
    Modules::Ai::BindGameServices(container);
    Modules::Ui::BindGameWindows(container);
    Modules::Monetization::BindGameWindows(container);
    Modules::World::BindGameServices(container);
    Modules::Survival::BindGameServices(container);
    Modules::Inventory::BindGameServices(container);
    // Binds the interface to PlacementService behind a proxy. The proxy's class isn't named here:
    // it comes from ProxyOf in service_proxies.h, which is why that header has to be included.
    Proxifier::BindToProxyFromSubstituteAsSingle<Game::Models::Placement::IPlacementService,
                                                 Game::Models::Placement::PlacementService>(container);
    Modules::Crafting::BindGameServices(container);
    // Names only the interface, for which ProxyOf gives CraftServiceProxy. Unlike the placement
    // above, no implementation is named.
    Proxifier::BindProxy<Game::Models::Craft::ICraftService>(container).Single();
    Modules::Ui::BindGameServices(container);
    Modules::Actions::BindGameServices(container);
    Modules::Monetization::BindGameServices(container);
    // Nothing in this installer calls the reporter: it works from its Initialize and from
    // SignalStart, which DeclareGameSignals has declared above.
    container.BindInterfaces<LocationDespawnReporter>().Single();
    Modules::Monetization::BindFirstPurchase(container);
    Modules::Persistence::BindGameServices(container);
  }
};

// The small installers from here on each pass their container to one or two module functions. As
// components of their own they can be placed and ordered by a scene apart from GameInstaller.
class AccessInstaller final : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) override { Modules::Persistence::BindAccess(container); }
};

class PersistencePatchInstaller final : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) override {
    Modules::Persistence::BindPatcher(container);
  }
};

class PoolsInstaller final : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) override { Modules::Presentation::BindPools(container); }
};

// Equipment needs two modules: its own bindings come from Inventory and the buffs from Survival. A
// scene without this component gets neither from here.
class EquipmentInstaller final : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) override {
    Modules::Inventory::BindEquipment(container);
    Modules::Survival::BindEquipmentBuffs(container);
  }
};

class AttributeBuffInstaller final : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) override {
    Modules::Survival::BindAttributeBuffs(container);
  }
};

class BattleInstaller final : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) override {
    Modules::World::BindSpawnPointValidator(container);
  }
};

// What the debug systems draw with.
class DebugInstaller final : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) override {
    // Calls the static Install directly, so the scene needs no HelpersInstaller component for
    // this. In a build that is neither Debug nor Release the helpers stay out, although
    // EcsInstaller still passes true for its flag.
    if (BuildTypeIn(container) == EBuildType::Debug) DiUtil::Installers::HelpersInstaller::Install(container);
  }
};

class StartOfferInstaller final : public inject::Installer {
 public:
  // Zero is only the value before the record is read. The field is required, so content has to
  // state the threshold even if it is zero.
  int offersDisplayedCountThreshold = 0;

  void InstallBindings(inject::Container& container) override {
    Modules::Monetization::BindStartOffers(container, offersDisplayedCountThreshold);
  }

  RECORD(StartOfferInstaller, (offersDisplayedCountThreshold, types::Required{}))
};

class MissionsAndQuestsInstaller final : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) override {
    Modules::Quests::BindMissionsAndQuests(container);
  }
};

class TutorialInstaller final : public inject::Installer {
 public:
  void InstallBindings(inject::Container& container) override { Modules::Quests::BindTutorial(container); }
};

// Stands in a location's scene, on a context that decorates the game's.
class LocationInstaller final : public inject::Installer {
 public:
  // Not marked as required, unlike the threshold of StartOfferInstaller.
  engine::Handle<Ecs::Views::Linkable::Impl::Location::LocationView> locationView;

  void InstallBindings(inject::Container& container) override {
    using Ecs::Views::Linkable::Impl::Location::ILocationViewHolder;
    // Bound under the interface, so that the game's services can reach the view without knowing
    // which location's scene it stands in.
    DiUtil::Test::Extensions::ResourceSubstitute::BindFromSubstitute<ILocationViewHolder>(container,
                                                                                          locationView)
        .Single();
  }

  RECORD(LocationInstaller, (locationView))
};

}  // namespace

// The installers above sit in an anonymous namespace, so content can reach them only through their
// registration here. A new installer needs a line of its own.
void RegisterGameInstallers() {
  engine::RegisterComponent<EcsInstaller>();
  engine::RegisterComponent<GameInstaller>();
  engine::RegisterComponent<AccessInstaller>();
  engine::RegisterComponent<PersistencePatchInstaller>();
  engine::RegisterComponent<PoolsInstaller>();
  engine::RegisterComponent<EquipmentInstaller>();
  engine::RegisterComponent<AttributeBuffInstaller>();
  engine::RegisterComponent<BattleInstaller>();
  engine::RegisterComponent<DebugInstaller>();
  engine::RegisterComponent<StartOfferInstaller>();
  engine::RegisterComponent<MissionsAndQuestsInstaller>();
  engine::RegisterComponent<TutorialInstaller>();
  engine::RegisterComponent<LocationInstaller>();
  // Lets a scene place the helpers directly. They are then installed whatever the build type, as
  // the check for Debug is made in DebugInstaller only.
  engine::RegisterComponent<DiUtil::Installers::HelpersInstaller>();
}

}  // namespace Installers
