#include "features/gacha/pools/LotteryNewPanel.h"

#include "audio/AudioManager.h"
#include "config/GlobalErrorMsgManager.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/animation/Animator.h"
#include "engine/base/Text.h"
#include "engine/render/Camera.h"
#include "engine/ui/DragScrollView.h"
#include "engine/ui/Panel.h"
#include "engine/ui/TextureWidget.h"
#include "engine/ui/UiCamera.h"
#include "features/gacha/pools/CrystalBallButton.h"
#include "features/gacha/pools/DrawPictures.h"
#include "features/gacha/pools/KindButton.h"
#include "features/gacha/pools/LotteryAdPanel.h"
#include "features/guide/GuideLessonExecutor.h"
#include "features/lobby/UIPublicity.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/ObservablePlayer.h"
#include "ui/framework/AdaptiveScreenResolution.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/layers/UIPanelLayer.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/framework/screens/ShopData.h"
#include "ui/widgets/HelpPanelControl.h"
#include "ui/widgets/UITool.h"
#include "ui/widgets/layout/ScreenAdapters.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Core::Manager::Audio::AudioManager;

namespace {

bool IsInLesson() { return Guide::GuideLessonExecutor::GetInstance().isRunning(); }

}  // namespace

// Once for each lobby

void LotteryNewPanel::Awake() {
  UIPanelSingle::Awake();
  current = this;
  Show(probButton, !UITool::IsKrPlatform());
  cacheLayerMask_ = kismetCam->Owner()->Get<engine::UiCamera>()->EventMask();
  Hide(cutSceneEffect);
  faces_ = {excite, surprised, smile, talkex};
  MakeBallPositions();
  crystalBallButtonArray_ = crystalBallButtonContainer->GetAllInChildren<CrystalBallButton>(true);
  for (const Ref<CrystalBallButton>& ball : crystalBallButtonArray_) {
    Place(ball, {0, 0});
    Hide(ball);
  }
  FitCamera();
  OnClick(probButton, {this, &LotteryNewPanel::OpenProbPanel});
  OnClick(ruleButton, {this, &LotteryNewPanel::OpenRulePanel});
  OnClick(shopButton, {this, &LotteryNewPanel::GoToShop});
}

void LotteryNewPanel::MakeBallPositions() {
  constexpr int kFirst = 150, kStep = 360 / BALL_POS_NUM;  // degrees
  for (int i = 0; i < BALL_POS_NUM; ++i) {
    crystalBallPosArray_[i] = engine::AddChild(crystalBallPos)->Add<CrystalBallPos>();
    crystalBallPosArray_[i]->SetAngle(kFirst + i * kStep, i);
  }
}

// With the camera at rest.
void LotteryNewPanel::FitCamera() {
  kismetAnim->SetEnabled(false);
  kismetCam->Owner()->Get<AdaptiveScreenResolution>()->Resize();
  for (const Ref<UIClipPlaneWidget>& widget : clipPlaneWidgets->GetAllInChildren<UIClipPlaneWidget>(true)) {
    widget->runOnlyOnce = true;
    widget->Resize();
  }
  kismetAnim->SetEnabled(true);
}

// The pools

std::vector<DrawInfoPtr> LotteryNewPanel::GetDrawInfo() {
  std::vector<DrawInfoPtr> pools;
  const Data::Entity::Activity& activity = CurrentUser().getActivity();
  for (const Data::Entity::DrawActivityData& each : activity.DrawActivityDatas) {
    if (!each.isDrawActivityOpen()) continue;
    if (each.CsvActivityData)
      pools.push_back(std::make_shared<DrawInfo>(each, nullptr));
    else
      UtilLog::LogError("the draw activity {} has no row and is not shown", each.DrawBaseID);
  }
  const auto add = [&pools](LuckDrawTypes kind) { pools.push_back(std::make_shared<DrawInfo>(kind, 0, nullptr)); };
  if (activity.GetDrawActReplaceGoldDraw() <= 0) add(LuckDrawTypes::Gold);
  if (activity.GetDrawActReplaceDiamondDraw() <= 0) add(LuckDrawTypes::Diamond);
  std::ranges::stable_sort(pools, {}, &DrawInfo::sortIndex);

  const auto isForLater = [](const DrawInfoPtr& pool) {
    return pool->luckDrawType != LuckDrawTypes::Gold && pool->luckDrawType != LuckDrawTypes::Diamond;
  };
  if (IsInLesson()) std::erase_if(pools, isForLater);
  return pools;
}

// Opening and closing

