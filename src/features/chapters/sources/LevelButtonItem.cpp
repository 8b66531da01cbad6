#include "features/chapters/sources/LevelButtonItem.h"

#include "config/NeededRow.h"
#include "config/TypeCsvInstance.h"
#include "config/TypeCsvInstanceSet.h"
#include "config/TypeCsvShopBigSet.h"
#include "core/GlobalConstant.h"
#include "core/GlobalErrorCode.h"
#include "features/chapters/SweepTools.h"
#include "features/chapters/daily/DailyPanelControl.h"
#include "features/chapters/map/LevelIcons.h"
#include "model/GameDataHelper.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/progress/ActionResult.h"
#include "model/progress/LevelRecords.h"
#include "model/progress/Progress.h"
#include "rules/ProgressInfoHelper.h"
#include "rules/TrialGlobal.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/screens/ShopData.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using namespace SweepTools;
using Data::Entity::GameDataHelper;
using Data::Entity::ProgressInfoHelper;
using Playmode::ActionResult;

// The records

std::vector<std::shared_ptr<LevelButtonItemData>> LevelButtonItemData::OfLevels(const std::vector<int64_t>& levels) {
  std::vector<std::shared_ptr<LevelButtonItemData>> sources;
  for (int64_t level : levels) {
    if (CurrentUser().GetProgress().GetLevelByID(level))
      sources.push_back(std::make_shared<LevelButtonItemData>(level, 0));
  }
  return sources;
}

std::vector<std::shared_ptr<LevelButtonItemData>> LevelButtonItemData::OfShops(const std::vector<int64_t>& shops) {
  std::vector<std::shared_ptr<LevelButtonItemData>> sources;
  for (int64_t shop : shops) sources.push_back(std::make_shared<LevelButtonItemData>(0, shop));
  return sources;
}

// Drawing

void LevelButtonItem::Awake() {
  UIPanelSingle::Awake();
  OnClick(gotoButton, {this, [this] { OnGotoWay(Ref<LevelButtonItem>(this)); }});
  OnClick(sweepButton, {this, [this] { Sweep(1); }});
  OnClick(multSweepButton, {this, [this] { Sweep(MostSweeps(id)); }});
}

void LevelButtonItem::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  lData = DataAs<LevelButtonItemData>();
  if (!lData) return;
  sourceKind = SourceKind::None;
  isChapterUnlock = isLevelUnlock = isNormal = false;
  levelTableData = nullptr;
  chapterTableData = nullptr;
  SetTint(levelName, Kit::kWhite);
  SetText(levelName, "");
  SetText(note, "");
  Hide(icon);
  Hide(lockIcon);
  if (lData->shop > 0)
    DrawShop();
  else
    DrawLevel();
  DrawButtons();
}

void LevelButtonItem::DrawLevel() {
  levelTableData = NeededRow(&ManagerCsv::GetInstance, id);
  if (!levelTableData) return;
  const int64_t chapter = levelTableData->instance_set_attached;
  chapterTableData = NeededRow(&ManagerCsv::GetInstanceSet, chapter);
  isChapterUnlock = ProgressInfoHelper::isInstanceSetUnLock(chapter);
  isLevelUnlock = ProgressInfoHelper::isInstanceUnLock(id);
  Show(lockIcon, !isLevelUnlock);
  if (chapterTableData && chapterTableData->instance_set_type == GlobalConstant::INSTANCE_SET_TYPE_DAILY)
    DrawDailyLevel();
  else
    DrawMainLevel();
}

void LevelButtonItem::DrawDailyLevel() {
  sourceKind = SourceKind::Daily;
  DrawFrame("List_Daily_Checkpoint");
  const std::string name = GameTables().GetName(levelTableData->instance_name);
  SetText(levelName, UITool::GetRichText(name, dailyColor) + AttemptsLeft());
  SetText(note, StaticText("SourceDaily"));
}

void LevelButtonItem::DrawMainLevel() {
  sourceKind = SourceKind::MainLine;
  isNormal = levelTableData->instance_type == LevelTypes::kNormal;
  DrawFrame(isNormal ? "List_Mission_Normal" : "List_Mission_Mutation");
  Show(icon);
  SetIcon(icon, BossLevelIcon::GetBossIcon(id));
  const GameDataHelper& levels = GameDataHelper::GetInstance();
  const std::string title = fmt::format("MISSION {:02}-{:02}", levels.GetInstanceSetIndexByInstanceID(id) + 1,
                                        levels.GetInstanceNumberInInstanceSet(id));
  SetText(levelName,
          isNormal ? UITool::GetRichText(title, normalColor) : UITool::GetRichText(title, hardColor) + AttemptsLeft());
  SetText(note, GameTables().GetName(levelTableData->instance_name));
}

