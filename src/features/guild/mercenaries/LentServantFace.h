// The picture of a servant that is lent or for hire, with his stars and his weapon.
#pragma once

namespace Tolvane {

class ServantWpIconInfo;

class LentServantFace : public engine::Component {
 public:
  void SetServant(int64_t id, int fashion, int level, int rank, int star);
  void SetWeapon(int64_t id, int promoteLevel, int skin);

  Ref<engine::TextureWidget> photo, specialPhoto;  // in the default outfit, and in any other
  Ref<SceneObject> Star;                           // its children are the stars
  Ref<engine::Sprite> Rank;
  Ref<engine::Label> Lv;
  Ref<ServantWpIconInfo> weaponIcon;

  static void Describe(engine::TypeInfo<LentServantFace>& type);
};

}  // namespace Tolvane