void LotteryNewPanel::OpenPanel(UIDataPtr data) {
  constexpr int64_t kOpeningSound = 99120100442;
  constexpr float kLayoutSeconds = 0.1f;
  Stored().isDebug = m_IsDebug;
  updateSelectIndex_ = false;
  drawInfos_ = GetDrawInfo();
  if (const auto wanted = std::dynamic_pointer_cast<LotteryNewPanelData>(data)) Choose(*wanted);
  if (Stored().selectIndex < 0) Stored().selectIndex = 1;
  UseAnimator();
  UIPanelSingle::OpenPanel(std::move(data));

  AudioManager::GoToSoundMode(AudioManager::MIXER_SNAPSHOT_DRAW);
  AudioManager::PlaySound(kOpeningSound);
  Hide(cutSceneEffect);  // which the latest draw has left
  lotteryFrontPanel->SetAlpha(1);
  kismetAnim->SetEnabled(true);
  kismetAnim->Play("Open");
  ChangeFace(smile);
  SetCamInteractionState(true);
  SetTexts();
  if (!IsDebug()) LinkBalls();
  FillRow();
  CancelCalls();
  CallLater("CenterButton", kLayoutSeconds);
  UIPanelLayer::SetDirty();
  for (const auto& drag : lotteryFrontPanel->Owner()->GetAllInChildren<engine::DragScrollView>(true))
    drag->SetEnabled(!IsInLesson());
}

void LotteryNewPanel::Choose(const LotteryNewPanelData& wanted) {
  const auto fits = [&wanted](const DrawInfoPtr& pool) {
    return pool->luckDrawType == wanted.luckDrawType && (wanted.sortIndex <= 0 || pool->sortIndex == wanted.sortIndex);
  };
  const auto found = std::ranges::find_if(drawInfos_, fits);
  if (found != drawInfos_.end()) Stored().selectIndex = static_cast<int>(found - drawInfos_.begin());
}

void LotteryNewPanel::SetTexts() {
  SetText(currencyLabel, Grouped(CurrentPlayer().DrawCurrency()));
  SetText(guaranteesTimeLabel, StaticText("GuaranteesTime"));
  SetText(guaranteesFirstTimeLabel, StaticText("GuaranteesFirstTime"));
  SetText(guaranteesRuleLabel, StaticText("GuaranteesRule"));
  SetText(drawPublicLabel, StaticText("DrawPublic"));
}

// Pools of one kind share a ball.
void LotteryNewPanel::LinkBalls() {
  for (const DrawInfoPtr& pool : drawInfos_) {
    const auto ball = std::ranges::find(crystalBallButtonArray_, pool->luckDrawType,
                                        [](const Ref<CrystalBallButton>& each) { return each->drawType; });
    pool->crystalBall = ball == crystalBallButtonArray_.end() ? nullptr : *ball;
  }
}

void LotteryNewPanel::FillRow() {
  std::vector<UIDataPtr> pools;
  for (const DrawInfoPtr& pool : drawInfos_) pools.push_back(std::make_shared<LFP_KindButtonData>(pool));
  currentMiddleButton_ = nullptr;
  const auto& buttons = kindButtons->Create(pools);
  for (const Ref<UIPanelBase>& each : buttons) {
    const auto button = each.As<LFP_KindButton>();
    button->SetSelectState(false);
    button->OnClick = {this, &LotteryNewPanel::SelectBall};
  }
  Stored().selectIndex = std::clamp(Stored().selectIndex, 0, std::max(static_cast<int>(buttons.size()) - 1, 0));
}

void LotteryNewPanel::ClosePanel(Function action) {
  if (IsOpen()) AudioManager::GoToSoundMode(AudioManager::MIXER_SNAPSHOT_NORMALUI);
  UIPanelSingle::ClosePanel(std::move(action));
}

void LotteryNewPanel::OnDisable() {
  UIPanelSingle::OnDisable();
  CancelCalls();
  updateSelectIndex_ = false;
}

// The chosen pool

void LotteryNewPanel::CenterButton() {
  const auto& buttons = kindButtons->Children();
  if (!buttons.empty()) SelectBall(buttons[Stored().selectIndex].As<LFP_KindButton>());
  updateSelectIndex_ = true;
}

void LotteryNewPanel::SelectBall(Ref<LFP_KindButton> button) { kindButtons->CenterChild(button); }

void LotteryNewPanel::Update() {
  for (const DrawInfoPtr& pool : drawInfos_) pool->UpdateInfo();
  if (updateSelectIndex_) UpdateMiddleButtonState();
}

