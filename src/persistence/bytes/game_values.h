/*
 * Adds the game's identifiers, enumerations and item states to the plain values that ByteReader
 * and ByteWriter handle. Each read function has a Write overload of the same width, and the two
 * must be changed together. Optional values go through one template on each side, which puts a
 * bool before the value.
 */
#pragma once

#include "core/uid.h"
#include "core/values/containers.h"
#include "core/values/objects.h"
#include "persistence/bytes/byte_format.h"
#include "persistence/unit_items.h"
#include "quests/statuses.h"

// The game's own values in the bytes of a saved game. An enumeration is read as whatever number stands there.
namespace ByteFormatter {

inline namespace ByteReaderExtensions {

inline Uid ReadUid(ByteReader& reader) { return Uid(reader.ReadInt32()); }
inline auto ReadContainerID(ByteReader& reader) {
  return static_cast<::Game::Models::Location::EContainerID>(reader.ReadByte());
}
inline auto ReadDropContainerType(ByteReader& reader) {
  return static_cast<::Db::DropContainer::EDropContainerType>(reader.ReadByte());
}
// Two bytes wide, unlike the other enumerations here, which take one.
inline auto ReadObjectType(ByteReader& reader) { return static_cast<::Db::EObjectType>(reader.ReadUInt16()); }
inline auto ReadQuestStatus(ByteReader& reader) {
  return static_cast<::Game::Models::Mission::EQuestStatus>(reader.ReadByte());
}
inline ::Ecs::Unit::Components::ItemAccessState ReadItemState(ByteReader& reader) {
  // Braces fix the order of evaluation, so the one-byte id is read before the two-byte amount,
  // three bytes in all.
  return {reader.ReadByte(), reader.ReadUInt16()};
}

// Takes the reader of the bare value as a pointer, from which T is deduced. An absent Uid takes
// one byte, a present one five: the flag and four for the number.
template <class T>
std::optional<T> ReadNullable(ByteReader& reader, T (*read)(ByteReader&)) {
  if (!reader.ReadBoolean()) return std::nullopt;
  return read(reader);
}
inline auto ReadNullableUid(ByteReader& reader) { return ReadNullable(reader, ReadUid); }
inline auto ReadContainerIDNullable(ByteReader& reader) { return ReadNullable(reader, ReadContainerID); }
inline auto ReadDropContainerTypeNullable(ByteReader& reader) {
  return ReadNullable(reader, ReadDropContainerType);
}
inline auto ReadObjectTypeNullable(ByteReader& reader) { return ReadNullable(reader, ReadObjectType); }
inline auto ReadQuestStatusNullable(ByteReader& reader) { return ReadNullable(reader, ReadQuestStatus); }

}  // namespace ByteReaderExtensions

// Free functions, found through their ByteWriter argument. The namespace is inline, so they count
// as members of ByteFormatter in that search.
inline namespace ByteWriterExtensions {

inline void Write(ByteWriter& writer, Uid uid) { writer.Write(static_cast<std::int32_t>(uid)); }
inline void Write(ByteWriter& writer, ::Game::Models::Location::EContainerID id) {
  writer.Write(static_cast<std::uint8_t>(id));
}
inline void Write(ByteWriter& writer, ::Db::DropContainer::EDropContainerType type) {
  writer.Write(static_cast<std::uint8_t>(type));
}
inline void Write(ByteWriter& writer, ::Db::EObjectType type) {
  writer.Write(static_cast<std::uint16_t>(type));
}
inline void Write(ByteWriter& writer, ::Game::Models::Mission::EQuestStatus status) {
  writer.Write(static_cast<std::uint8_t>(status));
}
inline void Write(ByteWriter& writer, const ::Ecs::Unit::Components::ItemAccessState& item) {
  // The casts keep only the low bits, so an id has to fit in one byte (up to 255) and an amount in
  // two (up to 65535).
  writer.Write(static_cast<std::uint8_t>(item.Id));
  writer.Write(static_cast<std::uint16_t>(item.Amount));
}

// The writer's own template for optionals passes the value to a member Write, which has no
// overload for these types; this one passes it to the free functions above.
template <class T>
void Write(ByteWriter& writer, const std::optional<T>& value) {
  writer.Write(value.has_value());
  if (value) Write(writer, *value);
}

}  // namespace ByteWriterExtensions
}  // namespace ByteFormatter
