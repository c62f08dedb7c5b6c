#pragma once

#include <functional>
#include <memory>
#include <string_view>

class AttributeEntity;

namespace Game::Models::Buffs {
class BuffModel;
}

namespace Ecs::Buff::Services {

// Switches buffs on and off by name. It looks at the buffs of all characters, and not at requests that still
// wait.
struct IApplyOrRemoveBuffService {
  using CreateBuff = std::function<std::shared_ptr<::Game::Models::Buffs::BuffModel>()>;

  virtual ~IApplyOrRemoveBuffService() = default;
  // Makes a model and asks for its buff on that character, unless a buff of the name is live.
  virtual void TryApplyBuff(const AttributeEntity& entity, std::string_view buffName,
                            const CreateBuff& createBuff) = 0;
  // Asks for the end of the oldest live buff of the name, if there is any.
  virtual void TryRemoveBuff(std::string_view buffName) = 0;
};

}  // namespace Ecs::Buff::Services
