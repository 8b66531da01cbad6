#include "features/teams/selection/SelectActivityAdvance.h"

#include "assets/AtlasPool.h"
#include "battle/levels/modes/BasicActivityPlayMode.h"
#include "config/NeededRow.h"
#include "config/TypeCsvActivityGameData.h"
#include "config/TypeCsvActivityGames.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvItemClient.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantClient.h"
#include "config/TypeCsvServantImage.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/ScrollView.h"
#include "features/growth/reveals/PropertyIconData.h"
#include "features/teams/TeamTools.h"
#include "features/teams/selection/SelectCardsController.h"
#include "model/GameDataHelper.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/bag/Package.h"
#include "model/guild/MercenaryServant.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Data::Entity::GameDataHelper;
using Data::Entity::ObservablePlayerGuild;

namespace {

constexpr float kMissing = 0.3f, kMissingText = 0.4f;  // alpha

void SetHeld(const Ref<engine::Widget>& icon, const Ref<SceneObject>& lock, bool isHeld) {
  SetAlpha(icon, isHeld ? 1 : kMissing);
  Show(lock, !isHeld);
}

std::string PercentOf(int64_t tenThousandths) { return engine::Text::Of(static_cast<double>(tenThousandths) / 100); }

std::vector<Ref<SceneObject>> ChildrenOf(const Ref<SceneObject>& group) {
  return group ? group->Children() : std::vector<Ref<SceneObject>>();
}

}  // namespace

// The window

void SelectActivityAdvance::Awake() {
  UIPanelBase::Awake();
  OnClick(closePanelBtn, {this, &SelectActivityAdvance::Close});
  if (bar) bar->onChange.Add({this, &SelectActivityAdvance::OnScroll});
}

void SelectActivityAdvance::OpenPanel(UIDataPtr mData) {
  UIPanelBase::OpenPanel(std::move(mData));
  Init();
}

void SelectActivityAdvance::Init() {
  SetBuff();
  using enum Playmode::ActivityPlayModeRuleType;
  const auto* mode = dynamic_cast<const Playmode::BasicActivityPlayMode*>(TeamTools::CurrentMode());
  if (mode && mode->RuleType != rule2) {
    const bool isFirst = mode->RuleType == rule1;
    Show(ActivityPlayMode1, isFirst);
    Show(ActivityPlayMode3, !isFirst);
    if (isFirst)
      SetProperty();
    else
      SetServant(mode3Servants);
  }
  SetVip();
}

void SelectActivityAdvance::SetBuff() {
  constexpr int kItems = 6;
  const TypeCsvActivityGames* activity =
      NeededRow(&ManagerCsv::GetActivityGames, CurrentUser().getActivityPlay().Serial());
  const auto icons = ChildrenOf(buffIcons), locks = ChildrenOf(lockIcons);
  int held = 0;
  for (int i = 0; activity && i < std::min<int>(kItems, std::ssize(icons)); ++i) {
    const int64_t id = activity->buff_item(i + 1);
    const TypeCsvItem* item = id != 0 ? NeededRow(&ManagerCsv::GetItem, id) : nullptr;
    const auto* look = item ? NeededRow(&ManagerCsv::GetItemClient, item->item_client_id) : nullptr;
    const auto icon = icons[i]->Get<engine::Sprite>();
    if (look) SetIcon(icon, look->item_icon);
    const bool isHeld = item && CurrentUser().GetPackage().GetItemNum(id) >= 1;
    SetHeld(icon, i < std::ssize(locks) ? locks[i] : nullptr, isHeld);
    if (isHeld) ++held;
  }
  Show(buffAdvanceNumber, held > 0);
  if (held > 0) SetSpriteName(buffAdvanceNumber, "Icon_Multiple_" + std::to_string(held));
  SetText(buffAdvanceText, StaticText("BattlePlus"));
  SetAlpha(buffAdvanceText, held > 0 ? 1 : kMissingText);
}

void SelectActivityAdvance::SetVip() {
  constexpr int kLeastVip = 3;
  const bool isHelped = CurrentPlayer().Vip() >= kLeastVip;
  SetHeld(vipIcon, vipLock, isHelped);
  SetText(vipAdvanceText, StaticText("BattlePlus"));
  SetAlpha(vipAdvanceText, isHelped ? 1 : kMissingText);
}

// Outfits

int SelectActivityAdvance::OutfitOf(int64_t servant, int64_t rid) const {
  if (rid != 0) {
    const auto* hired = SelectCardsData::GetMercenary(servant, rid, ObservablePlayerGuild::kActivityPlay);
    return hired ? hired->CurrentFashion : 0;
  }
  const auto* own = SelectCardsData::GetObservableServant(servant);
  return own ? own->CurrentImage() : 0;
}

bool SelectActivityAdvance::IsAction(int64_t _sid, int64_t _rid) const {
  const auto& activity = CurrentUser().getActivityPlay();
  const TypeCsvServantImage* outfit =
      activity.IsOpen() ? GameDataHelper::GetInstance().GetServantImageByIdAndSerial(_sid, OutfitOf(_sid, _rid))
                        : nullptr;
  return outfit && outfit->activity_game != 0 && outfit->activity_game == activity.Serial();
}

