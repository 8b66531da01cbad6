#include "battle/fx/ObjectInstanceCreater.h"

#include <ranges>

#include "assets/AssetsManager.h"
#include "core/UtilLog.h"

namespace Tolvane {

void ObjectInstanceCreater::CollectURL(const std::string& url) {
  if (!url.empty() && !dic_.Contains(url)) dic_.Set(url, nullptr);
}

Ref<SceneObject> ObjectInstanceCreater::CreateInstance(const std::string& url) {
  if (url.empty()) return nullptr;
  if (!dic_.Contains(url)) UtilLog::LogError("Do not found URL : {}", url);
  const Ref<SceneObject> instance = AssetsManager::LoadAndInstantiate(url, AssetsManager::AssetsType::Effect);
  engine::Destroy(std::exchange(dic_[url], instance));  // nobody else would destroy an earlier one
  return instance;
}

Ref<SceneObject> ObjectInstanceCreater::CollectAndInstance(const std::string& url) {
  CollectURL(url);
  return CreateInstance(url);
}

void ObjectInstanceCreater::CreateAll() {
  std::vector<std::string> urls;
  for (const auto& [url, instance] : dic_) urls.push_back(url);
  for (const std::string& url : urls | std::views::reverse) CreateInstance(url);
}

void ObjectInstanceCreater::DestoryAll() {
  for (const auto& [url, instance] : dic_) engine::Destroy(instance);
  dic_.Clear();
}

}  // namespace Tolvane
