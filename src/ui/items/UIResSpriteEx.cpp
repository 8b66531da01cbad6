#include "ui/items/UIResSpriteEx.h"

#include "assets/AtlasPool.h"
#include "config/ManagerCsv.h"
#include "core/UtilLog.h"
#include "engine/ui/DragScrollView.h"
#include "model/GameState.h"
#include "ui/framework/ListChoice.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/tips/TipsPanel.h"
#include "ui/items/ResTips.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {
namespace {

using namespace ScreenTools;
using ResType = GlobalEnum::ResType;

constexpr Vec2 kWeaponRarePosition{0, -45};
constexpr int kWeaponRareDepth = 300;
constexpr int kPictureSize = 114;   // the longer side
constexpr int kPortraitSize = 134;  // of what has a ground of its own
constexpr const char* kWeaponRareName = "WeaponRare";
constexpr const char* kWrongStyle = "赋值style错误";

bool IsOneOf(ResType type, std::initializer_list<ResType> types) { return std::ranges::count(types, type) > 0; }

// Weapons have a rarity instead of a quality: R, SR and SSR take the three highest colours.
int TintQualityOf(const UIRawResData& data) {
  if (!data.IsWeapon()) return static_cast<int>(data.rawQuality);
  return UITool::GetRare(data.weaponRare.substr(data.weaponRare.rfind('_') + 1)) + 1;
}

std::string ConsumeText(int64_t chosen, int64_t held) {
  if (chosen == held) return Tinted(fmt::format("{}/{}", chosen, held), Kit::kMint);
  return chosen == 0 ? fmt::format("-/{}", held) : fmt::format("{}/{}", chosen, held);
}

std::string ComposeText(int64_t held, int64_t needed) {
  return fmt::format("{}/{}", Tinted(std::to_string(held), held < needed ? Kit::kRose : Kit::kMint), needed);
}

}  // namespace

void UIResButtonEx::OnPress(bool down) {
  if (!down || !parentSpriteEx || !parentSpriteEx->isShowTip || !parentRawData) return;
  if (Ref<TipsPanel> tips = TipsPanel::GetInstance())
    tips->OpenPanel(std::make_shared<ResTipsData>(parentRawData), Owner());
}

Ref<UIResSpriteEx> UIResSpriteEx::currentSingleSelected;

void UIResSpriteEx::SetUp() {
  if (std::exchange(isSetUp_, true)) return;
  Owner()->GetOrAdd<engine::Widget>();
  UIPanelBase::Awake();
  BindChildrenNode();
  InitConfig();
}

void UIResSpriteEx::BindChildrenNode() {
  topBlock = ChildAt(Owner(), 0);
  midBlock = ChildAt(Owner(), 1);
  botBlock = ChildAt(Owner(), 2);
  selectedSprite = ChildAt<engine::Sprite>(topBlock, 0);
  numLabel = ChildAt<engine::Label>(midBlock, 0);
  superScriptSprite = ChildAt<engine::Sprite>(midBlock, 1);
  iconSprite = ChildAt<engine::Sprite>(midBlock, 2);
  iconFrameSprite = ChildAt<engine::Sprite>(midBlock, 3);
  mainItemBtnEx = ChildAt<UIResButtonEx>(botBlock, 0);
  // The copy of a cell that has shown a weapon brings the badge along.
  if (Ref<SceneObject> badge = midBlock ? midBlock->FindChild(kWeaponRareName) : nullptr)
    weaponRare = badge->Get<engine::Sprite>();
}

void UIResSpriteEx::ConfigBtnEx() { mainItemBtnEx->sndType = UIBtnSoundType::click; }

void UIResSpriteEx::SetData(UIDataPtr data) {
  auto resource = std::dynamic_pointer_cast<UIRawResData>(data);
  if (data && !resource) return LogWrongRecord();
  SetUp();
  if (resData && (!resource || resource->id != resData->id)) {  // a pooled cell must not pass its selection on
    DeSelected();
    ListChoice::Leave(*this);
    if (currentSingleSelected.Get() == this) currentSingleSelected = nullptr;
  }
  resData = std::move(resource);
  UIPanelBase::SetData(std::move(data));
}

void UIResSpriteEx::Bind(UIDataPtr data) { SetData(std::dynamic_pointer_cast<UIRawResData>(data)); }

void UIResSpriteEx::LogWrongRecord() const {
  engine::Log::Error("the cell {} was given a record of another class", Owner()->Path());
}

void UIResSpriteEx::UpdatePanel() {
  UIPanelBase::UpdatePanel();
  LoadDefaultSetting();
}

void UIResSpriteEx::LoadDefaultSetting() {
  if (!resData) return;
  DrawSuperScript();
  DrawIcon();
  DrawWeaponRare();
  DrawFrame();
  WireButton();
  if (isAllowSelected && selectedSprite) {
    const Asset<engine::Atlas>& own = selectedSprite->Sheet();
    FitSprite(selectedSprite, own ? own : resData->rawSelectedIconAtlas(), resData->rawSelectedIconSpriteName);
  }
}

void UIResSpriteEx::DrawSuperScript() {
  Show(superScriptSprite, !resData->rawSuperScriptSpriteName.empty());
  if (resData->rawSuperScriptSpriteName.empty()) return;
  FitSprite(superScriptSprite, resData->rawSuperScriptAtlas(), resData->rawSuperScriptSpriteName);
}

// A record without an icon clears it, or a reused cell would go on showing its last resource.
void UIResSpriteEx::DrawIcon() {
  const ResType type = resData->rawType;
  FitSprite(iconSprite, resData->rawIconAtlas(), resData->rawIconSpriteName);
  if (!iconSprite) return;
  const float longer = static_cast<float>(std::max(iconSprite->Width(), iconSprite->Height()));
  const float room = IsOneOf(type, {ResType::Servant, ResType::ServantStandPaint}) ? kPortraitSize : kPictureSize;
  const float scale = longer > 0 ? room / longer : 1;
  SetSize(iconSprite, std::lround(iconSprite->Width() * scale), std::lround(iconSprite->Height() * scale));
}

