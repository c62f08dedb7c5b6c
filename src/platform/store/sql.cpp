/*
 * Lets the store talk to SQLite through objects that clean up after themselves, with failing
 * result codes raised as Error. A Connection compiles a statement's text once, keeps it, and lends
 * it out as a Run. The caller binds the parameters in order, steps, and reads the columns of the
 * current row; the end of the Run makes the statement ready for the next one. So two Runs of the
 * same text must not be alive at once, and a Run must not outlive its Connection.
 */
#include "store/sql.h"

#include <sqlite3.h>

namespace store::sql {
namespace {

void Check(int result, sqlite3* handle) {
  if (result == SQLITE_OK) return;
  // A plain error comes from tables of another shape than the statements expect.
  const bool isDamage = result == SQLITE_CORRUPT || result == SQLITE_NOTADB || result == SQLITE_ERROR;
  throw Error(sqlite3_errmsg(handle), isDamage);
}

}  // namespace

// A quote inside the name is doubled, as SQL wants it: a"b becomes "a""b".
std::string Quoted(std::string_view name) {
  std::string quoted = "\"";
  for (const char letter : name) quoted.append(letter == '"' ? 2 : 1, letter);
  return quoted + '"';
}

Run::~Run() {
  // The result is ignored: a reset repeats the error of the latest step, which Step has already
  // raised.
  sqlite3_reset(statement_);
  // A reset keeps the bindings, and a bound text is only a pointer into a string that may be gone
  // by the next run.
  sqlite3_clear_bindings(statement_);
}

Run& Run::Bind(std::int64_t number) {
  // SQLite counts parameters from 1, hence the increment first; columns count from 0.
  Check(sqlite3_bind_int64(statement_, ++bound_, number), sqlite3_db_handle(statement_));
  return *this;
}

Run& Run::Bind(const std::string& text) {
  Check(sqlite3_bind_text64(statement_, ++bound_, text.data(), text.size(), SQLITE_STATIC, SQLITE_UTF8),
        sqlite3_db_handle(statement_));
  return *this;
}

bool Run::Step() {
  const int result = sqlite3_step(statement_);
  // Both codes differ from SQLITE_OK although neither is a failure, so they must not reach Check.
  if (result != SQLITE_ROW && result != SQLITE_DONE) Check(result, sqlite3_db_handle(statement_));
  return result == SQLITE_ROW;
}

bool Run::IsNull(int column) const { return sqlite3_column_type(statement_, column) == SQLITE_NULL; }

std::int64_t Run::Number(int column) const { return sqlite3_column_int64(statement_, column); }

std::string Run::Text(int column) const {
  const auto* text = reinterpret_cast<const char*>(sqlite3_column_text(statement_, column));
  // The bytes are counted after the text is fetched, since fetching may convert the value. A NULL
  // gives an empty text; IsNull tells the two apart.
  return text ? std::string(text, sqlite3_column_bytes(statement_, column)) : std::string();
}

// SQLite refuses to close while statements remain. The map of statements is declared after the
// handle and so is destroyed before it.
void Connection::Free::operator()(sqlite3* handle) const { sqlite3_close(handle); }
void Connection::Free::operator()(sqlite3_stmt* statement) const { sqlite3_finalize(statement); }

Connection::Connection(const std::string& file) {
  sqlite3* handle = nullptr;
  const int result = sqlite3_open_v2(
      file.c_str(), &handle, SQLITE_OPEN_READWRITE | SQLITE_OPEN_CREATE | SQLITE_OPEN_NOMUTEX, nullptr);
  // Owned before the check: SQLite usually gives a handle even when opening fails, and it must be
  // closed after its message is read.
  handle_.reset(handle);
  Check(result, handle);
  // Otherwise the name of a missing column would be read as a text.
  sqlite3_db_config(handle, SQLITE_DBCONFIG_DQS_DML, 0, nullptr);
  // The game makes neither. One that comes with a file could run without end, or fill the disk.
  for (const int kind : {SQLITE_DBCONFIG_ENABLE_TRIGGER, SQLITE_DBCONFIG_ENABLE_VIEW})
    sqlite3_db_config(handle, kind, 0, nullptr);
}

void Connection::Execute(const std::string& script) {
  Check(sqlite3_exec(handle_.get(), script.c_str(), nullptr, nullptr, nullptr), handle_.get());
}

Run Connection::Prepare(const std::string& statement) {
  auto& prepared = statements_[statement];
  // A text that failed to compile leaves an empty entry, so the next call tries it again.
  if (!prepared) {
    sqlite3_stmt* made = nullptr;
    Check(sqlite3_prepare_v2(handle_.get(), statement.c_str(), -1, &made, nullptr), handle_.get());
    prepared.reset(made);
  }
  return Run(*prepared);
}

int Connection::Changes() const { return sqlite3_changes(handle_.get()); }

}  // namespace store::sql
