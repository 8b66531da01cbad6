#include "features/teams/selection/SelectProperty.h"

#include "core/GlobalEnum.h"
#include "engine/base/Text.h"
#include "features/teams/TeamTools.h"
#include "features/teams/selection/SelectCardsController.h"
#include "features/teams/selection/WeaponInfos.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "rules/ServantPropertyInfo.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Data::Entity::ObservablePlayerGuild;
using Playmode::ModeType;
using PropertyType = GlobalEnum::PropertyType;

namespace {

bool IsMode(ModeType type) {
  const auto* mode = TeamTools::CurrentMode();
  return mode && mode->GetModeType() == type;
}

// A longer rate pushes its number to the left.
void ShowWithRate(const Ref<engine::Label>& number, const Ref<engine::Label>& rate, int value, double percent) {
  constexpr size_t kShortest = 6, kLongest = 8;
  constexpr float kStep = 10, kPlaceBesideShortest = 160, kDown = -2;
  const std::string text = "(" + engine::Text::Fixed(percent, 1) + "%)";
  SetText(number, Grouped(value));
  SetText(rate, text);
  if (text.size() >= kShortest && text.size() <= kLongest)
    Place(number, {kPlaceBesideShortest - kStep * static_cast<float>(text.size() - kShortest), kDown});
}

}  // namespace

void SelectProperty::Awake() {
  UIPanelBase::Awake();
  OnClick(ClosePanelBtn, {this, &SelectProperty::Close});
}

void SelectProperty::SetInfo(Ids servants, Ids weapons, Ids rids) {
  OpenPanel(nullptr);
  GetValue(servants, weapons, rids);
  ShowSums();
  for (int place = 0; place < std::ssize(bgIcon) && place < std::ssize(servants); ++place)
    SetWeaponInfo(rids[place], servants[place], weapons[place], place);
}

// The sums

ServantPropertyInfo SelectProperty::GetProperty(int64_t servant, int64_t weapon) {
  return {servant, weapon, false, IsMode(ModeType::activity)};
}

ServantPropertyInfo SelectProperty::GetMercenaryProperty(int64_t _sid, int64_t _wid, int64_t _rid) {
  return {_sid, _wid, _rid, true, IsMode(ModeType::activity)};
}

void SelectProperty::GetValue(Ids servants, Ids weapons, Ids rids) {
  std::vector<ServantPropertyInfo> team;
  for (size_t i = 0; i < servants.size(); ++i) {
    if (rids[i] != 0)
      team.push_back(GetMercenaryProperty(servants[i], weapons[i], rids[i]));
    else if (servants[i] != 0)
      team.push_back(GetProperty(servants[i], weapons[i]));
  }
  strength_ = TeamProperty(CurrentPlayer().Level(), CurrentUser().FashionID(), team);
  const std::array sums{&HP, &PATK, &MATK, &PDEF, &MDEF, &HV, &DV, &IPDV, &IMDV, &PCV, &MCV, &PCMV, &MCMV};
  for (size_t kind = 0; kind < sums.size(); ++kind) *sums[kind] = strength_.added[kind];
}

void SelectProperty::ShowSums() {
  const SelectCardsController& screen = *SelectCardsController::current;
  const auto whole = [this](PropertyType kind) { return strength_.whole[static_cast<size_t>(kind)]; };
  const auto number = [&](PropertyType kind) { return Grouped(engine::Truncate(whole(kind))); };
  SetText(foundation_0, std::to_string(CurrentPlayer().Level()));
  SetText(foundation_1, screen.fightingText->Text());
  SetText(foundation_2, IsMode(ModeType::expediton) ? screen.hpText->Text() : number(PropertyType::HP));
  ShowWithRate(foundation_3, foundation_3_1, HV, whole(PropertyType::HV));
  ShowWithRate(foundation_4, foundation_4_1, DV, whole(PropertyType::DV));

  SetText(physics_1, number(PropertyType::PATK));
  SetText(physics_2, number(PropertyType::PDEF));
  ShowWithRate(physics_3, physics_3_1, PCV, whole(PropertyType::PCV));
  SetText(physics_4, engine::Text::Of(whole(PropertyType::PCMV)));
  SetText(physics_5, Grouped(IPDV));

  SetText(magic_1, number(PropertyType::MATK));
  SetText(magic_2, number(PropertyType::MDEF));
  ShowWithRate(magic_3, magic_3_1, MCV, whole(PropertyType::MCV));
  SetText(magic_4, engine::Text::Of(whole(PropertyType::MCMV)));
  SetText(magic_5, Grouped(IMDV));
}

// The weapons

void SelectProperty::SetWeaponInfo(int64_t rid, int64_t servant, int64_t weapon, int index) {
  constexpr int kPresentLevel = -1;
  const bool isEmpty = servant == 0;
  Show(bgIcon[index], isEmpty);
  for (const auto& picture : {weaponIcon[index], weaponType[index], weaponRune[index]}) Show(picture, !isEmpty);

  double physical = 0, magical = 0;
  if (rid != 0) {
    const int hireMode =
        IsMode(ModeType::activity) ? ObservablePlayerGuild::kActivityPlay : ObservablePlayerGuild::kExpedition;
    if (const auto* hired = SelectCardsData::GetMercenary(servant, rid, hireMode)) {
      physical = ServantPropertyInfo::GetMercenaryWeaponPhysicalATK(hired);
      magical = ServantPropertyInfo::GetMercenaryWeaponMagicalATK(hired);
    }
  } else if (!isEmpty) {
    physical = ServantPropertyInfo::GetWeaponPhysicalATK(servant, weapon, kPresentLevel);
    magical = ServantPropertyInfo::GetWeaponMagicalATK(servant, weapon, kPresentLevel);
  }
  SetText(weaponPhysics[index], Grouped(engine::Truncate(physical)));
  SetText(weaponMagic[index], Grouped(engine::Truncate(magical)));
  if (isEmpty) return;

  // As the team screen shows it
  const auto box = SelectCardsController::current->weaponBoxs.at(index)->Owner();
  const auto cell = box->GetInChildren<WeaponWidePrefabInfo>(true);
  if (!cell) return;
  weaponIcon[index]->SetSheet(cell->icon->Sheet());
  SetSpriteName(weaponIcon[index], cell->icon->SpriteName());
  SetSpriteName(weaponType[index], cell->type->SpriteName());
  FitSprite(weaponRune[index], cell->rune->SpriteName());
}

void SelectProperty::Describe(engine::TypeInfo<SelectProperty>& type) {
  FIELDS(foundation_0, foundation_1, foundation_2, foundation_3, foundation_3_1, foundation_4, foundation_4_1);
  FIELDS(physics_1, physics_2, physics_3, physics_3_1, physics_4, physics_5);
  FIELDS(magic_1, magic_2, magic_3, magic_3_1, magic_4, magic_5, ClosePanelBtn);
  FIELDS(bgIcon, weaponIcon, weaponType, weaponRune, weaponPhysics, weaponMagic);
}

}  // namespace Tolvane::Mirel::View::Panel
