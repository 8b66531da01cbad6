// The small icons of a servant and of a weapon, which many screens share.
#pragma once

#include <string>

namespace Tolvane {

class ButtonEx;

// The sprite names of a weapon, which change when it is promoted or wears its second skin.
struct WeaponSprites {
  static std::string Type(int weaponType, int promoteLevel);
  static std::string InSkin(const std::string& picture, int skin);
};

// A head in the frame of its rank, above an arc of stars.
class ServantIconInfo : public engine::Component {
 public:
  static constexpr const char* kTemplate = "UI/Prefab/ServantList/ServantIconPrefab";

  void SetIconInfo(int64_t servantID, int rank, int star, int serial);
  void SetRank(int rank);
  void SetStar(int stars);

  Ref<SceneObject> star;  // its children are the stars
  Ref<SceneObject> rank;  // and these the strips
  Ref<engine::Sprite> SVIcon, SVRankBg;

  static void Describe(engine::TypeInfo<ServantIconInfo>& type);
};

class ServantWpIconInfo : public engine::Component {
 public:
  using BtnClick = Signal<int64_t>;
  static constexpr const char* kTemplate = "UI/Prefab/ServantList/ServantWpIconPrefab";

  void SetWpIconInfo();  // empty
  void SetWpIconInfo(int64_t wID, int promoteLevel, int skin);
  void SetWpIconInfo(int64_t wID, int promoteLevel, int skin, bool unLock);  // the only one that keeps the button
  void SetWpIconInfo(int64_t wID, int promoteLevel, int skin, bool unLock, bool canCompose, bool canPromote);
  void SetIsLock(bool unlock);

  BtnClick delegateBtnClick;
  int64_t wID = 0;  // what a tap reports; 0 for a locked weapon

  Ref<engine::Sprite> WPIcon, WPRankBg, WPType, WPRare, LockSprite, remindImg;
  Ref<SceneObject> selecWpIcon;
  Ref<ButtonEx> btn;

  void Awake() override;
  static void Describe(engine::TypeInfo<ServantWpIconInfo>& type);

 private:
  void Draw(int64_t weaponID, int promoteLevel, int skin);

  Color quality_{1, 1, 1, 1};
};

}  // namespace Tolvane
