/*
 * Copies the marked fields of a patch into a table, using the type descriptions of the records
 * instead of code for each table. ApplyPatch takes the fields in turn: keyed lists go record by
 * record through ApplyPatchToList, other values are assigned whole. Both pointers must be to
 * objects of the described type, as they arrive untyped.
 */
#include "core/db/tables/patchable_table.h"

namespace Db::SettingsPatch::PatchExtension {
namespace {

using types::Field;

// What JSON texts do not hold, such as references to assets, stays.
void Replace(const types::RecordType& type, void* record, const void* with) {
  for (const Field& field : type.fields()) {
    if (!field.attributes.Find<types::NotInJson>()) field.Type().Assign(field.In(record), field.In(with));
  }
}

void ApplyPatchToList(const types::ListType& type, const std::string& key, void* subject, const void* patch) {
  // The casts rest on how Patched is used: a key may be given only on a list of records that have
  // a field of that name.
  const auto& record = static_cast<const types::RecordType&>(type.Element());
  const Field& keyField = *record.Find(key);
  const types::ValueType& keyType = keyField.Type();
  const std::size_t count = type.Size(patch);
  // The patch's record with that key among the first so many, or null.
  const auto find = [&](const void* wanted, std::size_t size) -> const void* {
    for (std::size_t index = 0; index < size; ++index) {
      const void* candidate = type.At(patch, index);
      if (keyType.Equal(keyField.In(candidate), wanted)) return candidate;
    }
    return nullptr;
  };
  // All records of the patch are checked before the first is applied, so a bad one leaves this
  // list unchanged.
  for (std::size_t index = 0; index < count; ++index) {
    const void* given = keyField.In(type.At(patch, index));
    const std::string text = keyType.ToText(given, {});
    if (text.empty()) throw types::ArgumentError("A patch has a record without " + key);
    // Only earlier records are searched, or each would find itself. With keys A, B, A, the third
    // finds the first and throws.
    if (find(given, index)) throw types::DuplicateKeyError("A patch has two records for " + text);
  }
  // Walks the stored records, not the patch: with A, B, C stored and B, D in the patch, B is
  // replaced and D is ignored.
  for (std::size_t index = 0; index < type.Size(subject); ++index) {
    void* const stored = type.At(subject, index);
    if (const void* found = find(keyField.In(stored), count)) Replace(record, stored, found);
  }
}

}  // namespace

void ApplyPatch(const types::RecordType& type, void* table, const void* patch) {
  for (const Field& field : type.fields()) {
    const Patched* patched = field.attributes.Find<Patched>();
    if (!patched) continue;
    void* const value = field.In(table);
    const void* const given = field.In(patch);
    if (!patched->key.empty()) {
      ApplyPatchToList(static_cast<const types::ListType&>(field.Type()), patched->key, value, given);
    } else if (field.Type().kind() != types::ValueKind::Optional ||
               static_cast<const types::OptionalType&>(field.Type()).Get(given)) {
      // A plain value cannot say that it is absent, so even a 0 in the patch is copied.
      field.Type().Assign(value, given);
    }
  }
}

}  // namespace Db::SettingsPatch::PatchExtension
