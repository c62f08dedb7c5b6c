/*
 * Gives each kind of failure its own exception type under one base, so a handler can catch a
 * single kind, the whole family through Error, or std::runtime_error along with the rest. Apart
 * from the out-of-range type, they add no data and differ only by type.
 */
#pragma once

#include <stdexcept>
#include <string>
#include <utility>

// The kinds of misuse and failure that callers tell apart.
namespace types {

class Error : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

class ArgumentError : public Error {
 public:
  using Error::Error;
};

// Carries the parameter's name and the refused value as text.
class ArgumentOutOfRangeError : public ArgumentError {
 public:
  ArgumentOutOfRangeError(std::string parameter, std::string value, const std::string& message)
      : ArgumentError(message), parameter_(std::move(parameter)), value_(std::move(value)) {}

  const std::string& parameter() const { return parameter_; }
  const std::string& value() const { return value_; }

 private:
  std::string parameter_;
  std::string value_;
};

class KeyNotFoundError : public Error {
 public:
  using Error::Error;
};

// Handlers for ArgumentError catch this too, so a handler of its own must stand before theirs.
// KeyNotFoundError is not an ArgumentError.
class DuplicateKeyError : public ArgumentError {
 public:
  using ArgumentError::ArgumentError;
};

class FormatError : public Error {
 public:
  using Error::Error;
};

class InvalidCastError : public Error {
 public:
  using Error::Error;
};

class InvalidOperationError : public Error {
 public:
  using Error::Error;
};

class NullReferenceError : public Error {
 public:
  using Error::Error;
};

class NotImplementedError : public Error {
 public:
  using Error::Error;
};

class NotSupportedError : public Error {
 public:
  using Error::Error;
};

}  // namespace types
