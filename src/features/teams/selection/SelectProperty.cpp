#include "features/teams/selection/SelectProperty.h"

#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvCharacterLevelInfo.h"
#include "config/TypeCsvFashion.h"
#include "config/TypeCsvSpell.h"
#include "core/GMath.h"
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

namespace {

bool IsMode(ModeType type) {
  const auto* mode = TeamTools::CurrentMode();
  return mode && mode->GetModeType() == type;
}

double Rate(int value, int whole) { return whole > 0 ? 100.0 * value / whole : 0; }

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

std::array<int*, 13> SelectProperty::Sums() {
  return {&HP, &PATK, &MATK, &PDEF, &MDEF, &HV, &DV, &IPDV, &IMDV, &PCV, &MCV, &PCMV, &MCMV};
}

void SelectProperty::GetValue(Ids servants, Ids weapons, Ids rids) {
  for (int* sum : Sums()) *sum = 0;
  for (size_t i = 0; i < servants.size(); ++i) {
    if (rids[i] == 0 && servants[i] == 0) continue;
    const ServantPropertyInfo one =
        rids[i] != 0 ? GetMercenaryProperty(servants[i], weapons[i], rids[i]) : GetProperty(servants[i], weapons[i]);
    const int values[] = {one.SSVHP,   one.SSVPATK, one.SSVMATK, one.SSVPDEF, one.SSVMDEF, one.SSVHV,  one.SSVDV,
                          one.SSVIPDV, one.SSVIMDV, one.SSVPCV,  one.SSVMCV,  one.SSVPCMV, one.SSVMCMV};
    const auto sums = Sums();
    for (size_t kind = 0; kind < sums.size(); ++kind) *sums[kind] = GMath::Sum(*sums[kind], values[kind]);
  }
  AddOutfit();
}

// The hero's outfit may carry a spell that adds attributes.
void SelectProperty::AddOutfit() {
  constexpr int kAttributes = 3;
  const int64_t worn = CurrentUser().FashionID();
  const TypeCsvFashion* outfit = worn != 0 ? NeededRow(&ManagerCsv::GetFashion, worn) : nullptr;
  const TypeCsvSpell* spell = outfit && outfit->spell != 0 ? NeededRow(&ManagerCsv::GetSpell, outfit->spell) : nullptr;
  if (!spell || spell->is_attribute_type != 1) return;
  const auto sums = Sums();
  for (int i = 1; i <= kAttributes; ++i) {
    const int kind = spell->attribute_type(i);
    if (kind < 1 || kind > std::ssize(sums)) continue;
    const int64_t grown = int64_t{spell->attribute_grow_value(i)} * CurrentPlayer().Level();
    *sums[kind - 1] = GMath::Sum(*sums[kind - 1], spell->attribute_init_value(i) + grown);
  }
}

void SelectProperty::ShowSums() {
  static const TypeCsvCharacterLevelInfo kUnknown;
  const int level = CurrentPlayer().Level();
  const TypeCsvCharacterLevelInfo* found = NeededRow(&ManagerCsv::GetCharacterLevelInfo, level);
  const TypeCsvCharacterLevelInfo& hero = found ? *found : kUnknown;
  const SelectCardsController& screen = *SelectCardsController::current;
  SetText(foundation_0, std::to_string(level));
  SetText(foundation_1, screen.fightingText->Text());
  SetText(foundation_2, IsMode(ModeType::expediton) ? screen.hpText->Text() : Grouped(int64_t{hero.hp} + HP));
  ShowWithRate(foundation_3, foundation_3_1, HV, Rate(HV, hero.hit_const) + Constants::Percent("DEFAULT_HIT_RATE"));
  ShowWithRate(foundation_4, foundation_4_1, DV, Rate(DV, hero.dodge_const));

  SetText(physics_1, Grouped(int64_t{hero.physical_attack} + PATK));
  SetText(physics_2, Grouped(int64_t{hero.physical_defense} + PDEF));
  ShowWithRate(physics_3, physics_3_1, PCV,
               Rate(PCV, hero.physical_critical_const) + Constants::Percent("DEFAULT_PHYSICAL_CRITICAL_RATE"));
  SetText(physics_4, engine::Text::Of(PCMV + Constants::Percent("DEFAULT_PHYSICAL_CRITICAL_MODULUS")));
  SetText(physics_5, Grouped(IPDV));

  SetText(magic_1, Grouped(int64_t{hero.magical_attack} + MATK));
  SetText(magic_2, Grouped(int64_t{hero.magical_defense} + MDEF));
  ShowWithRate(magic_3, magic_3_1, MCV,
               Rate(MCV, hero.magical_critical_const) + Constants::Percent("DEFAULT_MAGICAL_CRITICAL_RATE"));
  SetText(magic_4, engine::Text::Of(MCMV + Constants::Percent("DEFAULT_MAGICAL_CRITICAL_MODULUS")));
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
