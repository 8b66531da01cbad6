#include "features/growth/outfits/HeroClothPanel.h"

#include "config/NeededRow.h"
#include "config/TypeCsvClientGeneralConfig.h"
#include "config/TypeCsvFashion.h"
#include "config/TypeCsvSpell.h"
#include "core/GlobalConstant.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/app/App.h"
#include "engine/base/Text.h"
#include "engine/input/Input.h"
#include "engine/input/Screen.h"
#include "engine/render/Camera.h"
#include "engine/render/Texture.h"
#include "engine/ui/TextureWidget.h"
#include "features/growth/outfits/FashionSystemManager.h"
#include "features/growth/outfits/HeroDevPanel.h"
#include "features/growth/reveals/GetServantImagePanel.h"
#include "model/GameState.h"
#include "rules/UserInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/framework/screens/ShopData.h"
#include "ui/items/ArticleData.h"
#include "ui/widgets/HeroSwitchSkin.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using namespace UIFrame;
using Data::Entity::UserInfoHelper;

namespace {

std::string EffectOf(const TypeCsvFashion& outfit) {
  const TypeCsvSpell* spell = GameTables().GetSpell(outfit.spell);
  if (!spell) return "";
  return GameTables().GetName(spell->spell_desc_top) + "\n" + GameTables().GetName(spell->spell_desc_floor);
}

// Returns null, with a log line, where the tables do not say what sells coupons.
std::shared_ptr<ShopArug> CouponsForSale() {
  constexpr const char* kRow = "ClothCurrencyShopSetID";
  if (const TypeCsvClientGeneralConfig* row = GameTables().GetClientGeneralConfig(kRow)) {
    const auto set = engine::Text::ToInt64(row->paraVal1), shop = engine::Text::ToInt64(row->paraVal2);
    const auto goods = engine::Text::ToInt64(row->paraVal3);
    if (set && shop && goods) return std::make_shared<ShopArug>(*set, *shop, *goods);
  }
  UtilLog::LogError("{} names no goods", kRow);
  return nullptr;
}

}  // namespace

// A cell

void SgcClothItem::Start() {
  UIPanelSingle::Start();
  ScreenTools::OnClick(Owner()->Get<ButtonEx>(), {this, &SgcClothItem::OnClick});
}

void SgcClothItem::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto outfit = DataAs<SgcClothItemData>();
  const TypeCsvFashion* row = outfit ? NeededRow(&ManagerCsv::GetFashion, outfit->id) : nullptr;
  if (!row) return;
  const bool isWorn = outfit->equipID == outfit->id;
  SetText(stateLabel, !outfit->own ? "" : outfit->isNew ? StaticText("新") : isWorn ? StaticText("装备中") : "");
  FitIcon(icon, row->icon);
  const std::string mark = UITool::GetActivityIcon(row->activity_game);
  Show(activityIcon, !mark.empty());
  SetIcon(activityIcon, mark);
  Show(lockIcon, !outfit->own);
  Show(foot, !stateLabel->Text().empty());
}

void SgcClothItem::SetSelectState(bool isSelected) {
  Show(select, isSelected);
  Show(shade, !isSelected && IsShown(lockIcon));
}

void SgcClothItem::Describe(engine::TypeInfo<SgcClothItem>& type) {
  FIELDS(icon, stateLabel, lockIcon, activityIcon, select);
  OPTIONALS(foot, shade);
}

// The panel

void HeroClothPanel::Awake() {
  current = this;
  UIPanelSingle::Awake();
  confirmButton->onClick.Add({this, &HeroClothPanel::OnConfirmButtonClick});
  unlockButton->onClick.Add({this, &HeroClothPanel::OnUnlockButtonClick});
  if (HeroDevPanel::current) OnSelectSkin += {HeroDevPanel::current.Get(), &HeroDevPanel::SetCloth};
}

void HeroClothPanel::OnEnable() {
  UIPanelSingle::OnEnable();
  current = this;
  if (photoTex && photoCam) FitPhoto();
}

void HeroClothPanel::FitPhoto() {
  constexpr int kDepthBits = 24;
  photoRT = engine::RenderTexture::Temporary(engine::Screen::Width(), engine::Screen::Height(), kDepthBits);
  photoCam->SetTarget(photoRT);
  photoTex->SetPicture(photoRT);
}

void HeroClothPanel::OnDisable() {
  UIPanelSingle::OnDisable();
  if (!photoRT) return;
  photoCam->SetTarget(nullptr);
  photoTex->SetPicture(nullptr);
  photoRT = nullptr;
}

void HeroClothPanel::Update() {
  using engine::Screen;
  if (photoRT && (photoRT->Width() != Screen::Width() || photoRT->Height() != Screen::Height())) FitPhoto();
  if (engine::App::IsDeveloper() && engine::Input::KeyUp(engine::KeyCode::Space)) OpenPanel(nullptr);
}

FashionForBattleView& HeroClothPanel::Outfits() const { return *Owner()->Get<FashionForBattleView>(); }

void HeroClothPanel::OpenPanel(UIDataPtr data) {
  const auto chosen = std::dynamic_pointer_cast<ClothUIData>(data);
  if (chosen && chosen->ClothID != 0) selectID = chosen->ClothID;
  if (!data) selectID = Outfits().Model().CurrentFashion->ID();
  UIPanelSingle::OpenPanel(std::move(data));
}

void HeroClothPanel::OpenPanel(int64_t outfitID) {
  UIPanelSingle::OpenPanel(nullptr);
  Select(outfitID);
}

