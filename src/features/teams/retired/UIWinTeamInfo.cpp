/*
 * Asks the server for a ranking and shows each player in it as a row with name, level, battle
 * score and team. Opening clears old rows and sends the request; the rows are built later, when
 * the answer reaches initDataHD. Rows are copies of one hidden item in the scene, and a team's
 * further icons are copies of the row's first. `_itemView` holds the rows so that they can be
 * destroyed, and its size numbers the next one. Rows and icons fade in one after another.
 */
#include "features/teams/retired/UIWinTeamInfo.h"

#include "config/NeededRow.h"
#include "config/TypeCsvServantClient.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/GUtilListener.h"
#include "engine/ui/TextLayout.h"
#include "net/ProtocolManager.h"
#include "net/requests/ProgressRequests.h"
#include "proto/rank.pb.h"
#include "ui/framework/GUtilUISuper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

namespace {

// Serves both as the length of a fade and as the step between rows, so a row begins to appear when
// the one above it has finished.
constexpr float kFadeSeconds = 0.3f;

void Write(const Ref<SceneObject>& row, const char* label, const std::string& text) {
  SetText(Child<engine::Label>(row, label), text);
}

void ShowServant(const Ref<SceneObject>& view, const svmod::ServantInstanceProto& servant) {
  constexpr int kStars = 5, kPips = 4;
  Write(view, "labelLv", fmt::format("Lv.{}", servant.level()));
  if (const TypeCsvServantClient* row = ServantClientOf(servant.servantcardid()))
    SetIcon(Child<engine::Sprite>(view, "icon"), row->head);
  SetSpriteName(Child<engine::Sprite>(view, "bgRank"),
                fmt::format("Common_Head_{}_1", static_cast<int>(UITool::GetRankColor(servant.rank()))));
  // The children are named from 1. With 3 stars, the first three get the one sprite and the last
  // two the other, so all five places stay filled.
  for (int i = 1; i <= kStars; ++i)
    SetSpriteName(Child<engine::Sprite>(view, fmt::format("star/{}", i)),
                  i <= servant.star() ? "Icon_Astrolabe_Star_1" : "Icon_Astrolabe_Star_2");
  for (int i = 1; i <= kPips; ++i)
    Show(Child(view, fmt::format("rank/{}", i)), UITool::GetRankLevel(servant.rank()) >= i);
  if (servant.weapons().empty()) return;
  const auto* weapon = NeededRow(&ManagerCsv::GetServantWeapon, servant.weapons(0).weaponcardid());
  if (weapon) SetIcon(Child<engine::Sprite>(view, "iconWeapon"), weapon->weapon_wide_icon);
}

}  // namespace

// The pattern must be found and hidden before any rows are made. The old rows go at once, so they
// do not stay in view while the answer is on its way.
void UIWinTeamInfo::OpenPanel(UIDataPtr data) {
  UIPanelBase::OpenPanel(std::move(data));
  init();
  clearView();
  initData();
}

void UIWinTeamInfo::ClosePanel(Function action) {
  UIPanelBase::ClosePanel(std::move(action));
  clearView();
}

// Looked up once and then kept. Though hidden, the item still gives the place from which the rows
// are counted.
void UIWinTeamInfo::init() {
  if (!_itemDefault) _itemDefault = Child(Owner(), "Center/item");
  Hide(_itemDefault);
}

// Destroying removes the rows from the scene, and emptying the list lets numbering begin again at
// 0. Both are needed before showView.
void UIWinTeamInfo::clearView() {
  for (const Ref<SceneObject>& row : _itemView) engine::Destroy(row);
  _itemView.clear();
}

void UIWinTeamInfo::initData() {
  Data::NetIO::ProtocolManager::GetInstance().SendNormalMassage(
      std::make_shared<Data::NetIO::LevelRank>("3110001002", FunctionListenerEvent{this, &UIWinTeamInfo::initDataHD}));
}

// Keeps its own copy of the answer, so nothing depends on the event afterwards. Clearing again
// means that a second answer replaces the rows and does not add to them.
void UIWinTeamInfo::initDataHD(const GUtilListenerEvent& sEventData) {
  _data = std::make_shared<rankmod::LevelRank>(sEventData.GetEventArgs<rankmod::LevelRank>());
  clearView();
  showView();
}

// Row number and place both follow from how many rows there are already. The third has index 2,
// lies 400 below the pattern and starts to fade in after 0.9 seconds.
void UIWinTeamInfo::showView() {
  constexpr float kRowHeight = 200;
  if (!_data || !_itemDefault) return;
  for (const rankmod::RoleBattleInfo& player : _data->data()) {
    const int index = static_cast<int>(_itemView.size());
    const float delay = static_cast<float>(index + 1) * kFadeSeconds;
    const Ref<SceneObject> row = GUtilUISuper::cloneObject(_itemDefault, fmt::format("item_{}", index));
    Place(row, PositionOf(_itemDefault) - Vec2(0, kRowHeight * static_cast<float>(index)));
    _itemView.push_back(row);
    // The name is a player's own text and is escaped, so that it cannot act as markup. The score
    // below uses such markup on purpose for its yellow.
    Write(row, "labelName", engine::TextLayout::Escape(player.roleinfo().name()));
    Write(row, "labelLv", fmt::format("Lv.{}", player.roleinfo().level()));
    Write(row, "labeBattleNum", fmt::format("[ffff00]{}", static_cast<int64_t>(player.ce())));
    ShowTeam(row, player, delay);
    FadeIn(row->Get<engine::Widget>(), kFadeSeconds, delay);
  }
}

// The first icon is both the first servant's view and the pattern for the others. It is hidden
// beforehand, so a player without servants shows none.
void UIWinTeamInfo::ShowTeam(const Ref<SceneObject>& row, const rankmod::RoleBattleInfo& player, float delay) {
  constexpr float kWidth = 120, kPause = 0.1f;
  const Ref<SceneObject> first = Child(row, "icon");
  if (!first) return;
  Hide(first);
  // Taken before the loop, so each icon is measured from the same point. The third servant stands
  // 240 to the right and fades in 0.2 seconds after his row begins to.
  const Vec2 place = PositionOf(first);
  for (int i = 0; i < player.servantsinfo_size(); ++i) {
    const Ref<SceneObject> view = i == 0 ? first : GUtilUISuper::cloneObject(first, fmt::format("icon_{}", i));
    Show(view);
    Place(view, place + Vec2(kWidth * static_cast<float>(i), 0));
    ShowServant(view, player.servantsinfo(i));
    FadeIn(view->Get<engine::Widget>(), kFadeSeconds, delay + kPause * static_cast<float>(i));
  }
}

void UIWinTeamInfo::Describe(engine::TypeInfo<UIWinTeamInfo>& type) { METHODS(close); }

}  // namespace Tolvane::Mirel::View::Panel
