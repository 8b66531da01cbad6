// The picture behind a conversation.
#pragma once

#include <string>

namespace Tolvane::Mirel::Guide::Content {

// One change at a time: what is asked for meanwhile is refused.
class BgTexCtrl : public engine::Component {
 public:
  void SwapBg(const std::string& picName, float delay);
  void HideBg(float delay);
  void Reset();

  bool isShowingBg() const { return isShowingBg_; }
  bool GetIsRunningAnim() const { return isRunningAnim_; }
  void LetInstantFinish() { isInstanceFinish_ = true; }

  Ref<engine::TextureWidget> tmpTex, tex;  // the one that comes lies over the present one

  void OnDisable() override { isRunningAnim_ = isInstanceFinish_ = false; }
  static void Describe(engine::TypeInfo<BgTexCtrl>& type);

 private:
  enum class AnimCmd { HideBG, SwapBG };

  bool MayRun() const;
  engine::Routine RunAnim(AnimCmd command, float delay);
  void Step(AnimCmd command, float ratio);

  bool isShowingBg_ = false, isRunningAnim_ = false, isInstanceFinish_ = false;
};

}  // namespace Tolvane::Mirel::Guide::Content
