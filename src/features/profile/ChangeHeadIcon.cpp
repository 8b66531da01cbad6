#include "features/profile/ChangeHeadIcon.h"

#include "config/NeededRow.h"
#include "config/TypeCsvActivityGames.h"
#include "config/TypeCsvHead.h"
#include "config/TypeCsvHeadBox.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/base/Random.h"
#include "engine/tween/Tween.h"
#include "engine/ui/ScrollView.h"
#include "features/profile/HeroIconItem.h"
#include "features/profile/UserPlayerManagerView.h"
#include "features/profile/UserSettingControl.h"
#include "model/GameState.h"
#include "model/player/ProfileRecords.h"
#include "net/NetworkAlertUI.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/items/PlayerIcons.h"

namespace Tolvane::Mirel::View::Panel {

using namespace Data::Entity;

namespace {

constexpr int kChosenSize = 22, kOtherSize = 18;

template <class Entry>
const Entry* PickOwned(const std::vector<Entry>& entries) {
  std::vector<const Entry*> owned;
  for (const Entry& entry : entries) {
    if (entry.Unlock) owned.push_back(&entry);
  }
  return owned.empty() ? nullptr : owned[engine::Random::Shared().Int(0, static_cast<int>(owned.size()))];
}

template <class Row>
std::string NameOf(const Row* row) {
  return GameTables().GetName(row ? row->name : 0);
}

}  // namespace

void ChangeHeadIcon::Awake() {
  UIPanelBase::Awake();
  current = this;
  heroIconPrefab_ =
      AssetsManager::LoadResources("UI/Prefab/UserSetting/HeroIconItem", AssetsManager::AssetsType::UIPrefab);
  cannelBtn->onClick.Add({this, &ChangeHeadIcon::CloseNow});
  frameBtn->onClick.Add({this, [this] { ClickTab(TabState::frameTab); }});
  iconBtn->onClick.Add({this, [this] { ClickTab(TabState::iconTab); }});
  randomBtn->onClick.Add({this, &ChangeHeadIcon::RandomIcon});
  confirmBtn->onClick.Add({this, &ChangeHeadIcon::ExDraw});
  unConfirmBtn->onClick.Add({this, &ChangeHeadIcon::ShowTip});
}

void ChangeHeadIcon::Init() {
  const UserPlayerManagerViewModel& player = UserSettingControl::current->PlayerView().Model();
  const UserIconPrefab& shown = *UserSettingControl::current->HeadIconPrefab;
  SetMainHead(shown.Icon->SpriteName(), shown.Frame->SpriteName(), player.Head, player.HeadBox);
  ClickTab(TabState::iconTab);
  iconUnlock = frameUnlock = isRandom = true;
  CheckConfirm();
}

void ChangeHeadIcon::SetMainHead(const std::string& icon, const std::string& frame, int64_t iconID, int64_t frameID) {
  ScreenTools::FitIcon(mainIcon, icon);
  ScreenTools::FitIcon(mainFrame, frame);
  mainIconID = iconID;
  mainFrameID = frameID;
  headName->SetText(NameOf(NeededRow(&ManagerCsv::GetHead, iconID)));
  frameName->SetText(NameOf(NeededRow(&ManagerCsv::GetHeadBox, frameID)));
}

void ChangeHeadIcon::CheckConfirm() {
  const bool isOwned = iconUnlock && frameUnlock;
  confirmBtn->Owner()->SetActive(isOwned);
  unConfirmBtn->Owner()->SetActive(!isOwned);
}

template <class Entry>
void ChangeHeadIcon::Fill(const std::vector<Entry>& entries, int64_t selected) {
  CreatePrefab(grid, static_cast<int>(entries.size()), grid->ChildCount(), heroIconPrefab_);
  for (int i = 0; i < std::ssize(entries); ++i) grid->Child(i)->Get<HeroIconItem>()->SetInfo(entries[i], selected);
}

void ChangeHeadIcon::ClickTab(TabState tab) {
  currentState = tab;
  if (tab == TabState::iconTab)
    Fill(UserSettingControl::current->GetHeadList(), mainIconID);
  else
    Fill(UserSettingControl::current->GetHeadBoxList(), mainFrameID);
  (tab == TabState::iconTab ? iconBtn : frameBtn)->SetState(ButtonEx::Normal, true);
  scroll->ResetPosition();
}

void ChangeHeadIcon::DrawHead(TabState state, int64_t id, const std::string& resource, bool unlock) {
  if (state == TabState::iconTab) {
    iconUnlock = unlock;
    SetMainHead(resource, mainFrame->SpriteName(), id, mainFrameID);
  } else {
    frameUnlock = unlock;
    SetMainHead(mainIcon->SpriteName(), resource, mainIconID, id);
  }
  CheckConfirm();
}

void ChangeHeadIcon::SetNameLabel(int64_t id, const std::string& name, const std::string& desc, TabState state) {
  UtilLog::Log("head or frame {}", id);
  const bool isIcon = state == TabState::iconTab;
  const Ref<engine::Label>&chosen = isIcon ? headName : frameName, &other = isIcon ? frameName : headName;
  chosen->SetFontSize(kChosenSize);
  chosen->SetTint(Kit::kGold);
  chosen->SetText(name);
  other->SetFontSize(kOtherSize);
  other->SetTint(Kit::kMist);

  const TypeCsvHead* head = isIcon ? GameTables().GetHead(id) : nullptr;
  const TypeCsvHeadBox* frame = isIcon ? nullptr : GameTables().GetHeadBox(id);
  const TypeCsvActivityGames* activity =
      GameTables().GetActivityGames(head ? head->activity_game : (frame ? frame->activity_game : 0));
  activityIcon->Owner()->SetActive(activity != nullptr);
  if (activity) ScreenTools::SetIcon(activityIcon, activity->mark);
  descLabel->SetText(desc);
}

void ChangeHeadIcon::RandomIcon() {
  if (!isRandom) return;
  const HeadIcon* head = PickOwned(UserSettingControl::current->GetHeadList());
  const HeadIconBox* frame = PickOwned(UserSettingControl::current->GetHeadBoxList());
  if (!head || !frame) return;
  SetMainHead(head->Resource, frame->Resource, head->ID, frame->ID);
  iconUnlock = frameUnlock = true;
  CheckConfirm();
  const int64_t picked = currentState == TabState::iconTab ? head->ID : frame->ID;
  for (const Ref<HeroIconItem>& item : grid->GetAllInChildren<HeroIconItem>()) {
    if (item->Id == picked) item->SetSelectItem();
  }

  constexpr float kSeconds = 0.1f, kLargest = 1.5f;
  isRandom = false;
  const auto shrink = [this] {
    engine::Tween::Scale(randomBtn->Owner(), Vec3(1), kSeconds).By(engine::Ease::Linear).OnComplete({this, [this] {
                                                                                                       isRandom = true;
                                                                                                     }});
  };
  engine::Tween::Scale(randomBtn->Owner(), Vec3(kLargest), kSeconds)
      .By(engine::Ease::Linear)
      .OnComplete({this, shrink});
}

void ChangeHeadIcon::ExDraw() {
  if (ScreenTools::IsBusy()) return;
  UserSettingControl::current->PlayerView().ExecuteChangeHeadAndBox(fmt::format("{}|{}", mainFrameID, mainIconID));
  CloseNow();
}

void ChangeHeadIcon::ShowTip() { NetworkAlertUI::TryShowWarningTipByTag(GlobalErrorCode::HEAD_IS_LOCK); }

void ChangeHeadIcon::Describe(engine::TypeInfo<ChangeHeadIcon>& type) {
  FIELDS(cannelBtn, confirmBtn, unConfirmBtn, frameBtn, iconBtn, randomBtn, mainIcon, mainFrame, activityIcon, headName,
         frameName, descLabel, scroll, grid);
}

}  // namespace Tolvane::Mirel::View::Panel
