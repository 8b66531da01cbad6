#include "features/gacha/stars/LotteryResultPanel.h"

#include "audio/AudioManager.h"
#include "config/Constants.h"
#include "core/UtilLog.h"
#include "engine/input/Input.h"
#include "engine/input/Screen.h"
#include "engine/render/Camera.h"
#include "engine/render/Texture.h"
#include "engine/tween/Sequence.h"
#include "engine/ui/Grid.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/TextureWidget.h"
#include "engine/ui/UiTween.h"
#include "features/gacha/DrawSystemManager.h"
#include "features/gacha/pools/LotteryNewPanel.h"
#include "features/gacha/stars/LotteryUniverse.h"
#include "features/shop/bar/ResBarPanelController.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "rules/UserInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/framework/screens/ShopData.h"
#include "ui/items/LotteryLoot.h"
#include "ui/widgets/ConfirmPanel.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Core::Manager::Audio::AudioManager;
using Data::Entity::UserInfoHelper;

namespace {

constexpr size_t kLootsInLine = 5;
constexpr float kHalfLine = 126;               // interface units; one line stands in the middle
constexpr Color kListed = Kit::Rgb(0x646464);  // the stars behind the list

bool IsDuplicate(const LotteryLootData& loot) {
  return loot.rawType == GlobalEnum::ResType::WeaponAndServant && !(loot.isSvFirstGet && loot.isWeaponFirstGet);
}

}  // namespace

void LotteryResultPanel::Awake() {
  UIPanelSingle::Awake();
  current = this;
  drawView_ = Owner()->Get<DrawSystemManagerView>();
  lootsInitPos_ = lootsContainer->Owner()->LocalPosition();
  TakeUniverse();
  OnClick(closeButton, {this, &LotteryResultPanel::CheckClose});
  OnClick(confirmButton, {this, &LotteryResultPanel::CheckClose});
  OnClick(redrawButton, {this, &LotteryResultPanel::Redraw});
  OnClick(directShowResultButton, {lotteryUniverse.Get(), &LotteryUniverse::DirectShowResult});
  OnClick(storeButton, {this, &LotteryResultPanel::GoToShop});
}

void LotteryResultPanel::TakeUniverse() {
  using Self = LotteryResultPanel;
  if (!lotteryUniverse)
    lotteryUniverse =
        lotteryUniverseLoader->GetUIPanelSingle(AssetsType::Temp_LotteryUniverseUIscene).As<LotteryUniverse>();
  lotteryUniverse->OnSelectStar += {this, &Self::OnSelectStar};
  lotteryUniverse->OnConnectComplete += {this, &Self::OnConnectComplete};
  lotteryUniverse->OnDrawFinish += {this, &Self::OnDrawFinish};
  lotteryUniverse->OnShowLootDetailComplete += {this, &Self::OnShowLootDetailComplete};
  lotteryUniverse->OnDrawRefused += {this, &Self::GoBack};
}

void LotteryResultPanel::OnDisable() {
  UIPanelSingle::OnDisable();
  timeline_.Kill();
  lotteryUniverse->bgCam->SetTarget(nullptr);
  universeRT->SetPicture(nullptr);
  picture_ = nullptr;
}

// The star field

void LotteryResultPanel::OpenPanel(UIDataPtr data) {
  const auto draw = std::dynamic_pointer_cast<LotteryUniverseData>(data);
  if (!draw || !draw->pool) throw std::invalid_argument("the stars were opened without a pool");
  pool_ = draw->pool;
  UIPanelSingle::OpenPanel(std::move(data));
  StopRoutines();
  for (const Part& part : {Part(bg), Part(getDrawCurrency), Part(directShowResultButton), Part(confirmButton),
                           Part(redrawButton), Part(gold), Part(diamond), Part(lootsContainer), Part(resolveMain)})
    Hide(part);
  UITool::DestroyChildren(stamps);
  Show(closeButton);
  Show(residue);
  universeRT->SetTint(Kit::kWhite);
  ShowUniverse();
  Flash();
  lotteryUniverse->OpenPanel(draw);
  OnSelectStar(0);
}

// The stars appear out of the light into which the draw screen has gone.
void LotteryResultPanel::Flash() {
  constexpr float kSeconds = 0.6f;
  Owner()->Get<engine::Panel>()->SetAlpha(1);
  SetAlpha(flash, 1);
  engine::TweenAlpha::Begin(flash->Owner(), kSeconds, 0);
}

