/*
 * Declares the table of in-app products and their icons, built on a patchable base tied to the
 * Iaps parameter of the remote configuration. Products are marked as patched with ProductId as the
 * key, while icons are marked as not being in JSON. Lookups hand out pointers or references into
 * both lists, so a patch must not run while a caller still holds one.
 */
#pragma once

#include "core/db/services/products.h"
#include "core/db/tables/patchable_table.h"

namespace Purchase::Db::Impls {

struct InAppDatabase final
    : ::Db::SettingsPatch::APatchableTable<InAppDatabase, ::Db::RemoteConfigParameter::Iaps, IInAppDatabase> {
  std::vector<InAppProduct> products;
  std::vector<InAppProductIcons> icons;

  std::vector<const InAppProduct*> Get() const override;
  const InAppProduct* GetProduct(Services::EProductName name) const override;
  int GetTotalRewardAmountByType(const InAppProduct& product, ::Db::Reward::ERewardType type) const override;
  std::vector<const InAppProduct*> GetSortedProductsWithReward(::Db::Reward::ERewardType type) const override;
  const InAppProductIcons& GetIcons(Services::EProductName name) const override;
  const InAppProduct& GetProductById(std::string_view id) const override;

  RECORD(InAppDatabase, (products, types::StoredName{"Products"}, ::Db::SettingsPatch::Patched{"ProductId"}),
         (icons, types::NotInJson{}))
};

}  // namespace Purchase::Db::Impls
