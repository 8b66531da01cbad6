// The base of windows that code opens by their class.
#pragma once

#include <string>
#include <typeinfo>
#include <vector>

#include "core/Function.h"

namespace Tolvane {

class ButtonEx;
class SuperUIButton;

// A window gets its class at run time, on a copy of a template of "UI/Prefab/UIPrefab/", and starts in the next frame,
// after its opener has filled it. Its controls reach its described methods by their names:
//
//   btnClose    a click calls btnClose(), a press btnCloseMouseDown() and btnCloseMouseUp()
//   btnItem_3   a click calls btnItem(const std::vector<std::string>& sArgs) with {"3"}
//
//   if (Ref<UIMenu> menu = GUtilUISuper::show<UIMenu>("UIMenu")) menu->AddButton(...);
class GUtilUISuper : public engine::Component {
 public:
  static constexpr int LAYER_UI_DEFAULT = 8;

  // With `sIsSign`, the class's live window is reused. Returns null, with an error line, if the template is missing.
  template <class T>
  static Ref<T> show(const std::string& sName, const std::vector<std::string>& sFullUrl = {}, bool sIsSign = true) {
    return show(TypeOf(typeid(T)), sName, sFullUrl, sIsSign).template As<T>();
  }
  static Ref<GUtilUISuper> show(const engine::Type& sType, const std::string& sName,
                                const std::vector<std::string>& sFullUrl, bool sIsSign);
  static Ref<GUtilUISuper> showReal(const engine::Type& sType, const std::string& sName, const std::string& sPath);
  template <class T>
  static Ref<T> showNew(const std::string& sName) {  // on an empty panel at the top left anchor
    return ShowOnEmptyPanel(TypeOf(typeid(T)), sName).template As<T>();
  }

  // These see windows of exactly that class, and none that is closing.
  template <class T>
  static Ref<T> getUI() {
    return FirstLive(TypeOf(typeid(T))).template As<T>();
  }
  template <class T>
  static std::vector<Ref<T>> getUIs() {
    std::vector<Ref<T>> windows;
    for (const Ref<GUtilUISuper>& window : AllLive(TypeOf(typeid(T)))) windows.push_back(window.template As<T>());
    return windows;
  }
  template <class T>
  static void close() {
    CloseAll(TypeOf(typeid(T)));
  }

  static float screenWidth();  // in interface units
  static float screenHeight();
  static Ref<SceneObject> anchorTopLeft();  // both are created under the interface's root on first use
  static Ref<SceneObject> anchorCenter();

  static Ref<SceneObject> cloneObject(Ref<SceneObject> sTemplet, const std::string& name);  // an active sibling
  static void setSprite(Ref<SceneObject> sObj, const std::string& sSprite);
  static Ref<engine::Sprite> createSprite(Ref<SceneObject> sParent, const std::string& sAtla,
                                          const std::string& sSprite);
  static Ref<engine::Sprite> craeteSprite(Ref<SceneObject> sParent);  // without a picture
  static Ref<engine::Label> createLabel(Ref<SceneObject> sParent, const std::string& sText);

  // What the back key does while the window is open, such as `{this, &UIMail::btnClose}`; by default nothing. The
  // window pushes it when it starts, and withdraws it when it closes. A HUD window has none: see
  // AndroidBattleActionBack.
  virtual Function BackAction() { return {}; }

  virtual void initListener();  // wires the controls that are active now; may be called again for later ones
  virtual Ref<ButtonEx> addButtonEx(Ref<SceneObject> sButton);
  void doneEventListener(const std::string& sListener);

  virtual void animShow();
  void animShowAlpha();
  void animShowScale();
  virtual void animClose();      // the base class closes at once
  virtual void destroyButton();  // unwires the controls
  virtual void destroy();

  bool IsClosing() const { return isDestroy_; }
  int getMinDepthPanel() const;  // of its panels that have children; 0 without any
  void createBack() {}

  void Start() override;
  static void Describe(engine::TypeInfo<GUtilUISuper>& type);

 protected:
  virtual void OnShownAgain() {}  // `show` has reused this window
  bool BeginClosing();            // for animClose: marks and unwires the window; false if it is closing already
  void TakeBackKey();             // pushes BackAction, unless it waits already
  void LeaveBackKey();

  bool isDestroy_ = false;
  bool isStart_ = false;
  Ref<GUtilUISuper> back_;  // closes together with this window

 private:
  static const engine::Type& TypeOf(const std::type_info& type);  // throws for a class that is not registered
  static Ref<GUtilUISuper> ShowOnEmptyPanel(const engine::Type& type, const std::string& name);
  static Ref<GUtilUISuper> AddWindow(const engine::Type& type, Ref<SceneObject> object);
  static Ref<GUtilUISuper> FirstLive(const engine::Type& type);
  static std::vector<Ref<GUtilUISuper>> AllLive(const engine::Type& type);
  static void CloseAll(const engine::Type& type);
  bool IsWired(const SceneObject& control) const;

  std::vector<Ref<SuperUIButton>> myButtons_;
};

}  // namespace Tolvane
