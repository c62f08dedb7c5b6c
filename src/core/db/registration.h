#pragma once

// Let content files name the configuration tables. In several sources, since describing all their records in
// one takes a compiler a minute.
namespace Modules::Core::Db {

void RegisterItemTables();
void RegisterSpawnTables();
void RegisterPlayerTables();
void RegisterSurroundingsTables();
void RegisterServiceTables();

}  // namespace Modules::Core::Db
