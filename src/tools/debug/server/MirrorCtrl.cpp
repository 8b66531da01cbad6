#include "tools/debug/server/MirrorCtrl.h"

#include "core/UtilLog.h"
#include "engine/ui/Grid.h"
#include "engine/ui/ScrollView.h"
#include "model/player/ProtocolConstant.h"
#include "net/NetMsgSeq.h"
#include "net/ProtocolManager.h"
#include "net/requests/ActivityRequests.h"
#include "net/requests/RoleRequests.h"
#include "ui/framework/NetworkWatingBoxBase.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane::LevelDesign {
namespace {

using namespace ScreenTools;
using Mirel::Data::NetIO::MirrorGet;
using Mirel::Data::NetIO::MirrorLoad;
using Mirel::Data::NetIO::MirrorSave;
using Mirel::Data::NetIO::NetMsgSeq;
using Mirel::Data::NetIO::ProtocolConstant;
using Mirel::Data::NetIO::ProtocolManager;
using Mirel::Data::NetIO::RoleLogoutLogic;

constexpr Color kChosen = Kit::kRose, kExisting = Kit::kSky, kMissing = Kit::kGrey;

bool HasRole() { return !ProtocolConstant::Instance().RoleID.empty(); }

Ref<engine::Label> LabelOf(const Ref<SceneObject>& row) { return ChildAt<engine::Label>(row, 1); }

}  // namespace

void MirrorCtrl::Awake() {
  MirrorIndex::GetInstance().InitParseCsv();
  cacheTabs_ = {spTab, guideTab, achieveTab, uiTab, combatTab, elseTab};
  for (size_t i = 0; i < cacheTabs_.size(); ++i)
    OnClick(cacheTabs_[i], {this, [this, i] { ShowTab(static_cast<MirrorType>(i)); }});
  OnClick(saveBtn, {this, &MirrorCtrl::Try2SaveMirror});
  OnClick(loadBtn, {this, &MirrorCtrl::Try2LoadMirror});
  Hide(mirrorContentObj);
}

// --- Opening and closing

void MirrorCtrl::OnClickMirrorMngrBtn() {
  if (isMirrorMngrlPanelOpened_) {
    isMirrorMngrlPanelOpened_ = false;
    Hide(mirrorContentObj);
    return mirrorMngrBtn->SetBtnName(StaticText("镜像管理"));
  }
  if (!HasRole()) return UtilLog::LogError("当前账号 尚未获得 rid，无法使用镜像功能");
  if (MirrorIndex::GetInstance().GetIsRemoteDataLoaded()) return ShowMirrorDefaultPanel();
  const auto request = std::make_shared<MirrorGet>();
  request->OnSuccessfulDelegate += {this, &MirrorCtrl::ShowMirrorDefaultPanel};
  ProtocolManager::GetInstance().SendNormalMassage(request);
}

void MirrorCtrl::ShowMirrorPanel(MirrorType mType) {
  isMirrorMngrlPanelOpened_ = true;
  Show(mirrorContentObj);
  mirrorMngrBtn->SetBtnName(StaticText("关闭"));
  ShowTab(mType);
}

// --- The table

void MirrorCtrl::ShowTab(MirrorType mrrType) {
  const int tab = static_cast<int>(mrrType);
  if (tab == currMirrorTabIndex_) return;
  currSelectedIndex_ = kNone;
  Hide(loadBtn);
  Hide(saveBtn);
  for (int i = mirrorTable->Owner()->ChildCount(); i-- > 0;) engine::DestroyNow(mirrorTable->Owner()->Child(i));

  SetTabColor(currMirrorTabIndex_, Kit::kCream);
  currMirrorTabIndex_ = tab;
  if (const auto* mirrors = MirrorIndex::GetInstance().GetMirrorList(tab)) {
    for (const MirrorIndex::MirrorInfo& mirror : *mirrors) AddRow(mirror);
  }
  mirrorTable->Reposition();
  if (const auto view = mirrorTable->Owner()->GetInParents<engine::ScrollView>()) view->ResetPosition();
  SetTabColor(tab, Kit::kGold);
}

void MirrorCtrl::AddRow(const MirrorIndex::MirrorInfo& mirror) {
  const Ref<SceneObject> source = AssetsManager::LoadResources("UI/Prefab/Mirror/MirrorRec", AssetsType::UIPrefab);
  if (!source) return;
  const Ref<SceneObject> row = engine::AddChild(mirrorTable->Owner(), source);
  row->SetName(std::to_string(mirror.id));
  SetText(LabelOf(row), engine::TextLayout::Escape(fmt::format("{}:{}", mirror.id, mirror.intro)));
  SetTint(LabelOf(row), mirror.isExisted ? kExisting : kMissing);
  OnClick(row->Get<ButtonEx>(), {this, [this, row] { ChangeSelectedMirror(row); }});
}

