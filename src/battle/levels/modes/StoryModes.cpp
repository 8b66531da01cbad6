#include "battle/levels/modes/StoryModes.h"

#include "battle/levels/runtime/Battle2DUIManager.h"
#include "battle/requests/SettlementRequests.h"
#include "battle/units/hero/HeroEntity.h"
#include "core/PausePool.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "net/GuideLessonLocalManager.h"
#include "platforms/AdjustJP.h"
#include "rules/ProgressInfoHelper.h"
#include "ui/framework/layers/LessonStage.h"

namespace Tolvane::Mirel::Playmode {

namespace Text = engine::Text;

void StoryLineLocalGuideMode::OnLoadOutEnd() {
  NormalMode::OnLoadOutEnd();
  Guide::GuideLessonLocalManager::GetInstance().OnLoadIntoBattle();
}

// Guided battles

void GuideStoryMode::Init() {
  modeType = ModeType::guideStory;
  isCheckPreState = false;
}

void GuideStoryMode::ParseCardsSetting(std::string_view settingStr) {
  const std::vector<std::string> pieces = Text::Split(settingStr, "|");
  for (int slot = 0; slot < kTeamSize && slot < std::ssize(pieces); ++slot) {
    if (!pieces[slot].empty()) FillSlot(slot, pieces[slot]);
  }
}

void GuideStoryMode::FillSlot(int slotIdx, const std::string& piece) {
  const std::vector<std::string> pair = Text::Split(piece, "-");
  const std::optional<int64_t> servant = Text::ToInt64(pair.front());
  const std::optional<int64_t> weapon = Text::ToInt64(pair.back());
  if (pair.size() != 2 || !servant || !weapon)
    return UtilLog::LogError("id参数配置错误，pair.Length={} pairArr[i]:{}", pair.size(), piece);
  selectedSvCardIDArr[slotIdx] = *servant;
  selectedSvWeaponIDArr[slotIdx] = *weapon;
}

void GuideStoryMode::HandleLoadHero() {
  if (!IsFirstGuideBattle()) return NormalMode::HandleLoadHero();
  HeroEntity::CreateBodyHero("characters/1_b/player_104", false);
}

void GuideStoryMode::OnPreCombatBegin() {
  if (!IsFirstGuideBattle()) return NormalMode::OnPreCombatBegin();
  PreparePreCombat();
  if (PausePool::DemiPaused()) UtilLog::Log(" 首秀 战斗已暂停，不发送 进入evt");
  if (LessonStage::current)
    LessonStage::current->StartRoutine(EnterWhenUnpaused(this));
  else
    StartRunTask(EnterWhenUnpaused(this));
}

// On the lesson's stage this task outlives a battle that is quit.
engine::Routine GuideStoryMode::EnterWhenUnpaused(Ref<GuideStoryMode> mode) {
  while (PausePool::DemiPaused()) co_await engine::NextFrame();
  if (mode && mode->state == PlayModeState::PreCombat) mode->EnterFirstArea();
}

void GuideStoryMode::HandleFetchBattleResult(bool isWin, int) {
  if (!isWin) UtilLog::LogError("引导类关卡失败了 要提交progress，这是的设计么");
  if (IsFirstGuideBattle())
    TrackInJapan(AdjustJP::JP_ADJUST_EVENT_GUIDE_LVL1_WIN().c_str());
  else
    Data::Entity::ProgressInfoHelper::TrackJPStoryLine(GetInstanceID(), false, isWin);
  SendSettlement(std::make_shared<Data::NetIO::PushGuideStoryProgress>(isWin));
}

// The first battle's lesson goes on through the settlement.
void GuideStoryMode::HandleSettlementAnimation() {
  if (!IsFirstGuideBattle()) return NormalMode::HandleSettlementAnimation();
  mc.uiMngr.AddSettlementUI(View::Panel::SettlementAnimTypes::SkipAnim);
}

}  // namespace Tolvane::Mirel::Playmode
