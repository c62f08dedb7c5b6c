#pragma once

// The game itself does not use this.

#include "core/binding/common_bindings.h"
#include "core/db/player/progression.h"
#include "core/db/presentation/looks.h"
#include "core/db/remote/settings.h"

// Tables that can come whole from remote values; RebindValue puts them in the place of those of the game.
namespace Game::Utils::Factories {

// Reads the value anew at each call; null when there is none.
template <class Contract, class Model>
class RemoteModelFactory : public Implements<DiUtil::Extensions::ValueFactory<Contract>> {
 public:
  std::shared_ptr<Contract> Create() override {
    auto& settings = container_.Resolve<::Db::SettingsPatch::IRemoteSettingsService>();
    auto model = settings.GetModel<Model>(key_);
    return model ? std::make_shared<Model>(std::move(*model)) : nullptr;
  }

 protected:
  RemoteModelFactory(inject::Container& container, const char* key) : container_(container), key_(key) {}

 private:
  inject::Container& container_;
  const char* key_;
};

struct ColorsBaseFactory final
    : RemoteModelFactory<::Db::Colors::IColorsBase, ::Db::Colors::SimpleColorsBase> {
  INJECT(ColorsBaseFactory(inject::Container& container)) : RemoteModelFactory(container, "avatarColors") {}
};

struct PlayerGameRewardVoFactory final
    : RemoteModelFactory<::Db::Player::IPlayerGameRewardVo, ::Db::Player::SimplePlayerGameRewardVo> {
  INJECT(PlayerGameRewardVoFactory(inject::Container& container))
      : RemoteModelFactory(container, "playerGameRewards") {}
};

struct PlayerXpProgressionVoFactory final
    : RemoteModelFactory<::Db::Player::IPlayerXpProgressionVo, ::Db::Player::SimplePlayerXpProgressionVo> {
  INJECT(PlayerXpProgressionVoFactory(inject::Container& container))
      : RemoteModelFactory(container, "playerXpProgression") {}
};

struct PopularLevelsFactory final
    : RemoteModelFactory<::Db::Player::IPopularLevels, ::Db::Player::SimplePopularLevels> {
  INJECT(PopularLevelsFactory(inject::Container& container))
      : RemoteModelFactory(container, "popularLevels") {}
};

}  // namespace Game::Utils::Factories
