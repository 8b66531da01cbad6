// The team screen's window with what helps the player in the activity: buff items, VIP level, outfits and attributes.
#pragma once

#include <optional>
#include <utility>
#include <vector>

#include "ui/framework/panels/UIPanelBase.h"

namespace Tolvane {
class ButtonEx;
}

namespace Tolvane::Mirel::View::Panel {

// A servant whose outfit belongs to the activity
class ServantFashionAdvance : public engine::Component {
 public:
  void SetInfo(int64_t _sid, int _fashion, bool _isMercenary);
  void SetNull();

  Ref<engine::Sprite> icon, type;
  Ref<engine::Label> name, desc, advanceText;
  Ref<SceneObject> mercenaryIcon;

  static void Describe(engine::TypeInfo<ServantFashionAdvance>& type);
};

class SelectActivityAdvance : public UIPanelBase {
 public:
  void OpenPanel(UIDataPtr mData) override;
  void Init();
  void SetBuff();
  void SetVip();
  void SetProperty();
  void SetServant(Ref<SceneObject> _parent);  // whose children are the cards
  bool IsAction(int64_t _sid, int64_t _rid) const;
  // The share, in ten-thousandths, and the number that an attribute gets at a level.
  static std::optional<std::pair<int, int>> GetDatas(int _level, int _type);
  Function BackAction() override { return {this, &SelectActivityAdvance::Close}; }

  Ref<SceneObject> buffIcons, lockIcons;  // a child for each buff item
  Ref<engine::Sprite> buffAdvanceNumber, vipIcon;
  Ref<engine::Label> buffAdvanceText, vipAdvanceText;
  Ref<SceneObject> vipLock;
  Ref<SceneObject> ActivityPlayMode1, ActivityPlayMode3;  // the lower half for rule 1, and for rules 3 to 5
  Ref<SceneObject> mode1Servants, mode3Servants, propertys;
  Ref<SceneObject> noOutfits;  // says so
  Ref<engine::ScrollView> scroll;
  Ref<engine::ProgressBar> bar;
  Ref<SceneObject> remind1, remind2;  // more cards lie above, or below
  Ref<ButtonEx> closePanelBtn;

  void Awake() override;
  static void Describe(engine::TypeInfo<SelectActivityAdvance>& type);

 private:
  void Close() { ClosePanel({}); }
  void OnScroll();
  int OutfitOf(int64_t servant, int64_t rid) const;
};

}  // namespace Tolvane::Mirel::View::Panel
