#pragma once

#include <string>
#include <string_view>

// For putting addresses together.
namespace web {

// With one slash between the two, whether or not the base ends in one.
std::string Below(std::string_view base, std::string_view path);
// Any text as exactly one segment of a path: escaped, and "-" for one that is empty or only dots, which would
// change the path's meaning.
std::string PathSegment(std::string_view text);

bool IsHttps(std::string_view url);
// Of version 4 or 6, and nothing else.
bool IsIpAddress(std::string_view text);

}  // namespace web