// The camera draws into a picture of the screen's size, also after that has changed.
void LotteryResultPanel::ShowUniverse() {
  constexpr int kDepthBits = 24;
  const int width = engine::Screen::Width(), height = engine::Screen::Height();
  if (picture_ && picture_->Width() == width && picture_->Height() == height) return;
  picture_ = engine::RenderTexture::Temporary(width, height, kDepthBits);
  lotteryUniverse->bgCam->SetTarget(picture_);
  universeRT->SetPicture(picture_);
}

void LotteryResultPanel::Update() {
  pool_->UpdateInfo();
  ShowUniverse();
}

void LotteryResultPanel::OnSelectStar(int count) {
  SetText(residueNumLabel, StaticText("剩余:") + std::to_string(DrawCount() - count));
  for (int i = 0; residueStars && i < residueStars->ChildCount(); ++i) {
    Show(residueStars->Child(i), i < DrawCount());
    SetSpriteName(residueStars->Child(i)->Get<engine::Sprite>(), i < count ? "star" : "star_empty");
  }
  if (residueStars) residueStars->Get<engine::Grid>()->Reposition();
}

void LotteryResultPanel::OnConnectComplete() {
  Hide(residue);
  Hide(closeButton);
}

void LotteryResultPanel::OnDrawFinish(const Loots& loots, const std::vector<Ref<Star>>&) {
  lotteryLootDataList_ = loots;
  Show(directShowResultButton);
}

void LotteryResultPanel::GoBack() { UIFrame::UISceneManager::getInstance().BackPreScene(); }

// The back key leaves, skips or accepts. While the draw is under way there is no button, and it does nothing.
void LotteryResultPanel::PressShown() {
  for (const Ref<ButtonEx>& button : {closeButton, directShowResultButton, confirmButton}) {
    if (button->Owner()->ActiveInHierarchy()) return button->InvokeOnClickEvent();
  }
}

// The list

void LotteryResultPanel::OnShowLootDetailComplete(const Loots& loots, const std::vector<Ref<Star>>&) {
  lotteryLootDataList_ = loots;
  Show(bg);
  Hide(directShowResultButton);
  universeRT->SetTint(kListed);
  ShowPurse();
  ListLoots();
}

void LotteryResultPanel::ShowPurse() {
  SetText(goldTotalLabel, ResBarPanelController::GoldText(CurrentPlayer().Gold()));
  SetText(drawCurrencyLabel, Grouped(CurrentUser().GetPackage().GetItemNum(Constants::Id("RMB_DRAW_ITEM"))));
  Show(guaranteesInfo, pool_->showGuarantees);
  SetText(guaranteesTimeCountLabel, std::to_string(pool_->guaranteesTimeCount));
}

// One after the other.
void LotteryResultPanel::ListLoots() {
  constexpr int64_t kSound = 99120100444;
  constexpr float kSmall = 0.2f, kScale = 0.8f, kStep = 0.1f;
  Show(lootsContainer);
  const bool isOneLine = lotteryLootDataList_.size() <= kLootsInLine;
  lootsContainer->Owner()->SetLocalPosition(lootsInitPos_ - Vec3(0, isOneLine ? kHalfLine : 0, 0));
  lootsContainer->sourceType = AssetsType::Temp_LotteryUniverseUIscene;

  engine::Sequence timeline;
  float time = 0;
  for (const Ref<UIPanelBase>& cell : lootsContainer->Create(lotteryLootDataList_, kSmall)) {
    const Ref<SceneObject> object = cell->Owner();
    const auto appear = [cell] {
      const auto loot = cell.As<LotteryLoot>();
      loot->ChangeDark(1);
      loot->TrySetFireState();
      AudioManager::PlaySound(kSound);
    };
    object->SetName(std::to_string(std::lround(time / kStep)));
    cell.As<LotteryLoot>()->ChangeDark(0);  // it keeps its place in the grid
    timeline.Insert(time, engine::Tween::Scale(object, Vec3(kScale), kStep).OnStart({this, appear}));
    time += kStep;
  }
  timeline.OnComplete({this, &LotteryResultPanel::OnLootAnimComplete});
  timeline_ = timeline;
}

