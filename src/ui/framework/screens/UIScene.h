// One screen of the lobby: its configuration, its template and the one instance made from it.
#pragma once

#include <memory>
#include <string>
#include <vector>

#include "assets/AssetsManager.h"
#include "core/Function.h"
#include "ui/framework/screens/UISceneState.h"

namespace Tolvane {
struct GUtilListenerEvent;
}

namespace Tolvane::Mirel::View::UIFrame {

enum class UITopBarType {
  NoTopBar,
  NormalTopBar,
  LotteryTopBar,
  ShopTopBar,
  StoryTopBar,
  ActivityTopBar,
  ActivityPlayMode3,
  ActivityPlayMode1,
  ActivityPlayMode5,
  ActivityPlayMode4,
  ActivityPlayMode2,
  RecycleTopBar
};
enum class UITopBarBackgroundType { NoTopBarBackground, ShowTopBarBackground };
enum class UIBackButtonType { NoBackButton, ShowBackButton };
enum class UIHomeButtonType { NoHomeButton, ShowHomeButton };
enum class UIWindowNavigationMode { IgnoreNavigation, NormalNavigation };  // whether the back stack remembers it
enum class UIShowBGMode { NoBG, ShowBG };
enum class UIShowPhoneMode { NoPhone, ShowPhone };
enum class UIShowType { Normal, PopUp };
enum class UIBGMType {
  MainUIBGM,
  ShopBGM,
  DrawBGM,
  PlayModeAbnormalBGM,
  PlayModeNormalBGM,
  PlayModeMazeBGM,
  DonotChangeBGM
};

struct UISceneGlobalConstant {
  static constexpr const char* UIPrefabPath = "UI/Prefab/";
  static std::string UIScenePrefabPath(UISceneID id);       // below UIPrefabPath; empty for an unknown id
  static UISceneID UISceneOfPrefab(std::string_view path);  // NOT_DEFINE for a template that is no screen's
};

// The screens differ only in their configuration, which stands in Screens.inc.
class UIScene : public engine::Object {
 public:
  static std::vector<std::unique_ptr<UIScene>> MakeAll();

  // Each takes the steps before it if they are still due. A template that does not load is logged and shows nothing. An
  // instance that throws is logged and removed; the next opening makes another.
  virtual void PreLoad();
  virtual void Init();
  virtual bool Show(Panel::UIDataPtr mData);  // false if it could not open
  virtual float Hide();                       // returns the seconds that its closing takes
  void Reset();                               // forgets its instance, which goes with the lobby

  bool IsPreloaded() const { return isPreloaded_; }
  bool GetIsInited() const { return isPreloaded_ && isInit_; }
  bool IsShow() const { return isShow_; }

  const char* name = "";  // for the log
  UISceneID uISceneID = UISceneID::NOT_DEFINE;
  UITopBarType uITopBarType = UITopBarType::NormalTopBar;
  UITopBarBackgroundType uITopBarBackgroundType = UITopBarBackgroundType::NoTopBarBackground;
  UIBackButtonType uIBackButtonType = UIBackButtonType::NoBackButton;
  UIHomeButtonType uIHomeButtonType = UIHomeButtonType::NoHomeButton;
  UIWindowNavigationMode uIWindowNavigationMode = UIWindowNavigationMode::IgnoreNavigation;
  UIShowPhoneMode uIShowPhoneMode = UIShowPhoneMode::NoPhone;
  UIShowBGMode uIShowBGMode = UIShowBGMode::NoBG;
  UIShowType uIShowType = UIShowType::Normal;
  UIBGMType uIBGMType = UIBGMType::DonotChangeBGM;
  AssetsManager::AssetsType UnloadOnClose = AssetsManager::AssetsType::UIPrefab;  // on devices that unload on close

  Ref<SceneObject> go;  // the instance under the lobby's root

  static void Describe(engine::TypeInfo<UIScene>& type);

 private:
  void Open(Panel::UIDataPtr mData);
  bool Attempt(const Function& step);
  void Unload(const GUtilListenerEvent& sEvent);

  Ref<SceneObject> obj_;  // the template
  bool isPreloaded_ = false;
  bool isInit_ = false;
  bool isShow_ = false;
};

}  // namespace Tolvane::Mirel::View::UIFrame
