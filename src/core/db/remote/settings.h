#pragma once

// The game itself does not use this.

#include <optional>
#include <string>

#include "types/value_type.h"

namespace Db::SettingsPatch {

// Settings that were fetched from the network, each a JSON text under a key.
struct IRemoteSettingsService {
  virtual ~IRemoteSettingsService() = default;

  // Nothing when there is no such value, or when it does not fit the type, which the log tells.
  template <class TModel>
  std::optional<TModel> GetModel(const std::string& key) {
    std::optional<TModel> model;
    Read(key, static_cast<const types::OptionalType&>(types::ValueTypeOf<std::optional<TModel>>()), &model);
    return model;
  }
  // The key is the member's name.
  template <class TModel, types::DescribedEnum Key>
  std::optional<TModel> GetModel(Key key) {
    return GetModel<TModel>(types::EnumName(key));
  }
  // The same for a plain value, a number or a vector.
  template <class TStruct>
  std::optional<TStruct> GetStruct(const std::string& key) {
    return GetModel<TStruct>(key);
  }

 protected:
  // Fills an optional model, which is empty before.
  virtual void Read(const std::string& key, const types::OptionalType& type, void* model) = 0;
};

}  // namespace Db::SettingsPatch
