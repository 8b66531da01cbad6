// Counts what a program allocates, its libraries included. For one source file of a program.
#pragma once

#include <benchmark/benchmark.h>

#include <atomic>
#include <cstddef>

inline std::atomic<int64_t> allocations = 0;

extern "C" {
void* __libc_malloc(size_t size);
void* __libc_calloc(size_t count, size_t size);
void* __libc_realloc(void* place, size_t size);

void* malloc(size_t size) { return ++allocations, __libc_malloc(size); }
void* calloc(size_t count, size_t size) { return ++allocations, __libc_calloc(count, size); }
void* realloc(void* place, size_t size) { return ++allocations, __libc_realloc(place, size); }
}

// Reports the allocations of each iteration from here to the end of the benchmark.
class CountAllocations {
 public:
  explicit CountAllocations(benchmark::State& state) : state_(state), before_(allocations) {}
  ~CountAllocations() {
    state_.counters["allocations"] =
        static_cast<double>(allocations - before_) / static_cast<double>(state_.iterations());
  }

 private:
  benchmark::State& state_;
  int64_t before_;
};
