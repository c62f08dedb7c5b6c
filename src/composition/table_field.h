#pragma once

#include <memory>
#include <span>

#include "engine/content/assets.h"
#include "inject/class.h"

namespace Installers {

struct AnyTable {
  std::shared_ptr<engine::Asset> asset;
};

// A field of an installer that names a configuration table: any asset that implements these contracts.
template <class... Contracts>
struct Table : AnyTable {};

// Binds each Table among the fields of an installer under each of its contracts, unless that has a
// substitute.
void BindTables(inject::Container& container, const types::RecordType& type, const void* installer);

template <class Installer>
void BindTables(inject::Container& container, const Installer& installer) {
  BindTables(container, types::RecordTypeOf<Installer>(), &installer);
}

// One class describes all such fields.
class TableType final : public engine::AssetReferenceType {
 public:
  struct Contract {
    const inject::Class* type;
    // The asset as that contract, or null.
    const void* (*in)(const engine::Asset* asset);
  };

  TableType(types::TypeToken token, const types::Lifetime& lifetime, std::span<const Contract> contracts);

  std::span<const Contract> contracts() const { return contracts_; }
  types::TypeToken Target() const override;
  bool IsEmpty(const void* value) const override;
  bool Accepts(const engine::Asset& asset) const override;
  void Set(void* value, std::shared_ptr<engine::Asset> asset) const override;
  std::shared_ptr<engine::Asset> Get(const void* value) const override;

 private:
  std::span<const Contract> contracts_;
};

}  // namespace Installers

template <class... Contracts>
struct types::Describe<Installers::Table<Contracts...>> {
  static const ValueType& Type() {
    using Table = Installers::Table<Contracts...>;
    static const Installers::TableType::Contract contracts[] = {
        {&inject::ClassOf<Contracts>(), In<Contracts>}...};
    static const Installers::TableType type(TypeOf<Table>(), lifetimeOf<Table>, contracts);
    return type;
  }

 private:
  template <class Contract>
  static const void* In(const engine::Asset* asset) {
    return dynamic_cast<const Contract*>(asset);
  }
};
