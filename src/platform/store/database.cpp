/*
 * Keeps rows of declared record shapes in an SQLite file and hands out ids for them. The
 * statements of a table are composed once, when it is declared, which must happen before Open.
 * Opening creates or extends the tables in the file; rows then go in and out field by field, in
 * the order of the shape's fields. When the file cannot be used, a database in memory takes its
 * place and callers go on as before.
 */
#include "store/database.h"

#include <fmt/format.h>
#include <fmt/ranges.h>

#include <algorithm>
#include <optional>

#include "store/sql.h"
#include "types/log.h"

namespace store {
namespace {

using types::Field;
using types::RecordType;
using types::ValueKind;

// The file's counter runs ahead of the ids in use by up to so many, which spares most of its writes.
constexpr std::int64_t IdsPerReservation = 1000;

bool IsText(const types::ValueType& type) { return type.kind() == ValueKind::Text; }

// The casts rest on the constructor of Table, which admits no fields but text and integers.
void Bind(sql::Run& run, const types::ValueType& type, const void* value) {
  if (IsText(type))
    run.Bind(static_cast<const types::TextType&>(type).Get(value));
  else
    run.Bind(static_cast<const types::IntegerType&>(type).Get(value));
}

void BindRow(sql::Run& run, const RecordType& shape, const void* row) {
  for (const Field& field : shape.fields()) Bind(run, field.Type(), field.In(row));
}

// Columns are counted along with the fields, also the null ones, so the statement must list them
// in field order.
void ReadRow(const sql::Run& run, const RecordType& shape, void* row) {
  int column = -1;
  for (const Field& field : shape.fields()) {
    // The row is older than this field, which keeps its default.
    if (run.IsNull(++column)) continue;
    if (IsText(field.Type())) {
      static_cast<const types::TextType&>(field.Type()).Set(field.In(row), run.Text(column));
    } else {
      const auto& type = static_cast<const types::IntegerType&>(field.Type());
      // A number beyond the field's range goes to the nearer end: a stored 300 becomes 255 in a
      // field of 0 to 255.
      type.Set(field.In(row), std::clamp(run.Number(column), type.Lowest(), type.Highest()));
    }
  }
}

// A declared table and the statements for it.
struct Table {
  Table(std::string tableName, const RecordType& rowShape) : name(std::move(tableName)), shape(&rowShape) {
    std::vector<std::string> columns, marks;
    std::size_t key = 0;
    for (const Field& field : shape->fields()) {
      const bool isText = IsText(field.Type());
      if (!isText && field.Type().kind() != ValueKind::Integer)
        throw types::ArgumentError(fmt::format("The table {} cannot hold the field {}", name, field.name));
      const bool isKey = !isText && field.name == std::string_view("Id");
      columns.push_back(sql::Quoted(field.name));
      definitions.push_back(columns.back() + (isText  ? " TEXT"
                                              : isKey ? " INTEGER PRIMARY KEY"
                                                      : " INTEGER"));
      // Numbered marks let the update use the key twice: with the fields Id and Name it ends in
      // "WHERE Id = ?1", so one way of binding a row serves both insert and update.
      marks.push_back(fmt::format("?{}", columns.size()));
      if (isKey) key = columns.size();
    }
    if (key == 0) throw types::ArgumentError(fmt::format("The rows of the table {} have no Id", name));

    const std::string table = sql::Quoted(name);
    const std::string all = fmt::format("{}", fmt::join(columns, ", "));
    const std::string values = fmt::format("{}", fmt::join(marks, ", "));
    addColumn = fmt::format("ALTER TABLE {} ADD COLUMN ", table);
    create = fmt::format("CREATE TABLE IF NOT EXISTS {} ({})", table, fmt::join(definitions, ", "));
    insert = fmt::format("INSERT INTO {} ({}) VALUES ({})", table, all, values);
    update = fmt::format("UPDATE {} SET ({}) = ({}) WHERE Id = ?{}", table, all, values, key);
    deleteAll = "DELETE FROM " + table;
    deleteOne = deleteAll + " WHERE Id = ?";
    select = fmt::format("SELECT {} FROM {}", all, table);
  }