void LotteryResultPanel::OnLootAnimComplete() {
  ShowGain(*pool_);
  ShowPrice(*pool_);
  Show(closeButton);
  StartRoutine(OfferNextDraw());
  ShowResolved();
}

// The buttons lie where "Skip" and a new servant's "Continue" have been. Whoever taps on through his prizes must not
// begin another draw, so they wait until no finger has touched for a while.
engine::Routine LotteryResultPanel::OfferNextDraw() {
  constexpr float kPause = 1;
  for (float calm = 0; calm < kPause; calm = engine::Input::Touches().empty() ? calm + engine::Time::Delta() : 0)
    co_await engine::NextFrame();
  Show(confirmButton);
  Show(redrawButton);
  redrawButton->SetIsEnabled(true);
}

// With the multiple by which it has been booked.
void LotteryResultPanel::ShowGain(const DrawInfo& pool) {
  const int64_t gain = static_cast<int64_t>(DrawCount()) * Constants::Number("DRAW_CURRENCY_PER_DRAW") *
                       UserInfoHelper::MultipleOf(pool.Argument());
  SetText(getDrawCurrencyLabel, CountText(gain));
  const bool wasFree = pool.drawCountType == DrawCountTypes::One && pool.cacheFree;
  Show(getDrawCurrency, pool.luckDrawType != LuckDrawTypes::Gold && !wasFree && !pool.IsJpMultSpecialDraw());
}

void LotteryResultPanel::ShowPrice(const DrawInfo& pool) {
  const bool isSpecial = pool.IsJpMultSpecialDraw(), isGold = pool.luckDrawType == LuckDrawTypes::Gold;
  Show(gold, !isSpecial && isGold);
  Show(diamond, !isSpecial && !isGold);
  if (isSpecial) return SetText(redrawLabel, StaticText("JPonlyDrawAgain"));
  const bool isTen = pool.drawCountType == DrawCountTypes::Ten, isFree = isTen ? pool.isFree10 : pool.isFree;
  const std::string price = Grouped(pool.needCurrency);
  SetText(diamondLabel, price);
  SetText(goldLabel, isFree ? StaticText("免费") : price);
  SetText(redrawLabel, fmt::format("{}×{}", pool.name, DrawCount()));
}

// What the player owned already

void LotteryResultPanel::ShowResolved() {
  constexpr float kMoveSeconds = 0.5f, kStep = 0.2f;
  std::vector<UIDataPtr> records;
  std::vector<Ref<LotteryLoot>> duplicates;
  const auto& cells = lootsContainer->Children();
  for (size_t i = 0; i < cells.size(); ++i) {
    const auto loot = cells[i]->DataAs<LotteryLootData>();
    if (!loot || !IsDuplicate(*loot)) continue;
    records.push_back(std::make_shared<LotteryResultResolveData>(*loot));
    duplicates.push_back(cells[i].As<LotteryLoot>());
  }
  if (records.empty()) return;

  Show(resolveMain);
  resolveContainer->sourceType = AssetsType::Temp_LotteryUniverseUIscene;
  const auto& rows = resolveContainer->Create(records);
  for (size_t i = 0; i < rows.size(); ++i) {
    Hide(rows[i]);
    StartRoutine(ShowResolveItem(rows[i].As<LotteryResultResolve>(), duplicates[i], static_cast<float>(i) * kStep));
  }
  const Ref<SceneObject> list = lootsContainer->Owner();
  const Vec3 way = lootsShowPos->LocalPosition() - lootsInitPos_;
  engine::Tween::LocalMove(list, list->LocalPosition() + way, kMoveSeconds);
}

engine::Routine LotteryResultPanel::ShowResolveItem(Ref<LotteryResultResolve> resolve, Ref<LotteryLoot> loot,
                                                    float delay) {
  co_await engine::Seconds(delay);
  if (!resolve || !loot) co_return;
  const auto data = loot->DataAs<LotteryLootData>();
  if (!data->isSvFirstGet && !data->isWeaponFirstGet) {
    loot->TrySetResolveState();
    Stamp(*loot);
  }
  Show(resolve);
  resolveContainer->Owner()->GetInChildren<engine::ScrollView>()->ScrollTo(resolve->Owner());
}

