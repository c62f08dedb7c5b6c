/*
 * Helpers on text and bytes that need nothing of the service's addresses: a test for blank text, a
 * test of a picture's address by its ending, and hexadecimal output.
 */
#include "analytics/client/transport/mv_utils.h"

#include <fmt/format.h>

#include <algorithm>
#include <array>

#include "types/trim.h"

namespace Plugins::MvAnalytics {

bool IMvUtils::IsNullEmptyOrWhitespace(std::string_view input) { return types::Trim(input).empty(); }

bool IMvUtils::IsPictureValid(std::string_view pictureUrl) {
  // Leading question marks go first, so "?a.png?x=1" comes down to "a.png". The endings are
  // matched in lower case only: "a.PNG" fails.
  pictureUrl.remove_prefix(std::min(pictureUrl.find_first_not_of('?'), pictureUrl.size()));
  const std::string_view file = pictureUrl.substr(0, pictureUrl.find('?'));
  return file.empty() || std::ranges::any_of(std::array{".png", ".jpg", ".jpeg", ".gif"},
                                             [file](const char* ending) { return file.ends_with(ending); });
}

std::string IMvUtils::GetStringFromBytes(std::span<const std::byte> bytes) {
  std::string text;
  for (const std::byte byte : bytes) text += fmt::format("{:02x}", std::to_integer<int>(byte));
  return text;
}

}  // namespace Plugins::MvAnalytics
