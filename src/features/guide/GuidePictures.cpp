#include "features/guide/GuidePictures.h"

#include "assets/AssetsManager.h"
#include "config/ManagerCsv.h"
#include "core/EnumName.h"
#include "core/UtilLog.h"
#include "engine/render/Texture.h"
#include "features/guide/lesson/LessonNames.h"
#include "model/guide/GuideCfg.h"

namespace Tolvane::Mirel::Guide {

Asset<engine::Texture> LoadGuidePicture(const std::string& name) {
  const std::string path = Config::GuideCfg::GuideImgPathPrefix + name;
  const Asset<engine::Texture> picture =
      IsAssetName(name) ? AssetsManager::LoadResources<engine::Texture>(path, AssetsManager::AssetsType::Guide)
                        : nullptr;
  if (!picture) UtilLog::LogError("引导专用资源 无法找到：" + path);
  return picture;
}

std::string LanguageSuffix() {
  const auto language = ManagerCsv::language();
  return language == ManagerCsv::Language::cn ? "" : "_" + std::string(EnumName(language));
}

}  // namespace Tolvane::Mirel::Guide
