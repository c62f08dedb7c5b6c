/*
 * Makes a folder with a unique name and removes it with its contents.
 */
#include "temporary_folder.h"

#include <cstdlib>
#include <stdexcept>
#include <string>

TemporaryFolder::TemporaryFolder() {
  std::string pattern = std::filesystem::temp_directory_path() / "test-XXXXXX";
  // mkdtemp writes the chosen name over the X's, so pattern then holds the real path.
  if (!mkdtemp(pattern.data())) throw std::runtime_error("Cannot make " + pattern);
  path_ = pattern;
}

TemporaryFolder::~TemporaryFolder() {
  // Keeps a failed removal from throwing out of the destructor.
  std::error_code ignored;
  std::filesystem::remove_all(path_, ignored);
}
