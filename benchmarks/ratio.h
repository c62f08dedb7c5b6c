#pragma once

#include <benchmark/benchmark.h>

#include <chrono>

// Runs the work and the plain work that it is measured against in turns, and reports how many times as long
// it took as "ratio". The time of the benchmark is that of the work alone.
template <class Work, class Plain>
void Compare(benchmark::State& state, Work work, Plain plain) {
  using Clock = std::chrono::steady_clock;
  std::chrono::duration<double> worked{}, plainly{};
  for (auto _ : state) {
    const auto start = Clock::now();
    work();
    const auto middle = Clock::now();
    plain();
    plainly += Clock::now() - middle;
    worked += middle - start;
    state.SetIterationTime(std::chrono::duration<double>(middle - start).count());
  }
  state.counters["ratio"] = worked / plainly;
}
