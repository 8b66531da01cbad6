// The small displays around the player's identity: his portrait, his badges and the record of a finished achievement.
#pragma once

#include <string>

#include "core/Function.h"

namespace Tolvane {

class ButtonEx;

// A portrait in its frame. Each SetInfo clears BtnClick, so set that afterwards.
class UserIconPrefab : public engine::Component {
 public:
  void SetInfo();  // the player's own
  void SetInfo(int64_t head, int64_t headBox);
  void SetInfoRid();  // the player's own, with his role id

  Ref<engine::Sprite> Icon;
  Ref<engine::Sprite> Frame;
  Ref<ButtonEx> Btn;
  Ref<engine::Sprite> Bg;
  Ref<engine::Label> RidText;
  Function BtnClick;

  void Awake() override;
  static void Describe(engine::TypeInfo<UserIconPrefab>& type);

 private:
  void OnClick();
};

// What the pop-up of a finished achievement shows. Each setter notifies, also when the value stays the same.
class FinishAchievementData {
 public:
  FinishAchievementData() = default;
  FinishAchievementData(std::string icon, std::string name, std::string conditionText, std::string text,
                        std::string conditionSprite);

  const std::string& Icon() const { return icon_; }
  void SetIcon(std::string value) { Change(icon_, std::move(value), "Icon"); }
  const std::string& Name() const { return name_; }
  void SetName(std::string value) { Change(name_, std::move(value), "Name"); }
  const std::string& ConditionText() const { return conditionText_; }
  void SetConditionText(std::string value) { Change(conditionText_, std::move(value), "ConditionText"); }
  const std::string& Text() const { return text_; }
  void SetText(std::string value) { Change(text_, std::move(value), "Text"); }
  const std::string& ConditionSprite() const { return conditionSprite_; }
  void SetConditionSprite(std::string value) { Change(conditionSprite_, std::move(value), "ConditionSprite"); }

  Signal<const std::string&> PropertyChanged;  // with the property's name

 private:
  void Change(std::string& field, std::string value, const char* name);

  std::string icon_;
  std::string name_;
  std::string conditionText_;
  std::string text_;
  std::string conditionSprite_;
};

class CommonLove : public engine::Component {
 public:
  void SetValue(int value);

  Ref<engine::Label> loveLabel;

  static void Describe(engine::TypeInfo<CommonLove>& type);
};

class CommonPower : public engine::Component {
 public:
  void SetValue(int value);

  Ref<engine::Label> powerLabel;

  static void Describe(engine::TypeInfo<CommonPower>& type);
};

}  // namespace Tolvane
