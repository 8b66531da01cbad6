// What requests and stories need of lessons.
#include "core/UtilLog.h"
#include "features/guide/GuideLessonExecutor.h"
#include "features/guide/json/Lesson.h"
#include "model/progress/Story.h"
#include "net/NetMsgBase.h"
#include "net/ProtocolManager.h"

namespace Tolvane {
namespace {

using namespace Mirel;

void AddLessonRecords(Data::NetIO::NetMsgBase& msg, const char* what, bool tellsItself) {
  const auto& lessons = Guide::GuideLessonExecutor::GetInstance();
  const auto lesson = lessons.isRunning() ? lessons.CurrentLesson : nullptr;
  if (!lesson) return;
  const RecPointPrepareInfo* records = tellsItself ? nullptr : lesson->GetCurrRecPointPrepareInfo();
  UtilLog::Log("引导中 要发送{}时 {}引导recInfo:{}", what, records ? "连带" : "不带", msg.code);
  if (!records) return;
  msg.AppendGuideRec2Arguments(records->GetRecIDArr(), records->GetRecStateArr());
  lesson->ClearCurrRecPointPrepareInfo();
}

void PlayStory(int64_t story, const Delegate<void(bool)>& onEnd) {
  Guide::GuideLessonExecutor::GetInstance().StartStoryLesson(story, onEnd);
}

}  // namespace

void ProvideProtocolManagerLesson() {
  Data::NetIO::ProtocolManager::AddLessonRecords = &AddLessonRecords;
  Data::Entity::Story::Play = &PlayStory;
}

}  // namespace Tolvane
