#include "features/growth/retired/Runes.h"

#include "core/UtilLog.h"
#include "engine/base/Random.h"
#include "features/growth/retired/RuneSlots.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/servants/ServantCore.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/items/ArticleData.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

namespace {

void MarkCell(const Ref<engine::Sprite>& mark, const Ref<UIPanelSingleContainer>& cells, int64_t id) {
  Hide(mark);
  if (id == 0 || !mark || !cells) return;
  for (const Ref<UIPanelBase>& cell : cells->Children()) {
    if (cell->id != id) continue;
    mark->Owner()->SetPosition(cell->Owner()->Position());
    return Show(mark);
  }
}

void ShowRune(const Ref<RuneIcon>& icon, const RuneIconDataPtr& rune) {
  if (icon) icon->SetData(rune);
}

}  // namespace

// Cells

void RuneIcon::UpdatePanel() {
  constexpr const char* kColors[] = {"Rune_Red",  "Rune_Orange", "Rune_Yellow", "Rune_Green",  "Rune_Cyan",
                                     "Rune_Blue", "Rune_Warm",   "Rune_Cool",   "Rune_General"};
  UIPanelSingle::UpdatePanel();
  m_RuneIconData = DataAs<RuneIconData>();
  if (!m_RuneIconData) return;
  SetIcon(icon, m_RuneIconData->icon);
  const int shown = m_RuneIconData->color;
  if (shown >= 0 && shown < static_cast<int>(std::size(kColors))) SetSpriteName(color, kColors[shown]);
}

void RuneIcon::Describe(engine::TypeInfo<RuneIcon>& type) {
  OPTIONALS(icon, color);
  METHODS(OnClick);
}

RuneItemData::RuneItemData(int64_t id, int64_t type, bool isLock)
    : UIDataBase(id),
      isLock(isLock),
      type(type),
      value(engine::Random::Shared().Int(100, 1000)),
      icon(std::make_shared<RuneIconData>(id, type)) {}

void RuneItem::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  runeItemData = DataAs<RuneItemData>();
  if (!runeItemData) return;
  Show(lockIcon, runeItemData->isLock);
  SetText(valueLabel, "+" + std::to_string(runeItemData->value));
  ShowRune(icon, runeItemData->icon);
}

void RuneItem::Describe(engine::TypeInfo<RuneItem>& type) {
  OPTIONALS(valueLabel, lockIcon, icon);
  METHODS(OnClick);
}

std::vector<std::shared_ptr<SlotsItemData>> SlotsItem::Samples() {
  constexpr int kSlots = 9;
  std::vector<std::shared_ptr<SlotsItemData>> slots;
  for (int id = 1; id <= kSlots; ++id)
    slots.push_back(std::make_shared<SlotsItemData>(id, std::make_shared<RuneIconData>(1, 1)));
  return slots;
}

void SlotsItem::FillWithSamples(UIPanelSingleContainer& list, const Clicked& onClick) {
  for (const Ref<UIPanelBase>& cell : list.Create(Samples())) cell.As<SlotsItem>()->OnClickEvent = onClick;
}

void SlotsItem::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  m_SlotsItemData = DataAs<SlotsItemData>();
  if (m_SlotsItemData) ShowRune(runeIcon, m_SlotsItemData->runeIconData);
}

void SlotsItem::Describe(engine::TypeInfo<SlotsItem>& type) {
  OPTIONALS(runeIcon, lightIcon);
  METHODS(OnClick);
}

void ARPSlotsItem::SetSelect(bool select) {
  isSelect_ = select;
  Show(selectLight, select);
}

void ARPSlotsItem::Describe(engine::TypeInfo<ARPSlotsItem>& type) { OPTIONALS(selectLight); }

void ARPRuneIcon::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  m_ARPRuneIconData = DataAs<ARPRuneIconData>();
  if (!m_ARPRuneIconData) return;
  ShowRune(rune, m_ARPRuneIconData->rune);
  Show(lockMask, m_ARPRuneIconData->isLock);
  SetText(expLabel, std::to_string(m_ARPRuneIconData->exp));
}

void ARPRuneIcon::Describe(engine::TypeInfo<ARPRuneIcon>& type) { OPTIONALS(expLabel, lockMask, rune); }

void ARPRuneDetail::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  m_ARPRuneDetailData = DataAs<ARPRuneDetailData>();
  if (!m_ARPRuneDetailData) return;
  ShowRune(runeIcon, m_ARPRuneDetailData->rune);
  SetText(nameLabel, m_ARPRuneDetailData->name + "+" + std::to_string(m_ARPRuneDetailData->level));
  if (attributesContainer) attributesContainer->Create(m_ARPRuneDetailData->attributeItemDatas);
}

void ARPRuneDetail::Describe(engine::TypeInfo<ARPRuneDetail>& type) {
  OPTIONALS(runeIcon, nameLabel, attributesContainer);
}

void RuneSuitItem::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  m_RuneSuitItemData = DataAs<RuneSuitItemData>();
  if (!m_RuneSuitItemData) return;
  SetIcon(icon, m_RuneSuitItemData->icon);
  SetText(countLabel, std::to_string(m_RuneSuitItemData->count));
}

void RuneSuitItem::Describe(engine::TypeInfo<RuneSuitItem>& type) { OPTIONALS(icon, countLabel); }

// Putting runes on

void AdornRunePanel::Awake() {
  UIPanelSingle::Awake();
  current = this;
  OnClick(backButton, {this, [this] { ClosePanel({}); }});
}

void AdornRunePanel::BindView() {
  constexpr int kRunes = 99;
  equipWithRunesDataList = SlotsItem::Samples();
  runesDataList.clear();
  for (int id = 1; id <= kRunes; ++id) runesDataList.push_back(std::make_shared<RuneItemData>(id, 1, false));
}

