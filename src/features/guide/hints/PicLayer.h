// One full picture, at the depth of the layer that shows it.
// Incomplete: shows nothing.
#pragma once

#include <string>

namespace Tolvane::Mirel::Guide::Content {

class PicLayer : public engine::Component {
 public:
  enum class PicInsertLayer { Conversation, BgIntroLayer, Dialog, Teaching };

  // With a delay, a bar fills for so many seconds.
  void ShowPic(const std::string& picName, PicInsertLayer layer, int xOffset, int yOffset, bool isLanguage,
               float delay) {}
  void HidePic() {}
  void Hide(bool isForce) {}  // unless forced, only what is no longer inserted

  void InsertBegin(const std::string& picName, PicInsertLayer layer, int xOffset, int yOffset) {}
  void Change(const std::string& picName, PicInsertLayer layer, int xOffset, int yOffset) {}
  void InsertEnd() {}

  bool IsRunning() const { return false; }
  bool IsRunningAnim() const { return false; }
  void LetInstantFinish() {}
  bool isShowingPicOfCertainLayer(PicInsertLayer layer) const { return false; }
};

}  // namespace Tolvane::Mirel::Guide::Content
