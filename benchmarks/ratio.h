#pragma once

#include <benchmark/benchmark.h>

#include <ctime>

// Seconds that this thread has run: other work on the machine does not count. Asking takes about a
// microsecond, so what is measured should take a hundred or more.
inline double ThreadSeconds() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) * 1e-9;
}

// Runs the work and the plain work that it is measured against in turns, and reports how many times as long
// it took as "ratio". The time of the benchmark is that of the work alone.
template <class Work, class Plain>
void Compare(benchmark::State& state, Work work, Plain plain) {
  double worked = 0, plainly = 0;
  for (auto _ : state) {
    const double start = ThreadSeconds();
    work();
    const double middle = ThreadSeconds();
    plain();
    plainly += ThreadSeconds() - middle;
    worked += middle - start;
    state.SetIterationTime(middle - start);
  }
  state.counters["ratio"] = worked / plainly;
}

// The same for work that must be set up anew each time: both give the seconds of the part that counts.
template <class Work, class Plain>
void CompareTimed(benchmark::State& state, Work work, Plain plain) {
  double worked = 0, plainly = 0;
  for (auto _ : state) {
    const double seconds = work();
    worked += seconds;
    plainly += plain();
    state.SetIterationTime(seconds);
  }
  state.counters["ratio"] = worked / plainly;
}
