#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>

#include "types/errors.h"

struct sqlite3;
struct sqlite3_stmt;

// The layer's own hold on SQLite. Values reach a statement only as bound parameters.
namespace store::sql {

class Error : public types::Error {
 public:
  Error(const std::string& message, bool isDamage) : types::Error(message), isDamage_(isDamage) {}
  // The file's content is at fault, not the moment or the rights.
  bool isDamage() const { return isDamage_; }

 private:
  bool isDamage_;
};

// As the name of a table or a column.
std::string Quoted(std::string_view name);

// One run of a prepared statement.
class Run {
 public:
  explicit Run(sqlite3_stmt& statement) : statement_(&statement) {}
  ~Run();
  Run(const Run&) = delete;
  Run& operator=(const Run&) = delete;

  // The next parameter. A text must stay until the run ends.
  Run& Bind(std::int64_t number);
  Run& Bind(const std::string& text);
  // True while it gives rows.
  bool Step();
  bool IsNull(int column) const;
  std::int64_t Number(int column) const;
  std::string Text(int column) const;

 private:
  sqlite3_stmt* statement_;
  int bound_ = 0;
};

// Whatever fails raises an Error.
class Connection {
 public:
  explicit Connection(const std::string& file);

  void Execute(const std::string& script);
  // Each text is compiled once.
  Run Prepare(const std::string& statement);
  // The rows that the latest write has changed.
  int Changes() const;

 private:
  struct Free {
    void operator()(sqlite3* handle) const;
    void operator()(sqlite3_stmt* statement) const;
  };

  std::unique_ptr<sqlite3, Free> handle_;
  std::map<std::string, std::unique_ptr<sqlite3_stmt, Free>, std::less<>> statements_;
};

}  // namespace store::sql
