// A portrait of the conversation. It plays what it is told one after the other.
#pragma once

#include <deque>
#include <string>

#include "features/guide/lesson/ClaimInfo.h"

namespace Tolvane::Mirel::Guide::Content {

class ConversationManager;

class StoryRole : public engine::Component {
 public:
  static constexpr float darkColRatio = 0.3f, normalColRatio = 1;  // of its colours while others speak, and it speaks

  enum class AnimCmd {
    Appear,
    Disappear,
    Show,
    ShowAsDark,
    Hide,
    SwapFace,
    Move,
    MoveAndDark,
    BeDark,
    BeNormal,
    Speak
  };
  struct RoleAnimCmd {
    AnimCmd cmdName;
    float x = 0, delay = 0;     // where it goes, and the seconds before it does
    std::string text, title{};  // a face's sprite, or the words and the name of who speaks them
    int64_t speechId = -1;      // of the voice; -1 is silent
  };

  void BindRoleData(const DataModel::ConversationRole& roleData, Ref<ConversationManager> conversation);

  // Appear and Disappear return the seconds until they are over. A portrait that has disappeared is destroyed.
  float Appear(float xPos, float delayTime);
  float Disappear();
  void Show(bool isShowAsDark);
  void Hide();  // stays where it is
  void Move(float xPos, float delayTime);
  void MoveAndDark(float xPos, float delayTime);
  void BeDark();
  void BeNormal();
  void SwapFace(const std::string& faceName);  // with two letters, the face of that number
  void SetAppearFace(const std::string& faceName);
  void Speak(const std::string& origWord, int64_t speechId, const std::string& titleName);
  void ForgetLines();  // those that it has not begun

  void LetInstantFinish() { isInstantFinish_ = true; }  // what it plays now
  bool GetIsRunningAnim() const { return isRunningAnim_; }

  const std::string& sn() const { return sn_; }  // the role's
  const std::string& roleName() const { return roleName_; }

  // Set by the template. The face is drawn over that of the body; the other is the one that comes.
  Ref<engine::Sprite> tmpFaceSprite, faceSprite;
  Ref<engine::Widget> bodyTex;

  void OnDisable() override;
  static void Describe(engine::TypeInfo<StoryRole>& type);

 private:
  void SetDepth(int baseDepth);
  std::string FaceOf(const std::string& faceName) const;
  void Queue(RoleAnimCmd command);
  engine::Routine RunAnim();
  void Begin();
  float RatioAt(float time) const;
  void Step(float ratio);
  void Leave();

  void ShowAlphaLerp(float ratio, bool isToDark);
  void HideAlphaLerp(float ratio);
  void ColorAlphaLerp(float ratio, bool isToDark);

  std::string sn_, roleName_;
  Ref<ConversationManager> conversation_;
  bool isDark_ = false, isHide_ = false;

  std::deque<RoleAnimCmd> cmdQueue_;  // the first is the one that it plays
  bool isRunningAnim_ = false, isInstantFinish_ = false;
  float srcPos_ = 0;  // x, at the start of a slide
};

}  // namespace Tolvane::Mirel::Guide::Content
