/*
 * Registers substitutes for the game's services and tables, and loads tables from assets, for the
 * set-ups of the cases. Set-ups call these before the game is loaded. Where a case needs to adjust
 * or read a substitute later, the function hands it back.
 */
#include "scenarios/cases/substitutes.h"

#include <algorithm>

#include "core/db/tables/crafting.h"
#include "core/db/tables/objects.h"
#include "core/db/tables/progression.h"
#include "core/utils/storage/player_prefs_managers.h"
#include "engine/content/asset_copy.h"
#include "monetization/execute_action_services.h"
#include "scenarios/doubles/services.h"
#include "scenarios/harness/case.h"

namespace Tests::Playable {
namespace {

constexpr const char* EXPERIENCE_LEVEL_BASE_PATH = "BaseGameLoop/Experience/TestExperienceLevelBase";
constexpr const char* EXPERIENCE_BY_ACTION_BASE = "BaseGameLoop/Experience/TestExperienceByActionBase";
constexpr const char* ObjectsSettingsBasePath = "Settings/Game/ObjectsSettingBase";

}  // namespace

std::shared_ptr<MvUtils::PlayerPrefs::IPlayerPrefsManager> SubstitutePrefs() {
  using namespace MvUtils::PlayerPrefs;
  return Substitute<IPlayerPrefsManager, Impl::InMemoryPlayerPrefsManager>();
}

void SubstituteAdsThatComplete() {
  using namespace Libs::AdWrapper;
  // The state is set on the very object that was registered, so no second lookup is needed.
  Substitute<IAdEmulatorSettings, Mock::AdEmulatorSettings>(/*preloads=*/true)
      ->SetAdEmulatorState(EAdState::Complete);
}

void SubstituteAdOrCoins() {
  using namespace Ecs::Action::Services::ExecuteActionService;
  ResourceSubstitute::AddSubstitute<IExecuteActionService, Impl::ExecuteActionForAdOrCoinsService>();
}

std::shared_ptr<Db::Player::IExperienceLevelBase> SubstituteLevels() {
  using namespace Db::Player;
  return SubstituteTable<IExperienceLevelBase, Impls::ExperienceLevelBase>(EXPERIENCE_LEVEL_BASE_PATH);
}

void SubstituteExperienceByAction() {
  using namespace Db::Player;
  SubstituteTable<IExperienceByActionBase, Impls::ExperienceByActionBase>(EXPERIENCE_BY_ACTION_BASE);
}

// The reference points into the registered table, so an edit through it is seen by whoever reads
// that table.
Db::Objects::Vo::ObjectSettingVo& EditObject(Db::EObjectType type) {
  using namespace Db::Objects;
  // A later call finds the copy already registered, so edits to several kinds add up instead of
  // starting over.
  if (!ResourceSubstitute::GetSubstituteData<IObjectsSettingBase>()) {
    // Without the deep copy an edit would write into the loaded asset itself.
    ResourceSubstitute::AddSubstitute<IObjectsSettingBase>(
        engine::DeepCopy(*LoadAsset<Impls::ObjectsSettingBase>(ObjectsSettingsBasePath)));
  }
  // The cast throws if something other than an ObjectsSettingBase has been registered for the
  // interface.
  auto& rows =
      dynamic_cast<Impls::ObjectsSettingBase&>(*ResourceSubstitute::GetSubstituteData<IObjectsSettingBase>())
          .objectSettings;
  const auto found = std::ranges::find(rows, type, &Vo::ObjectSettingVo::type);
  // Has to come before the dereference, since the end of the rows is not a row.
  Assert::IsTrue(found != rows.end(), "The table of objects has that kind");
  return *found;
}

// Returns a copy of the list, so a caller may add or drop rows without touching the asset.
std::vector<Db::Receipts::ItemVo> ItemsAt(std::string_view path) {
  return LoadAsset<Db::Receipts::Impls::DefaultItemsBase>(path)->items;
}

std::vector<Db::Receipts::ReceiptVo> ReceiptsAt(std::string_view path) {
  return LoadAsset<Db::Receipts::Impls::ReceiptsBase>(path)->receipts;
}

}  // namespace Tests::Playable
