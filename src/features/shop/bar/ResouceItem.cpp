#include "features/shop/bar/ResouceItem.h"

#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvSourceTips.h"
#include "core/UtilLog.h"
#include "engine/physics/Collider.h"
#include "features/activities/activityplay/ActivityPlaySystemManager.h"
#include "features/shop/bar/AddActivityVit.h"
#include "features/shop/bar/ResBarPanelController.h"
#include "model/GameState.h"
#include "model/player/ObservablePlayer.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/screens/ShopData.h"
#include "ui/items/ResTips.h"
#include "ui/widgets/UITool.h"

namespace Tolvane {

using namespace ScreenTools;
using Mirel::View::Panel::ResBarPanelController;
using Mirel::View::Panel::ShopData;

void ResouceItem::Awake() {
  ScreenTools::OnClick(addBtn, {this, [this] { Run(add_); }});
  ScreenTools::OnClick(showVitTips, {this, [this] { Run(show_); }});
  ScreenTools::OnClick(activityVitBtn, {this, &ResouceItem::ExGetActivityVit});
}

void ResouceItem::Run(Action action) {
  if (action) (this->*action)();
}

namespace {

using enum GlobalEnum::ResouceType;

struct Kind {
  GlobalEnum::ResouceType type;
  const char* name;              // of the cell
  ResouceItem::Action add = {};  // none: no add button
  ResouceItem::Action show = {};
  UIBtnType button = UIBtnType::Empty;  // by which lessons find the add button
};

constexpr Kind kKinds[] = {
    {Stamina, "Stamina", &ResouceItem::VitAction, &ResouceItem::ShowTips, UIBtnType::status_addVit},
    {Gold, "Gold", &ResouceItem::GoldAction, nullptr, UIBtnType::status_addGold},
    {Maze, "Maze"},
    {Association, "Association"},
    {Contribution, "Contribution"},
    {Vip, "Vip"},
    {ActivityStamina, "ActivityStamina", &ResouceItem::OpenActivityVit, &ResouceItem::ShowActivityVitTips},
    {Draw, "draw"},
    {ActivityStory, "ActivityStory"},
    {RecycleCurrency, "RecycleCurrency"},
    {Prestige, "Prestige"},
    {Diamond, "diamond", &ResouceItem::DiamondAction, &ResouceItem::ShowDiamondTips, UIBtnType::status_addDiamond},
    {DrawItem, "drawItem", &ResouceItem::GoldAction},
    {Fashion, "fashion"},
    {ActivitySpeedUp, "activitySpeedUp", &ResouceItem::GoldAction},
    {ActivityCurrency, "activityCurrency"},
    {ActivityCurrency2, "activityCurrency2"}};

int64_t ItemBehind(GlobalEnum::ResouceType type) {
  if (type == ActivitySpeedUp) return Constants::Id("ACCELERATE_TICKET");
  const bool isOfActivity = type == ActivityCurrency || type == ActivityCurrency2;
  return isOfActivity ? ResBarPanelController::ActivityItemOf(type) : 0;
}

}  // namespace

void ResouceItem::SetInfo(Type type) {
  HideTips();
  Hide(activityVitBtn);
  type_ = type;
  currentID_ = ItemBehind(type);
  const auto kind = std::ranges::find(kKinds, type, &Kind::type);
  if (kind == std::end(kKinds)) return UtilLog::LogError("待增加处理");
  add_ = kind->add;
  show_ = kind->show;
  Owner()->SetName(kind->name);
  addBtn->btnType = kind->button;
  addBtn->RegisterKeyLater();
  IsShowAddBtn(add_ != nullptr);
  // A cell that has nothing to tell takes no touch.
  Show(showVitTips, type == Diamond ? Mirel::View::Panel::UITool::IsJpPlatform() : show_ != nullptr);
  if (const auto box = Owner()->Get<engine::Collider>()) box->SetEnabled(currentID_ != 0);
  const TypeCsvSourceTips* row = GameTables().GetSourceTips(static_cast<int64_t>(type));
  SetIcon(icon, row ? row->resource_icon_s : "");
  SetText(vitTipsRemind, StaticText("VitRemind"));
  if (type == ActivityStamina) SetActivityVitBtn();
}

void ResouceItem::IsShowAddBtn(bool isShow) { Show(addBtn, isShow); }

void ResouceItem::HideTips() {
  for (const Ref<SceneObject>& tips : {vitTips, activityVitTips, diamondTips}) Hide(tips);
}

// The add button

void ResouceItem::GoldAction() { GoTo(UISceneID::SHOP_SCENE, std::make_shared<ShopData>(false, ShopData::ResouceID)); }
void ResouceItem::DiamondAction() {
  GoTo(UISceneID::SHOP_SCENE, std::make_shared<ShopData>(false, ShopData::DiamondID));
}

void ResouceItem::VitAction() { ResBarPanelController::current->SetVit(); }

void ResouceItem::OpenActivityVit() { ResBarPanelController::current->addActivityVit->Init(); }

// What a tap tells

void ResouceItem::ShowTips() { ResBarPanelController::current->OpenVitTips(); }

void ResouceItem::ShowActivityVitTips() {
  if (!IsShown(activityVitBtn)) ResBarPanelController::current->OpenActivityVitTips();
}

// Japanese players may ask how many of their diamonds were paid for.
void ResouceItem::ShowDiamondTips() {
  if (!Mirel::View::Panel::UITool::IsJpPlatform()) return;
  Show(diamondTips);
  SetText(diamondText1, StaticText("DiamondTipsRealRmb") + Grouped(CurrentPlayer().RealRmb()));
  SetText(diamondText2, StaticText("DiamondTipsDiamond") + Grouped(CurrentPlayer().Diamond()));
}

void ResouceItem::OnPress(bool down) {
  using namespace Mirel::View::Panel;
  const auto tips = down && currentID_ != 0 ? TipsPanel::GetInstance() : nullptr;
  if (!tips) return;
  const auto item = std::make_shared<UIRawResData>(currentID_, GlobalEnum::ResType::Item);
  tips->OpenPanel(std::make_shared<ResTipsData>(item), Owner());
}

// The activity's free stamina

namespace {

std::shared_ptr<ActivityPlaySystemManagerViewModel> Activity() {
  return engine::ViewModelContainer::Current().Find<ActivityPlaySystemManagerViewModel>();
}

}  // namespace

void ResouceItem::SetActivityVitBtn() {
  const auto activity = Activity();
  const bool isFirst = activity && !activity->IsReceiveInitStamina;
  constexpr float kBesideCell = -91, kBesidePhone = -182;
  constexpr int kWidth = 140, kHeight = 48;
  Place(activityVitBtn, {IsShown(ResBarPanelController::current->phone) ? kBesidePhone : kBesideCell, 0});
  Show(activityVitBtn, isFirst || (activity && !activity->IsReceiveDailyStamina));
  Show(showVitTips, !IsShown(activityVitBtn));  // there are no tips beside the button
  // Beside a second currency only the icon has room.
  const bool isNarrow = ResBarPanelController::ActivityItemOf(ActivityCurrency2) != 0;
  SetSize(activityVitBtn->Owner()->Get<engine::Widget>(), isNarrow ? kHeight : kWidth, kHeight);
  Show(activityVitText, !isNarrow);
  SetSpriteName(activityVitIcon, isFirst ? "Button_Strength_First" : "Button_Strength_Daily");
  SetText(activityVitText, StaticText(isFirst ? "FirstSend" : "ActivityGetAward"));
  SetTint(activityVitText, isFirst ? Kit::kSky : Kit::kMint);
}

void ResouceItem::ExGetActivityVit() {
  const auto activity = Activity();
  if (!activity || IsBusy()) return;
  if (!activity->IsReceiveInitStamina)
    activity->ReceiveInitStamina();
  else if (!activity->IsReceiveDailyStamina)
    activity->ReceiveDailyStamina();
}

void ResouceItem::Describe(engine::TypeInfo<ResouceItem>& type) {
  FIELDS(addBtn, showVitTips, activityVitBtn, valueText, icon, vitTips, activityVitTips, diamondTips, vitTipsRemind,
         vitTimeText, allVitTimeText, activityVitTimeText, diamondText1, diamondText2, activityVitIcon,
         activityVitText);
}

}  // namespace Tolvane
