/*
 * Builds models for buffs without an end. Init lets the derived type make the model and sets
 * persistence and duration afterwards, overriding whatever was there.
 */
#include "survival/buffs/persistent_buffs.h"

#include "core/find_entities.h"
#include "survival/generated/attribute_context.h"
#include "survival/generated/permanent_max_health_component.h"

namespace Game::Models::Buffs::Persistent {

void APersistentBuff::Init(AttributeContext& attributes) {
  buffModel_ = CreateBuff(attributes);
  buffModel_->IsPersistent = true;
  buffModel_->DurationS = Buffs::BuffModel::Endless;
}

std::shared_ptr<BuffModel> MaxHealthIncreasePersistentBuff::CreateBuff(AttributeContext& attributes) {
  auto model = std::make_shared<Buffs::BuffModel>();
  model->Name = "Max Health Increased";
  // Copies the multiplier at Init, but finds the character only when the buff starts. Each start
  // multiplies the present value: 100 becomes 120, and a second start makes it 144.
  model->ApplyAction = [&attributes, view = modelView, multiplier = buffParameters.maxHealthMultiplier](Uid) {
    AttributeEntity* const record = view ? GetEntityWithUid(attributes, view->Uid()) : nullptr;
    if (!record) return;
    const float maximum = record->permanentMaxHealth().Value * multiplier;
    record->ReplacePermanentMaxHealth(maximum);
    record->ReplaceHealth(maximum);
  };
  return model;
}

}  // namespace Game::Models::Buffs::Persistent
