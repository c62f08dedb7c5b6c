#pragma once

namespace Db {

// Lets content files name the configuration tables.
void RegisterTables();

}  // namespace Db
