#pragma once

// The game itself does not use this.

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/content/assets.h"
#include "engine/device/routines.h"
#include "web/request.h"

// Fetches tables from a spreadsheet in the network, through a script that the spreadsheet runs.
namespace Plugins::Extensions::SpreadsheetUtil {

class SpreadsheetSettings final : public engine::DataAsset {
 public:
  // Where the script answers.
  std::string Url;
  std::string Spreadsheet;
  std::string Password;
  // In seconds.
  float Timeout = 20;

  RECORD(SpreadsheetSettings, (Url), (Spreadsheet), (Password), (Timeout))
};

class SpreadsheetConnection {
 public:
  using Completed = std::function<void(const std::string& text)>;

  explicit SpreadsheetConnection(std::shared_ptr<const SpreadsheetSettings> settings)
      : settings_(std::move(settings)) {}

  // Posts the form and hands over what comes back. A failure is only logged.
  engine::Routine Create(web::Form form, Completed completed) const;

 private:
  std::shared_ptr<const SpreadsheetSettings> settings_;
};

class Spreadsheet {
 public:
  explicit Spreadsheet(SpreadsheetConnection connection) : connection_(std::move(connection)) {}

  // The text is the JSON of a JsonItems.
  engine::Routine GetTable(const std::string& name, SpreadsheetConnection::Completed completed) const;

 private:
  SpreadsheetConnection connection_;
};

namespace Models {

template <class Row>
struct JsonItems {
  std::vector<Row> List;

  RECORD(JsonItems, (List))
};

}  // namespace Models
}  // namespace Plugins::Extensions::SpreadsheetUtil
