// Composes the scenes that each show one screen, with no rules behind it.

#include "composition/context_bindings.h"
#include "core/contexts.h"
#include "core/db/tables/containers.h"
#include "core/db/tables/crafting.h"
#include "core/db/tables/objects.h"
#include "core/db/tables/player.h"
#include "core/db/tables/presentation.h"
#include "core/generated/capacity_component.h"
#include "core/signals/container.h"
#include "core/signals/messages.h"
#include "core/uid_generator.h"
#include "core/utils/random/random.h"
#include "core/utils/time/queue_helper.h"
#include "crafting/stations/registration.h"
#include "engine/content/resources.h"
#include "engine/device/device.h"
#include "engine/device/routines.h"
#include "engine/objects/required_component.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/uid_component.h"
#include "inject/context.h"
#include "inventory/container_entities.h"
#include "inventory/containers/container_services.h"
#include "inventory/generated/container_context.h"
#include "inventory/generated/container_item_context.h"
#include "inventory/stacks/add_item_chain.h"
#include "inventory/stacks/item_services.h"
#include "monetization/ads/registration.h"
#include "rx/subject.h"
#include "scenarios/develop/registration.h"
#include "scenarios/doubles/location.h"
#include "types/field_limits.h"
#include "types/log.h"
#include "ui/containers/controllers.h"
#include "ui/containers/equipment.h"
#include "ui/craft/controllers.h"
#include "ui/craft/registration.h"
#include "ui/dialogs/close.h"
#include "ui/log/log_views.h"
#include "ui/module.h"
#include "ui/project/dialog_windows.h"
#include "ui/status/vitals.h"
#include "windows/binding.h"
#include "world/game_entities.h"
#include "world/objects/registration.h"

namespace Installers::Develop {
namespace {

using namespace Game::Signals;
using namespace Game::Ui;
using Db::EObjectType;
using Db::Stations::StationType;
using SimpleUi::BindUiView;
using SimpleUi::EWindowLayer;
using ViewTemplate = std::shared_ptr<engine::Template>;

// Takes the scene's entities with it, as the main loop does where there is one.
class EntitySweeper final : public Implements<inject::IDisposable> {
 public:
  // The contexts are one shared instance that outlives the scene. Without the reset, the next
  // scene would begin with the entities of this one.
  void Dispose() override { Contexts::sharedInstance().Reset(); }
};

// Holds the canvas and the groups of bindings that the installers below choose from. Each takes
// only the groups that its screen needs.
class AUiSceneInstaller : public inject::Installer {
 public:
  // The object that every view bound below is given as its canvas.
  engine::Handle<engine::SceneObject> Canvas;

  RECORD(AUiSceneInstaller, (Canvas, types::Required{}))

 protected:
  // Once the context has run.
  inject::Container& Services() const {
    return *engine::RequiredComponent<inject::SceneContext>(object()).container();
  }

  static void BindWindowStack(inject::Container& container) {
    // The layer has to match the one that the calls to OpenWindow name, or the window would be
    // asked for on a layer without a controller.
    SimpleUi::BindUiSignals(container, EWindowLayer::Local);
    SimpleUi::BindWindowsController<SimpleUi::WindowsController>(container, EWindowLayer::Local);
  }

  static void BindEntities(inject::Container& container) {
    container.Bind<Contexts>().FromInstance(Contexts::sharedInstance()).Single();
    // Besides the whole, each context is bound by itself, which is what lets OnStart resolve
    // GameContext and ContainerContext directly.
    BindContexts(container, Contexts::sharedInstance());
    // Bound by its interfaces so that the container disposes of it, and the entities with it, when
    // the scene ends.
    container.BindInterfaces<EntitySweeper>().Single();
  }

  static void BindQueues(inject::Container& container) {
    // Transient, so each one who asks gets a queue of its own and does not wait behind another's
    // entries.
    container.BindInterfaces<Game::Utils::Queue::Impl::QueueHelper>().Transient();
  }
};

// --- the crafting screen, beside an inventory that is filled by chance

class UIDevelopSceneInstaller final : public AUiSceneInstaller {
 public:
  // Has no effect.
  static constexpr int InitialCoins = 100;

