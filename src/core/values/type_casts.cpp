/*
 * Gives a value of one runtime type to a slot of another where the two types allow it. TryAssign
 * tries the ways in a fixed order: absence, the same type, the element of an optional, a wider
 * number, a reference, and last a conversion declared on the source record. TryCast runs the same
 * steps on a fresh slot, and IsCastableFrom only asks whether TryCast gave a result, so the three
 * agree on what fits.
 */
#include "core/values/type_casts.h"

#include <algorithm>
#include <cstdint>
#include <initializer_list>

#include "engine/content/assets.h"
#include "engine/objects/component.h"

namespace Core::Utils::AdditionalTypeExtensions {
namespace {

using types::TypeOf;
using types::ValueKind;
using types::ValueType;

// One row of the table in IsWidening: a number type and those that may be given to it.
struct Widening {
  types::TypeToken target;
  std::initializer_list<types::TypeToken> sources;
};

// Looks the pair up in a table with one row for each target. The direction counts: int32 goes into
// int64, but not the other way. The signed integers of fixed width stand in no row with an
// unsigned target, so a -1 among them cannot wrap round to a huge number. Equal types are not
// listed, as TryAssign settles them before it asks.
bool IsWidening(types::TypeToken to, types::TypeToken from) {
  static constexpr auto sbyte = TypeOf<std::int8_t>(), byte = TypeOf<std::uint8_t>();
  static constexpr auto shortInt = TypeOf<std::int16_t>(), ushort = TypeOf<std::uint16_t>();
  static constexpr auto integer = TypeOf<std::int32_t>(), uint = TypeOf<std::uint32_t>();
  static constexpr auto longInt = TypeOf<std::int64_t>(), ulong = TypeOf<std::uint64_t>();
  static constexpr auto character = TypeOf<char>(), single = TypeOf<float>();
  static const Widening widenings[] = {
      {TypeOf<double>(), {sbyte, byte, shortInt, ushort, integer, uint, longInt, ulong, character, single}},
      {single, {sbyte, byte, shortInt, ushort, integer, uint, longInt, ulong, character}},
      {ulong, {byte, ushort, uint, character}},
      {longInt, {sbyte, byte, shortInt, ushort, integer, uint, character}},
      {uint, {byte, ushort, character}},
      {integer, {sbyte, byte, shortInt, ushort, character}},
      {ushort, {byte, character}},
      {shortInt, {byte}},
  };
  const auto* found = std::ranges::find(widenings, to, &Widening::target);
  // A target without a row gives the end of the table, which must be ruled out before its sources
  // are read.
  return found != std::end(widenings) && std::ranges::count(found->sources, from) > 0;
}

// Call this only for a pair that IsWidening accepts: the static casts below take the kinds of both
// types for granted.
void Widen(const ValueType& to, void* slot, const types::Value& from) {
  const auto* integer = dynamic_cast<const types::IntegerType*>(from.Type());
  if (to.kind() != ValueKind::Float) {
    static_cast<const types::IntegerType&>(to).Set(slot, integer->Get(from.Data()));
    return;
  }
  const auto& target = static_cast<const types::FloatType&>(to);
  // Without an integer type the source is taken to be a float. An unsigned 64-bit number is turned
  // back to unsigned before it becomes a double; read as signed, 2^64 - 1 would arrive as -1.
  if (!integer)
    target.Set(slot, static_cast<const types::FloatType*>(from.Type())->Get(from.Data()));
  else if (integer->IsUnsigned64())
    target.Set(slot, static_cast<double>(static_cast<std::uint64_t>(integer->Get(from.Data()))));
  else
    target.Set(slot, static_cast<double>(integer->Get(from.Data())));
}

// These kinds have an empty state that an empty value can stand for. The others refuse it, so a
// number is not silently reset to 0.
bool MayBeAbsent(const ValueType& type) {
  switch (type.kind()) {
    case ValueKind::Text:
    case ValueKind::List:
    case ValueKind::Optional:
    case ValueKind::Reference:
      return true;
    default:
      return false;
  }
}

// A reference to an object of the slot's class, or of one below it.
bool TryRefer(const ValueType& to, void* slot, const types::Value& from) {
  // Once the slot is known to hold an object reference, the answer is final: a source of another
  // kind is refused, and otherwise Set reports whether the object was taken.
  if (const auto* target = dynamic_cast<const engine::ObjectReferenceType*>(&to)) {
    const auto* source = dynamic_cast<const engine::ObjectReferenceType*>(from.Type());
    return source && target->Set(slot, source->Get(from.Data()));
  }
  if (const auto* target = dynamic_cast<const engine::AssetReferenceType*>(&to)) {
    const auto* source = dynamic_cast<const engine::AssetReferenceType*>(from.Type());
    const std::shared_ptr<engine::Asset> asset = source ? source->Get(from.Data()) : nullptr;
    // A reference that yields no asset does not fit here, although an entirely empty value clears
    // such a slot in TryAssign.
    if (!asset || !target->Accepts(*asset)) return false;
    target->Set(slot, asset);
    return true;
  }
  return false;
}

bool TryConvert(const ValueType& to, void* slot, const types::Value& from) {
  const auto* record = dynamic_cast<const types::RecordType*>(from.Type());
  if (!record) return false;
  // The conversions are declared on the source, and the first whose target is exactly the slot's
  // type is used. They are not chained: a record that converts to int32 does not fit an int64 slot
  // by way of widening.
  for (const ImplicitConversion* conversion : record->attributes().All<ImplicitConversion>()) {
    if (conversion->to != to.token()) continue;
    // The converted value is a temporary that lives to the end of this statement, long enough for
    // Assign to read it.
    to.Assign(slot, conversion->convert(from.Data()).Data());
    return true;
  }
  return false;
}

}  // namespace

// The slot must already hold a live value of its type, since it is assigned to or destroyed here.
bool TryAssign(const ValueType& to, void* slot, const types::Value& from) {
  if (from.IsEmpty()) {
    if (!MayBeAbsent(to)) return false;
    // Destroying and constructing in the same memory leaves the slot in the state of a fresh
    // value, whatever it held before.
    to.Destroy(slot);
    to.Construct(slot);
    return true;
  }
  if (to.token() == from.Type()->token()) {
    to.Assign(slot, from.Data());
    return true;
  }
  if (to.kind() == ValueKind::Optional) {
    const auto& optional = static_cast<const types::OptionalType&>(to);
    // Only the exact element type is accepted: an int16 does not fit an optional int32, although
    // it would fit a plain one. The test comes before Emplace, so a refusal leaves the slot
    // untouched.
    if (optional.Element().token() != from.Type()->token()) return false;
    optional.Element().Assign(optional.Emplace(slot), from.Data());
    return true;
  }
  if (IsWidening(to.token(), from.Type()->token())) {
    Widen(to, slot, from);
    return true;
  }
  return TryRefer(to, slot, from) || TryConvert(to, slot, from);
}

// Works on a new slot of its own, so a failed attempt touches nothing of the caller's.
std::optional<types::Value> TryCast(const ValueType& to, const types::Value& from) {
  const std::shared_ptr<void> slot = to.New();
  if (!TryAssign(to, slot.get(), from)) return std::nullopt;
  return types::Value(to, slot.get());
}

// Does the whole conversion and drops the result, including a call of the record's convert
// function. Where the value is needed too, call TryCast once and test what it returns.
bool IsCastableFrom(const ValueType& to, const types::Value& from) { return TryCast(to, from).has_value(); }

}  // namespace Core::Utils::AdditionalTypeExtensions
