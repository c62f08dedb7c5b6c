/*
 * Carries out the operations that type descriptions offer on untyped memory: making, copying,
 * comparing and destroying values, reading numbers of different widths, and turning values into
 * text. The lifetime operations go through a table of functions for the type, where a null entry
 * means that the type lacks the operation. Lists and optionals hand the text of what they hold to
 * the description of their element.
 */
#include "types/value_type.h"

#include <cstring>
#include <limits>

#include "types/text.h"

namespace types {
namespace {

std::shared_ptr<void> Store(const ValueType& type, const auto& construct) {
  // The delete must get the same alignment as the new below.
  const auto release = [&type](void* memory) {
    ::operator delete(memory, std::align_val_t(type.alignment()));
  };
  // Until a value exists, this guard only frees the memory: if construct throws, there is nothing
  // to destroy.
  std::unique_ptr<void, decltype(release)> memory(
      ::operator new(type.size(), std::align_val_t(type.alignment())), release);
  construct(memory.get());
  // From here on the pointer destroys the value first and then frees its storage. It refers to the
  // description, which must therefore outlive it.
  return {memory.release(), [&type, release](void* value) {
            type.Destroy(value);
            release(value);
          }};
}

}  // namespace

void ValueType::Construct(void* at) const {
  if (!lifetime_.construct) ThrowUnable("made");
  lifetime_.construct(at);
}

void ValueType::CopyConstruct(void* at, const void* from) const {
  if (!lifetime_.copyConstruct) ThrowUnable("copied");
  lifetime_.copyConstruct(at, from);
}

void ValueType::Destroy(void* value) const {
  // Unlike the other operations, a missing destroy function is no error; nothing is run.
  if (lifetime_.destroy) lifetime_.destroy(value);
}

void ValueType::Assign(void* value, const void* from) const {
  // Assigning a value to itself would otherwise destroy the source before it is copied.
  if (value == from) return;
  if (!lifetime_.copyConstruct) ThrowUnable("copied");  // while the value is still there
  Destroy(value);
  CopyConstruct(value, from);
}

bool ValueType::Equal(const void* left, const void* right) const {
  if (!lifetime_.equal) ThrowUnable("compared");
  return lifetime_.equal(left, right);
}

std::shared_ptr<void> ValueType::New() const {
  return Store(*this, [this](void* at) { Construct(at); });
}

std::shared_ptr<void> ValueType::NewCopy(const void* from) const {
  return Store(*this, [this, from](void* at) { CopyConstruct(at, from); });
}

void ValueType::ThrowUnable(const char* done) const {
  throw NotSupportedError("Values of " + token_.Name() + " cannot be " + done);
}

std::string ValueType::ToText(const void*, std::string_view) const { return token_.Name(); }

IntegerType::IntegerType(ValueKind kind, TypeToken token, const Lifetime& lifetime, bool isSigned,
                         std::span<const EnumMember> members)
    : ValueType(kind, token, lifetime), isSigned_(isSigned), members_(members) {}

// The lowest byte of a number comes first on every machine that the game runs on.
std::int64_t IntegerType::Get(const void* value) const {
  // Starts at zero because only size() bytes are filled in.
  std::uint64_t bits = 0;
  std::memcpy(&bits, value, size());
  // Moving the number to the top and back spreads its sign bit: a signed byte 0xFF is shifted by
  // 56 both ways and gives -1, while an unsigned one stays 255.
  const std::size_t unused = 64 - 8 * size();
  return isSigned_ ? static_cast<std::int64_t>(bits << unused) >> unused : static_cast<std::int64_t>(bits);
}
void IntegerType::Set(void* value, std::int64_t number) const { std::memcpy(value, &number, size()); }

// For one signed byte, -1 shifted by 7 gives -128.
std::int64_t IntegerType::Lowest() const { return isSigned_ ? std::int64_t{-1} << (8 * size() - 1) : 0; }

std::int64_t IntegerType::Highest() const {
  if (kind() == ValueKind::Bool) return 1;
  const std::size_t bits = 8 * size() - (isSigned_ ? 1 : 0);
  // Two signed bytes leave 15 bits, so 32767. Eight-byte types have 63 or 64 bits, too many for
  // the shift, and get the highest std::int64_t, signed or not.
  return bits < 63 ? (std::int64_t{1} << bits) - 1 : std::numeric_limits<std::int64_t>::max();
}

std::string IntegerType::ToText(const void* value, std::string_view format) const {
  const std::int64_t number = Get(value);
  switch (kind()) {
    case ValueKind::Bool:
      return number != 0 ? "True" : "False";
    case ValueKind::Char:
      return std::string(1, static_cast<char>(number));
    case ValueKind::Enum:
      // With another format, an enumeration is written as its number below.
      if (format.empty() || EqualsIgnoreCase(format, "G")) return EnumText(Members(), number);
      break;
    default:
      break;
  }
  // Unsigned numbers from 2^63 up arrive here as negative ones; the cast restores them, so -1
  // becomes 2^64 - 1.
  if (IsUnsigned64() && number < 0) return std::to_string(static_cast<std::uint64_t>(number));
  return FormatNumber(number, format);
}

std::string FloatType::ToText(const void* value, std::string_view format) const {
  const double number = Get(value);
  if (!format.empty()) return FormatNumber(number, format);
  // Get widened a float to double; narrowing it gives back the number that was stored.
  return size() == sizeof(float) ? NumberText(static_cast<float>(number)) : NumberText(number);
}

std::string TextType::ToText(const void* value, std::string_view) const { return Get(value); }

const void* ListType::At(const void* list, std::size_t index) const {
  if (index >= Size(list))
    throw ArgumentOutOfRangeError("index", std::to_string(index), "The list has no such place");
  // The data is untyped, so the step is counted in bytes: index 2 of four-byte elements lies 8
  // bytes in.
  return static_cast<const std::byte*>(access_.data(list)) + index * Element().size();
}

void* ListType::At(void* list, std::size_t index) const {
  // Dropping const is allowed because the caller passed a list that it may change.
  return const_cast<void*>(At(static_cast<const void*>(list), index));
}

std::string ListType::ToText(const void* value, std::string_view format) const {
  std::string text;
  for (std::size_t i = 0; i < Size(value); ++i) {
    if (i > 0) text += ", ";
    text += Element().ToText(At(value, i), format);
  }
  return text;
}

void OptionalType::Reset(void* optional) const {
  Destroy(optional);
  // A default-made optional is empty, and it is built in the same storage.
  Construct(optional);
}

std::string OptionalType::ToText(const void* value, std::string_view format) const {
  const void* held = Get(value);
  return held ? Element().ToText(held, format) : std::string();
}

}  // namespace types
