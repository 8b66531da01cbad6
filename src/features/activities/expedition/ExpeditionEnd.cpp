#include "features/activities/expedition/ExpeditionEnd.h"

#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/Expedition.h"
#include "model/player/RankData.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

void ExpeditionEnd::Open() {
  const auto& rankings = CurrentUser().GetExpedition().GetRankData();
  const bool isRanked = !rankings.empty() && rankings.front()->Rank > 0;
  SetText(scoreLabel, Grouped(rankings.empty() ? 0 : rankings.front()->Data));
  SetText(placeLabel, isRanked ? Grouped(rankings.front()->Rank) : StaticText("RankingListRank"));
  Celebrate({});
}

void ExpeditionEnd::Describe(engine::TypeInfo<ExpeditionEnd>& type) { FIELDS(scoreLabel, placeLabel); }

}  // namespace Tolvane::Mirel::View::Panel
