/*
 * Holds the handed-over models and turns both enabling and disabling into the same search by
 * object type, so the two calls for one type reach the same model.
 */
#pragma once

#include "inventory/equipment_handler.h"
#include "presentation/equipment_model.h"
#include "types/interfaces.h"

namespace Game::Models::Equipment::Impl {

class EquipmentHandler final : public Implements<IEquipmentHandler> {
 public:
  void EnableModel(::Db::EObjectType objectType) override { SetModelState(objectType, true); }
  void DisableModel(::Db::EObjectType objectType) override { SetModelState(objectType, false); }
  void SetModels(Models models) override;

 private:
  void SetModelState(::Db::EObjectType objectType, bool shown);

  Models models_;
};

}  // namespace Game::Models::Equipment::Impl
