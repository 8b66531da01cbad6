#include "features/activities/towers/AGMF_Dialogs.h"

#include "config/Constants.h"
#include "config/NeededRow.h"
#include "config/TypeCsvActivityGameData.h"
#include "engine/ui/Grid.h"
#include "features/activities/RuleScreens.h"
#include "features/activities/towers/AGMF_Cells.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

namespace {

std::string NumberedText(const char* key, int number) { return StaticText(fmt::format("{}{}", key, number)); }

}  // namespace

// Badges

void AGMF_BuffDetailPanel::Awake() {
  UIPanelSingle::Awake();
  OnClick(closeButton, {this, &AGMF_BuffDetailPanel::Leave});
}

void AGMF_BuffDetailPanel::OpenPanel(const Items& lootData, float buffValue) {
  constexpr float kScale = 0.7f, kMissing = 0.5f;
  const RuleScreens::Badges badges{lootData};
  badges.ShowIn(*loot, kScale, kMissing);
  const auto owned = std::ranges::count_if(lootData, [](const auto& item) { return item->rawNum > 0; });
  SetText(buffCountLabel, fmt::format("{}/{}", owned, lootData.size()));
  SetText(intelligenceNameLabel, NumberedText(Texts(), 1));
  SetText(intelligenceValueLabel, fmt::format("+{:.0f}%", buffValue) + NumberedText(Texts(), 2));
  SetText(activity4Intelligence3Label, NumberedText(Texts(), 3));
  UIPanelSingle::OpenPanel(nullptr);
}

void AGMF_BuffDetailPanel::Describe(engine::TypeInfo<AGMF_BuffDetailPanel>& type) {
  FIELDS(closeButton, loot, intelligenceValueLabel, intelligenceNameLabel, buffCountLabel, activity4Intelligence3Label);
}

// A new tower

AGMF_ConfirmPanel::Terms AGMF_ConfirmPanel::TermsOf(int levelProgress) const {
  const TypeCsvActivityGameData* row =
      levelProgress >= 1 ? NeededRow(&ManagerCsv::GetActivityGameData, levelProgress) : nullptr;
  return {"Activity4ResetBonusPrompt", "ACTIVITY_GAMES_RULE4_RESET_ACT_STAMINA",
          row ? row->rule4_next_loot_modulus : 0};
}

void AGMF_ConfirmPanel::OpenPanel(const std::string& title, int levelProgress, Function yesEventCallBack) {
  constexpr double kPercent = 100;
  const Terms terms = TermsOf(levelProgress);
  SetText(levelProgressLabel, NumberedText(terms.texts, 1) + Grouped(levelProgress));
  SetText(valueLabel, NumberedText(terms.texts, 2) + fmt::format("{}%", terms.bonus / kPercent));
  SetText(needCurrenctLabel, Grouped(Constants::Number(terms.price)));
  ConfirmPanel::OpenPanel(title, "", std::move(yesEventCallBack));
}

void AGMF_ConfirmPanel::Describe(engine::TypeInfo<AGMF_ConfirmPanel>& type) {
  FIELDS(levelProgressLabel, valueLabel, needCurrenctLabel);
}

// For templates

void AGMF_AwardPanel::Awake() {
  UIPanelSingle::Awake();
  OnClick(closeButton, {this, &AGMF_AwardPanel::Leave});
}

void AGMF_AwardPanel::OpenPanel(const std::vector<std::shared_ptr<AGMF_AwardData>>& buffData, const Items& lootData,
                                const Items& extraLootData, Function onCloseCallback) {
  UIPanelSingle::OpenPanel(nullptr);
  buff->Create(buffData);
  loot->Create(lootData);
  extra->Create(extraLootData);
  Show(extra, !extraLootData.empty());
  if (mainGrid) mainGrid->Reposition();
  OnCloseCallback = std::move(onCloseCallback);
  const Ref<engine::Label> labels[] = {activity4Victory1Label, activity4Victory2Label, activity4Victory3Label,
                                       activity4Victory4Label};
  for (int i = 0; i < std::ssize(labels); ++i) SetText(labels[i], NumberedText("Activity4Victory", i + 1));
}

void AGMF_AwardPanel::Leave() {
  ClosePanel({});
  std::exchange(OnCloseCallback, {})();
}

void AGMF_AwardPanel::Describe(engine::TypeInfo<AGMF_AwardPanel>& type) {
  FIELDS(closeButton, buff, loot, extra);
  OPTIONALS(mainGrid, activity4VictoryTitleLabel, activity4Victory1Label, activity4Victory2Label,
            activity4Victory3Label, activity4Victory4Label);
}

}  // namespace Tolvane::Mirel::View::Panel
