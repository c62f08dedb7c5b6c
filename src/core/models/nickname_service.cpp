/*
 * Draws random nicknames without repeats from a list in the resources. Initialize has to come
 * first, since it reads the list once into names_; GetRandomNickname then draws among the names
 * not yet in given_ and starts over when all are used.
 */
#include "core/models/nickname_service.h"

#include <algorithm>

#include "engine/content/resources.h"
#include "engine/device/device.h"
#include "io/json.h"
#include "io/json_document.h"

namespace Core::Models::Nickname::Impl {

std::optional<NicknamesVo> LocalStorageNicknameDao::GetAllNicknames() {
  const auto list =
      engine::Device::Current().resources().Load<engine::TextAsset>("Settings/Game/NicknamesList");
  if (!list) return std::nullopt;
  try {
    return io::FromJson<NicknamesVo>(list->text);
  } catch (const io::TextError& error) {
    // Thrown anew with the name of the asset, so that the error tells which list is bad.
    throw io::TextError(list->name(), error.place(), error.reason());
  }
}

NicknameService::NicknameService(INicknameDao& nicknameDao) : nicknameDao_(nicknameDao) {}

void NicknameService::Initialize() { names_ = nicknameDao_.GetAllNicknames().value_or(NicknamesVo{}).names; }

std::string NicknameService::GetRandomNickname() {
  std::vector<std::string> free;
  const auto isFree = [&](const std::string& name) { return !given_.contains(name); };
  std::ranges::copy_if(names_, std::back_inserter(free), isFree);
  if (free.empty()) {
    if (names_.empty()) throw types::InvalidOperationError("[NicknameService] There are no nicknames");
    // With two different names, the third call comes here: both are free again, so it may repeat
    // the second.
    given_.clear();
    free = names_;
  }
  const int drawn = engine::Device::Current().random().Range(0, static_cast<int>(free.size()));
  return *given_.insert(free[drawn]).first;
}

void NicknameService::Dispose() { given_.clear(); }

}  // namespace Core::Models::Nickname::Impl
