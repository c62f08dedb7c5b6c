/*
 * Prepares rules tests with an inventory and the persistence bindings, and finds the path of a
 * stored file by its name.
 */
#pragma once

#include "persistence/general_state_dao.h"
#include "persistence/json/json_storage.h"
#include "persistence/module.h"
#include "rules_test.h"

class Stores : public RulesTest {
 protected:
  Stores() {
    UseInventory();
    Use(Modules::Persistence::BindAccess, Modules::Persistence::BindGameServices);
  }

  static std::filesystem::path File(const char* name) {
    return Game::Models::Persistence::PersistenceUtils::PathOf(name);
  }
};
