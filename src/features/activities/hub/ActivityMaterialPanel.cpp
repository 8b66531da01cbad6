#include "features/activities/hub/ActivityMaterialPanel.h"

#include "battle/levels/PlayModeMngr.h"
#include "battle/levels/modes/APInfoHelper.h"
#include "config/NeededRow.h"
#include "config/TypeCsvInstance.h"
#include "features/activities/ActivityPictures.h"
#include "model/GameDataHelper.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/player/ObservablePlayer.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

void ActivityMaterialPanel::Awake() {
  UIPanelSingle::Awake();
  festivalChanges_ = CurrentUser().getActivityPlay().Subscribe({this, [this](auto&) { UpdatePanelDelay(); }});
}

void ActivityMaterialPanel::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const Data::Entity::ActivityPlay& play = CurrentUser().getActivityPlay();
  std::vector<std::shared_ptr<AMP_ItemData>> levels;
  for (const auto& level : play.AccelerateInstanceList())
    levels.push_back(std::make_shared<AMP_ItemData>(level.ID, static_cast<int>(levels.size()), true, false));
  items->Create(levels);
  SetText(canFightCountLabel, std::to_string(play.BattleMax() - play.BattleCount()));
  ActivityPictures::ShowBackground(bgTex);
}

void ActivityMaterialPanel::Describe(engine::TypeInfo<ActivityMaterialPanel>& type) {
  FIELDS(items, canFightCountLabel, bgTex);
  OPTIONALS(prevButton, nextButton);
}

void AMP_Item::Start() { OnClick(Owner()->Get<ButtonEx>(), {this, &AMP_Item::Enter}); }

void AMP_Item::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto data = DataAs<AMP_ItemData>();
  if (!data) return;
  Show(select, data->isSelect);
  SetSpriteName(icon, fmt::format("Badge_Level_{}", data->index / DISPLAY_CYCLE + 1));
  SetSpriteName(info, fmt::format("Text_Level_{}", data->index + 1));
  const std::string stars = std::to_string(data->index % DISPLAY_CYCLE + 1);
  for (int i = 0; i < star->ChildCount(); ++i) Show(star->Child(i), star->Child(i)->Name() == stars);
  SetText(indexLabel, StaticText("难度") + std::to_string(data->index + 1));

  const TypeCsvInstance* level = NeededRow(&ManagerCsv::GetInstance, data->id);
  Show(lockIcon, level && CurrentPlayer().Level() < level->instance_enter_level);
  SetText(levelLabel, level ? fmt::format("Lv. {}", level->instance_enter_level) : "");
  SetText(nameLabel, level ? GameTables().GetName(level->instance_desc) : "");

  constexpr size_t kShownLoots = 3;
  std::vector<UIDataPtr> shown;
  for (const LotteryLootData& loot : Data::Entity::GameDataHelper::GetInstanceLoots(data->id)) {
    if (shown.size() < kShownLoots) shown.push_back(std::make_shared<LotteryLootData>(loot));
  }
  loots->Create(shown, 0.5f);
}

void AMP_Item::Enter() {
  if (WarnIfRefused(Data::Entity::APInfoHelper::CanStartActivityAccelerateBattle(id))) return;
  Playmode::PlayModeMngr::GetInstance().GetNewActivityAcceleratePlayMode(id);
  GoTo(UISceneID::LEVEL_DETAIL_SCENE);
}

void AMP_Item::Describe(engine::TypeInfo<AMP_Item>& type) {
  FIELDS(icon, info, star, select, lockIcon, indexLabel, nameLabel, levelLabel, loots);
}

}  // namespace Tolvane::Mirel::View::Panel
