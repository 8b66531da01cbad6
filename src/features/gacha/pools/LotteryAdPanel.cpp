#include "features/gacha/pools/LotteryAdPanel.h"

#include "config/TypeCsvActivity.h"
#include "engine/ui/TextureWidget.h"
#include "features/gacha/pools/DrawPictures.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;

void LotteryAdPanel::OpenPanel(const DrawInfo& drawInfo) {
  UIPanelSingle::OpenPanel(UIDataPtr());
  Show(content, drawInfo.isApDraw);
  Show(gold, !drawInfo.isApDraw && drawInfo.luckDrawType == LuckDrawTypes::Gold);
  Show(premium, !drawInfo.isApDraw && drawInfo.luckDrawType == LuckDrawTypes::Diamond);
  if (!drawInfo.isApDraw) return;
  const TypeCsvActivity& row = *drawInfo.drawActivityData->CsvActivityData;
  ShowPictures(row);
  ShowWeapons(row);
  ShowServant(row);
}

void LotteryAdPanel::ShowPictures(const TypeCsvActivity& row) {
  constexpr float kScale = 0.7f;
  std::vector<UIDataPtr> pictures;
  int sortOrder = 3;
  for (const int64_t picture : {row.argument19, row.argument20, row.argument21}) {
    if (picture != 0) pictures.push_back(std::make_shared<LAP_IconItemData>(picture, sortOrder));
    --sortOrder;
  }
  Show(iconContent, !pictures.empty());
  icons->sourceType = AssetsType::Temp_Lottery;
  icons->Create(pictures, kScale);
  SpreadPictures();
}

void LotteryAdPanel::SpreadPictures() {
  const auto& cells = icons->Children();
  for (size_t i = 0; i < cells.size(); ++i) {
    const float share = cells.size() == 1 ? 0.5f : static_cast<float>(i) / static_cast<float>(cells.size() - 1);
    cells[i]->Owner()->SetPosition(glm::mix(iconStartPoint->Position(), iconEndPoint->Position(), share));
    cells[i]->Owner()->SetLocalEulerAngles(glm::mix(iconStartRotation, iconEndRotation, share));
  }
}

void LotteryAdPanel::ShowWeapons(const TypeCsvActivity& row) {
  constexpr float kScale = 0.6f;
  std::vector<UIDataPtr> weapons;
  for (const int64_t weapon : {row.argument16, row.argument17, row.argument18}) {
    if (weapon != 0)
      weapons.push_back(std::make_shared<LotteryLootData>(weapon, GlobalEnum::ResType::Weapon, 1, 0, false));
  }
  Show(awardContent, !weapons.empty());
  awards->sourceType = AssetsType::Temp_Lottery;
  awards->Create(weapons, kScale);
}

void LotteryAdPanel::ShowServant(const TypeCsvActivity& row) {
  const Asset<engine::Texture> picture = DrawPicture(row.argument12);
  Show(servantContent, picture != nullptr);
  servantTex->SetPicture(picture);
  if (picture) servantTex->FitPicture();
}

void LotteryAdPanel::Describe(engine::TypeInfo<LotteryAdPanel>& type) {
  FIELDS(content, iconContent, servantContent, awardContent, icons, iconStartPoint, iconEndPoint, iconStartRotation,
         iconEndRotation, awards, servantTex);
  OPTIONALS(gold, premium);
}

void LAP_IconItem::UpdatePanel() {
  constexpr int kDepths = 10;  // of one picture
  UIPanelSingle::UpdatePanel();
  const auto data = DataAs<LAP_IconItemData>();
  if (!data) return;
  image->SetPicture(DrawPicture(std::to_string(data->id)));
  image->SetDepth(data->sortOrder * kDepths);
  box->SetDepth(data->sortOrder * kDepths + 1);
}

void LAP_IconItem::Describe(engine::TypeInfo<LAP_IconItem>& type) { FIELDS(image, box); }

}  // namespace Tolvane::Mirel::View::Panel
