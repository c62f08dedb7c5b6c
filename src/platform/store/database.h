#pragma once

#include <cstdint>
#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "types/value.h"

namespace store {

// Tables of records in one file, for the thread that opens it. A row is a described record of whole numbers
// and texts, one of which is its key "Id":
//
//   store::Database database(folder, 4);
//   database.DeclareTable<NoteRow>("Notes");
//   database.Open();
//   database.Insert("Notes", NoteRow{database.NewId(), "Hello"});
//
// No call waits: neither for a lock nor for the disk to sync. What a call has written survives the end of the
// process; a loss of power may take the latest changes. Trouble with the file raises nothing: a write answers
// false, and a read gives the rows that it could read and a warning in the log. Naming a table that is not
// declared with that row, or a column that it does not have, is an ArgumentError.
class Database {
 public:
  Database(const std::filesystem::path& folder, std::int64_t number);
  ~Database();
  Database(const Database&) = delete;
  Database& operator=(const Database&) = delete;

  // Before the database is opened.
  template <class Row>
  void DeclareTable(std::string name) {
    DeclareTable(std::move(name), types::RecordTypeOf<Row>());
  }

  // Takes the file for this object alone. A row from before one of its fields has that field's default. A
  // damaged one is set aside, and the database begins empty. One that is locked or cannot be written is left
  // as it is, and the rows last only until Close. The log warns of both.
  void Open();
  // From then on writes are refused quietly, and there are no rows.
  void Close();
  bool IsOpen() const;
  const std::filesystem::path& file() const;

  // False also when there is a row of that key.
  template <class Row>
  bool Insert(std::string_view table, const Row& row) {
    return Insert(table, types::RecordTypeOf<Row>(), &row);
  }
  // False also when there is no row of that key.
  template <class Row>
  bool Update(std::string_view table, const Row& row) {
    return Update(table, types::RecordTypeOf<Row>(), &row);
  }
  void Delete(std::string_view table, std::int64_t id);
  void DeleteAll(std::string_view table);

  // In the order of their keys: all rows, or those that have the value in that column.
  template <class Row>
  std::vector<Row> Select(std::string_view table, std::string_view column = {},
                          const types::Value& value = {}) {
    std::vector<Row> rows;
    Select(table, types::RecordTypeOf<Row>(), column, value, [&rows] { return &rows.emplace_back(); });
    return rows;
  }

  // One counter for all tables: larger than every id that the file has given out before.
  std::int64_t NewId();

 private:
  struct State;

  void DeclareTable(std::string name, const types::RecordType& shape);
  bool Insert(std::string_view table, const types::RecordType& shape, const void* row);
  bool Update(std::string_view table, const types::RecordType& shape, const void* row);
  void Select(std::string_view table, const types::RecordType& shape, std::string_view column,
              const types::Value& value, const std::function<void*()>& newRow);

  std::unique_ptr<State> state_;
};

}  // namespace store