  std::string name;
  // Declared compares this by address: the shape must outlive the database, and an equal copy of
  // it does not match.
  const RecordType* shape;
  // Of the columns, in the order of the fields.
  std::vector<std::string> definitions;
  std::string addColumn, create, insert, update, deleteAll, deleteOne, select;
};

}  // namespace

struct Database::State {
  // Without a shape any will do.
  const Table& Declared(std::string_view name, const RecordType* shape = nullptr) const {
    const auto table = std::ranges::find(tables, name, &Table::name);
    if (table == tables.end() || (shape && table->shape != shape))
      throw types::ArgumentError(fmt::format("There is no table {} with such rows", name));
    return *table;
  }

  // Those that its rows have gained since the file was written.
  void AddMissingColumns(const Table& table) {
    for (const Field& field : table.shape->fields()) {
      const std::string name = field.name;
      // SQLite ignores case in column names, so adding "name" beside an existing "Name" would
      // fail.
      const bool isThere =
          connection->Prepare("SELECT 1 FROM pragma_table_info(?) WHERE name = ? COLLATE NOCASE")
              .Bind(table.name)
              .Bind(name)
              .Step();
      // The field's distance from the first one is its index, which finds its definition. Older
      // rows hold null in the new column.
      if (!isThere)
        connection->Execute(table.addColumn + table.definitions[&field - table.shape->fields().data()]);
    }
  }

  // Everything that can be wrong with the file shows here, not in the middle of the game.
  void Connect(const std::string& name) {
    connection.emplace(name);
    // Exclusive locking is set before the journal mode, which spares SQLite a shared-memory file
    // beside the log. Without synchronous writes a power cut can harm the file; the check that
    // follows looks for that.
    connection->Execute(
        "PRAGMA locking_mode = EXCLUSIVE; PRAGMA synchronous = OFF; PRAGMA journal_mode = WAL");
    if (sql::Run check = connection->Prepare("PRAGMA quick_check(1)"); !check.Step() || check.Text(0) != "ok")
      throw sql::Error("its pages do not fit together", true);
    // One transaction covers the tables and the counter, so when a step throws, the file keeps the
    // tables it had.
    connection->Execute(
        "BEGIN IMMEDIATE; CREATE TABLE IF NOT EXISTS _Counter (Id INTEGER PRIMARY KEY, Reserved)");
    for (const Table& table : tables) {
      connection->Execute(table.create);
      AddMissingColumns(table);
      connection->Prepare(table.insert);
    }
    {
      sql::Run counter = connection->Prepare("SELECT Reserved FROM _Counter");
      lastId = counter.Step() ? counter.Number(0) : 0;
    }
    // The upper bound leaves room to add a reservation without overflow.
    if (lastId < 0 || lastId > INT64_MAX / 2) throw sql::Error("its counter is out of range", true);
    ReserveIds();
    connection->Execute("COMMIT");
  }

  void ConnectToFile() {
    try {
      Connect(file);
    } catch (const sql::Error& error) {
      if (!error.isDamage()) throw;
      Warn("is damaged and begins anew", error);
      // Closed first, so that this connection no longer holds the file when it is moved. The log
      // goes too, or the new file of the same name would meet the old one's.
      connection.reset();
      std::error_code ignored;  // the second try fails then
      std::filesystem::rename(file, file.string() + ".damaged", ignored);
      std::filesystem::remove(file.string() + "-wal", ignored);
      Connect(file);
    }
  }

  // The write comes first: when it throws, reservedId stays as it was. A new file reserves up to
  // 1000 and the ids run 1, 2, 3; the next opening starts from the stored 1000 and gives 1001, so
  // unused ids are skipped rather than given twice.
  void ReserveIds() {
    connection->Prepare("REPLACE INTO _Counter VALUES (0, ?)").Bind(lastId + IdsPerReservation).Step();
    reservedId = lastId + IdsPerReservation;
  }

