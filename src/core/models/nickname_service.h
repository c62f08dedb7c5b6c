/*
 * Declares the reader of the nickname list and the service that draws from it; the service asks
 * the reader once, in Initialize.
 */
#pragma once

#include <set>

#include "core/models/nickname.h"

namespace Core::Models::Nickname::Impl {

// Reads the list that comes with the game.
class LocalStorageNicknameDao final : public Implements<INicknameDao> {
 public:
  std::optional<NicknamesVo> GetAllNicknames() override;
};

class NicknameService final : public Implements<INicknameService> {
 public:
  INJECT(NicknameService(INicknameDao& nicknameDao));

  void Initialize() override;
  std::string GetRandomNickname() override;
  void Dispose() override;

 private:
  INicknameDao& nicknameDao_;
  std::vector<std::string> names_;
  // Names drawn in the current round; emptied when none is left to draw, and by Dispose.
  std::set<std::string> given_;
};

}  // namespace Core::Models::Nickname::Impl
