#pragma once

#include <functional>
#include <limits>
#include <memory>
#include <string>

#include "core/uid.h"
#include "engine/content/assets.h"

namespace Game::Models::Buffs {

namespace View {
class ABuffView;
}

// Says what a buff is and does. The request, the buff's entity and whoever built the model share it.
class BuffModel {
 public:
  // The duration of a buff that never ends by itself.
  static constexpr float Endless = std::numeric_limits<float>::max();

  virtual ~BuffModel() = default;

  // Buffs of one name are the same buff.
  std::string Name;
  float DurationS = 0;
  // Its icon on the HUD, or null.
  std::shared_ptr<engine::Sprite> Sprite;
  // What shows it on the character, if anything.
  engine::Handle<View::ABuffView> View;
  // Called with the buff's own Uid when it starts and ends; either may be empty. A scheduler entity with that
  // Uid goes with the buff. A buff that is ended in the frame of its making ends without having started.
  std::function<void(Uid)> ApplyAction;
  std::function<void(Uid)> RemoveAction;
  // No request ends it.
  bool IsPersistent = false;

  // A plain model with the same name, duration and icon.
  std::shared_ptr<BuffModel> Clone() const {
    auto copy = std::make_shared<BuffModel>();
    copy->Name = Name;
    copy->DurationS = DurationS;
    copy->Sprite = Sprite;
    return copy;
  }

  RECORD(BuffModel, (Name), (DurationS), (Sprite))
};

// A model that does nothing yet.
template <class Model = BuffModel>
std::shared_ptr<Model> MakeEndlessBuff(std::string name) {
  auto model = std::make_shared<Model>();
  model->Name = std::move(name);
  model->DurationS = BuffModel::Endless;
  return model;
}

// Adds to its owner's stealth as long as it lives.
struct StealthBuffModel final : BuffModel {
  float ChangeDelta = 0;
};

}  // namespace Game::Models::Buffs
