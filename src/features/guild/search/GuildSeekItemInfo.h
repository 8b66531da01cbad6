// A guild in a list, and the banner of the one that the player has chosen.
#pragma once

#include "features/guild/search/GuildRequestPanel.h"

namespace Tolvane {

class GuildImg;

class GuildSeekItemInfo : public engine::Component {
 public:
  using BtnType = Mirel::View::Panel::GuildRequestPanel::BtnType;
  static inline Ref<GuildSeekItemInfo> current;  // the chosen one

  void SetInfo(const GuildSimple& info, BtnType type);
  void ItemClick();
  void Select();
  void DisSelect();

  Ref<ButtonEx> Btn;
  Ref<GuildImg> IconWidget;
  Ref<engine::Label> Name, FightingValue, NumberValue, timeValue;
  Ref<SceneObject> fighting, number, time;             // the parts around these values
  Ref<SceneObject> SelectIcon, LockIcon, requestIcon;  // chosen, full, applied to

  void Awake() override;
  void OnDisable() override;
  static void Describe(engine::TypeInfo<GuildSeekItemInfo>& type);

 private:
  void ShowRemainTime();

  GuildSimple data_;
  bool isRequestItem_ = false;
};

class GuildSelectedInfoView : public engine::Component {
 public:
  void SetInfo(const GuildSimple& info);

  Ref<GuildImg> IconWidget;
  Ref<engine::Label> Name, Slogan, bossInfo, guildLv;
  Ref<engine::Label> BuffText;
  Ref<engine::Sprite> BuffIcon;
  Ref<SceneObject> blessing;  // around these two
  Ref<engine::Label> requestRemainTime;

  static void Describe(engine::TypeInfo<GuildSelectedInfoView>& type);
};

}  // namespace Tolvane
