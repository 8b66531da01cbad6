// One entry in the list of the player's titles.
#pragma once

namespace Tolvane::Mirel::Data::Entity {
struct UserTitle;
}

namespace Tolvane {

class ButtonEx;

class TitleItem : public engine::Component {
 public:
  static inline Ref<TitleItem> currentTitle;  // the one selected last

  void SetInfo(const Mirel::Data::Entity::UserTitle& _title);  // selects it if the player bears this title
  void Select();

  Ref<SceneObject> unLockType, lockType;  // the two looks
  Ref<SceneObject> selectBg;
  Ref<engine::Label> lockDescText, unLockDescText;
  Ref<ButtonEx> Btn;
  int64_t titleID = 0;
  bool unLock = false;

  void Awake() override;
  static void Describe(engine::TypeInfo<TitleItem>& type);
};

}  // namespace Tolvane