void SelectActivityAdvance::SetServant(Ref<SceneObject> _parent) {
  const SelectCardsData& team = *SelectCardsController::current->currentData;
  std::vector<int> dressed;  // picks
  for (int pick = 0; pick < SelectCardsData::SelectCount; ++pick) {
    if (team.servants[pick] != 0 && IsAction(team.servants[pick], team.rids[pick])) dressed.push_back(pick);
  }
  Show(noOutfits, dressed.empty());
  const auto cards = ChildrenOf(_parent);
  for (size_t i = 0; i < cards.size(); ++i) {
    const auto card = cards[i]->Get<ServantFashionAdvance>();
    if (!card) continue;
    if (i >= dressed.size()) {
      card->SetNull();
      continue;
    }
    const int64_t servant = team.servants[dressed[i]], rid = team.rids[dressed[i]];
    card->SetInfo(servant, OutfitOf(servant, rid), rid != 0);
  }
}

void ServantFashionAdvance::SetNull() { Hide(Owner()); }

void ServantFashionAdvance::SetInfo(int64_t _sid, int _fashion, bool _isMercenary) {
  constexpr Color kNameColor{225 / 255.0f, 225 / 255.0f, 225 / 255.0f},
      kDescColor{91 / 255.0f, 204 / 255.0f, 126 / 255.0f};
  Show(Owner());
  const TypeCsvServant* servant = NeededRow(&ManagerCsv::GetServant, _sid);
  const TypeCsvServantClient* look = ServantClientOf(_sid);
  const TypeCsvServantImage* outfit =
      servant ? NeededRow(&ManagerCsv::GetServantImage, servant->image_info * 100 + _fashion) : nullptr;
  Show(mercenaryIcon, _isMercenary);
  if (!look || !outfit) return;
  icon->SetSheet(AtlasPool::getInstance().getAtlast(look->wide_icon, _fashion));
  icon->SetSpriteName(look->wide_icon);
  SetText(name, GameTables().GetName(look->nickname));
  SetTint(name, kNameColor);
  SetText(desc, GameTables().GetName(outfit->name));
  SetTint(desc, kDescColor);
  const PropertyIconData& attribute = PropertyIconData::GetInstance().GetSpriteForProperty(outfit->attribute_type);
  SetSpriteName(type, attribute.sprite_name);
  SetText(advanceText,
          "[CDCDCD]" + attribute.property_label + "[-][EBAB12]+" + PercentOf(outfit->attribute_rate) + "%[-]");
}

void ServantFashionAdvance::Describe(engine::TypeInfo<ServantFashionAdvance>& info) {
  info.Field("attributeIcon", &ServantFashionAdvance::type);  // "type" names the component in a template
  info.Field("nameLabel", &ServantFashionAdvance::name);      // and "name" is common to all components
  engine::TypeInfo<ServantFashionAdvance>& type = info;
  FIELDS(icon, desc, advanceText, mercenaryIcon);
}

// Attributes

void SelectActivityAdvance::SetProperty() {
  constexpr int kCardsInView = 2;
  SetServant(mode1Servants);
  const auto cards = ChildrenOf(mode1Servants);
  const auto shown = std::ranges::count_if(cards, [](const Ref<SceneObject>& card) { return card->ActiveSelf(); });
  if (scroll) {
    scroll->ResetPosition();
    scroll->UpdateBars(true);
  }
  Hide(remind1);
  Show(remind2, shown > kCardsInView);

  const auto attributes = CurrentUser().getActivityPlay().ActivityAttribute();
  const std::vector<int> levels = attributes ? attributes->AttributeLevel : std::vector<int>();
  const auto rows = ChildrenOf(propertys);
  for (int i = 0; i < std::ssize(rows); ++i) {
    const auto row = rows[i]->Get<PropertyAdvanceItem>();
    const int level = i < std::ssize(levels) ? levels[i] : 0;
    const auto bonus = level != 0 ? GetDatas(level, i + 1) : std::pair(0, 0);
    if (row && bonus)
      row->SetInfo(i + 1, PercentOf(int64_t{bonus->first} + 10'000) + "%+" + std::to_string(bonus->second));
  }
}

std::optional<std::pair<int, int>> SelectActivityAdvance::GetDatas(int _level, int _type) {
  constexpr int kTypes = 5;
  if (_type < 1 || _type > kTypes) {
    UtilLog::LogError("数据不对");
    return std::nullopt;
  }
  const TypeCsvActivityGameData* row = NeededRow(&ManagerCsv::GetActivityGameData, _level);
  if (!row) return std::nullopt;
  return std::pair(row->add_attribute_rate(_type), row->add_attribute_value(_type));
}

void SelectActivityAdvance::OnScroll() {
  constexpr float kNearTop = 0.1f, kNearEnd = 0.9f;
  Show(remind1, bar->Value() >= kNearTop);
  Show(remind2, bar->Value() <= kNearEnd);
}

void SelectActivityAdvance::Describe(engine::TypeInfo<SelectActivityAdvance>& type) {
  FIELDS(buffIcons, lockIcons, buffAdvanceNumber, buffAdvanceText, vipIcon, vipLock, vipAdvanceText, ActivityPlayMode1,
         ActivityPlayMode3, mode1Servants, mode3Servants, propertys, closePanelBtn);
  OPTIONALS(noOutfits, scroll, bar, remind1, remind2);
}

}  // namespace Tolvane::Mirel::View::Panel
