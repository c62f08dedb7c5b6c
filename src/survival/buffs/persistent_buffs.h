#pragma once

#include <memory>

#include "presentation/model_view.h"
#include "survival/buff_model.h"
#include "types/enums.h"

class AttributeContext;

namespace Game::Models::Buffs::Persistent {

ENUM(EBuffType, (Positive, 0), (Negative, 1))

// Stands beside a model view, and gives each character that gets this model a buff for good.
class APersistentBuff : public engine::Component {
 public:
  engine::Handle<::Ecs::Views::Linkable::Impl::Ai::AModelView> modelView;
  // A label for designers.
  EBuffType buffType = EBuffType::Positive;

  // Makes a new model, endless and persistent.
  void Init(AttributeContext& attributes);
  // Null before Init.
  const std::shared_ptr<Buffs::BuffModel>& BuffModel() const { return buffModel_; }

  // The model holds the view, which holds this.
  void OnDestroyCertain() override { buffModel_ = nullptr; }

  RECORD(APersistentBuff, (modelView, types::Required{}), (buffType))

 protected:
  virtual std::shared_ptr<Buffs::BuffModel> CreateBuff(AttributeContext& attributes) = 0;

 private:
  std::shared_ptr<Buffs::BuffModel> buffModel_;
};

// Multiplies the permanent maximum of health and fills health up to it. The active maximum stays, so the
// first change of health cuts the surplus off.
class MaxHealthIncreasePersistentBuff final : public APersistentBuff {
 public:
  struct BuffParameters {
    float maxHealthMultiplier = 1.2f;

    RECORD(BuffParameters, (maxHealthMultiplier))
  };

  BuffParameters buffParameters;

  RECORD_EXTENDS(MaxHealthIncreasePersistentBuff, APersistentBuff, (buffParameters))

 private:
  std::shared_ptr<Buffs::BuffModel> CreateBuff(AttributeContext& attributes) override;
};

}  // namespace Game::Models::Buffs::Persistent
