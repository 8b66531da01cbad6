#include "features/growth/weapons/WDP_SvIcon.h"

#include "assets/AtlasPool.h"
#include "config/TypeCsvServantClient.h"
#include "ui/framework/ScreenTools.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

namespace {

void ShowFirst(const std::vector<Ref<engine::Sprite>>& sprites, int count) {
  for (int i = 0; i < std::ssize(sprites); ++i) Show(sprites[i], i < count);
}

}  // namespace

void WDP_SvIcon::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  const auto servant = DataAs<WDP_SvIconData>();
  if (!servant) return;
  if (const TypeCsvServantClient* client = ServantClientOf(servant->id)) {
    ShowPicture(photo, client->head);
    ShowPicture(wideIcon, client->wide_icon);
  }
  SetText(levelLabel, std::to_string(servant->level));
  ShowFirst(stars, servant->star);
  ShowFirst(ranks, UITool::GetRankLevel(servant->rank));
  SetSpriteName(rankColor, UITool::GetRankPrepareHead(servant->rank));
  SetSpriteName(rankIcon, UITool::GetRankIcon(servant->rank));
}

// In the outfit that the player's servant wears.
void WDP_SvIcon::ShowPicture(Ref<engine::Sprite> sprite, const std::string& name) {
  if (!sprite) return;
  sprite->SetSheet(AtlasPool::getInstance().getAtlast(name, UITool::GetServantImageSerial(id, 0)));
  sprite->SetSpriteName(name);
}

void WDP_SvIcon::Describe(engine::TypeInfo<WDP_SvIcon>& type) {
  FIELDS(photo, ranks, stars, rankColor);
  OPTIONALS(levelLabel, wideIcon, rankIcon);
}

}  // namespace Tolvane::Mirel::View::Panel