void LevelButtonItem::DrawShop() {
  sourceKind = SourceKind::Store;
  DrawFrame("List_Shop");
  const TypeCsvShopBigSet* shop = NeededRow(&ManagerCsv::GetShopBigSet, lData->shop);
  if (shop) SetText(levelName, UITool::GetRichText(GameTables().GetName(shop->name), shopColor));
  SetText(note, StaticText("SourceShop"));
}

void LevelButtonItem::DrawFrame(const std::string& name) {
  SetSpriteName(bg, name);
  SetSpriteName(lockIcon, name + "_Closed");
}

std::string LevelButtonItem::AttemptsLeft() const {
  if (ProgressInfoHelper::IsAllowShowSweepGameOnce(id) != ActionResult::succ) return "";
  const auto state = ProgressInfoHelper::SetSweepState(id, kAsManyAsPossible, true);
  const std::string counts = Tinted(fmt::format("{}/{}", state.count, state.limit), Kit::kWhite);
  return UITool::GetRichText(StaticText("SourceLeftToday", counts), sweepInfoColor);
}

void LevelButtonItem::DrawButtons() {
  const bool once = isLevelUnlock && ProgressInfoHelper::IsAllowShowSweepGameOnce(id) == ActionResult::succ;
  const bool many = isLevelUnlock && ProgressInfoHelper::IsAllowShowSweepGameMultiTime(id) == ActionResult::succ;
  for (const Ref<ButtonEx>& button : {gotoButton, sweepButton}) SetKey(button, lData->shop > 0 ? lData->shop : id);
  Show(sweepButton, once);
  Show(multSweepButton, many);
  Show(gotoButton, !once && !many);
  if (once) sweepButton->SetBtnName(SweepCaption(1));
  if (many) multSweepButton->SetBtnName(SweepCaption(MostSweeps(id)));
}

// Buttons

void LevelButtonItem::Sweep(int count) {
  if (IsBusy() || !levelTableData) return;
  const ActionResult result =
      count == 1 ? ProgressInfoHelper::IsAble2SweepGameOnce(id) : ProgressInfoHelper::IsAble2SweepGameMultiTime(id);
  if (result != ActionResult::succ) return TellWhyNot(result);
  OnSweep(SweepArgu(levelTableData->instance_set_attached, id, count));
}

UIFrame::UISceneStatePtr LevelButtonItem::Target() const {
  if (sourceKind == SourceKind::None) return nullptr;
  if (sourceKind == SourceKind::Store)
    return StateOf(UISceneID::SHOP_SCENE, std::make_shared<ShopData>(false, lData->shop));

  const bool isDaily = sourceKind == SourceKind::Daily;
  // A daily level is also locked while it is closed or its entries are used up, which says more.
  std::string refusal = isDaily ? ProgressInfoHelper::GetDailyErrorCode(id) : GlobalErrorCode::kAllowed;
  if (refusal == GlobalErrorCode::kAllowed && !isLevelUnlock) refusal = GlobalErrorCode::LV_INSTANCE_IS_LOCK;
  if (WarnIfRefused(refusal)) return nullptr;
  if (!isDaily) return StateOf(UISceneID::LEVEL_SCENE, std::make_shared<UIDataBase>(id));
  const bool isTask = std::ranges::count(TrialGlobal::taskChapterIDs, levelTableData->instance_set_attached) > 0;
  const auto tab = isTask ? DailyUIData::Daily::TASK : DailyUIData::Daily::TRIAL;
  return StateOf(UISceneID::TRIAL_SCENE, std::make_shared<DailyUIData>(tab, id));
}

void LevelButtonItem::Describe(engine::TypeInfo<LevelButtonItem>& type) {
  FIELDS(icon, bg, lockIcon, levelName, sweepButton, multSweepButton, gotoButton);
  OPTIONALS(note);
}

}  // namespace Tolvane::Mirel::View::Panel
