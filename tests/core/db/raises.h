/*
 * Makes a matcher for callables that must throw Error with exactly this message.
 */
#pragma once

#include <gmock/gmock.h>

#include <string>

#include "types/errors.h"

// EXPECT_THAT([&] { … }, Raises("The whole message"))
template <class Error = types::Error>
auto Raises(const std::string& message) {
  return testing::ThrowsMessage<Error>(testing::StrEq(message));
}
