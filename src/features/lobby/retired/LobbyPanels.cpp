#include "features/lobby/retired/LobbyPanels.h"

#include "config/ManagerCsv.h"
#include "config/TypeCsvConstant.h"
#include "core/UtilLog.h"
#include "engine/base/Random.h"
#include "engine/ui/UiTween.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "ui/framework/ScreenTools.h"
#include "ui/widgets/text/TweenLabel.h"

namespace Tolvane {

using namespace ScreenTools;

void LoadingBackToMainUI::Unload() {
  instance_ = nullptr;
  engine::Destroy(Owner());
}

void LoadingBackToMainUI::Start() {
  constexpr int kTips = 5;
  const int shown = engine::Random::Shared().Int(0, kTips);
  for (int i = 0; i < std::min(kTips, tipsContainer->ChildCount()); ++i) Show(tipsContainer->Child(i), i == shown);
}

void LoadingBackToMainUI::Describe(engine::TypeInfo<LoadingBackToMainUI>& type) { FIELDS(tipsContainer); }
void MoneyManager::Describe(engine::TypeInfo<MoneyManager>& type) { STATICS(Gold, SetGold); }

}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

void MPElement::MoneyChange(int moneyCount) {
  tweenLabel->Change(moneyCount);
  tweenScale->ResetToBeginning();
  tweenScale->PlayForward();
}

void MPElement::Describe(engine::TypeInfo<MPElement>& type) {
  FIELDS(tweenLabel, tweenScale);
  METHODS(TestFun);
}

void MoneyPanelUI::Describe(engine::TypeInfo<MoneyPanelUI>& type) {
  FIELDS(gold, power, diamond);
  METHODS(GoldChange, PowerChange, DiamondChange);
}

Ref<UserLevelUp> UserLevelUp::GetInstance() {
  return SharedPopup(current, "UI/Prefab/ChapterLevelUpPanel", AssetsType::UIPrefab);
}

void UserLevelUp::UpdatePanel() {
  constexpr const char* kDigits = "Level_Up_Num_";
  constexpr float kFirstDelay = 0.6f;
  UIPanelSingle::UpdatePanel();
  const int level = CurrentPlayer().Level();
  Show(box_title_level1);
  Show(box_title_level2, level >= 10);
  SetSpriteName(box_title_level1, kDigits + std::to_string(level < 10 ? level : level / 10));
  if (level >= 10) SetSpriteName(box_title_level2, kDigits + std::to_string(level % 10));

  mUserLevelData = DataAs<UserLevelUpData>();
  if (!mUserLevelData) return;
  const UserLevelUpData& data = *mUserLevelData;
  SetText(servantLevelLimitLabel, "Lv." + std::to_string(data.servantLevelLimit));
  SetText(vitLabel, Grouped(data.vit));
  SetText(vitLimitLabel, Grouped(data.vitLimit));
  SetText(servantLevelLimitFakeLabel, "Lv." + std::to_string(data.servantLevelLimitFake));
  SetText(vitFakeLabel, Grouped(data.vitFake));
  SetText(vitLimitFakeLabel, Grouped(data.vitLimitFake));
  CallLater("ShowBody1", kFirstDelay);
  GetText();
}

void UserLevelUp::GetText() {
  constexpr std::pair<const char*, const char*> kOpenings[] = {
      {"METHOD_OPEN_LEVEL_BUDOKAN", "METHOD_OPEN_TEXT_BUDOKAN"},
      {"METHOD_OPEN_LEVEL_VIREEN_TRIAL", "METHOD_OPEN_TEXT_VIREEN_TRIAL"},
      {"CORE_INSTANCE_MIN_LEVEL", "METHOD_OPEN_TEXT_BARRIER_MAZE"}};
  constexpr float kSecondDelay = 0.8f;
  for (const auto& [level, text] : kOpenings) {
    const TypeCsvConstant* opensAt = GameTables().GetConstant(level);
    const TypeCsvConstant* name = GameTables().GetConstant(text);
    if (!opensAt || !name || opensAt->value3 != CurrentPlayer().Level()) continue;
    SetText(body2_text, GameTables().GetName(name->value2));
    return CallLater("ShowBody2", kSecondDelay);
  }
}

void UserLevelUp::ShowBody1() { Show(body1); }
void UserLevelUp::ShowBody2() { Show(body2); }

void UserLevelUp::Disappear() {
  UIPanelSingle::Disappear();
  Hide(body1);
  Hide(body2);
  OnCloseAnimationComplete();
}

void UserLevelUp::Describe(engine::TypeInfo<UserLevelUp>& type) {
  FIELDS(levelLabel, servantLevelLimitLabel, vitLabel, vitLimitLabel, levelFakeLabel, servantLevelLimitFakeLabel,
         vitFakeLabel, vitLimitFakeLabel, body2_text, box_title_level1, box_title_level2, body1, body2);
  METHODS(ShowBody1, ShowBody2);
}

}  // namespace Tolvane::Mirel::View::Panel
