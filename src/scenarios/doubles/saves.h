#pragma once

#include <memory>
#include <optional>

#include "persistence/general_state_dao.h"

namespace Tests::Helpers::Mock {

// Keeps and hands out copies: the game blanks a snapshot when it has done with it.
template <class T>
class InMemoryDao : public Implements<MvUtils::Dao::IDao<T>> {
 public:
  void Save(std::shared_ptr<T> entity) override { entity_ = *entity; }
  std::shared_ptr<T> Load() override { return entity_ ? std::make_shared<T>(*entity_) : nullptr; }
  void Remove() override { entity_.reset(); }

 protected:
  std::optional<T> entity_;
};

// Without bytes, threads or files, and without a backup.
class InMemoryGeneralStateDao final
    : public Extends<InMemoryDao<Ecs::Access::GeneralState>, Game::Models::Persistence::IGeneralStateDao> {
 public:
  bool SaveInProgress() const override { return false; }
  void WhenSaved(std::function<void()> call) override { call(); }
  bool Exists() const override { return entity_.has_value(); }
  void SetAsideDamaged() override { Remove(); }
};

}  // namespace Tests::Helpers::Mock
