// The window with the guild's blessings, of which one can be open at a time.
#pragma once

#include "features/guild/GuildWindow.h"

namespace Tolvane {

namespace Mirel::Data::Entity {
struct GuildBuffData;
}

class GuildSelectBuff : public GuildWindow {
 public:
  void OpenPanel(Mirel::View::Panel::UIDataPtr mData) override;
  void Init();
  void SetCDTime();                            // looks when the open blessing may be replaced
  void SetItemInfo(bool _IsCD, bool _IsLook);  // not yet; members only look on
  void Drag();                                 // the arrows tell where the list goes on

  Ref<ButtonEx> CloseBtn;
  Ref<engine::ScrollView> scroll;
  Ref<SceneObject> grid;
  Ref<engine::ProgressBar> bar;
  Ref<SceneObject> topIcon, bottomIcon;
  Ref<engine::Label> CDTime;

  void Awake() override;
  void OnDisable() override;
  static void Describe(engine::TypeInfo<GuildSelectBuff>& type);

 private:
  void RefreshTime();
  bool GetIsMember() const;

  Ref<SceneObject> buffItem_;
  bool isCDTime_ = false;
  int64_t pauseEnd_ = 0;
};

class GuildBuffItem : public engine::Component {
 public:
  void SetInfo(const Mirel::Data::Entity::GuildBuffData& _data, bool _IsCD, bool _IsLook);
  void Active();

  Ref<ButtonEx> changeBtn, activeBtn;
  Ref<engine::Sprite> buffIcon;
  Ref<engine::Label> buffText, effect, payDonateValue, TimeLabel;
  Ref<SceneObject> closeBg;  // covers it while no other may open
  Ref<SceneObject> openMark;

  void Awake() override;
  void OnDisable() override;
  static void Describe(engine::TypeInfo<GuildBuffItem>& type);

 private:
  void SetBtnUI(bool _IsExsitBuff, bool _IsLook);
  void SetTime();
  void BuffTime();

  int buffID_ = 0;
  int64_t end_ = 0;
};

}  // namespace Tolvane
