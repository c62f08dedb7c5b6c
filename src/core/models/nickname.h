#pragma once

// The game itself does not use this.

#include <optional>
#include <string>
#include <vector>

#include "inject/service.h"
#include "types/record.h"

namespace Core::Models::Nickname {

struct NicknamesVo {
  std::vector<std::string> names;

  RECORD(NicknamesVo, (names))
};

struct INicknameDao {
  virtual ~INicknameDao() = default;
  // Nothing when there is no list of them.
  virtual std::optional<NicknamesVo> GetAllNicknames() = 0;
};

struct INicknameService : Implements<inject::IInitializable, inject::IDisposable> {
  // One that was not given before, as long as there is such a name; then all names may come again. An
  // InvalidOperationError when there are no nicknames at all.
  virtual std::string GetRandomNickname() = 0;
};

}  // namespace Core::Models::Nickname
