/*
 * Posts a form to the configured address as a coroutine and hands the body of the answer to a
 * callback. GetTable names the wanted table, Create adds the spreadsheet and password from the
 * settings, and Fetch sends the request and waits for it frame by frame. The callback runs only on
 * success; a timeout or a connection error ends in the log alone.
 */
#include "core/utils/storage/spreadsheet.h"

#include "engine/device/device.h"
#include "types/log.h"
#include "types/text.h"
#include "web/network.h"

namespace Plugins::Extensions::SpreadsheetUtil {
namespace {

// The form holds the password, so nothing here may log it.
engine::Routine Fetch(web::Request request, double timeout, SpreadsheetConnection::Completed completed) {
  const engine::Clock& clock = engine::Device::Current().clock();
  const double start = clock.realtimeSinceStartup();
  const auto call = web::Send(std::move(request));
  while (!call->IsDone() && clock.realtimeSinceStartup() - start < timeout) co_await engine::NextFrame();

  const auto seconds = static_cast<float>(clock.realtimeSinceStartup() - start);
  // Asks the call again instead of the clock, so an answer that arrives in the very frame in which
  // the time runs out still counts.
  if (!call->IsDone()) {
    call->Abort();
    types::Log::Error("Time out: " + types::NumberText(seconds));
  } else if (!call->Error().empty()) {
    types::Log::Error(types::Format("Connection error after {0} seconds: {1} {0}", seconds, call->Error()));
  } else {
    completed(call->Body());
  }
}

}  // namespace

engine::Routine SpreadsheetConnection::Create(web::Form form, Completed completed) const {
  form.emplace_back("ssid", settings_->Spreadsheet);
  form.emplace_back("pass", settings_->Password);
  return Fetch(web::Request::Post(settings_->Url, form), settings_->Timeout, std::move(completed));
}

engine::Routine Spreadsheet::GetTable(const std::string& name,
                                      SpreadsheetConnection::Completed completed) const {
  return connection_.Create({{"action", "GetTableMapped"}, {"type", name}}, std::move(completed));
}

}  // namespace Plugins::Extensions::SpreadsheetUtil
