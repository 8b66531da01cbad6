#include "features/growth/equipment/RankUpPanel.h"

#include "audio/AudioManager.h"
#include "audio/CharacterVoice.h"
#include "config/NeededRow.h"
#include "config/TypeCsvServant.h"
#include "config/TypeCsvServantClient.h"
#include "config/TypeCsvSpell.h"
#include "features/growth/equipment/RankUpPanelData.h"
#include "model/GameState.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/widgets/SceneDecor.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using namespace Core::Manager::Audio;

namespace {

constexpr int kRankWithVoice = 3, kRankWithSpell = 4;
constexpr const char *kRankUpSound = "99120100387", *kSpellSound = "99120100391";

}  // namespace

// The records

RankUpSpellData::RankUpSpellData(int64_t spell) : UIDataBase(spell) {
  const TypeCsvSpell* row = NeededRow(&ManagerCsv::GetSpell, spell);
  if (!row) return;
  name = GameTables().GetName(row->spell_name);
  desc = GameTables().GetName(row->spell_desc_top);
  icon = row->spell_icon;
}

RankUpPanelData::RankUpPanelData(int64_t servant, int prevRank, int currentRank, int prevCHP, int currentCHP,
                                 int prevCombatScore, int currentCombatScore)
    : UIDataBase(servant),
      prevRank(prevRank),
      currentRank(currentRank),
      prevCHP(prevCHP),
      currentCHP(currentCHP),
      prevCombatScore(prevCombatScore),
      currentCombatScore(currentCombatScore),
      rankIconCurrent(UITool::GetRankIcon(currentRank)),
      rankIconPrev(UITool::GetRankIcon(prevRank)) {
  const TypeCsvServant* row = NeededRow(&ManagerCsv::GetServant, servant);
  if (row && currentRank == kRankWithSpell) unlockSpells.emplace_back(row->spell_passive1);
  if (const TypeCsvServantClient* look = ServantClientOf(servant)) photo = look->image;
}

// The panel

void RankUpPanel::Awake() {
  UIPanelSingle::Awake();
  OnClick(closeButton, {this, &RankUpPanel::Close});
  if (!effSource) return;
  constexpr int kAboveTheInterface = 10;
  eff = engine::AddChild(Owner(), effSource);
  eff->SetLocalPosition({});
  SortParticles(eff, kAboveTheInterface);
}

void RankUpPanel::OpenPanel(UIDataPtr data) {
  const auto result = std::dynamic_pointer_cast<RankUpPanelData>(data);
  UIPanelSingle::OpenPanel(std::move(data));
  Hide(eff);
  Show(eff);
  AudioManager::GoToSoundMode("UI_Draw");
  PlaySound(kRankUpSound);
  if (result && result->currentRank == kRankWithVoice)
    CharacterVoice::GetInstance().PlayCV(result->id, CharacterVoice::CVEventType::CV_TYPE_PROMOTE_RANK3, -1, -1, false,
                                         false);
}

void RankUpPanel::ClosePanel(Function action) {
  if (isOpen) AudioManager::GoToSoundMode("UI");
  UIPanelSingle::ClosePanel(std::move(action));
}

void RankUpPanel::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto result = DataAs<RankUpPanelData>();
  if (!result) return;
  SetSpriteName(rankIconPrev, result->rankIconPrev);
  SetSpriteName(rankIconCurrent, result->rankIconCurrent);
  FitSprite(rankNameIconPrev, UITool::GetRankNameIcon(result->prevRank));
  FitSprite(rankNameIconCurrent, UITool::GetRankNameIcon(result->currentRank));
  SetText(prevCHPLabel, Grouped(result->prevCHP));
  SetText(currentCHPLabel, Grouped(result->currentCHP));
  SetText(prevCombatScoreLabel, Grouped(result->prevCombatScore));
  SetText(currentCombatScoreLabel, Grouped(result->currentCombatScore));
  Show(spellContainer, !result->unlockSpells.empty());
  if (result->unlockSpells.empty()) return;
  SetText(spellNameLabel, result->unlockSpells[0].name);
  SetIcon(spellIcon, result->unlockSpells[0].icon);
}

void RankUpPanel::PlayUnlokSound() {
  if (IsShown(spellContainer)) PlaySound(kSpellSound);
}

void RankUpPanel::Describe(engine::TypeInfo<RankUpPanel>& type) {
  FIELDS(rankIconPrev, rankIconCurrent, prevCHPLabel, currentCHPLabel, prevCombatScoreLabel, currentCombatScoreLabel,
         closeButton, spellContainer, spellIcon, spellNameLabel);
  OPTIONALS(rankNameIconPrev, rankNameIconCurrent, effSource);
  METHODS(PlayUnlokSound);
}

}  // namespace Tolvane::Mirel::View::Panel
