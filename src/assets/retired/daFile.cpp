#include "assets/retired/daFile.h"

#include <nlohmann/json.hpp>

#include "assets/retired/AssetBundleManager.h"
#include "core/UtilLog.h"
#include "core/retired/CipherProvider.h"
#include "engine/codec/Codec.h"
#include "engine/data/Json.h"
#include "engine/files/Files.h"

namespace Tolvane {
namespace {

using engine::Files, engine::Json;

std::string BundleFolder() { return FileLoader::GetDocumentsPath() + AssetBundleManager::BundlePath; }

bool Holds(const daFile::Hashes& hashes, const std::string& path, const std::string& hash) {
  const std::string* known = hashes.Find(path);
  return known && *known == hash;
}

std::optional<daFile::Hashes> ReadList(const Json& filelist) {
  daFile::Hashes hashes;
  auto files = filelist.find("files");
  if (files == filelist.end() || !files->is_object()) return std::nullopt;
  for (const auto& [folder, names] : files->items()) {
    if (!names.is_object()) return std::nullopt;
    for (const auto& [name, hash] : names.items()) {
      std::string path = folder + "/" + name;
      if (!hash.is_string() || !FileLoader::Below(BundleFolder(), path)) return std::nullopt;
      hashes.Set(path, hash);
    }
  }
  return hashes;
}

}  // namespace

// The server's list

bool daFile::processServerBundleFileList(const Json& filelist, const std::string& hash) {
  auto hashes = ReadList(filelist);
  if (!hashes) {
    UtilLog::LogError("the server's list of files cannot be read");
    return false;
  }
  serverHash_ = std::move(*hashes);
  serverMasterHash_ = hash;
  loadLocalHash();
  needListUpdate_ = false;
  return true;
}

bool daFile::checkServerHash(const std::string& hash) {
  needListUpdate_ |= hash != serverMasterHash_;
  return needListUpdate_;
}

bool daFile::isServerFileExists(const std::string& path, const std::string& name) const {
  std::string key = path + "/" + name;
  if (key.find(AssetBundleManager::BundleExt) == key.npos) key += AssetBundleManager::BundleExt;
  return serverHash_.Contains(key);
}

// Local files

daFile::SHA1SUM daFile::checkSHA1(const std::string& path, const std::string& name, const std::string& srcSHA1) {
  std::string key = path + "/" + name;
  const std::string* right = serverHash_.Find(key);
  if (needListUpdate_ || (right && *right != srcSHA1)) return SHA1SUM::SUM_ERROR;
  SetLocalHash(key, srcSHA1);
  return right ? SHA1SUM::SUM_OK : SHA1SUM::NOT_INLIST;
}

bool daFile::isFileHashValid(const std::string& path, std::string_view data) {
  std::string hash = CipherProvider::SHA1Data(data);
  if (Holds(localHash_, path, hash)) return true;
  if (!Holds(serverHash_, path, hash)) return false;
  SetLocalHash(path, hash);
  return true;
}

bool daFile::isLocalHashExpired(const std::string& path) const {
  if (needListUpdate_) return true;
  const std::string* right = serverHash_.Find(path);
  return right && !Holds(localHash_, path, *right);
}

std::vector<std::string> daFile::getNonExistFileList(const Hashes* filelist,
                                                     const std::vector<std::string>& ignorePath) {
  std::vector<std::string> missing;
  for (const auto& [path, hash] : filelist ? *filelist : serverHash_) {
    if (std::ranges::count(ignorePath, path.substr(0, path.rfind('/'))) > 0) continue;
    auto file = FileLoader::Below(BundleFolder(), path);
    if (file && Files::Exists(*file)) {
      const std::string* right = serverHash_.Find(path);
      if (!right || Holds(localHash_, path, hash) || CipherProvider::SHA1File(*file) == *right) continue;
      needToFlush_ += localHash_.Erase(path);
    }
    missing.push_back(path);
  }
  return missing;
}

void daFile::SetLocalHash(const std::string& path, const std::string& hash) {
  if (Holds(localHash_, path, hash)) return;
  localHash_.Set(path, hash);
  ++needToFlush_;
}

void daFile::updateDataFilePath() { localHashCache_ = FileLoader::GetDocumentsPath() + "files.data"; }

void daFile::updateHashData() {
  updateDataFilePath();
  if (needToFlush_ <= 0) return;
  Json json = Json::object();
  for (const auto& [path, hash] : localHash_) json[path] = hash;
  if (Files::Write(localHashCache_, engine::Deflate(engine::WriteJson(json))))
    needToFlush_ = 0;
  else
    UtilLog::LogError("daFile.updateLocalHash() file save error. " + localHashCache_);
}

void daFile::loadLocalHash() {
  auto bytes = Files::Exists(localHashCache_) ? Files::Read(localHashCache_) : std::nullopt;
  if (!bytes) return;
  auto text = engine::Inflate(*bytes);
  auto json = text ? engine::ParseJson(*text) : std::nullopt;
  localHash_.Clear();
  if (!json || !json->is_object())
    return UtilLog::LogError("daFile.loadLocalHash() file load error. " + localHashCache_);
  for (const auto& [path, hash] : json->items()) {
    if (hash.is_string()) localHash_.Set(path, hash);
  }
}

}  // namespace Tolvane