void AdornRunePanel::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  BindView();
  if (equipWithRunesContainer) {
    for (const Ref<UIPanelBase>& cell : equipWithRunesContainer->Create(equipWithRunesDataList))
      cell.As<SlotsItem>()->OnClickEvent = {this, &AdornRunePanel::OnSlotsItemClick};
  }
  if (!runesContainer) return;
  for (const Ref<UIPanelBase>& cell : runesContainer->Create(runesDataList))
    cell.As<RuneItem>()->OnClickEvent = {this, &AdornRunePanel::OnRuneClick};
}

void AdornRunePanel::SelectRune(int64_t id) { MarkCell(selectRune, runesContainer, id); }

void AdornRunePanel::SelectSlot(int index) {
  constexpr int kSlots = 9;
  MarkCell(selectSlot, equipWithRunesContainer, index >= 1 && index <= kSlots ? index : 0);
}

void AdornRunePanel::Describe(engine::TypeInfo<AdornRunePanel>& type) {
  OPTIONALS(selectIntensifyButton, selectEquipButton, adornIntensifyButton, adornDischargeButton, backButton,
            selectRuneDetail, adornRuneDetail, selectRune, selectSlot, runesContainer, equipWithRunesContainer);
}

// Developing them

void RuneDevPanel::Awake() {
  UIPanelSingle::Awake();
  loaders = {intensifyPanelLoader, enchantmentPanelLoader, qualitativeChangePanelLoader};
  OnClick(intensifyButton, {this, [this] { OpenChildPart("Intensify"); }});
  OnClick(enchantmentButton, {this, [this] { OpenChildPart("Enchantment"); }});
  OnClick(qualitativeChangeButton, {this, [this] { OpenChildPart("qualitativeChange"); }});
}

void RuneDevPanel::OpenChildPart(const std::string& childName) {
  constexpr std::string_view kParts[] = {"Intensify", "Enchantment", "qualitativeChange"};
  for (const Ref<LoadUIPanelSingle>& loader : loaders) {
    if (const auto part = loader ? loader->uiPanelSingle() : nullptr) part->ClosePanel({});
  }
  for (size_t i = 0; i < std::size(kParts); ++i) {
    if (childName != kParts[i] || !loaders[i]) continue;
    if (const auto part = loaders[i]->GetUIPanelSingle(AssetsType::UIPrefab)) part->OpenPanel(nullptr);
  }
}

void RuneDevPanel::Describe(engine::TypeInfo<RuneDevPanel>& type) {
  OPTIONALS(intensifyPanelLoader, enchantmentPanelLoader, qualitativeChangePanelLoader, intensifyButton,
            enchantmentButton, qualitativeChangeButton);
}

void RuneEnchantmentSuccessfulPanel::Describe(engine::TypeInfo<RuneEnchantmentSuccessfulPanel>& type) {
  OPTIONALS(prev, current, closeButton, saveButton, redoButton);
}

// The runes of a servant

void RuneInfo::Awake() {
  if (advanceBtn) advanceBtn->SetBtnName(StaticText("RuneDetailStrengthen"));
  if (changeBtn) changeBtn->SetBtnName(StaticText("RuneDetailReplace"));
}

void RuneInfo::ShowInfo(const Data::Entity::ServantRuneSlot& slot) {
  Show(Owner());
  runeID = slot.ID;
  SetText(title, StaticText("RuneDetailTitle"));
  if (!detail) {
    const Ref<SceneObject> source =
        AssetsManager::LoadResources("UI/Prefab/WatchmenGrowUp/StarUp/RuneInfoDetail", AssetsType::UIPrefab);
    if (source) detail = engine::AddChild(Owner(), source)->Get<RuneInfoDetail>();
  }
  if (detail && slot.RuneItem) detail->ShowInfo(*slot.RuneItem);
}

void RuneInfo::Describe(engine::TypeInfo<RuneInfo>& type) { OPTIONALS(advanceBtn, changeBtn, title); }

RunePanelControl::RunePanelControl() = default;
RunePanelControl::~RunePanelControl() = default;

void RunePanelControl::Awake() {
  OnClick(mountBtn, {this, &RunePanelControl::Mount});
  OnClick(unloadBtn, {this, &RunePanelControl::Unload});
}

void RunePanelControl::InitUI(int64_t sid) {
  Hide(infoPanel);
  SetText(titleName, StaticText("RuneConfig"));
  if (mountBtn) mountBtn->SetBtnName(StaticText("RuneMount"));
  if (unloadBtn) unloadBtn->SetBtnName(StaticText("RuneUnload"));
  infos = CurrentUser().GetServantInfo().GetServantRuneSlotInfoBySvID(sid);
  if (!runeBtns) return;
  const std::vector<Ref<SceneObject>> slots = runeBtns->Children();
  for (size_t i = 0; i < std::min(slots.size(), infos.size()); ++i) {
    if (const auto slot = slots[i]->Get<RuneBtnInfo>())
      slot->SetInfo(infos[i], {this, &RunePanelControl::SelectRuneBtn});
  }
}

void RunePanelControl::SelectRuneBtn(int index) {
  UtilLog::Log("rune click");
  if (index < 0 || index >= std::ssize(infos)) return UtilLog::LogError("data error");
  if (infos[index].HaveRune && infoPanel) infoPanel->ShowInfo(infos[index]);
}

void RunePanelControl::Describe(engine::TypeInfo<RunePanelControl>& type) {
  OPTIONALS(titleName, runeBtn, infoPanel, mountBtn, unloadBtn, runeBtns);
}

}  // namespace Tolvane::Mirel::View::Panel
