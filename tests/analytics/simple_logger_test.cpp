/*
 * Checks what a leveled logger writes to the engine's log: the time, the calling class and method,
 * and which messages pass its filters. A message goes through the switches, then to a handler with
 * a formatter and to the installed modules. The logger's settings are static and shared by all
 * tests, so the fixture puts them back after each one.
 */
#include <gmock/gmock.h>

#include "analytics/logging/simple_logger/logger.h"
#include "captured_log.h"
#include "engine/device/device.h"

namespace {

using namespace SimpleLogger;
using testing::ElementsAre;

// A template whose methods have awkward signatures, with angle brackets, commas and a call
// operator, from which the log must still draw the bare names Camp, Build and operator().
template <class T>
struct Camp {
  // Must equal the line of the Log call in Build, two lines further down; move them only together.
  static constexpr int BuildLine = __LINE__ + 2;
  static std::vector<std::pair<T, int>> Build(const std::string&) {
    Logger::Log(Level::Warning, "Done");
    return {};
  }
  void operator()() const {
    // The call sits in a lambda, but the log must name the enclosing operator().
    [] { Logger::Debug.Log(); }();
  }
};

struct Heard {};
struct Unheard {};

struct Module final : LoggerModule {
  std::string Name() const override { return "Module"; }
  void Initialize() override { calls.push_back("initialize"); }
  void BeforeLog() override { calls.push_back("before"); }
  void AfterLog(const LogMessage& message) override {
    // Joins the colour to the text, so a coloured "in " is heard as "in red" and one without
    // colour stays as it is.
    calls.push_back(message.Text + message.Color.value_or(""));
  }
  void ExceptionLog(const std::exception&) override { calls.push_back("exception"); }

  std::vector<std::string> calls;
};

class LeveledLog : public testing::Test {
 protected:
  void Use(std::shared_ptr<const ILoggerFormatter> formatter) {
    handler_ = std::make_shared<EngineConsoleHandler>(std::move(formatter));
    // The null handler is added on purpose: logging has to go on working with it.
    Logger::LoggerHandlerManager().AddHandler(handler_).AddHandler(nullptr);
  }
  void TearDown() override {
    Logger::LoggerHandlerManager().RemoveHandler(handler_);
    Logger::Configurator().RemoveClass<Heard>();
    Logger::Modules().Uninstall("Module");
    Logger::AllowedAllClasses(true);
    Logger::IsColored(false);
    Logger::On();
    Logger::DebugOn();
  }

  std::shared_ptr<ILoggerHandler> handler_;
  CapturedLog log_;
};

TEST_F(LeveledLog, NamesTimeAndCaller) {
  // The clock starts at 22:13 UTC, so an offset of one hour gives the expected 23:13.
  const engine::Device device({.utcOffset = types::TimeSpan::FromSeconds(3600)});
  Use(std::make_shared<DefaultLoggerFormatter>());
  Camp<Heard>::Build("");
  Camp<int>()();
  const std::string done =
      "14.11.2023 23:13: Warning [line: " + std::to_string(Camp<int>::BuildLine) + " Camp -> Build()]: Done";
  EXPECT_THAT(log_.lines,
              ElementsAre(done, testing::EndsWith(" Camp -> operator()()]: There is no message")));
  EXPECT_THAT(log_.troubles, ElementsAre(done));
}

TEST_F(LeveledLog, FiltersByClassAndSwitch) {
  Use(std::make_shared<ShortLoggerFormatter>());
  // From here on classes not listed are dropped, even at Severe, unless the message is forced or
  // an Error. Level None writes nothing even for a listed class, and Off silences errors too.
  Logger::Configurator().AddClass<Heard>("red");
  Logger::Log<Heard>(Level::Debug, "listed");
  Logger::Log<Heard>(Level::None, "no level");
  Logger::Log<Unheard>(Level::Severe, "not listed");
  Logger::Log<Unheard>(Level::Info, "forced", true);
  Logger::DebugOff();
  Logger::Log<Heard>(Level::Debug, "debug is off");
  Logger::Log<Unheard>(Level::Error, "error");
  Logger::Off();
  Logger::Log<Heard>(Level::Error, "all is off");
  EXPECT_THAT(log_.lines,
              ElementsAre("Debug, [Heard]: listed", "Info, [Unheard]: forced", "Error, [Unheard]: error"));
}

TEST_F(LeveledLog, TellsTheLatestModuleOfAName) {
  const auto first = std::make_shared<Module>(), second = std::make_shared<Module>();
  Logger::Modules().Install(first);
  // The second module takes the place of the first under the same name. The first was initialized
  // but hears no message.
  Logger::Modules().Install(second);
  Logger::IsColored(true);
  Logger::Configurator().AddClass<Heard>("red");
  Logger::Log<Heard>(Level::Info, "in ");
  Logger::Log(std::runtime_error("broken"));
  EXPECT_THAT(first->calls, ElementsAre("initialize"));
  EXPECT_THAT(second->calls, ElementsAre("initialize", "before", "in red", "before", "broken", "exception"));
}

}  // namespace
