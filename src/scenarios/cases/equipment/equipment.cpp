#include <algorithm>

#include "core/db/tables/objects.h"
#include "core/utils/storage/player_prefs_managers.h"
#include "engine/content/asset_copy.h"
#include "engine/rendering/camera.h"
#include "scenarios/doubles/services.h"
#include "scenarios/doubles/tables.h"
#include "scenarios/harness/case.h"
#include "ui/containers/equipment.h"

namespace Tests::Playable::Gameplay::Container::Equipment {
namespace {

using Db::EObjectType;
using Db::Objects::Impls::ObjectsSettingBase;
using Game::Ui::Container::EquipmentView;

Db::Objects::Vo::ObjectSettingVo& RecordOf(ObjectsSettingBase& table, EObjectType type) {
  const auto found = std::ranges::find(table.objectSettings, type, &Db::Objects::Vo::ObjectSettingVo::type);
  Assert::IsTrue(found != table.objectSettings.end(), "The table of objects lacks a kind");
  return *found;
}

const engine::Camera& EquipmentCamera() {
  for (const engine::Camera* camera : engine::Camera::All()) {
    if (camera->object().name().find("CharacterEquipment") != std::string::npos) return *camera;
  }
  throw types::InvalidOperationError("No camera has \"CharacterEquipment\" in its name");
}

// The player starts with two rifles and two helmets, each pair in one stack. A rifle lasts one shot.
class EquipmentPlayableTest final : public UiTest {
 public:
  static constexpr const char* ObjectsSettingsBasePath = "Settings/Game/ObjectsSettingBase";

  void SubstituteResources() override {
    Substitute<Game::Services::StartOffers::IStartOffersService, Mock::StartOffersService>();
    Substitute<Db::Receipts::IDefaultItemsBase, Mock::DefaultItemBase>()->SetItems(
        {{EObjectType::Ak47, 2}, {EObjectType::FootballHelmet, 2}});
    Substitute<MvUtils::PlayerPrefs::IPlayerPrefsManager,
               MvUtils::PlayerPrefs::Impl::InMemoryPlayerPrefsManager>();

    const auto objects = engine::DeepCopy(*LoadAsset<ObjectsSettingBase>(ObjectsSettingsBasePath));
    RecordOf(*objects, EObjectType::Ak47).MaxItemCountInSlot = 10;
    RecordOf(*objects, EObjectType::Ak47).Durability = 1;
    RecordOf(*objects, EObjectType::FootballHelmet).MaxItemCountInSlot = 10;
    ResourceSubstitute::AddSubstitute<Db::Objects::IObjectsSettingBase>(objects);
    GameplayUtils::MakeTutorialCompleted();
  }

  Routine Equip_Items() {
    co_await GameplayUtils::Load();
    co_await GameplayUtils::OpenInventory();
    co_await GameplayAssert::InventoryHasItem(0, EObjectType::Ak47, 2);
    co_await GameplayAssert::InventoryHasItem(1, EObjectType::FootballHelmet, 2);
    co_await AssertUiViewActive<EquipmentView>();

    co_await GameplayUtils::PressInventoryItem(EObjectType::Ak47);
    Assert::Greater(EquipmentCamera().depth(), 0.f);
    co_await PutOnSelected(EObjectType::Ak47);
    co_await GameplayAssert::InventoryHasItem(0, EObjectType::Ak47, 1);

    co_await GameplayUtils::PressInventoryItem(EObjectType::FootballHelmet);
    co_await PutOnSelected(EObjectType::FootballHelmet);
    co_await GameplayAssert::InventoryHasItem(1, EObjectType::FootballHelmet, 1);
  }

  Routine EquipWeapon_ShootAndDestroy_Then_Equip_New_Weapon() {
    co_await GameplayUtils::Load();
    co_await GameplayUtils::OpenInventory();
    co_await GameplayAssert::InventoryHasItem(0, EObjectType::Ak47, 2);
    co_await AssertUiViewActive<EquipmentView>();
    co_await GameplayUtils::PressInventoryItem(EObjectType::Ak47);
    co_await PutOnSelected(EObjectType::Ak47);
    co_await GameplayUtils::Close();
    co_await Seconds(1);

    co_await GameplayUtils::Interact();
    co_await Seconds(1);

    // The spare has taken the place of the worn-out rifle.
    co_await GameplayUtils::OpenInventory();
    co_await Seconds(1);
    co_await GameplayAssert::InventoryCellIsEmpty(0);
    co_await GameplayAssert::EquipmentHasItem(EObjectType::Ak47);
  }

 private:
  static Routine PutOnSelected(EObjectType type) {
    co_await Seconds(1);
    co_await Press("[InventoryView] Button - PutOn");
    co_await Seconds(1);
    co_await GameplayAssert::EquipmentHasItem(type);
  }
};

CASE(EquipmentPlayableTest, Equip_Items);
CASE(EquipmentPlayableTest, EquipWeapon_ShootAndDestroy_Then_Equip_New_Weapon);

}  // namespace
}  // namespace Tests::Playable::Gameplay::Container::Equipment