// The cell's own mark is as dark as the cell.
void LotteryResultPanel::Stamp(const LotteryLoot& loot) {
  constexpr float kTilt = 8;
  const Ref<SceneObject> source = AssetsManager::LoadResources("UI/Prefab/Lottery/Owned", AssetsType::UIPrefab);
  const Ref<SceneObject> stamp = source ? engine::AddChild(stamps, source) : nullptr;
  if (!stamp) return;
  stamp->SetPosition(loot.Owner()->Position());
  stamp->SetLocalEulerAngles({0, 0, kTilt});
}

// Ways on

void LotteryResultPanel::Redraw() {
  if (LotteryNewPanel::IsDebug() || !redrawButton->IsEnabled() || IsBusy()) return;
  const Function again{this, [this] { OpenPanel(Data()); }};
  DrawInfo& pool = *pool_;
  if (pool.IsJpMultSpecialDraw()) return Ask(StaticText("JPonlyDrawTitle2"), StaticText("JPonlyDrawNote2"), again);
  pool.SetState(pool.drawCountType);
  if (WarnIfRefused(UserInfoHelper::CanDraw(pool.Argument()))) return;
  LotteryNewPanel::Reconfirm(pool, again);
}

// What a ticket has brought is only taken when the player accepts it.
void LotteryResultPanel::CheckClose() {
  if (!IsShown(bg) || !pool_->IsJpMultSpecialDraw()) return GoBack();
  if (IsBusy()) return;  // he may have accepted already
  const auto accept = [this] {
    UtilLog::Log("JP draw  {}  {}", pool_->state, pool_->drawBaseId);
    drawView_->ExecuteDraw(pool_->Argument());
  };
  Ask(StaticText("JPonlyDrawTitle1"), StaticText("JPonlyDrawNote1"), {this, accept});
}

void LotteryResultPanel::JPDrawFinishExecuted() {
  if (IsOpen() && pool_->IsJpMultSpecialDraw()) GoBack();  // he may be in the shop by now
}

void LotteryResultPanel::GoToShop() {
  UIFrame::UISceneManager::getInstance().PopUiSceneStacks();
  GoTo(UISceneID::SHOP_SCENE, std::make_shared<ShopData>(false, ShopData::LotteryID),
       StateOf(UISceneID::LOTTERY_SCENE));
}

void LotteryResultPanel::Describe(engine::TypeInfo<LotteryResultPanel>& type) {
  OPTIONALS(lotteryUniverse, lotteryUniverseLoader);
  FIELDS(universeRT, flash, residue, residueNumLabel, residueStars, directShowResultButton, closeButton, bg,
         lootsContainer, lootsShowPos, stamps, resolveMain, resolveContainer, goldTotalLabel, drawCurrencyLabel,
         storeButton, getDrawCurrency, guaranteesInfo, getDrawCurrencyLabel, guaranteesTimeCountLabel, confirmButton,
         redrawButton, redrawLabel, goldLabel, diamondLabel, gold, diamond);
  METHODS(Redraw, CheckClose);
}

void LotteryResultResolve::UpdatePanel() {
  constexpr float kCellScale = 0.8f, kLootScale = 0.65f;
  constexpr float kRoom = 196, kWidth = 100, kLargest = 0.68f;  // for all of them, and of one
  UIPanelSingle::UpdatePanel();
  const auto data = DataAs<LotteryResultResolveData>();
  if (!data) return;
  const LotteryLootData& pair = data->weaponAndSv;
  UITool::LootCells results;
  const auto add = [&results](const UITool::LootCells& cells) {
    results.insert(results.end(), cells.begin(), cells.end());
  };
  if (!pair.isSvFirstGet) add(UITool::GetServantResolve(pair));
  if (!pair.isWeaponFirstGet) add(UITool::GetWeaponResolve(pair));
  loots->sourceType = AssetsType::Temp_LotteryUniverseUIscene;
  loots->Create(results, kLootScale);
  Scale(loots, std::min(kLargest, kRoom / (kWidth * static_cast<float>(results.size()))));
  UITool::DestroyChildren(weaponIcon);
  UIPanelBase::Create(std::make_shared<LotteryLootData>(pair), kCellScale, weaponIcon, AssetsType::UIPrefab);
}

void LotteryResultResolve::Describe(engine::TypeInfo<LotteryResultResolve>& type) { FIELDS(weaponIcon, loots); }

}  // namespace Tolvane::Mirel::View::Panel
