#include "features/growth/development/VGU_CvItem.h"

#include "config/ManagerCsv.h"
#include "engine/core/Services.h"
#include "engine/ui/Panel.h"
#include "model/GameState.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/layers/UIPanelLayer.h"
#include "ui/widgets/UIStyle.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Core::Manager::Audio::CharacterVoice;

namespace {

struct Rows {
  std::vector<Ref<VGU_CvItem>> itemList;  // of all lists
};
std::vector<Ref<VGU_CvItem>>& AllRows() { return engine::Services::Get<Rows>().itemList; }

}  // namespace

std::vector<UIDataPtr> VGU_CvItemData::ListFor(int64_t servantID, int favLevel) {
  std::vector<UIDataPtr> rows;
  for (const CVPreviewItem& line : CharacterVoice::GetInstance().GetCVPreview(servantID, favLevel))
    rows.push_back(
        std::make_shared<VGU_CvItemData>(line.SoundId, favLevel, static_cast<int>(rows.size()), !line.Unlocked, line));
  return rows;
}

void VGU_CvItem::Awake() {
  AllRows().push_back(this);
  UIPanelSingle::Awake();
  button = Owner()->Get<ButtonEx>();
  ScreenTools::OnClick(button, {this, &VGU_CvItem::PlaySound});
}

void VGU_CvItem::OnDestroy() {
  UIPanelSingle::OnDestroy();
  std::erase_if(AllRows(), [this](const Ref<VGU_CvItem>& row) { return !row || row.Get() == this; });
}

void VGU_CvItem::UpdatePanel() {
  UIPanelSingle::UpdatePanel();
  cvItemData = DataAs<VGU_CvItemData>();
  if (!cvItemData) return;
  const Color tint = cvItemData->isLock ? UIStyle::Text_White_Lock : UIStyle::Text_White_Unlock;
  Place(nameLabel, {0, 0});
  SetText(nameLabel, GameTables().GetName(cvItemData->cvItem.TextId));
  SetTint(nameLabel, tint);
  SetSpriteName(icon, cvItemData->isLock ? lockIcon : soundIcon);
  SetTint(icon, tint);
}

void VGU_CvItem::PlaySound() {
  if (!cvItemData || cvItemData->isLock) return;
  for (const Ref<VGU_CvItem>& row : AllRows()) {
    if (row) row->Stop();
  }
  CharacterVoice::GetInstance().PlayCVPrevItem(cvItemData->cvItem, true);
  isPlay = true;
}

void VGU_CvItem::Stop() {
  Place(nameLabel, {0, 0});
  isPlay = false;
}

void VGU_CvItem::FixedUpdate() {
  if (!isPlay) return;
  const float x = PositionOf(nameLabel).x - speed;
  Place(nameLabel, {x, 0});
  if (x < static_cast<float>(-nameLabel->Width())) Stop();
}

void VGU_CvItem::UpdateLayer() {
  mask->SetDepth(std::numeric_limits<int>::max());
  UIPanelLayer::SetDirty();
}

void VGU_CvItem::Describe(engine::TypeInfo<VGU_CvItem>& type) { FIELDS(icon, nameLabel, mask, speed); }

}  // namespace Tolvane::Mirel::View::Panel