void LotteryNewPanel::UpdateMiddleButtonState() {
  const auto chosen = kindButtons->GetSelect<LFP_KindButton>();
  if (!chosen || chosen == currentMiddleButton_) return;
  currentMiddleButton_ = chosen;
  const auto& buttons = kindButtons->Children();
  for (size_t i = 0; i < buttons.size(); ++i) {
    const auto button = buttons[i].As<LFP_KindButton>();
    if (button != chosen) button->SetSelectState(false);
    if (button == chosen) Stored().selectIndex = static_cast<int>(i);
  }
  chosen->SetSelectState(true);
  ShowPool(*drawInfos_[Stored().selectIndex]);
}

void LotteryNewPanel::ShowPool(const DrawInfo& pool) {
  const Asset<engine::Texture> backdrop = DrawPicture(pool.bg);
  apBg->SetPicture(backdrop);
  Show(apBg, backdrop != nullptr);
  Show(vessa, !backdrop);
  Show(probButton, pool.showProb);
  Show(guaranteesRule, pool.showGuarantees);
  Show(guaranteesInfo, pool.showGuarantees);
  SetText(guaranteesTimeCountLabel, std::to_string(pool.guaranteesTimeCount));
  Show(firstRestrict, pool.isFirstRestrict);
  lotteryAdPanel->OpenPanel(pool);
}

void LotteryNewPanel::SetCamInteractionState(bool state) {
  kismetCam->Owner()->Get<engine::UiCamera>()->SetEventMask(state ? cacheLayerMask_ : 0);
}

void LotteryNewPanel::ChangeFace(Ref<SceneObject> face) {
  for (const Ref<SceneObject>& each : faces_) Show(each, each == face);
}

std::string LotteryNewPanel::TimeString(int64_t seconds) {
  return seconds < 0 ? GlobalErrorMsgManager::GetInstance().GetItem(GlobalErrorCode::DRAW_FREE_NEED_WAIT_TEXT)
                     : UITool::GetTimeSpanStr(seconds);
}

// Other windows

namespace {

struct Notice {
  int id;
  std::string name;
};

// A tag is "<name>=<id>".
std::optional<Notice> NoticeOf(const DrawInfo& pool) {
  const size_t sign = pool.tagArg.rfind('=');
  if (sign == std::string::npos) return std::nullopt;
  const auto id = engine::Text::ToInt(std::string_view(pool.tagArg).substr(sign + 1));
  return id ? std::optional(Notice{*id, pool.tagArg.substr(0, sign)}) : std::nullopt;
}

}  // namespace

void LotteryNewPanel::OpenProbPanel() {
  const auto chosen = currentMiddleButton_ ? NoticeOf(*drawInfos_[Stored().selectIndex]) : std::nullopt;
  if (!chosen) return;
  std::vector<int> ids;
  std::vector<std::string> names;
  for (const DrawInfoPtr& pool : GetDrawInfo()) {
    const auto notice = NoticeOf(*pool);
    if (!notice || std::ranges::count(ids, notice->id) != 0) continue;
    ids.push_back(notice->id);
    names.push_back(notice->name);
  }
  UIPublicity::ShowPublicty(chosen->id, ids, names);
}

void LotteryNewPanel::OpenRulePanel() {
  if (const auto help = HelpPanelControl::GetInstance()) help->OpenPanel("GuaranteesRule");
}

void LotteryNewPanel::GoToShop() {
  GoTo(UISceneID::SHOP_SCENE, std::make_shared<ShopData>(false, ShopData::LotteryID));
}

void LotteryNewPanelData::Describe(engine::TypeInfo<LotteryNewPanelData>& type) {
  type.Constructor<LuckDrawTypes, int>();
  FIELDS(luckDrawType, sortIndex);
}

void LotteryNewPanel::Describe(engine::TypeInfo<LotteryNewPanel>& type) {
  FIELDS(kismetCam, kismetAnim, clipPlaneWidgets, crystalBallButtonContainer, crystalBallPos, cutSceneEffect, apBg,
         vessa, excite, surprised, smile, talkex, lotteryAdPanel, lotteryFrontPanel, kindButtons, kindDetails,
         probButton, ruleButton, shopButton, currencyLabel, guaranteesInfo, guaranteesRule, firstRestrict,
         guaranteesTimeCountLabel, guaranteesTimeLabel, guaranteesFirstTimeLabel, guaranteesRuleLabel, drawPublicLabel,
         m_IsDebug);
  METHODS(CenterButton, OpenResultPanel, OpenProbPanel, OpenRulePanel);
}

}  // namespace Tolvane::Mirel::View::Panel
