// Points of a lesson that the server has to learn of: they travel with the next request.
#pragma once

#include <map>
#include <string>
#include <vector>

namespace Tolvane {

namespace Mirel::Guide::DataModel {
class LessonTrigger;
}

class RecPointPrepareInfo {
 public:
  RecPointPrepareInfo() = default;
  // The state that a lesson has reached. The last one counts as LessonTrigger::RecOverState.
  RecPointPrepareInfo(int currRecID, const Mirel::Guide::DataModel::LessonTrigger& trigger, int state);
  void AddPair(int id, int state) { dict_[id] = state; }

  std::vector<int> GetRecIDArr() const;
  std::vector<int> GetRecStateArr() const;  // in the order of the ids
  std::vector<std::string> GetRecIDStrArr() const;
  std::vector<std::string> GetRecStateStrArr() const;

 private:
  std::map<int, int> dict_;  // states by record id
};

}  // namespace Tolvane