void HeroClothPanel::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const FashionSystemManagerViewModel& outfits = Outfits().Model();
  std::vector<UIDataPtr> clothDataList;
  for (const TypeCsvFashion* row : GameTables().GetFashionTable())
    clothDataList.push_back(
        std::make_shared<SgcClothItemData>(row->ID, outfits.Owns(row->ID), false, outfits.CurrentFashion->ID()));
  for (const auto& cell : clothsContainer->Create(clothDataList)) {
    if (const auto outfit = cell.As<SgcClothItem>()) outfit->OnClickEvent = {this, &HeroClothPanel::Select};
  }
  Select(selectID);
}

void HeroClothPanel::Select(int64_t outfitID) {
  const TypeCsvFashion* row = outfitID > 0 ? NeededRow(&ManagerCsv::GetFashion, outfitID) : nullptr;
  if (!row) return;
  selectID = outfitID;
  for (const auto& cell : clothsContainer->Children()) {
    if (const auto outfit = cell.As<SgcClothItem>()) outfit->SetSelectState(outfit->id == selectID);
  }
  SetText(nameLabel, GameTables().GetName(row->name));
  SetText(descLabel, EffectOf(*row));
  ShowActivity(row->activity_game);

  const bool isOwned = Outfits().Model().Owns(selectID);
  Show(confirmButton, isOwned);
  Show(unlockButton, !isOwned);
  Show(needClothMoneyLabel, !isOwned);
  if (isOwned)
    ShowOwned();
  else
    ShowPrice(row->compose_piece_num);
  OnSelectSkin.CallGuarded(selectID);
}

void HeroClothPanel::ShowActivity(int64_t activityID) {
  const std::string activity = UITool::GetActivityDesc(activityID), mark = UITool::GetActivityIcon(activityID);
  Show(activityLabel, !activity.empty());
  SetText(activityLabel, activity);
  Show(activityIcon, !mark.empty());
  SetIcon(activityIcon, mark);
}

void HeroClothPanel::ShowOwned() {
  const bool isWorn = Outfits().Model().CurrentFashion->ID() == selectID;
  confirmButton->SetState(isWorn ? ButtonEx::Disabled : ButtonEx::Normal, true);
}

void HeroClothPanel::ShowPrice(int price) {
  const bool canPay = UserInfoHelper::CanBuyFashion(selectID) == GlobalErrorCode::kAllowed;
  const int held = UserInfoHelper::GetItemNum(GlobalConstant::FASHION_EXCHANGE_CERTIFICATE);
  SetText(needClothMoneyLabel, fmt::format("{}/{}", held, price));
  needClothMoneyLabel->SetTint(canPay ? Kit::kMint : Kit::kRose);
}

void HeroClothPanel::OnConfirmButtonClick() {
  if (IsBusy()) return;
  UtilLog::Log("OnConfirmButtonClick");
  Outfits().ExecuteSelectFashion(selectID);
  UpdatePanel();
}

void HeroClothPanel::OnUnlockButtonClick() {
  if (UserInfoHelper::CanBuyFashion(selectID) == GlobalErrorCode::kAllowed)
    return Ask(StaticText(GlobalErrorCode::UNLOCK_FASHION_TITLE),
               StaticText(GlobalErrorCode::ARE_YOU_SURE_UNLOCK_FASHION_TITLE), {this, &HeroClothPanel::Buy});
  Ask(StaticText(GlobalErrorCode::INFO_TITLE), StaticText("ConfirmContentBuyClothCoupons"),
      {this, &HeroClothPanel::GoToCouponShop});
}

void HeroClothPanel::Buy() {
  if (IsBusy()) return;
  Outfits().ExecuteBuyFashion(selectID);
  UpdatePanel();
  const TypeCsvFashion* row = Outfits().Model().Owns(selectID) ? GameTables().GetFashion(selectID) : nullptr;
  if (const auto reveal = row ? GetServantImagePanel::GetInstance() : nullptr) reveal->OpenPanel(*row, EffectOf(*row));
}

// On the way back the panel opens on the same outfit again.
void HeroClothPanel::GoToCouponShop() {
  const UISceneStatePtr below = UISceneManager::getInstance().GetCurrentUISceneState();
  const auto outfit = std::make_shared<ClothUIData>(selectID);
  const auto before = std::dynamic_pointer_cast<ClothUIData>(below->SceneArgs);
  outfit->screen = before ? before->screen : below->SceneArgs;
  GoTo(UISceneID::SHOP_SCENE, std::make_shared<ShopData>(true, ShopData::BagID, CouponsForSale()),
       StateOf(below->SceneID, outfit));
}

void HeroClothPanel::Describe(engine::TypeInfo<HeroClothPanel>& type) {
  FIELDS(clothsContainer, confirmButton, unlockButton, nameLabel, descLabel, needClothMoneyLabel);
  OPTIONALS(activityLabel, activityIcon, photoCam, photoTex);
}

// The window

void HeroClothForBattlePanel::Awake() {
  HeroClothPanel::Awake();
  heroSwitchSkin = heroModel->Get<HeroSwitchSkin>();
  OnSelectSkin.Set({heroSwitchSkin.Get(), static_cast<void (HeroSwitchSkin::*)(int64_t)>(&HeroSwitchSkin::SetSkin)});
  backButton->onClick.Add({this, &HeroClothForBattlePanel::GoBack});
}

void HeroClothForBattlePanel::GoBack() {
  UISceneManager& screens = UISceneManager::getInstance();
  if (screens.GetCurrentUISceneState()->SceneID == UISceneID::SELECT_FASHION_SCENE) return screens.BackPreScene();
  ClosePanel({});
}

void HeroClothForBattlePanel::Describe(engine::TypeInfo<HeroClothForBattlePanel>& type) {
  FIELDS(backButton, heroModel);
}

}  // namespace Tolvane::Mirel::View::Panel
