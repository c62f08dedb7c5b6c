/*
 * Holds settings, item lists and spawn chances in memory and hands them out through the contracts
 * the game reads. Depending on the table, values come in through a constructor, a setter or public
 * fields. Apart from the plain numbers and pointers of some tables, the getters return references
 * to the stored members, so a setter changes what a reader sees through a reference it already
 * has. A list that nobody fills is empty.
 */
#pragma once

#include <string>
#include <utility>
#include <vector>

#include "core/db/items/container_settings.h"
#include "core/db/items/receipts.h"
#include "core/db/world/default_structures.h"
#include "core/db/world/environment.h"
#include "core/db/world/spawn.h"
#include "types/errors.h"

// Tables that a case fills itself. Remote values do not reach them.
namespace Tests::Helpers::Mock {

class DefaultItemBase final : public Implements<Db::Receipts::IDefaultItemsBase> {
 public:
  DefaultItemBase() = default;
  explicit DefaultItemBase(std::vector<Db::Receipts::ItemVo> items) : items_(std::move(items)) {}

  // Replaces the whole list and adds nothing to the old one. A reference to the list stays good,
  // but references to its former elements do not.
  void SetItems(std::vector<Db::Receipts::ItemVo> items) { items_ = std::move(items); }
  const std::vector<Db::Receipts::ItemVo>& Items() const override { return items_; }

 private:
  std::vector<Db::Receipts::ItemVo> items_;
};

// Has no setter, unlike the tables of items and receipts: the structures are to be given to the
// constructor.
class DefaultStructureBase final : public Implements<Db::Constructions::IDefaultStructureBase> {
 public:
  using List = std::vector<Db::Constructions::DefaultStructureVo>;

  DefaultStructureBase() = default;
  explicit DefaultStructureBase(List structures) : structures_(std::move(structures)) {}

  const List& Structures() const override { return structures_; }

 private:
  List structures_;
};

class ReceiptsBase final : public Implements<Db::Receipts::IReceiptsBase> {
 public:
  ReceiptsBase() = default;
  explicit ReceiptsBase(std::vector<Db::Receipts::ReceiptVo> receipts) : receipts_(std::move(receipts)) {}

  void SetReceipts(std::vector<Db::Receipts::ReceiptVo> receipts) { receipts_ = std::move(receipts); }
  // The reference is mutable, so what a reader changes in a receipt stays in this table for later
  // readers.
  std::vector<Db::Receipts::ReceiptVo>& Receipts() override { return receipts_; }

 private:
  std::vector<Db::Receipts::ReceiptVo> receipts_;
};

class InventorySettingsBase final : public Implements<Db::Container::IInventorySettingsBase> {
 public:
  InventorySettingsBase() = default;
  explicit InventorySettingsBase(const Db::Container::ContainerSettings& settings) : settings_(settings) {}

  // Copies the settings, so changing the caller's object afterwards has no effect here until it is
  // set again.
  void SetSettings(const Db::Container::ContainerSettings& settings) { settings_ = settings; }
  const Db::Container::ContainerSettings& ContainerSettings() const override { return settings_; }

 private:
  Db::Container::ContainerSettings settings_;
};

// Nothing drains and the clock stands, until a case says otherwise.
class EnvironmentSettings final : public Implements<Db::Environment::IEnvironmentSettings> {
 public:
  // The fields are public and the getters read them at each call, so a case can change a rate in
  // the middle of a run.
  float decreaseHungerPerSec = 0;
  float decreaseThirstPerSec = 0;
  float decreaseEnergyPerSec = 0;
  float decreaseHealthPerSecFromHunger = 0;
  float decreaseHealthPerSecFromThirst = 0;
  int realSecondToGameSeconds = 0;

  float DecreaseHungerPerSec() const override { return decreaseHungerPerSec; }
  float DecreaseThirstPerSec() const override { return decreaseThirstPerSec; }
  float DecreaseEnergyPerSec() const override { return decreaseEnergyPerSec; }
  float DecreaseHealthPerSecFromHunger() const override { return decreaseHealthPerSecFromHunger; }
  float DecreaseHealthPerSecFromThirst() const override { return decreaseHealthPerSecFromThirst; }
  // An empty pointer, so no asset is needed; a reader has to test it before use.
  std::shared_ptr<engine::Material> GetPreviewLootCollectedMaterial() const override { return nullptr; }
  // Fixed, with no field behind it, so a case cannot change this delay as it can the rates.
  float PreviewLootDestroyDelaySec() const override { return 1; }
  int RealSecondToGameSeconds() const override { return realSecondToGameSeconds; }
};

// Has no oasis, so that asking for one by name is the contract's error.
class OasisBase final : public Implements<Db::Oasis::IOasisBase> {
 public:
  const std::vector<std::string>& OasisSpawnQueue() const override { return queue_; }
  // Returns a reference, which cannot express "none", so it throws for whatever name is asked and
  // puts that name into the message.
  const Db::Oasis::OasisVo& GetOasisByName(std::string_view name) const override {
    throw types::ArgumentError(std::string("There is no oasis ").append(name));
  }
  // Here the contract returns a pointer, so null can say that there is no such oasis.
  const Db::Oasis::OasisVo* GetTutorialOasis() const override { return nullptr; }
  const std::vector<Db::Oasis::OasisVo>& GetOases() const override { return oases_; }

 private:
  // Both lists are const and stay empty. They are members because the getters return references,
  // which must outlive the call.
  const std::vector<std::string> queue_;
  const std::vector<Db::Oasis::OasisVo> oases_;
};

// Gives points of interest and oases no chances.
class SpawnSettingsBase final : public Implements<Db::Spawn::IObjectSpawnSettingsBase> {
 public:
  using LootChances = std::vector<Db::Spawn::LootChanceVo>;
  using ObjectChances = std::vector<Db::Spawn::EnvironmentObjectChanceVo>;

  SpawnSettingsBase() = default;
  // Takes the lists by value and moves them in, so a case can pass temporaries without a second
  // copy.
  SpawnSettingsBase(LootChances loot, ObjectChances environment,
                    const Db::Spawn::ObjectSpawnSettingsVo& settings)
      : loot_(std::move(loot)), environment_(std::move(environment)), settings_(settings) {}

  // Touches the loot alone; the environment chances and the settings keep what they had.
  void SetObjectChances(LootChances chances) { loot_ = std::move(chances); }
  void SetEnvironmentObjectChances(ObjectChances chances) { environment_ = std::move(chances); }
  void SetSpawnSettings(const Db::Spawn::ObjectSpawnSettingsVo& settings) { settings_ = settings; }

  const Db::Spawn::ObjectSpawnSettingsVo& SpawnSettings() const override { return settings_; }
  const LootChances& GetLootChances() const override { return loot_; }
  const ObjectChances& GetEnvironmentChances() const override { return environment_; }
  // Shares one empty list with the oases' getter, so chances set for the environment never show up
  // in either.
  const ObjectChances& GetInterestPointChances() const override { return none_; }
  const ObjectChances& GetOasisesChances() const override { return none_; }

 private:
  LootChances loot_;
  ObjectChances environment_;
  // Const, and given no content by either constructor, which keeps it empty for the life of the
  // table.
  const ObjectChances none_;
  Db::Spawn::ObjectSpawnSettingsVo settings_;
};

}  // namespace Tests::Helpers::Mock
