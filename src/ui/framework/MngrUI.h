// The component on the interface's root: knows the root, its cameras and the screen's size in interface units.
#pragma once

#include <string>

namespace Tolvane {

class MngrUI : public engine::Component {
 public:
  static Ref<SceneObject> uiRoot();       // null if there is no interface
  static Ref<SceneObject> battlePanel();  // created on first use
  static Ref<engine::Camera> cameraMain();
  static Ref<engine::Camera> cameraMainUI();

  // A wider screen than the design's 1334 x 750 keeps the height, a narrower one the width.
  static float screenWidth();
  static float screenHeight();
  static float screenWidthAnchor();  // the width between the notches
  static float screenMul();          // units per pixel

  static bool iPhoneX();
  static float iPhoneXCut();  // the pixels that the notch takes from each side

  static int IDSign();                                      // a new number with each call, from 1
  static Ref<SceneObject> getUI(const std::string& sName);  // an unparented instance of a template, or null

  void Awake() override;
  void Start() override;
  void Update() override;  // the back key, outside battles
  static void Describe(engine::TypeInfo<MngrUI>& type);
};

}  // namespace Tolvane
