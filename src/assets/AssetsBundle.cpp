#include "assets/AssetsBundle.h"

#include "assets/AssetsBundleConfig.h"
#include "assets/AssetsbundleAnalyzer.h"
#include "assets/AssetsbundleDownloadProcesser.h"
#include "assets/GLoader.h"
#include "assets/VersionComparator.h"
#include "assets/_Document.h"
#include "assets/servers/NetEnvRemote.h"
#include "config/ManagerCsv.h"
#include "config/StreamingAssetReader.h"
#include "core/EnumName.h"
#include "engine/app/App.h"
#include "engine/base/Text.h"
#include "engine/core/Services.h"
#include "engine/files/Files.h"

namespace Tolvane {
namespace {

using engine::Files;

VersionUpdateInfo& Info() { return VersionUpdateInfo::GetInstance(); }

}  // namespace

AssetsBundle& AssetsBundle::GetInstance() { return engine::Services::Get<AssetsBundle>(); }
AssetsBundle::AssetsBundle() = default;
AssetsBundle::~AssetsBundle() = default;

// The sandbox

std::optional<std::string> AssetsBundle::GetAssetsBundle(const std::string& path) const {
  if (!_Document::isCDNLoad()) return std::nullopt;
  auto copy = Files::Inside(Files::PersistentPath(), path);
  return copy && Files::Exists(*copy) ? copy : std::nullopt;
}

bool AssetsBundle::Exists(const std::string& path) const {
  const auto shipped = Files::Inside(Files::ShippedPath(), path);
  return (shipped && Files::Exists(*shipped)) || GetAssetsBundle(path);
}

namespace {

std::string ShippedVersion(const std::string& fileName) {
  return engine::Text::Trim(StreamingAssetReader::getInstance().LoadFileBySAPath(fileName).value_or(""));
}

// A malformed version counts as older.
bool IsOlder(const std::string& version, const std::string& than) {
  if (!VersionComparator::IsVersion(version)) return true;
  auto order = VersionComparator::CompareBigVersion(version, than);
  if (order == VersionComparator::EQUALS) order = VersionComparator::CompareSmallVersion(version, than);
  return order == VersionComparator::LESSTHEN;
}

bool IsSandboxUsable() {
  auto& conf = AssetsBundleConfig::Instance();
  return Files::Exists(conf.IndexPath()) &&
         !IsOlder(VersionComparator::GetLocalVersion(), ShippedVersion(conf.versionFileName));
}

}  // namespace

void AssetsBundle::DropOldSandbox() {
  if (_Document::isCDNLoad() && IsOlder(NetEnvRemote::GetLocalVersion(), ShippedVersion("/m.version")))
    Files::Delete(AssetsBundleConfig::BaseRoot());
}

void AssetsBundle::DropSandbox() {
  LogUpdate("drop the sandbox (/assetsbundle)");
  Files::Delete(AssetsBundleConfig::BaseRoot());
  GLoader::ReloadManifest();
  ManagerCsv::Reload();
}

void AssetsBundle::DoExtraInit_IfCDNLoad() {
  comparator_ = std::make_shared<VersionComparator>();
  comparator_->OnReady = [this](STATE state, const std::string& apkURL) {
    apkURL_ = apkURL;
    processState(state);
  };
  comparator_->OnNetError = [this] { notifyErrHandler_(NO_VERSION); };
  analyzer_ = std::make_shared<AssetsbundleAnalyzer>();
  analyzer_->onComplete = [this](STATE state) {
    LogUpdate("analyze complete... state=" + EnumName(state));
    processState(state);
  };
  processer_ = std::make_unique<AssetsbundleDownloadProcesser>();
  processer_->onDownloadAll = [this] { MarkIsDirty(); };
  processer_->onDownloadErr = [this](const std::string& detail) {
    LogUpdate("Download file error : " + detail);
    notifyErrHandler_(DOWNLOAD_FAILED);
  };

  LogUpdate("start for beginning: -->");
  if (!IsSandboxUsable()) ResetBaseRoot();
}

void AssetsBundle::ResetBaseRoot() {
  LogUpdate("Re-Create dictionary (/assetsbundle)");
  auto& conf = AssetsBundleConfig::Instance();
  Files::Delete(AssetsBundleConfig::BaseRoot());
  LogUpdate("copy embed index file into sandbox (/assetsbundle)");
  StreamingAssetReader::getInstance().WritePerfile(conf.resFileName, conf.IndexPath(), true);
  LogUpdate("copy embed version file into sandbox (/assetsbundle)");
  StreamingAssetReader::getInstance().WritePerfile(conf.versionFileName, conf.VersionPath(), true);
  GLoader::ReloadManifest();
}

// The version file goes first: without it the next start resets the sandbox, even if deleting the rest fails.
void AssetsBundle::Repair() {
  if (engine::Services::Has<AssetsBundleConfig>()) Files::Delete(AssetsBundleConfig::Instance().VersionPath());
  Files::Delete(AssetsBundleConfig::BaseRoot());
  engine::App::Quit();
}

std::string AssetsBundle::GetVersion() const { return _Document::isCDNLoad() ? Info().localVersion : "0.0.0.0"; }

// The update

void AssetsBundle::StartCheckVersion(Delegate<void(int)> notify, Delegate<void(int)> notifyError) {
  notifyHandler_ = std::move(notify);
  notifyErrHandler_ = std::move(notifyError);
  LogUpdate("AB setNotify begin check ver");
  comparator_->CheckVersion();
}

void AssetsBundle::Retry() { analyzer_->Sync(Info().remoteVersion); }

// The server may offer nothing that completes an interrupted update. Then the shipped content replaces it.
bool AssetsBundle::DropUnfinishedUpdate() {
  if (!AssetsbundleAnalyzer::HasBegun()) return false;
  ResetBaseRoot();
  ManagerCsv::Reload();
  return !AssetsbundleAnalyzer::HasBegun();
}

void AssetsBundle::processState(STATE state) {
  // After a release was withdrawn, the server may have no index of the shipped version. None is needed.
  const std::string shipped = ShippedVersion(AssetsBundleConfig::Instance().versionFileName);
  if (state == STATE::SHOULD_UPDATE && !IsOlder(shipped, Info().remoteVersion)) state = STATE::NO_NEWEST;
  Info().infoState = state;
  if (state == STATE::NO_NEWEST) DropUnfinishedUpdate() ? comparator_->CheckVersion() : notifyHandler_(UP_TO_DATE);
  if (state == STATE::SHOULD_UPDATE) analyzer_->Sync(Info().remoteVersion);
  if (state == STATE::MUST_UPDATE) notifyHandler_(static_cast<int>(Info().Added.size()));
  if (state == STATE::SHOULD_REPLACE) notifyHandler_(NEW_PACKAGE);
  if (state == STATE::SHOULD_UPDATE_RETRY) notifyHandler_(NO_INDEX);
  if (state == STATE::DOWNLOAD_ERROR || state == STATE::UNKNOW_CONN_ERROR) notifyErrHandler_(DOWNLOAD_FAILED);
}

bool AssetsBundle::CheckUpdate() const { return Info().infoState == STATE::SHOULD_REPLACE; }

const std::string& AssetsBundle::GetAPKDownloadURL() const {
  if (apkURL_.empty()) LogUpdate("APK url is invalid");
  return apkURL_;
}

bool AssetsBundle::isFinalVerReady() const {
  return comparator_ && !AssetsBundleConfig::Instance().finalMainVer.empty();
}

void AssetsBundle::StarLoad() {
  if (Info().Added.empty()) return;
  Info().state = VersionUpdateInfo::STATE_DOWNLOADING;
  LogUpdate("Start to download all files.");
  processer_->DownloadNext();
}

void AssetsBundle::ReDownload() { processer_->ReDownload(); }

// Progress

int64_t AssetsBundle::loadSize() const { return Info().allKB; }
int64_t AssetsBundle::loadNowSize() const { return Info().curentKB; }
int AssetsBundle::LoadState() const { return Info().state; }

float AssetsBundle::loadPer() const {
  return static_cast<float>(Info().count) / static_cast<float>(std::max<size_t>(Info().Added.size(), 1));
}

namespace {

std::string SizeText(int64_t kilobytes) {
  return kilobytes < 1024 ? fmt::format("{}KB", kilobytes) : fmt::format("{}M", kilobytes / 1024);
}

}  // namespace

std::string AssetsBundle::LoadSizeText() const { return SizeText(loadSize()); }
std::string AssetsBundle::LoadNowSizeText() const { return SizeText(loadNowSize()); }

}  // namespace Tolvane