void MirrorCtrl::SetTabColor(int tabIndex, Color color) const {
  if (tabIndex != kNone) SetTint(Child<engine::Label>(cacheTabs_[tabIndex]->Owner(), "label"), color);
}

void MirrorCtrl::ChangeSelectedMirror(Ref<SceneObject> itemTransform) {
  const Ref<SceneObject> table = mirrorTable->Owner();
  int index = table->ChildCount() - 1;
  while (index >= 0 && table->Child(index) != itemTransform) --index;
  if (index < 0) return UtilLog::LogError("发生错误");
  if (index == currSelectedIndex_) return;

  SetMirrorItem2UnselectedlColor(currMirrorTabIndex_, currSelectedIndex_);
  UtilLog::Log("on click row:{}", index);
  SetTint(LabelOf(itemTransform), kChosen);
  currSelectedIndex_ = index;
  const MirrorIndex::MirrorInfo* mirror = MirrorIndex::GetInstance().GetMirrorInfo(currMirrorTabIndex_, index);
  Show(loadBtn, mirror && mirror->isExisted);
  Show(saveBtn);
}

void MirrorCtrl::SetMirrorItem2UnselectedlColor(int tabIndex, int selectedIndex) {
  const MirrorIndex::MirrorInfo* mirror = MirrorIndex::GetInstance().GetMirrorInfo(tabIndex, selectedIndex);
  if (mirror) SetTint(LabelOf(mirrorTable->Owner()->Child(selectedIndex)), mirror->isExisted ? kExisting : kMissing);
}

// --- Saving and loading

const MirrorIndex::MirrorInfo* MirrorCtrl::SelectedMirror() const {
  if (currMirrorTabIndex_ == kNone || currSelectedIndex_ == kNone) {
    UtilLog::LogError("参数状态错误");
    return nullptr;
  }
  const auto* mirror = MirrorIndex::GetInstance().GetMirrorInfo(currMirrorTabIndex_, currSelectedIndex_);
  if (!mirror) {
    UtilLog::LogError("参数越界： currMirrorTabIndex={} currSelectedIndex={}", currMirrorTabIndex_, currSelectedIndex_);
  }
  return mirror;
}

void MirrorCtrl::Try2SaveMirror() {
  if (IsBusy()) return;
  const MirrorIndex::MirrorInfo* mirror = SelectedMirror();
  if (!mirror) return;
  if (!HasRole()) return UtilLog::LogError("无法获得当前roleID 不能存储 镜像");
  const auto request = std::make_shared<MirrorSave>(true, mirror->id);
  request->OnSuccessfulDelegate += {this, &MirrorCtrl::RefreshSaveItemCurrTab};
  ProtocolManager::GetInstance().SendNormalMassage(request);
}

void MirrorCtrl::RefreshSaveItemCurrTab() {
  UtilLog::Log(" save mirror 完成");
  SetMirrorItem2UnselectedlColor(currMirrorTabIndex_, currSelectedIndex_);
}

void MirrorCtrl::Try2LoadMirror() {
  if (!HasRole()) return UtilLog::LogError("当前没有 有效的RoleID，可能这是一个新号从未登录过");
  if (IsBusy()) return;
  const MirrorIndex::MirrorInfo* mirror = SelectedMirror();
  if (!mirror) return;
  if (!mirror->isExisted) return UtilLog::LogError("该镜像 似乎并没有被存储过： id={}", mirror->id);
  const auto requests = std::make_shared<NetMsgSeq>(true);
  requests->AddOneStep(std::make_shared<MirrorLoad>(mirror->id));
  requests->AddOneStep(std::make_shared<RoleLogoutLogic>());
  requests->OnFinishSeq += {this, &MirrorCtrl::AfterMirrorLoadStartLogin};
  requests->StartSendMsg();
}

void MirrorCtrl::AfterMirrorLoadStartLogin() {
  Mirel::View::Panel::NetworkWatingBoxBase::LeaveLobby();
  ProtocolManager::GetInstance().StartRoleLogin();
}

void MirrorCtrl::Describe(engine::TypeInfo<MirrorCtrl>& type) {
  FIELDS(mirrorContentObj, mirrorMngrBtn, spTab, guideTab, achieveTab, uiTab, combatTab, elseTab, saveBtn, loadBtn,
         mirrorTable);
  METHODS(OnClickMirrorMngrBtn);
}

}  // namespace Tolvane::LevelDesign
