#include "features/chapters/AcquiringWay.h"

#include "audio/AudioManager.h"
#include "core/GUtilTime.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "features/chapters/sources/LevelButtonItem.h"
#include "features/growth/development/DevelopmentViews.h"
#include "features/growth/development/ServantDevelopUIData.h"
#include "features/growth/equipment/EquipDetailPanel.h"
#include "features/growth/equipment/EquipInfo.h"
#include "features/growth/equipment/ForgeStep.h"
#include "features/lobby/MngrAntMethodData.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/items/Article.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

void AcquiringWay::Start() {
  UIPanelSingle::Start();
  current = this;
  servantEquipSweepView = Owner()->Get<ServantEquipSweepView>();
}

void AcquiringWay::OpenPanel(const std::shared_ptr<ForgeInfo>& currentInfo) {
  currentForgeInfo = currentInfo;
  UIPanelSingle::OpenPanel(UIDataPtr());
}

void AcquiringWay::PlaceOver(float pieceX, float forgeX) {
  constexpr float kFromForge = -156, kFromPiece = -160;  // from the one on the right to the middle
  const float middle = forgeX > pieceX ? forgeX + kFromForge : pieceX + kFromPiece;
  Place(Owner(), {middle - forgeX, 0});
  Place(head, {pieceX - middle, PositionOf(head).y});
}

// Drawing

void AcquiringWay::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  if (!currentForgeInfo) return;
  const int64_t material = currentForgeInfo->id;
  currentArticle->SetData(std::make_shared<ArticleData>(material));
  Hide(currentArticle->count);
  SetText(itemName, currentArticle->aData ? currentArticle->aData->name : "");

  auto sources = LevelButtonItemData::OfLevels(ForgeInfo::GetInstanceWays(material));
  const auto shops = LevelButtonItemData::OfShops(ForgeInfo::GetShopWays(material));
  sources.insert(sources.end(), shops.begin(), shops.end());
  for (const Ref<UIPanelBase>& cell : levelContainer->Create(sources)) {
    const auto row = cell.As<LevelButtonItem>();
    row->OnGotoWay = {this, &AcquiringWay::OnGotoWay};
    row->OnSweep = {this, &AcquiringWay::OnSweep};
  }

  const int owned = CurrentUser().GetPackage().GetItemOrEquipNum(material);
  const std::string count = owned < Needed() ? Tinted(Grouped(owned), Kit::kRose) : Grouped(owned);
  SetText(needCountLabel, StaticText("NeedNum") + count + "/" + Grouped(Needed()));
}

int AcquiringWay::Needed() const {
  const ForgeInfoPtr above = currentForgeInfo->Target();
  if (!above) return 1;
  const auto need = std::ranges::find(above->infoList, currentForgeInfo->id, &ForgeNeedNum::id);
  return need == above->infoList.end() ? 1 : need->needNum;
}

// Leaving for a source

void AcquiringWay::OnGotoWay(Ref<LevelButtonItem> levelButton) {
  constexpr int64_t kLeaveSound = 99120100359;
  const UIFrame::UISceneStatePtr target = levelButton->Target();
  const Ref<EquipDetailPanel> forge = EquipDetailPanel::current;
  if (!target || !forge) return;
  Core::Manager::Audio::AudioManager::PlaySound(kLeaveSound);
  const int64_t servant = forge->singleServantEquipComposeView->Model().ServantCardID;
  const auto kept = std::make_shared<EquipDetailPanelCacheData>(forge->forgeStepPanel->rootForgeInfo,
                                                                EquipDetailPanel::serviceDuct(), currentForgeInfo,
                                                                forge->equipInfoPanel->Owner()->Parent()->Position());
  auto& screens = UIFrame::UISceneManager::getInstance();
  const UISceneID screen = screens.GetCurrentUISceneState()->SceneID;
  screens.Goto(StateOf(screen, std::make_shared<ServantDevelopUIData>(servant, 0, kept)), target);
}

// Sweeping

void AcquiringWay::OnSweep(const SweepArgu& sweepArgu) {
  UtilLog::Log("扫荡{}  {} x{}", GUtilTime::serverTimeLocalTime().Format("yyyy-MM-dd HH:mm:ss"), sweepArgu.InstanceID(),
               sweepArgu.Count());
  cacheSweepArgu = sweepArgu;
  servantEquipSweepView->ExecuteSweep(sweepArgu);
}

// After a failure the view model still holds the loot of the sweep before, which must not be shown again.
void AcquiringWay::SweepSuccessful() {
  const std::optional<SweepArgu> sweep = std::exchange(cacheSweepArgu, {});
  if (!sweep) return;  // another panel's
  if (servantEquipSweepView->Model().SweepResult != ProgressSystemManagerViewModel::kSweepSucceeded)
    return UpdatePanel();
  UtilLog::Log("扫荡成功{}", GUtilTime::serverTimeLocalTime().Format("yyyy-MM-dd HH:mm:ss"));
  MngrAntMethod::instance()->AddAnt(std::make_shared<MngrAntMethodData::IMngrAntMethod_Sweep>(
      engine::Text::ToInt64(sweep->InstanceID()).value_or(0), SweepPanel::SweepTypes::General,
      Function{this, &AcquiringWay::UpdatePanel}));
}

void AcquiringWay::Describe(engine::TypeInfo<AcquiringWay>& type) {
  FIELDS(currentArticle, itemName, needCountLabel, head, levelContainer);
}

}  // namespace Tolvane::Mirel::View::Panel
