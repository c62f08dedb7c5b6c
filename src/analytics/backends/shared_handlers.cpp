/*
 * Shapes the events that several back ends have in common and passes them to the sink that each
 * base was given, so a subclass brings little more than its sink and tags. The UI handlers meet in
 * AUiSender::Send, which adds the window names on request; the others call their sink directly. A
 * sink must hold a function, since it is called without a check.
 */
#include "analytics/backends/shared_handlers.h"

#include "types/log.h"
#include "types/text.h"

namespace Libs::Analytics {

using types::Format;
using types::Log;
using types::ValueMap;

void AKitAdHandler::PublishEvent(ValueMap& segment, bool, std::optional<double> duration) {
  // The segment is the caller's own map, so the duration stays in it after the call. Without a
  // duration no such key is added.
  if (duration) segment.Add("duration", *duration);
  if (IsCompletedVideo(segment)) send_("ad.impression.vast", std::nullopt);
  send_("ad", segment);
}

void AKitViewHandler::PublishOpenView(const std::string& name) {
  Log::Info(Format("[{0}] Open window {1}", tag_, name));
  send_("openview", ValueMap{{"view", name}});
}

void AKitViewHandler::PublishCloseView(const std::string& name) {
  Log::Info(Format("[{0}] Close window {1}", tag_, name));
  send_("closeview", ValueMap{{"view", name}});
}

// The parameters come by value, so the "windows" entry goes into a copy that is then moved on to
// the sink.
void AUiSender::Send(ValueMap parameters, bool applyPreviousWindowsNames) const {
  if (applyPreviousWindowsNames) parameters.Add("windows", GetWindowNamesInQueue());
  send_("ui", std::move(parameters));
}

void AKitUiHandler::SendButtonClickEvent(const std::string& key, bool applyPreviousWindowsNames) {
  Log::Info(Format("[{0}] Send event, button: {1}", tag_, key));
  Send({{"button", key}}, applyPreviousWindowsNames);
}

void AKitUiHandler::SendChangeToggleEvent(const std::string& key, bool isOn, bool applyPreviousWindowsNames) {
  Log::Info(Format("[{0}] Send event, toggle: {1}, is on: {2}", tag_, key, isOn));
  Send({{"toggle", key}, {"isOn", isOn}}, applyPreviousWindowsNames);
}

// For a button "shop" this sends {"key": "shop", "type": "button"}, where AKitUiHandler would send
// {"button": "shop"}.
void ASegmentUiHandler::SendButtonClickEvent(const std::string& key, bool applyPreviousWindowsNames) {
  Log::Info(Format("[{0}] Send ui button event: {1}", buttonTag_, key));
  Send({{"key", key}, {"type", "button"}}, applyPreviousWindowsNames);
}

void ASegmentUiHandler::SendChangeToggleEvent(const std::string& key, bool isOn,
                                              bool applyPreviousWindowsNames) {
  Log::Info(Format("[{0}] Send ui toggle event: {1}", toggleTag_, key));
  Send({{"key", key}, {"type", "toggle"}, {"value", isOn}}, applyPreviousWindowsNames);
}

void ASettingsSender::PublishEvent(const std::string& parameter, float value) {
  Log::Info(Format("[{0}] Settings, parameter: {1}, value: {2}", tag_, parameter, value));
  send_("settings", ValueMap{{"parameter", parameter}, {"value", value}});
}

}  // namespace Libs::Analytics
