/*
 * Splits the time of a frame by lap: whenever a system or a moment reports, the time and
 * allocations since the previous report go to its account. Step() restarts the watch, so what
 * happens between frames is charged to nobody. Systems() and Moments() turn the accounts into
 * averages per frame, less the cost of the measuring itself.
 */
#include "frame_profile.h"

#include <algorithm>
#include <array>

#include "allocations.h"
#include "core/loop/main_bootstrap.h"
#include "engine/device/device.h"
#include "ratio.h"
#include "types/class_name.h"

namespace {

// Indexed by the value of engine::Moment, so the order must follow that enum; the assertion below
// checks just the number.
constexpr std::array MomentNames{
    "background work", "input",        "physics updates", "fixed ticks", "simulation",  "step's end",
    "updates",         "timers",       "ticks",           "routines",    "agents",      "animators",
    "tweens",          "late updates", "late ticks",      "GUI",         "frame's end", "destruction"};
static_assert(MomentNames.size() == static_cast<std::size_t>(engine::Moment::Count));

// In a shorter lap the thread has not had to wait for a processor.
constexpr double LongLapSeconds = 100e-6;

double Seconds(std::chrono::duration<double> span) { return span.count(); }

std::vector<FrameProfile::Share> DearestFirst(std::vector<FrameProfile::Share> shares) {
  std::ranges::sort(shares, std::greater(), &FrameProfile::Share::seconds);
  return shares;
}

}  // namespace

FrameProfile::FrameProfile(engine::Device& device, MainBootstrap& loop)
    : device_(device), loop_(loop), moments_(MomentNames.size()) {
  // Each hook keeps a reference to its account, so moments_ gets its full size beforehand and must
  // not grow later.
  for (int moment = 0; Account & account : moments_)
    hooks_.push_back(device.frame().On(engine::Moment{moment++}, [this, &account] { Lap(account); }));
  // Keyed by the dynamic type: systems of the same class share an account, which is created at its
  // first lap.
  loop_.Watch([this](const ecs::ISystem& system) { Lap(systems_[&typeid(system)]); });

  // The mean of 100,000 laps around nothing; ShareOf() takes it off once per lap.
  Account empty;
  StartWatch();
  while (empty.laps < 100'000) Lap(empty);
  emptyLapSeconds_ = empty.seconds / static_cast<double>(empty.laps);
}

// The watcher captures this and must not stay with a loop that outlives the profile.
FrameProfile::~FrameProfile() { loop_.Watch(nullptr); }

void FrameProfile::Step() {
  ++frames_;
  StartWatch();
  device_.Step();
}

void FrameProfile::StartWatch() {
  allocationsAtLapStart_ = AllocationsSoFar();
  threadSecondsAtWatchStart_ = ThreadSeconds();
  lapStart_ = watchStart_ = Clock::now();
}

// By the wall clock, since the thread's own takes longer to ask than most systems take to run.
void FrameProfile::Lap(Account& account) {
  const Clock::time_point now = Clock::now();
  const double seconds = Seconds(now - std::exchange(lapStart_, now));
  account.seconds += seconds;
  account.allocations += AllocationsSoFar() - std::exchange(allocationsAtLapStart_, AllocationsSoFar());
  ++account.laps;
  if (seconds < LongLapSeconds) return;
  // Wall time beyond the thread's own time was spent waiting. If 300 µs have passed since the
  // watch started and the thread ran for 180, then 120 come off a lap of 250, leaving 130. The
  // clamp keeps a lap from going below zero.
  const double waited = Seconds(now - watchStart_) - (ThreadSeconds() - threadSecondsAtWatchStart_);
  account.seconds -= std::clamp(waited, 0.0, seconds);
  // Otherwise the same wait would be taken off the next long lap again.
  StartWatch();
}

// Needs at least one Step(), as it divides by frames_. Very short laps can come out below the
// empty one, hence the floor at zero.
FrameProfile::Share FrameProfile::ShareOf(std::string name, const Account& account) const {
  const double seconds = account.seconds - static_cast<double>(account.laps) * emptyLapSeconds_;
  return {std::move(name), std::max(seconds, 0.0) / frames_,
          static_cast<double>(account.allocations) / frames_};
}

std::vector<FrameProfile::Share> FrameProfile::Systems() const {
  std::vector<Share> shares;
  for (const auto& [type, account] : systems_) shares.push_back(ShareOf(types::ClassName(*type), account));
  return DearestFirst(std::move(shares));
}

std::vector<FrameProfile::Share> FrameProfile::Moments() const {
  std::vector<Share> shares;
  // The number of shares so far is also the index of the current moment.
  for (const Account& account : moments_) shares.push_back(ShareOf(MomentNames[shares.size()], account));
  return DearestFirst(std::move(shares));
}
