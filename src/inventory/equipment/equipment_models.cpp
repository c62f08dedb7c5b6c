/*
 * Keeps the player's equipment models and switches their scene objects on and off: a new set
 * starts hidden, and a search by object type finds the one to switch.
 */
#include "inventory/equipment/equipment_models.h"

#include <utility>

#include "engine/objects/scene_object.h"

namespace Game::Models::Equipment::Impl {

void EquipmentHandler::SetModels(Models models) {
  models_ = std::move(models);
  for (const auto& model : models_) model->object().SetActive(false);
}

void EquipmentHandler::SetModelState(::Db::EObjectType objectType, bool shown) {
  for (const auto& model : models_) {
    if (model && model->objectType == objectType) return model->object().SetActive(shown);
  }
}

}  // namespace Game::Models::Equipment::Impl
