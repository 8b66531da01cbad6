// The loading screen: covers the way from one big scene to the next.
#pragma once

#include <memory>
#include <string>
#include <utility>

#include "assets/IPreLoadingData.h"

namespace engine {
class Label;
class TextureWidget;
}  // namespace engine

namespace Tolvane {

// Loading its scene takes the old scene away and frees what that had loaded. The screen then stays on top while the
// next scene comes in behind it:
//
//   PreLoadingComp::LoadScene();
//   auto screen = &PreLoadingComp::GetInstance;
//   co_await engine::Until([&] { return screen() && screen()->LateUpdateCount() > 0; });
//   screen()->BindData(progress);  // at its end the screen closes
class PreLoadingComp : public engine::Component {
 public:
  enum class LoadMode { Uninited, LoadingFromUI, LoadingFromBattle };

  static void LoadScene();      // on the way from the interface
  static void LoadBackScene();  // out of a battle: without a bar, and somebody must call Unload
  static Ref<PreLoadingComp> GetInstance();
  static LoadMode mode();
  static bool AllowUnload();  // it may close by itself; so again with each LoadScene
  static void SetAllowUnload(bool allow);

  void BindData(std::shared_ptr<IPreLoadingData> preloadingData) { data = std::move(preloadingData); }
  int LateUpdateCount() const { return _LateUpdateCount; }  // from 1 on the old scene's assets are gone
  void Unload();

  static std::pair<std::string, std::string> GetRandomBgAndRolePrefab();  // a picture, and the figure before it

  float currProgress = 0;                                                     // as the bar shows it
  Ref<SceneObject> preloadingFromUIContainer, preloadingFromBattleContainer;  // what each mode shows besides
  Ref<engine::Label> loadTip;
  Ref<engine::TextureWidget> bg, progressBar, progressBarHeader;  // the last moves along with the bar's end
  std::shared_ptr<IPreLoadingData> data;

  void Awake() override;
  void Update() override;
  void LateUpdate() override;
  static void Describe(engine::TypeInfo<PreLoadingComp>& type);

 private:
  static std::string GetRandomBgPrefab();
  static std::string GetRandomTip1();
  static void ClearCache();
  void Fill(float amount);

  int _LateUpdateCount = 0;
};

}  // namespace Tolvane
