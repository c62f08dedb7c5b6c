// Makes a match playable: the location's entity, the player with his containers, and the cameras.

#include "core/binding/system_registry.h"
#include "core/db/items/container_settings.h"
#include "core/db/items/objects.h"
#include "core/db/items/receipts.h"
#include "core/db/items/weapons.h"
#include "core/db/player/player.h"
#include "core/systems/mode_only.h"
#include "engine/device/device.h"
#include "game_model/generated/game_context.h"
#include "game_model/generated/uid_component.h"
#include "inventory/container_entities.h"
#include "inventory/container_requests.h"
#include "inventory/generated/container_action_context.h"
#include "inventory/generated/container_context.h"
#include "monetization/ad_wrapper.h"
#include "presentation/location_view_holder.h"
#include "rx/scheduler.h"
#include "ui/equipment_view.h"
#include "ui/generated/signal_context.h"
#include "world/game_entities.h"
#include "world/location/registration.h"
#include "world/location/respawn_services.h"

namespace Ecs::Game::Systems {
namespace {

// Runs after a saved game has been loaded, and before all that needs the player.
class ASpawnInitializeSystem : public Extends<inject::Injected, ecs::IInitializeSystem, inject::IDisposable> {
 public:
  // The dependencies come in here and not through a constructor, so a derived system's constructor
  // takes only what it needs itself, as the sandbox one does. Until this has run, the pointers
  // below are null.
  void Inject(inject::Container& container) override {
    container.Fill(game_, containers_, requests_, signals_, playerParameters_, defaultItems_,
                   inventorySettings_, rewardVideo_, interstitial_, respawnPoints_, location_,
                   equipmentView_);
  }

  // The order matters: respawn points are read from location entities and the service requires a
  // player, so both must exist before the move. The containers need the player's Uid.
  void Initialize() override {
    // The callback holds this, so it must not outlive the system; Dispose sees to that through
    // adTimer_.
    adTimer_.Set(engine::Device::Current().scheduler().After(AdDelaySeconds, [this] { PrepareAds(); }));
    game_->ReplaceGameMode(::Game::Models::GameMode::Game);
    CreateLocation(*game_, *location_);
    // A player from a saved game is kept, and only without one is a new player made.
    const GameEntity* const player =
        game_->isPlayer() ? game_->playerEntity() : CreatePlayer(*game_, *playerParameters_);
    // Applies to a loaded player too: he starts at the respawn point nearest to where he was
    // saved, not on the very spot.
    respawnPoints_->MovePlayerToClosestRespawnPoint();
    CreateCamera(*game_);
    CreateVirtualCamera(*game_);
    GiveContainers(player->uid().Value);
    // Comes last, so that whoever reacts finds the player, the cameras and the containers in
    // place. The default items have only been asked for by then.
    signals_->CreateEntity()->AddSignalGameStart(/*newFirstStart=*/true);
  }

  void Dispose() override { adTimer_.Dispose(); }

 protected:
  // Whether a new inventory gets that one of the default items.
  virtual bool IsGiven(Db::EObjectType type) const = 0;

 private:
  static constexpr double AdDelaySeconds = 1;

  // Creates only what is missing, so containers from a saved game keep their contents.
  void GiveContainers(Uid player) {
    // The default items are tied to the creation of the inventory. One that was loaded, even if
    // empty, gets none again.
    if (!containers_->isInventory()) CreateInventory(player);
    if (!containers_->isEquipment()) CreateEquipment(*containers_, player);
    // Set at every start, for loaded equipment as well, so the capacity follows the number of
    // slots that the view has now.
    containers_->equipmentEntity()->ReplaceCapacity(equipmentView_->EquipmentSlotsCount());
    if (!containers_->isInbox()) CreateInbox(*containers_, player);
    // Loaded ones name the player of an earlier run, whose Uid may be anybody's now.
    for (ContainerEntity* container :
         {containers_->inventoryEntity(), containers_->equipmentEntity(), containers_->inboxEntity()}) {
      container->ReplaceOwner(player);
    }
  }

  void CreateInventory(Uid player) {
    const ContainerEntity* const inventory =
        ContainerExtensions::CreateInventory(*containers_, player, inventorySettings_->ContainerSettings());
    for (const Db::Receipts::ItemVo& item : defaultItems_->Items()) {
      if (!IsGiven(item.Type)) continue;
      // Asks for the item with a request that names the inventory by its Uid, instead of putting
      // it in directly.
      CreateAddItemInContainer(*requests_,
                               {.ObjectType = item.Type,
                                .Count = item.Count,
                                .ContainerUid = inventory->uid().Value,
                                .Source = ::Game::Models::Container::ItemToContainerSource::Default});
    }
  }

  void PrepareAds() {
    // The list's type is spelled out because the two pointers differ in type, and a bare braced
    // list of them would not compile. Through the common base each is configured before it
    // preloads.
    for (Libs::AdWrapper::IAdWrapper* ads :
         std::initializer_list<Libs::AdWrapper::IAdWrapper*>{rewardVideo_, interstitial_}) {
      ads->Configure();
      ads->PreloadOnly();
    }
  }

  GameContext* game_ = nullptr;
  ContainerContext* containers_ = nullptr;
  ContainerActionContext* requests_ = nullptr;
  SignalContext* signals_ = nullptr;
  Db::Player::IPlayerParameters* playerParameters_ = nullptr;
  Db::Receipts::IDefaultItemsBase* defaultItems_ = nullptr;
  Db::Container::IInventorySettingsBase* inventorySettings_ = nullptr;
  Libs::AdWrapper::IRewardVideoWrapper* rewardVideo_ = nullptr;
  Libs::AdWrapper::IInterstitialWrapper* interstitial_ = nullptr;
  ::Game::Services::IPlayerRespawnPointService* respawnPoints_ = nullptr;
  Views::Linkable::Impl::Location::ILocationViewHolder* location_ = nullptr;
  IEquipmentView* equipmentView_ = nullptr;
  rx::SerialSubscription adTimer_;
};

// Every default item is given, so nothing needs to be looked up.
class SpawnInitializeRegularSystem final : public RegularModeOnly<ASpawnInitializeSystem> {
  bool IsGiven(Db::EObjectType /*type*/) const override { return true; }
};

// The sandbox has no use for weapons and tools.
class SpawnInitializeSandboxSystem final : public SandboxModeOnly<ASpawnInitializeSystem> {
 public:
  INJECT(SpawnInitializeSandboxSystem(Db::Objects::IObjectsSettingBase& objects,
                                      Db::Weapons::IWeaponBase& weapons))
      : objects_(objects), weapons_(weapons) {}

 private:
  // An item must pass both tests. For a weapon the first one settles it, and its group is not
  // looked up.
  bool IsGiven(Db::EObjectType type) const override {
    return !weapons_.IsWeapon(type) &&
           objects_.GetObject(type).ObjectGroup != Db::Objects::ObjectGroupType::Tool;
  }

  const Db::Objects::IObjectsSettingBase& objects_;
  const Db::Weapons::IWeaponBase& weapons_;
};

}  // namespace
}  // namespace Ecs::Game::Systems

void Modules::World::Location::RegisterSpawnSystems(SystemRegistry& registry) {
  using namespace Ecs::Game::Systems;
  // Both are registered whatever the mode; the choice between them is left to the RegularModeOnly
  // and SandboxModeOnly bases.
  registry.Add<SpawnInitializeRegularSystem, SpawnInitializeSandboxSystem>();
}
