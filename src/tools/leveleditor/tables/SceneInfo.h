// The scenes that levels can stand in, with their pictures.
#pragma once

#include <string>
#include <unordered_map>
#include <vector>

namespace Tolvane::LevelDesign {

class SceneInfo {
 public:
  static SceneInfo& GetInstance();  // the first call loads the list and chooses the first scene
  SceneInfo();

  void LoadSceneInfo();
  void SetImgTexture(int sceneIndex);    // reads the scene's picture from its file
  void SetCurrSceneImg(int sceneIndex);  // shows it
  void RefreshTextureImg();              // after a change of sceneNameIndex
  std::string currSceneName() const;     // the workshop answers with the scene that levels are tried in

  static constexpr int imgWidth = 300, imgHeight = 200;
  std::vector<std::string> sceneNames;
  int prevIndex = 0, sceneNameIndex = 0;
  Asset<engine::Texture> currTexture;
  std::unordered_map<std::string, Asset<engine::Texture>> sceneImgDict;
};

}  // namespace Tolvane::LevelDesign
