/*
 * Turns the table fields of an installer into container bindings by walking its record description
 * at run time. Fields of other types are passed over. The casts to AnyTable rely on each Table
 * deriving from it, which lets one class read and write them all.
 */
#include "composition/table_field.h"

#include <algorithm>

#include "core/binding/resource_substitute.h"

namespace Installers {

void BindTables(inject::Container& container, const types::RecordType& type, const void* installer) {
  using DiUtil::Test::Extensions::ResourceSubstitute;
  for (const types::Field& field : type.fields()) {
    const auto* table = dynamic_cast<const TableType*>(&field.Type());
    if (!table) continue;
    const std::shared_ptr<engine::Asset> asset = table->Get(field.In(installer));
    for (const auto& [contract, in] : table->contracts()) {
      // The cast to a contract may shift the address, so the instance pairs that pointer with the
      // asset as its owner. An empty field gives null for both.
      const inject::Instance instance{const_cast<void*>(in(asset.get())), asset};
      ResourceSubstitute::FromSubstitute(container.Bind(*contract), contract->type, instance).Single();
    }
  }
}

TableType::TableType(types::TypeToken token, const types::Lifetime& lifetime,
                     std::span<const Contract> contracts)
    : AssetReferenceType(types::ValueKind::Reference, token, lifetime), contracts_(contracts) {}

// The first contract stands for the whole field: for Table<A, B> this is A.
types::TypeToken TableType::Target() const { return contracts_.front().type->type; }

bool TableType::IsEmpty(const void* value) const { return !Get(value); }

// One contract that the asset doesn't implement, shown by a null cast, is enough to refuse it.
bool TableType::Accepts(const engine::Asset& asset) const {
  return std::ranges::all_of(contracts_, [&](const Contract& contract) { return contract.in(&asset); });
}

void TableType::Set(void* value, std::shared_ptr<engine::Asset> asset) const {
  static_cast<AnyTable*>(value)->asset = std::move(asset);
}

std::shared_ptr<engine::Asset> TableType::Get(const void* value) const {
  return static_cast<const AnyTable*>(value)->asset;
}

}  // namespace Installers