  // Whether it has changed a row.
  template <class Binding>
  bool Write(const std::string& statement, Binding bind) {
    // A closed database gives false, as do an error and an update whose Id matches no row.
    if (!connection) return false;
    try {
      sql::Run run = connection->Prepare(statement);
      bind(run);
      run.Step();
      return connection->Changes() > 0;
    } catch (const sql::Error&) {
      return false;
    }
  }

  void Warn(std::string_view what, const sql::Error& error) const {
    types::Log::Warning(fmt::format("[Database] {} {}: {}", file.filename().string(), what, error.what()));
  }

  std::filesystem::path file;
  std::vector<Table> tables;
  std::optional<sql::Connection> connection;
  std::int64_t lastId = 0;
  std::int64_t reservedId = 0;
};

Database::Database(const std::filesystem::path& folder, std::int64_t number)
    : state_(std::make_unique<State>()) {
  state_->file = std::filesystem::absolute(folder) / fmt::format("store{}.sqlite", number);
}

Database::~Database() = default;

// Open creates the tables, so one declared after it would have no place in the file.
void Database::DeclareTable(std::string name, const RecordType& shape) {
  if (IsOpen()) throw types::InvalidOperationError("The table " + name + " comes after the opening");
  state_->tables.emplace_back(std::move(name), shape);
}

void Database::Open() {
  if (IsOpen()) return;
  try {
    state_->ConnectToFile();
  } catch (const sql::Error& error) {
    state_->Warn("cannot be used; nothing is kept beyond this run", error);
    // Connecting anew drops the failed connection; the tables begin empty and the ids at 1.
    state_->Connect(":memory:");
  }
}

// Afterwards writes give false, Select finds no rows, and NewId counts on in memory alone.
void Database::Close() { state_->connection.reset(); }
bool Database::IsOpen() const { return state_->connection.has_value(); }
const std::filesystem::path& Database::file() const { return state_->file; }

bool Database::Insert(std::string_view table, const RecordType& shape, const void* row) {
  return state_->Write(state_->Declared(table, &shape).insert,
                       [&](sql::Run& run) { BindRow(run, shape, row); });
}

bool Database::Update(std::string_view table, const RecordType& shape, const void* row) {
  return state_->Write(state_->Declared(table, &shape).update,
                       [&](sql::Run& run) { BindRow(run, shape, row); });
}

void Database::Delete(std::string_view table, std::int64_t id) {
  state_->Write(state_->Declared(table).deleteOne, [id](sql::Run& run) { run.Bind(id); });
}

void Database::DeleteAll(std::string_view table) {
  state_->Write(state_->Declared(table).deleteAll, [](sql::Run&) {});
}

// Calls newRow once for each row found and fills the memory it returns, which must have the given
// shape. An empty column name selects all rows. When reading fails midway, the rows already
// delivered stay.
void Database::Select(std::string_view table, const RecordType& shape, std::string_view column,
                      const types::Value& value, const std::function<void*()>& newRow) {
  std::string statement = state_->Declared(table, &shape).select;
  if (!column.empty()) {
    const Field* field = shape.Find(column);
    // Bind goes by the value's own type, so its kind must match the column's. Checked before
    // IsOpen, so that a wrong call throws even on a closed database.
    if (!field || value.IsEmpty() || value.Type()->kind() != field->Type().kind())
      throw types::ArgumentError(fmt::format("The table {} has no column {} for such values", table, column));
    statement += " WHERE " + sql::Quoted(field->name) + " = ?";
  }
  if (!IsOpen()) return;
  try {
    sql::Run run = state_->connection->Prepare(statement + " ORDER BY Id");
    if (!column.empty()) Bind(run, *value.Type(), value.Data());
    while (run.Step()) ReadRow(run, shape, newRow());
  } catch (const sql::Error& error) {
    state_->Warn("cannot be read", error);
  }
}

std::int64_t Database::NewId() {
  try {
    if (IsOpen() && state_->lastId >= state_->reservedId) state_->ReserveIds();
  } catch (const sql::Error&) {
    // The row that gets the id will hardly be written either; the next id tries again.
  }
  return ++state_->lastId;
}

}  // namespace store
