// How the draw screen goes over to the stars.
#include "audio/AudioManager.h"
#include "config/GlobalErrorMsgManager.h"
#include "core/GlobalErrorCode.h"
#include "engine/animation/Animator.h"
#include "engine/render/Camera.h"
#include "engine/tween/Tween.h"
#include "engine/ui/Panel.h"
#include "features/gacha/pools/CrystalBallButton.h"
#include "features/gacha/pools/LotteryNewPanel.h"
#include "features/gacha/pools/LuckDrawButton.h"
#include "features/gacha/stars/LotteryUniverse.h"
#include "features/guide/GuideLessonExecutor.h"
#include "model/player/ProtocolConstant.h"
#include "rules/UserInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/widgets/ConfirmPanel.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Core::Manager::Audio::AudioManager;

// A refused pool stays the current one, as nothing reads it until the next press.
void LotteryNewPanel::TryDraw(Ref<LuckDrawButton> button) {
  if (IsBusy()) return;
  currentDrawButton_ = button;
  currentDrawInfo() = button->DataAs<LuckDrawButtonData>()->drawInfo;
  DrawInfo& pool = *currentDrawInfo();
  pool.SetState(button->drawCountType);
  if (!IsDebug()) {
    if (WarnIfRefused(Data::Entity::UserInfoHelper::CanDraw(pool.Argument()))) return;
  }
  Reconfirm(pool, {this, &LotteryNewPanel::DrawNow});
}

void LotteryNewPanel::Reconfirm(const DrawInfo& drawInfo, const Function& callback) {
  const auto& session = Data::NetIO::ProtocolConstant::Instance();
  const bool isGold = drawInfo.currencyType == DrawInfo::CurrencyTypes::Gold;
  const bool isKnown = isGold ? session.IsSkinConfimrGold : session.IsSkinConfimrDraw;
  const bool isAsked = UITool::IsKrPlatform() && !drawInfo.IsFree() && !isKnown &&
                       !Guide::GuideLessonExecutor::GetInstance().isRunning();
  const Ref<ConfirmPanel> box = isAsked ? ConfirmPanel::GetInstance() : nullptr;
  if (!box) return callback();
  box->OpenDiamondPanel(GlobalErrorMsgManager::GetInstance().GetItem(GlobalErrorCode::ARE_YOU_SURE),
                        StaticText(isGold ? "GoldDrawTips" : "ItemDrawTips") + std::to_string(drawInfo.needCurrency),
                        isGold ? ConfirmPanel::SkinConfirm::Gold : ConfirmPanel::SkinConfirm::Draw, callback);
}

namespace {

// Where the ball's camera goes, in interface units before the screen
constexpr Vec3 kNear{0, 0, -3244};
constexpr Vec3 kInside{0, 0, -1878};
constexpr float kDiveSeconds = 0.1f;

}  // namespace

void LotteryNewPanel::DrawNow() {
  constexpr int64_t kOneSound = 99120100445, kTenSound = 99120100440;
  const Ref<CrystalBallButton> ball = currentDrawButton_->crystalBallButton;
  const float seconds = ball ? ball->PlayClickEffect() : kDiveSeconds;
  CallLater("OpenResultPanel", seconds);
  UITool::DisabledInput(seconds);
  kismetAnim->SetEnabled(false);
  engine::Tween::LocalMove(kismetCam->Owner(), kNear, seconds - kDiveSeconds)
      .OnComplete({this, &LotteryNewPanel::Dive});
  ChangeFace(surprised);
  AudioManager::PlaySound(currentDrawInfo()->drawCountType == DrawCountTypes::Ten ? kTenSound : kOneSound);
}

void LotteryNewPanel::Dive() {
  Hide(cutSceneEffect);
  Show(cutSceneEffect);
  engine::Tween::LocalMove(kismetCam->Owner(), kInside, kDiveSeconds);
  lotteryFrontPanel->SetAlpha(0);
}

void LotteryNewPanel::OpenResultPanel() {
  if (!IsOpen()) return;  // the back key has been faster
  SetCamInteractionState(false);
  CancelAnimator();  // The screen goes at once, and its flash goes on before the stars.
  GoTo(UISceneID::LOTTERY_UNIVERSE_SCENE, std::make_shared<LotteryUniverseData>(currentDrawInfo()));
}

}  // namespace Tolvane::Mirel::View::Panel
