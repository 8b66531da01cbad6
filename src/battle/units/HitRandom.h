// A roll whose chance rises with each miss, and that hits for sure at its last try.
#pragma once

#include <cstdint>
#include <map>
#include <utility>

namespace Tolvane {

class HitRandom {
 public:
  struct RandomRow {
    float initRate, increaseRate;  // the chance of the first try, and what each miss adds to it
  };
  using Table = std::map<std::pair<int, int>, RandomRow>;  // by nominal rate and number of tries

  static Table& table();
  static void GenTableRow(int rate, int times, float initRate, float increaseRate);  // an existing row stays

  // Without a row in the table, which is logged, only the last try hits.
  HitRandom(int rate, int hitCountMax);
  bool IsHit(int64_t randomId);  // draws from that random stream; 0 is the shared generator

  float curRate() const { return curRate_; }
  int curCount() const { return curCount_; }  // misses since the last hit
  float Rnd() const { return rnd_; }          // the latest draw

 private:
  RandomRow row_;
  int hitCountMax_;
  int curCount_ = 0;
  float curRate_;
  float rnd_ = 0;
};

}  // namespace Tolvane