  ViewTemplate inventoryView;
  ViewTemplate CloseView;
  ViewTemplate AlertView;
  ViewTemplate stationCraftSlotsView;
  ViewTemplate aCraftStartView;
  ViewTemplate stationUpgradeView;
  std::shared_ptr<Db::Icons::Impls::IconsDatabase> iconsDatabase;
  std::shared_ptr<Db::Container::Impls::InventorySettingsBase> inventorySettingsBase;

  void InstallBindings(inject::Container& container) override {
    types::Log::Info("[UIDevelopSceneInstaller] InstallBindings");
    container.signals()
        .Declare<SignalContainerExpand, Game::Signals::Container::SignalRemoveItemFromContainer,
                 SignalAlert>();
    // The cells ask for a popup that this scene does not have.
    container.signals().Declare<SignalShowItemInfo, SignalCloseItemInfo>({.needsSubscriber = false});
    BindWindowStack(container);
    BindEntities(container);
    Modules::Ui::Craft::BindStationWindow(container);
    // Installing only binds. Entities are made in OnStart, where the services can be resolved.
    BindServices(container);
    BindViews(container);
  }

  void OnStart() override {
    inject::Container& services = Services();
    GameContext& game = services.Resolve<GameContext>();
    // The player and the filled inventory come before the station's screens are opened, so the
    // screens find the ingredients in place.
    CreatePlayer(game, *initialPlayerParametersBase_);
    // The capacity comes from the same settings object that BindServices hands to the container,
    // so the entity and the services agree on it.
    FillInventory(*CreateInventory(services.Resolve<ContainerContext>(), UidGenerator::Next(),
                                   inventorySettingsBase->ContainerSettings()));

    GameEntity& station = *CreateStation(game, Uid::Empty, StationType::Regular);
    station.isInteracted(true);
    // Both controllers are told which station they show before the window opens, so it does not
    // appear without its contents.
    services.Resolve<Craft::StationCraftContainerViewController>().Open(station.uid().Value,
                                                                        StationType::Regular);
    services.Resolve<Craft::StationCraftSlotsViewController>().Open(station.uid().Value);
    // Opened by name, so the string has to match the name of the window that was bound for
    // stations.
    SimpleUi::OpenWindow(services.signals(), "StationCraft", EWindowLayer::Local);
  }

  RECORD_EXTENDS(UIDevelopSceneInstaller, AUiSceneInstaller, (inventoryView), (CloseView), (AlertView),
                 (stationCraftSlotsView), (craftContainerView_), (aCraftStartView), (stationUpgradeView),
                 (objectsSetting_), (iconsDatabase), (receiptsBase_), (inventorySettingsBase),
                 (initialPlayerParametersBase_), (freeSlotsCount_, types::Within{0}))
  RECORD_ATTRIBUTES(types::Required{})

 private:
  void BindServices(inject::Container& container) const {
    using namespace Game::Models::Container::Impl;
    Modules::Crafting::Stations::BindCraftService(container);
    // Bound by their own classes as well as their interfaces, so a consumer may ask for either.
    container.BindSelfAndInterfaces<ContainerService, AddItemProcessorChainFactory>().Single();
    Modules::World::Objects::BindFactories(container);
    container.BindInterfaces<ContainerItemFactory>().Single();

    // These tables are the scene's own assets, bound as finished instances. The recipes must be
    // bound for the craft service to have something to offer.
    container.Bind<Db::Icons::IIconsDatabase>().FromInstance(iconsDatabase).Single();
    container.Bind<Db::Receipts::IReceiptsBase>().FromInstance(receiptsBase_).Single();
    container.Bind<Db::Container::IInventorySettingsBase>().FromInstance(inventorySettingsBase).Single();
    container.Bind<Db::Player::IPlayerParameters>().FromInstance(initialPlayerParametersBase_).Single();
    Modules::Crafting::Stations::BindReceipts(container);

    // The inventory asks for a location, the close button for ads.
    container.BindInterfaces<Tests::Helpers::Mock::LocationViewHolder>().Single();
    Modules::Monetization::Ads::BindServices(container);
    Modules::Monetization::Ads::BindResolvers(container);
  }

