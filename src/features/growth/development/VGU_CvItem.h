// The voice lines of a servant that the player can listen to.
#pragma once

#include <vector>

#include "audio/CharacterVoice.h"
#include "ui/framework/panels/UIPanelSingle.h"

namespace Tolvane::Mirel::View::Panel {

using CVPreviewItem = Core::Manager::Audio::CharacterVoice::CVPreviewItem;

// Its id is that of the sound.
struct VGU_CvItemData : UIDataBase {
  VGU_CvItemData(int64_t id, int64_t favLV, int index, bool isLock, const CVPreviewItem& cvItem)
      : UIDataBase(id), favLV(favLV), index(index), isLock(isLock), cvItem(cvItem) {}

  static std::vector<UIDataPtr> ListFor(int64_t servantID, int favLevel);

  int64_t favLV;  // for which the list was made
  int index;
  bool isLock;
  CVPreviewItem cvItem;
};

// A row. While it speaks, its text runs through the mask; another row that begins stops it.
class VGU_CvItem : public UIPanelSingle {
 public:
  static constexpr const char *lockIcon = "Attribute_Icon_Lock_01", *soundIcon = "Attribute_Icon_Voice_01";

  void UpdatePanel() override;
  void PlaySound();
  void Stop();         // the text; the voice ends by itself
  void UpdateLayer();  // puts the mask above the list around it

  Ref<engine::Sprite> icon;
  Ref<engine::Label> nameLabel;
  Ref<engine::Panel> mask;
  float speed = 2.5f;  // units in each step
  bool isPlay = false;
  Ref<ButtonEx> button;
  std::shared_ptr<VGU_CvItemData> cvItemData;

  void Awake() override;
  void FixedUpdate() override;
  void OnDestroy() override;
  static void Describe(engine::TypeInfo<VGU_CvItem>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
