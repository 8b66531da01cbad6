// One full picture, at the depth of the layer that shows it.
#pragma once

#include <string>

namespace engine {
class ProgressBar;
}

namespace Tolvane::Mirel::Guide::Content {

class PicLayer : public engine::Component {
 public:
  enum class PicInsertLayer { Conversation, BgIntroLayer, Dialog, Teaching };

  // The first picture pops in, later ones replace it. With a delay each pops in, and a bar fills for so many seconds.
  void ShowPic(std::string picName, PicInsertLayer layer, int xOffset, int yOffset, bool isLanguage, float delay);
  void HidePic();
  void Hide(bool isForce);  // unless forced, only what is no longer inserted

  void InsertBegin(const std::string& picName, PicInsertLayer layer, int xOffset, int yOffset);
  void Change(const std::string& picName, PicInsertLayer layer, int xOffset, int yOffset);
  void InsertEnd() { HidePic(); }

  bool IsRunning() const { return isRunning_; }  // a picture is inserted
  bool IsRunningAnim() const { return isRunningAnim_; }
  void LetInstantFinish() { isInstantFinish_ = isRunningAnim_; }  // but not the bar
  bool isShowingPicOfCertainLayer(PicInsertLayer layer) const;

  Ref<engine::TextureWidget> picTex;
  Ref<engine::ProgressBar> _slider;

  void OnDisable() override { isRunningAnim_ = isInstantFinish_ = false; }
  static void Describe(engine::TypeInfo<PicLayer>& type);

 private:
  void ShowPicture(const std::string& picName, PicInsertLayer layer, int x, int y, bool isFirstTimeShowPic);
  engine::Routine RunLoadPicAnim();

  engine::RoutineHandle animation_;
  float delay_ = 0;
  bool isRunning_ = false, isRunningAnim_ = false, isInstantFinish_ = false;
};

}  // namespace Tolvane::Mirel::Guide::Content