  void BindViews(inject::Container& container) const {
    using namespace Game::Ui::Container;
    using namespace Game::Ui::Craft;
    // The handle is turned into a plain pointer once, since each binding below takes one.
    engine::SceneObject* const canvas = &*Canvas;
    BindUiView<InventoryViewController, InventoryView>(container, inventoryView, canvas);
    // The namespace is spelled out because the member CloseView hides the type of that name inside
    // this class. The leading colons of AlertView below are there for the same reason.
    BindUiView<CloseViewController, Game::Ui::CloseView>(container, CloseView, canvas);
    BindUiView<StationCraftSlotsViewController, StationCraftSlotsView>(container, stationCraftSlotsView,
                                                                       canvas);
    BindUiView<StationCraftContainerViewController, StationCraftContainerView>(container, craftContainerView_,
                                                                               canvas);
    BindUiView<StationCraftStartViewController, StationCraftStartView>(container, aCraftStartView, canvas);
    BindUiView<StationUpgradeViewController, StationUpgradeView>(container, stationUpgradeView, canvas);
    BindUiView<AlertController, ::AlertView>(container, AlertView, canvas);

    // The rest of the window, and what the inventory's buttons ask for.
    SimpleUi::BindViews(container, *canvas, {"CoinsView", "DragView", "FastMenuView"});
    Modules::Ui::BindInventoryHandlers(container);
    // This template is loaded from the resources by name, not assigned in the scene, and its view
    // is bound hidden: the inventory's handlers need it, but it is not part of the screen.
    SimpleUi::BindHiddenView(container, inject::ClassOf<EquipmentView>(),
                             engine::Device::Current().resources().Load<engine::Template>("EquipmentView"),
                             canvas);
  }

  // Cell 0 stays free. The last two stacks have no cell: they only count as ingredients.
  void FillInventory(const ContainerEntity& inventory) const {
    // The largest count that can be drawn. Range is used with an exclusive upper bound, so 1 is
    // added there to let 998 itself come up.
    constexpr int MostInStack = 998;
    constexpr int Ingredients = 20;
    inject::Container& services = Services();
    auto& factory = services.Resolve<Game::Models::Container::IContainerItemFactory>();
    // Ties a new stack to the inventory by uid and returns it, so that the caller decides whether
    // it also gets a cell.
    const auto add = [&](EObjectType type, int count) {
      ContainerItemEntity* const stack = factory.Create(type);
      stack->AddCount(count);
      stack->AddInContainer(inventory.uid().Value);
      return stack;
    };

    auto& random = services.Resolve<MvUtils::RandomProvider::IRandomProvider>();
    // Kinds that are containers themselves are left out, so the cells hold only things to be
    // carried.
    const auto portable = services.Resolve<Db::Objects::IObjectsSettingBase>().GetObjectsByPredicate(
        [](const auto& kind) { return kind.ObjectGroup != Db::Objects::ObjectGroupType::Container; });
    // A capacity of 20 with 3 free fills cells 1 to 17, which leaves 0, 18 and 19. If the free
    // count reaches the capacity, no cell is filled.
    for (int cell = 1; cell <= inventory.capacity().Value - freeSlotsCount_; ++cell) {
      const int count = random.Range(1, MostInStack + 1);
      // A kind may be drawn more than once, so several cells can hold stacks of the same type. The
      // index is checked by at, which throws if there is no portable kind.
      add(portable.at(random.Range(0, static_cast<int>(portable.size())))->type, count)->AddIndex(cell);
    }
    // A fixed amount of two materials, so that these are at hand whatever the draw above has
    // given.
    add(EObjectType::Wood, Ingredients);
    add(EObjectType::StoneBoulder, Ingredients);
  }

