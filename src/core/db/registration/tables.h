#pragma once

namespace Db {

// Let content files name the configuration tables. In several sources, since describing all their records in
// one takes a compiler a minute.
void RegisterItemTables();
void RegisterSpawnTables();
void RegisterPlayerTables();
void RegisterSurroundingsTables();
void RegisterServiceTables();

}  // namespace Db
