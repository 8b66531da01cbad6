// The lines that have been spoken in the current story, to be read again.
#pragma once

#include <string>

#include "ui/widgets/ColorLayer.h"

namespace Tolvane::Mirel::Guide::Content {

class LogLayer : public engine::Component {
 public:
  void AddLog(const std::string& log);
  void ShowOrHide(bool tag);  // a long log opens at its newest lines
  void SetWidget(int depth);  // raises all its widgets, once until it is cleared
  void Clear();
  void ClearLog();

  Ref<engine::Label> label;
  Ref<engine::ScrollView> scrollView;
  Ref<engine::Panel> panel;         // that clips the text
  Ref<engine::Widget> sliderWidge;  // shows that there is more

  static void Describe(engine::TypeInfo<LogLayer>& type);

 private:
  void Close() { ShowOrHide(false); }

  std::string allStr_;
  bool setDepth_ = false;
};

// Opens the log from the story's screen.
class LogButton : public engine::Component {
 public:
  void ShowOrHide(bool tag);
  void Clear();
  void CaclWidget(ColorLayerType layer);  // lies in this band from now on
  void ShowLogLayer();

  Ref<engine::Sprite> sprite;
  Ref<engine::Label> label;
  Ref<engine::Widget> widget;  // around both

  void Start() override { ShowOrHide(true); }
  static void Describe(engine::TypeInfo<LogButton>& type);

 private:
  ColorLayerType curLayer_ = ColorLayerType::C;
  int curWidget_ = 0;
};

}  // namespace Tolvane::Mirel::Guide::Content