  ViewTemplate craftContainerView_;
  // Has no effect: the project's counts.
  std::shared_ptr<Db::Objects::Impls::ObjectsSettingBase> objectsSetting_;
  std::shared_ptr<Db::Receipts::Impls::ReceiptsBase> receiptsBase_;
  std::shared_ptr<Db::Player::Impls::InitialPlayerParametersBase> initialPlayerParametersBase_;
  // A negative count would carry the loop of FillInventory past the capacity, hence the limit in
  // its record entry.
  int freeSlotsCount_ = 0;
};

// --- three notifications, one after the other

class UIDevelopSceneInstallerNotificationTest final : public AUiSceneInstaller {
 public:
  ViewTemplate notificationView;

  // Binds neither a window stack nor entities: OnStart plays the part of the windows controller,
  // and a notification needs only its text.
  void InstallBindings(inject::Container& container) override {
    container.signals().Declare<SignalShowNotification>();
    // The signals are all fired in one go, so the queue is what spaces the notifications out.
    BindQueues(container);
    BindUiView<NotificationViewController, NotificationView>(container, notificationView, &*Canvas);
  }

  void OnStart() override {
    // Resolved before anything is fired, so the controller exists by the time the signals go out.
    auto& controller = Services().Resolve<NotificationViewController>();
    // No window opens here to activate the controller, so its state is set by hand, and
    // ProcessState then applies it.
    controller.SetState({.IsActive = true, .InFocus = true, .Order = 1});
    controller.ProcessState();
    // Fired back to back within OnStart, without waiting for one to finish before the next.
    for (const char* text : {"Test One ", "Test Two ", "Test Final "})
      Services().signals().Fire(SignalShowNotification{text});
  }

  RECORD_EXTENDS(UIDevelopSceneInstallerNotificationTest, AUiSceneInstaller,
                 (notificationView, types::Required{}))
};

// --- a HUD of the body's bars alone, which opens after a while

class UiDevelopSceneInstallerQuestsCongratulationsTest final : public AUiSceneInstaller {
 public:
  // A window made of a single controller. The window stack opens it like any other, and with it
  // the bars.
  class GameHudWindowTest final : public SimpleUi::WindowBase {
   public:
    std::string Name() const override { return "Gameplay"; }

   private:
    void AddControllers() override { AddController<VitalParametersViewController>(); }
  };

  ViewTemplate vitalParametersView;

  void InstallBindings(inject::Container& container) override {
    BindWindowStack(container);
    // Bound by its class, because Delay opens it by type and not by name.
    container.Bind<GameHudWindowTest>().Single();
    BindEntities(container);
    BindQueues(container);
    BindUiView<VitalParametersViewController, VitalParametersView>(container, vitalParametersView, &*Canvas);
  }

  void OnStart() override {
    // The result is not used. Resolving makes the controller now, three seconds before its window
    // opens.
    Services().Resolve<VitalParametersViewController>();
    // Started on this component, so the wait belongs to the installer's object.
    engine::Device::Current().routines().Start(*this, Delay(Services().signals()));
  }

  RECORD_EXTENDS(UiDevelopSceneInstallerQuestsCongratulationsTest, AUiSceneInstaller,
                 (vitalParametersView, types::Required{}))

 private:
  // The reference is held across the wait, so the bus has to live until the window has been
  // opened.
  static engine::Routine Delay(inject::SignalBus& signalBus) {
    co_await engine::Seconds(3);
    SimpleUi::OpenWindow<GameHudWindowTest>(signalBus, EWindowLayer::Local);
  }

  // Has no effect.
  rx::Command<> reactiveCommand_;
};

}  // namespace
}  // namespace Installers::Develop

void Modules::Scenarios::Develop::RegisterUiScenes() {
  using namespace Installers::Develop;
  // The three installers share a base but are registered one by one, since a scene names the
  // concrete class. A new scene's installer needs its own line here.
  engine::RegisterComponent<UIDevelopSceneInstaller>();
  engine::RegisterComponent<UIDevelopSceneInstallerNotificationTest>();
  engine::RegisterComponent<UiDevelopSceneInstallerQuestsCongratulationsTest>();
}
