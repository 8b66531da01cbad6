#include "features/guide/RecPointPrepareInfo.h"

#include "core/UtilLog.h"
#include "model/guide/LessonTrigger.h"

namespace Tolvane {
namespace {

std::vector<std::string> AsTexts(const std::vector<int>& numbers) {
  std::vector<std::string> texts;
  for (int number : numbers) texts.push_back(std::to_string(number));
  return texts;
}

}  // namespace

RecPointPrepareInfo::RecPointPrepareInfo(int currRecID, const Mirel::Guide::DataModel::LessonTrigger& trigger,
                                         int state) {
  const int last = trigger.maxRecState();
  if (state > last) UtilLog::LogError("存在配置错误:当前state:{} max:{}", state, last);
  AddPair(currRecID, state == last ? trigger.RecOverState : state);
}

std::vector<int> RecPointPrepareInfo::GetRecIDArr() const {
  std::vector<int> ids;
  for (const auto& [id, state] : dict_) ids.push_back(id);
  return ids;
}

std::vector<int> RecPointPrepareInfo::GetRecStateArr() const {
  std::vector<int> states;
  for (const auto& [id, state] : dict_) states.push_back(state);
  return states;
}

std::vector<std::string> RecPointPrepareInfo::GetRecIDStrArr() const { return AsTexts(GetRecIDArr()); }
std::vector<std::string> RecPointPrepareInfo::GetRecStateStrArr() const { return AsTexts(GetRecStateArr()); }

}  // namespace Tolvane
