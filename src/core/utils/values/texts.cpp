/*
 * Joins a value's text to a path; an absolute part replaces the path.
 */
#include "core/utils/values/texts.h"

#include <filesystem>

std::string StringExtension::AddPath(std::string_view text, const types::Value& part) {
  return (std::filesystem::path(text) / part.ToText()).string();
}
