/*
 * Joins the parts of a URL and classifies addresses by their text alone, without any look-up.
 */
#include "web/address.h"

#include <arpa/inet.h>

#include "types/text.h"

namespace web {

std::string Below(std::string_view base, std::string_view path) {
  // Takes one slash from each side at most: "a/" and "/b" give "a/b".
  if (base.ends_with('/')) base.remove_suffix(1);
  if (path.starts_with('/')) path.remove_prefix(1);
  return std::string(base).append(1, '/').append(path);
}

std::string PathSegment(std::string_view text) {
  // An empty text also gives npos.
  return text.find_first_not_of('.') == std::string_view::npos ? "-" : types::EscapeUrl(text);
}

bool IsHttps(std::string_view url) {
  constexpr std::string_view scheme = "https://";
  return types::EqualsIgnoreCase(url.substr(0, scheme.size()), scheme);
}

bool IsIpAddress(std::string_view text) {
  // inet_pton stops at the first NUL and would ignore whatever follows it.
  if (text.find('\0') != std::string_view::npos) return false;
  const std::string address(text);
  in6_addr parsed;
  return inet_pton(AF_INET, address.c_str(), &parsed) == 1 ||
         inet_pton(AF_INET6, address.c_str(), &parsed) == 1;
}

}  // namespace web
