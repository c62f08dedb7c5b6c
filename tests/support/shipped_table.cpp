/*
 * Finds a table's load path by searching the shipped settings folders.
 */
#include "shipped_table.h"

#include "project_root.h"

std::string ShippedTable(const std::string& name) {
  for (const auto& file : std::filesystem::recursive_directory_iterator(ShippedContent() / "Settings")) {
    // For "Items", a file "Settings/Shop/Items.asset.json" gives "Settings/Shop/Items".
    if (file.path().filename() == name + ".asset.json")
      return file.path().parent_path().lexically_relative(ShippedContent()) / name;
  }
  return name;
}
