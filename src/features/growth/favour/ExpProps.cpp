#include "features/growth/favour/ExpProps.h"

#include "core/GuideEvents.h"
#include "core/UtilLog.h"
#include "features/growth/favour/ServantLevelUpPanel.h"
#include "features/guide/GuideLessonExecutor.h"
#include "features/guide/GuideLessonTree.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/buttons/PressButtons.h"
#include "ui/items/Article.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

void ExpProps::Awake() {
  UIPanelSingle::Awake();
  buttonEx = Owner()->Get<ButtonEx>();
  longPressButton = Owner()->Get<OnLongPressButton>();
  longPressButton->OnClickEvent = {this, [this] { Use(); }};
  longPressButton->OnTickEvent = {this, [this](int num) { Use(num); }};
}

void ExpProps::UpdatePanel() {
  constexpr float kOneDigit = 15, kDigitWidth = 5;
  UIPanelSingle::UpdatePanel();
  expPropsData = DataAs<ExpPropsData>();
  if (!expPropsData) return;
  const std::string exp = std::to_string(expPropsData->exp);
  article->SetData(expPropsData->articleData);
  SetText(expLabel, "+" + Grouped(expPropsData->exp));
  SetCount(expPropsData->count);
  SetKey(buttonEx, id);
  Place(ContainerPosition, {kOneDigit - kDigitWidth * static_cast<float>(exp.size() - 1), 0});
}

void ExpProps::SetCount(int count) {
  expPropsData->count = count;
  article->SetCount(count);
}

// A lesson waits for a single tap on one of the cells.
void ExpProps::Use(int num) {
  const Ref<ServantLevelUpPanel> panel = ServantLevelUpPanel::current;
  const Guide::GuideLessonExecutor& lessons = Guide::GuideLessonExecutor::GetInstance();
  if (!lessons.isRunning()) return panel->Use(this, num);
  if (num != 1 || !lessons.CurrentLessonTree->IsValidButtonExObj(buttonEx))
    return UtilLog::LogError("消耗药瓶数量及类型有误!id:{},num:{}", id, num);
  panel->Use(this, 1);
  Framework::Event::EventEngine::FireEvent_UIGuide(Guide::Event::BtnClickUIEvent(&*buttonEx));
}

void ExpProps::Describe(engine::TypeInfo<ExpProps>& type) { FIELDS(article, expLabel, ContainerPosition); }

}  // namespace Tolvane::Mirel::View::Panel
