#include "features/growth/development/SpellPanelController.h"

#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvServant.h"
#include "core/GlobalErrorCode.h"
#include "engine/base/Text.h"
#include "engine/ui/ScrollView.h"
#include "features/growth/servant/SingleServantViews.h"
#include "features/growth/servant/Spell.h"
#include "model/GameState.h"
#include "model/SqlStringUtil.h"
#include "rules/ServantInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane {

using namespace ScreenTools;
using Mirel::Data::Entity::ServantInfoHelper;

namespace {

constexpr int kPlaces = 2;

std::string Paragraphs(const std::string& description, const std::string& effect) {
  return description + "\n\n" + effect;
}

}  // namespace

// Of the player's own servant

void SpellPanelController::Awake() {
  if (!current) current = this;
  HubPanel::Awake();
  view = Owner()->Get<SingleServantSPellsView>();
  OnClick(spell1Btn, {this, [this] { Select(1); }});
  OnClick(spell2Btn, {this, [this] { Select(2); }});
}

void SpellPanelController::UpdatePanel() {
  HubPanel::UpdatePanel();
  for (int place = 1; place <= kPlaces; ++place) ShowRow(place);
  Select(SpellAt(1) ? 1 : 2);
}

std::shared_ptr<Spell> SpellPanelController::SpellAt(int place) const {
  const SingleServantViewModel& servant = view->Model();
  return place == 1 ? servant.SpellActiveComputedProperty.Get() : servant.SpellPassive1ComputedProperty.Get();
}

bool SpellPanelController::IsLocked(const Spell& spell) {
  const int64_t servant = view->Model().ServantCardID;
  if (spell.SpellType() == Spell::kSummon) LOCK = ServantInfoHelper::CanAddSpell(servant, 0);
  if (spell.SpellType() == Spell::kGuard) LOCK = ServantInfoHelper::CanAddSpell(servant, 1);
  return LOCK == GlobalErrorCode::SERVAN_ADD_SPELL_IS_LOCK;
}

void SpellPanelController::ShowRow(int place) {
  const std::shared_ptr<Spell> spell = SpellAt(place);
  Show(place == 1 ? spell1Btn : spell2Btn, spell != nullptr);
  if (!spell) return;
  const bool isLocked = IsLocked(*spell);
  SetIcon(place == 1 ? image1 : image2, spell->SpellIcon());
  Show(place == 1 ? imageLock1 : imageLock2, isLocked);
  const Ref<engine::Label>&name = place == 1 ? name1 : name2, &level = place == 1 ? level1 : level2;
  SetText(name, spell->SpellName());
  SetTint(name, isLocked ? Kit::kMist : Kit::kCream);
  SetText(level, isLocked ? "" : StaticText("Lv") + " " + std::to_string(spell->SpellLevel()));
}

void SpellPanelController::Select(int place) {
  const std::shared_ptr<Spell> spell = SpellAt(place);
  for (const Part& part : {Part(_name), Part(_nameLock), Part(_title), Part(_titleLock), Part(_spellText)})
    Show(part, spell != nullptr);
  if (!spell) return;
  ShowRow(place);
  ShowDetails(*spell);
}

void SpellPanelController::ShowDetails(const Spell& spell) {
  const bool isSummon = spell.SpellType() == Spell::kSummon, isLocked = IsLocked(spell);
  Show(_name, !isLocked);
  Show(_title, !isLocked);
  Show(_nameLock, isLocked);
  Show(_titleLock, isLocked);
  SetText(isLocked ? _nameLock : _name, spell.SpellName());
  if (isLocked) {
    if (isSummon) RANK = Constants::Number("SPELL_UNLOCK_ACTIVE");
    if (spell.SpellType() == Spell::kGuard) RANK = Constants::Number("SPELL_UNLOCK_PASSIVE1");
    SetSpriteName(_rank, UIUtil::GetServantRank(RANK));
  }
  Text1 = spell.SpellDesc();
  Text2 = SqlStringUtil::GetResult(spell.SpellEffect());
  SetText(_spellText, Paragraphs(Text1, Text2));
  textScroll->ResetPosition();
  Show(imageSelectBg1, isSummon);
  Show(imageSelectBg2, !isSummon);
}

void SpellPanelController::Describe(engine::TypeInfo<SpellPanelController>& type) {
  FIELDS(spell1Btn, spell2Btn, image1, image2, imageLock1, imageLock2, imageSelectBg1, imageSelectBg2, textScroll,
         _name, _nameLock, _spellText, _title, _titleLock, _rank);
  OPTIONALS(name1, name2, level1, level2);
}

// In the preview

void SpellShowView::Awake() {
  if (!current) current = this;
  UIPanelSingle::Awake();
  OnClick(spell1Btn, {this, [this] { Select(1); }});
  OnClick(spell2Btn, {this, [this] { Select(2); }});
}

void SpellShowView::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  for (int place = kPlaces; place > 0; --place) Select(place);
}

void SpellShowView::Select(int place) {
  const TypeCsvServant* servant = NeededRow(&ManagerCsv::GetServant, ServantInfoHelper::CurrentPreviewSV());
  const int64_t id = !servant ? 0 : place == 1 ? servant->spell_active : servant->spell_passive1;
  Show(place == 1 ? spell1Btn : spell2Btn, id != 0);
  if (id == 0) return;
  const Spell spell(id, 1, place);  // as a new servant has it
  SetIcon(place == 1 ? image1 : image2, spell.SpellIcon());
  SetText(place == 1 ? name1 : name2, spell.SpellName());
  SetText(_name, spell.SpellName());
  Text1 = spell.SpellDesc();
  Text2 = SqlStringUtil::GetResult(spell.SpellEffect());
  SetText(_spellText, Paragraphs(Text1, Text2));
  textScroll->ResetPosition();
  Show(imageSelectBg1, place == 1);
  Show(imageSelectBg2, place != 1);
}

void SpellShowView::Describe(engine::TypeInfo<SpellShowView>& type) {
  FIELDS(spell1Btn, spell2Btn, image1, image2, imageSelectBg1, imageSelectBg2, textScroll, _name, _spellText);
  OPTIONALS(name1, name2);
}

}  // namespace Tolvane
