// Points of a lesson that the server has to learn of: they travel with the next request.
#pragma once

#include <map>
#include <vector>

namespace Tolvane {

class RecPointPrepareInfo {
 public:
  void AddPair(int id, int state) { dict_[id] = state; }

  std::vector<int> GetRecIDArr() const;
  std::vector<int> GetRecStateArr() const;  // in the order of the ids

 private:
  std::map<int, int> dict_;  // states by record id
};

}  // namespace Tolvane
