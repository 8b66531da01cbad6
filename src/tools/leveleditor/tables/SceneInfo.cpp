/*
 * Reads the list of scene names, keeps a picture for each named scene and tracks the one on show.
 * Pictures are stored by name while callers choose by index, so sceneNames links the two. A window
 * changes sceneNameIndex and then calls RefreshTextureImg, which passes the index on to
 * SetCurrSceneImg.
 */
#include "tools/leveleditor/tables/SceneInfo.h"

#include "config/TextFile.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/core/Services.h"
#include "engine/files/Files.h"
#include "engine/render/Texture.h"
#include "tools/leveleditor/tables/LevelDesignConfig.h"

namespace Tolvane::LevelDesign {

using engine::Image;
using engine::Texture;

SceneInfo& SceneInfo::GetInstance() { return engine::Services::Get<SceneInfo>(); }

SceneInfo::SceneInfo() {
  LoadSceneInfo();
  // With an empty list this only logs an error, and currTexture stays unset.
  SetCurrSceneImg(0);
}

void SceneInfo::LoadSceneInfo() {
  const std::optional<std::string> list = ReadTextFile(LevelDesignConfig::SceneNameFilePath());
  if (!list) return UtilLog::LogError(" SceneNameList.txt文件丢失或被移动");
  sceneNames = LinesOf(*list);
  UtilLog::Log("待加载的 sceneNames.Length={}", sceneNames.size());
  for (size_t i = 0; i < sceneNames.size(); ++i) {
    sceneNames[i] = engine::Text::Trim(sceneNames[i]);
    // A blank line keeps its place in sceneNames, so indexes still match the lines, but it gets no
    // picture.
    if (sceneNames[i].empty()) continue;
    Asset<Texture>& picture = sceneImgDict[sceneNames[i]];
    // The black picture stands in until a file is decoded. On a second load a scene that has a
    // picture keeps it if its file can't be read.
    if (!picture) picture = Texture::Make(Image::Black(imgWidth, imgHeight));
    SetImgTexture(static_cast<int>(i));
  }
}

// A scene without a picture keeps the one it has.
void SceneInfo::SetImgTexture(int sceneIndex) {
  const std::string& scene = sceneNames[sceneIndex];
  const std::string path = LevelDesignConfig::GetSceneJpgImgFilePath(scene);
  const std::optional<std::string> file = engine::Files::Exists(path) ? engine::Files::Read(path) : std::nullopt;
  std::optional<Image> image = file ? Image::Decode(*file) : std::nullopt;
  if (image) sceneImgDict[scene] = Texture::Make(std::move(*image));
}

void SceneInfo::SetCurrSceneImg(int sceneIndex) {
  if (sceneIndex < 0 || sceneIndex >= std::ssize(sceneNames)) return UtilLog::LogError(" 传入的Index 不合法");
  const auto stored = sceneImgDict.find(sceneNames[sceneIndex]);
  if (stored == sceneImgDict.end()) return UtilLog::LogError("相关图片尚未设置");
  if (!stored->second) {
    SetImgTexture(sceneIndex);
    UtilLog::LogError("相关图片 null");
  }
  currTexture = stored->second;
}

void SceneInfo::RefreshTextureImg() {
  if (prevIndex == sceneNameIndex) return;
  SetCurrSceneImg(sceneNameIndex);
  // Recorded even if the index was refused, so a bad index is logged once and not at every
  // refresh.
  prevIndex = sceneNameIndex;
}

std::string SceneInfo::currSceneName() const {
  if (sceneNameIndex < 0 || sceneNameIndex >= std::ssize(sceneNames)) return "";
  const std::string& name = sceneNames[sceneNameIndex];
  return name == LevelDesignConfig::WorkshopSceneName ? LevelDesignConfig::WorkshopScene4RunTestName : name;
}

}  // namespace Tolvane::LevelDesign
