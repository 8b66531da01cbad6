// A row of the settings screen that offers one binding of the account: its header, and a form that opens below it.
#pragma once

#include <string>

namespace Tolvane {

class ButtonEx;

enum class SettingType { telphone, emial, idCard };
enum class SettingTypeSelect { None, SelectTelphone, SelectEmail, SelectIdCard };  // the row to open

// At most one row is open. Those whose binding is there show it, and stay closed.
class UserSettingComponent : public engine::Component {
 public:
  static inline Ref<UserSettingComponent> current;  // the row that was opened last; null when nothing is left to bind

  void Init(SettingTypeSelect select);
  bool UnLockBtn() const;  // its binding is missing
  Ref<UserSettingComponent> GetStartCurrent() { return UnLockBtn() ? this : nullptr; }
  void ReSet(SettingTypeSelect) {}
  void ClickBtn();
  void AnimForward();  // opens it
  void AnimReverse();
  void SetComponentUI();

  static std::string MaskPhone(const std::string& number);   // "138****0001"
  static std::string MaskEmail(const std::string& address);  // "a**a@example.org"

  SettingType type = SettingType::telphone;
  Ref<engine::UiTween> anim;  // of the form; without one the row stays as it is
  bool isOpen = false;
  Ref<ButtonEx> btn;
  Ref<engine::Label> text;
  Ref<SceneObject> icon;
  Ref<engine::Sprite> idCardRemind;  // whether the identity was checked; for that row alone

  void Awake() override;
  void Start() override;
  static void Describe(engine::TypeInfo<UserSettingComponent>& type);

 private:
  void ShowIdentity(const char* key, const char* badge);
  void ShowPassword() const;
  void CloseRanks() const;
};

}  // namespace Tolvane
