#include "assets/retired/FileLoader.h"

#include "core/retired/CipherProvider.h"
#include "engine/content/Bundle.h"
#include "engine/files/Files.h"
#include "engine/http/Http.h"

namespace Tolvane {

using engine::Files, engine::HttpState;

void FileLoader::init() { *this = {}; }

engine::Routine FileLoader::LoadBinary(std::string data) {
  init();
  if (CipherProvider::DecodeData(data)) assetBundle_ = engine::Bundle::FromBytes(std::move(data), "a downloaded file");
  isFileCorrupt_ = !assetBundle_;
  co_await engine::NextFrame();
  onLoad = false;
}

engine::Routine FileLoader::LoadLocal(std::string path) { co_await LoadBinary(Files::Read(path).value_or("")); }

bool FileLoader::isDone() const {
  return wwwLoader ? wwwLoader->State() >= HttpState::Finished : assetBundle_ || isFileCorrupt_;
}

bool FileLoader::isError() const { return wwwLoader ? isDone() && !GetByte() : isFileCorrupt_; }

std::shared_ptr<engine::Bundle> FileLoader::GetAssetBundle() {
  auto bytes = assetBundle_ ? std::nullopt : GetByte();
  if (bytes) assetBundle_ = engine::Bundle::FromBytes(std::move(*bytes), wwwLoader->Url());
  return assetBundle_;
}

std::optional<std::string> FileLoader::GetByte() const {
  if (!wwwLoader || wwwLoader->State() != HttpState::Finished) return std::nullopt;
  return wwwLoader->Body();
}

void FileLoader::UnloadFile(bool unloadAllLoadedObjects) {
  if (assetBundle_) assetBundle_->Close(unloadAllLoadedObjects);
  assetBundle_ = nullptr;
  wwwLoader = nullptr;
  isFileCorrupt_ = false;
}

void FileLoader::ClearCache() {
  if (!cache.empty()) Files::Delete(std::exchange(cache, ""));
}

const std::string& FileLoader::GetDocumentsPath() { return Files::PersistentPath(); }

std::optional<std::string> FileLoader::Below(const std::string& folder, std::string_view path) {
  while (path.starts_with('/')) path.remove_prefix(1);
  return Files::Inside(folder, path);
}

int64_t FileLoader::GetDirectorySize(const std::string& folder) {
  int64_t size = 0;
  for (const std::string& file : Files::List(folder, "", true)) size += Files::Size(folder + "/" + file);
  return size;
}

}  // namespace Tolvane
