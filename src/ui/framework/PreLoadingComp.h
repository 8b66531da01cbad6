// The loading screen between two large scenes.
#pragma once

#include <memory>
#include <string>
#include <utility>

#include "assets/IPreLoadingData.h"

namespace Tolvane {

// Loading its scene unloads the previous scene and its assets. The screen then stays on top while the next scene loads
// behind it:
//
//   PreLoadingComp::LoadScene();
//   auto screen = &PreLoadingComp::GetInstance;
//   co_await engine::Until([&] { return screen() && screen()->LateUpdateCount() > 0; });
//   screen()->BindData(progress);  // the screen closes when it reaches 1
class PreLoadingComp : public engine::Component {
 public:
  enum class LoadMode { Uninited, LoadingFromUI, LoadingFromBattle };

  static void LoadScene();      // when loading starts from the user interface
  static void LoadBackScene();  // after a battle: has no bar, and the caller must call Unload
  static Ref<PreLoadingComp> GetInstance();
  static LoadMode mode();
  static bool AllowUnload();  // false while a lesson holds it; LoadScene resets it to true
  static void SetAllowUnload(bool allow);

  void BindData(std::shared_ptr<IPreLoadingData> preloadingData) { data = std::move(preloadingData); }
  int LateUpdateCount() const { return lateUpdateCount_; }  // from 1 on, the previous scene's assets are unloaded
  bool IsFull() const;                                      // its bar has reached the end
  bool MayClose() const { return IsFull() && AllowUnload(); }
  void Unload();

  static std::pair<std::string, std::string> GetRandomBgAndRolePrefab();  // a background and its character

  float currProgress = 0;                                                     // as shown by the bar
  Ref<SceneObject> preloadingFromUIContainer, preloadingFromBattleContainer;  // decoration for each mode
  Ref<engine::Label> loadTip;
  Ref<engine::TextureWidget> bg, progressBar, progressBarHeader;  // the last one follows the end of the bar
  std::shared_ptr<IPreLoadingData> data;
  bool closesItself = true;  // as soon as it may; else its caller must call Unload

  void Awake() override;
  void Update() override;
  void LateUpdate() override;
  static void Describe(engine::TypeInfo<PreLoadingComp>& type);

 private:
  static std::string GetRandomBgPrefab();
  static std::string GetRandomTip1();
  static void ClearCache();
  void Fill(float amount);

  int lateUpdateCount_ = 0;
};

}  // namespace Tolvane
