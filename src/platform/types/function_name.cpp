/*
 * Reads a signature once from left to right, keeping the last two names outside template brackets
 * until the parameter list begins.
 */
#include "types/function_name.h"

#include <cctype>
#include <utility>

namespace types {

FunctionName FunctionNameOf(std::string_view full) {
  std::string signature(full);
  // As GCC and as clang spell it.
  for (const std::string_view unnamed : {"{anonymous}::", "(anonymous namespace)::"}) {
    // Clang's spelling holds a parenthesis and a space, which the loop below would take for the
    // end of the name.
    for (std::size_t at; (at = signature.find(unnamed)) != std::string::npos;)
      signature.erase(at, unnamed.size());
  }
  FunctionName method;
  int depth = 0;
  for (std::size_t at = 0; at < signature.size(); ++at) {
    const char letter = signature[at];
    // Copied whole, since operator< would upset the depth. Searching from at + 1 keeps the first
    // pair of operator()(int).
    if (depth == 0 && method.name == "operator" && !std::isalnum(static_cast<unsigned char>(letter))) {
      method.name += signature.substr(at, signature.find('(', at + 1) - at);
      break;
    }
    if (letter == '<' || letter == '>') {
      depth += letter == '<' ? 1 : -1;
    } else if (depth > 0) {
      continue;
    } else if (letter == '(') {
      break;
    } else if (letter == ' ') {
      method = {};  // that was the result's type
    } else if (letter != ':') {
      method.name += letter;
    } else if (!method.name.empty()) {
      method.owner = std::exchange(method.name, {});
    }
  }
  return method;
}

}  // namespace types