void UIResSpriteEx::DrawWeaponRare() {
  if (resData->IsWeapon() && !weaponRare && midBlock) {
    Ref<SceneObject> badge = engine::AddChild(midBlock);
    badge->SetName(kWeaponRareName);
    Place(badge, kWeaponRarePosition);
    weaponRare = badge->Add<engine::Sprite>();
    weaponRare->SetDepth(kWeaponRareDepth);
  }
  Show(weaponRare, resData->IsWeapon());
  if (resData->IsWeapon()) FitSprite(weaponRare, AtlasPool::getInstance().GetAtlasCurrencyIcon(), resData->weaponRare);
}

void UIResSpriteEx::DrawFrame() {
  if (!iconFrameSprite) return;
  FitSprite(iconFrameSprite, resData->rawIconFrameAtals(), resData->rawIconFrameSpriteName);
  iconFrameSprite->SetTint(QualityTint(TintQualityOf(*resData)));
}

void UIResSpriteEx::WireButton() {
  if (!mainItemBtnEx) return;
  mainItemBtnEx->parentRawData = resData;
  mainItemBtnEx->parentSpriteEx = this;
  ConfigBtnEx();
  if (isAllowDragScrillView) mainItemBtnEx->Owner()->GetOrAdd<engine::DragScrollView>();
  if (!mainItemBtnEx->onClick.IsValid()) mainItemBtnEx->onClick.Add({this, &UIResSpriteEx::OnClickHandler});
}

void UIResSpriteEx::SetNumLabelStyle(NumTextStyle txtStyle, NumPosStyle posStyle) {
  SetUp();
  currNumTextStyle = txtStyle;
  if (!numLabel) return;
  if (posStyle != NumPosStyle::None) {
    const bool inside = posStyle == NumPosStyle::InternalBottomRight;
    numLabel->SetPivot(inside ? engine::Side::BottomRight : engine::Side::Top);
    numLabel->SetAlign(inside ? engine::Alignment::Right : engine::Alignment::Center);
    Place(numLabel, inside ? NumInternalBottomRight : NumExternalBottom);
  }
  const float cellScale = Owner()->LocalScale().x;
  if (isAutoAjustNumFontSize && cellScale != 0) Scale(numLabel, 1 / cellScale);
  Show(numLabel, txtStyle != NumTextStyle::Hide);
}

void UIResSpriteEx::SetNumLabelTxt(int64_t baseNum) {
  Show(numLabel, baseNum > 0);
  if (baseNum <= 0) return;
  if (resData && !ShowNum(*resData)) {
    SetText(numLabel, "");
    Hide(numLabel);
  }
  if (currNumTextStyle == NumTextStyle::GoodCount)
    SetText(numLabel, GameTables().GetNameStatic("库存") + CountText(baseNum));
  else if (currNumTextStyle == NumTextStyle::SimpleCount)
    SetText(numLabel, CountText(baseNum));
  else
    UtilLog::LogError(kWrongStyle);
}

void UIResSpriteEx::SetNumLabelTxt(int64_t currNum, int64_t baseNum) {
  const bool hasNumbers = currNum >= 0 && baseNum >= 0;
  Show(numLabel, hasNumbers);
  if (!hasNumbers) return;
  if (currNumTextStyle == NumTextStyle::Compose)
    SetText(numLabel, ComposeText(currNum, baseNum));
  else if (currNumTextStyle == NumTextStyle::Consume)
    SetText(numLabel, ConsumeText(currNum, baseNum));
  else if (currNumTextStyle == NumTextStyle::None)
    UtilLog::LogError(kWrongStyle);
}

bool UIResSpriteEx::ShowNum(const UIRawResData& data) {
  if (data.rawType >= ResType::Avatar && data.rawType <= ResType::ServantFashion) return false;
  return !data.IsWeapon() && !IsOneOf(data.rawType, {ResType::Servant, ResType::Fashion});
}

void UIResSpriteEx::OnClickHandler() {
  if (isAllowSelected) OnSelected();
  if (hasClickAction) OnClickAction();
}

void UIResSpriteEx::OnSelected() {
  const Ref<UIResSpriteEx> last = ListChoice::Take(*this);
  if (last && !isMultiSelected) last->DeSelected();
  currentSingleSelected = this;
  Show(selectedSprite);
}

void UIResSpriteEx::DeSelected() { Hide(selectedSprite); }

void UIResSpriteEx::ClearSelected() {
  if (currentSingleSelected) currentSingleSelected->DeSelected();
}

void UIResSpriteEx::Describe(engine::TypeInfo<UIResSpriteEx>& type) {
  FIELDS(isShowTip, isAllowDragScrillView, isAllowSelected, isMultiSelected, hasClickAction);
  OPTIONALS(selectedSprite, numLabel, superScriptSprite, iconSprite);  // of a cell that does not go by positions
  METHODS(OnClickHandler);
}

void UILootItemSpriteEx::InitConfig() {
  isShowTip = true;
  isAllowDragScrillView = true;
  SetNumLabelStyle(NumTextStyle::SimpleCount, NumPosStyle::InternalBottomRight);
}

void UILootItemSpriteEx::UpdatePanel() {
  UIResSpriteEx::UpdatePanel();
  itemData = RequiredData<UILootItemData>();
  if (itemData) SetNumLabelTxt(std::max<int64_t>(itemData->rawNum, itemData->rawValue));
}

}  // namespace Tolvane::Mirel::View::Panel
