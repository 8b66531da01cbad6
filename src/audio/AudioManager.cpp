#include "audio/AudioManager.h"

#include "assets/AssetsManager.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvSound.h"
#include "core/GMath.h"
#include "core/UtilLog.h"
#include "engine/audio/AudioMixer.h"
#include "engine/audio/AudioSource.h"
#include "engine/files/Settings.h"
#include "model/player/ProtocolConstant.h"

namespace Tolvane::Mirel::Core::Manager::Audio {

static AudioPackageBridge& Bridge() { return AudioPackageBridge::instance(); }

AudioManager& AudioManager::GetInstance() {
  AudioManager& manager = engine::Services::Get<AudioManager>();
  if (!manager.managerObject_) manager.init();
  return manager;
}

AudioManager::AudioManager() { engine::AudioMixer::Instance().Load("defaultaudiomixer"); }

void AudioManager::init() {
  managerObject_ = engine::Find("AudioManager");
  if (!managerObject_) managerObject_ = SceneObject::Create("AudioManager");
  managerObject_->GetOrAdd<engine::AudioListener>();
  managerObject_->KeepAcrossScenes();

  Bridge().InitPackageIfNeed();
  LoadVolumeSettings();
  for (Cache* cache : {&simpleSoundCache_, &bgmCache_, &advSoundCache_}) cache->Clear();
  currentBGM_ = guideBGM_ = nullptr;
  UtilLog::Log("MusicVolume:{}SoundVolume:{}", musicVolume_, soundVolume_);
}

void AudioManager::loadInfoTable() {
  infoTable_.clear();
  for (const TypeCsvSound* row : ManagerCsv::GetInstance().GetSoundTable()) {
    infoTable_.try_emplace(row->ID, AudioImportInfo{.ID = row->ID,
                                                    .res_path = row->sound_name,
                                                    .type = static_cast<AudioType>(GMath::Difference(row->type, 1)),
                                                    .priority = row->priority,
                                                    .pause = row->pause != 0,
                                                    .loop = row->loop != 0,
                                                    .description = row->desc,
                                                    .tag = row->tag});
  }
}

void AudioManager::Dispose() {
  Bridge().Dispose();  // first, while everything that its callbacks use still exists
  for (Cache* cache : {&simpleSoundCache_, &bgmCache_, &advSoundCache_}) cache->Clear();
  currentBGM_ = guideBGM_ = nullptr;
  CurrentBGMFadeFinished.Clear();  // otherwise a running change of music would finish in the next session
  engine::Destroy(managerObject_);
}

void AudioManager::StartFade(engine::Routine fade) {
  managerObject_->Get<engine::AudioListener>()->StartRoutine(std::move(fade));
}

// --- effects

AudioPlayPtr AudioManager::PlaySnd(int64_t ResId) {
  const AudioImportInfo* info = GetImportInfo(ResId);
  if (!info) {
    if (ResId != 990) UtilLog::LogError("音频资源缺失:{}", ResId);
    return nullptr;
  }
  if (info->type != AudioType::SIMPLE_SOUND && info->type != AudioType::ADVANCE) {
    UtilLog::LogError("[AudioManager] {} is a BGM or not a sound ,it can not be play by method PlaySound!", ResId);
    return nullptr;
  }
  AudioPlayPtr play = GetCache(info->type, ResId);
  if (!play)
    CacheOf(info->type)->Set(ResId, play = NewAudioPlay(ResId));
  else if (info->type == AudioType::ADVANCE)
    play->reset();
  play->Play();
  return play;
}

void AudioManager::StopSnd(int64_t ResId) {
  if (AudioPlayPtr play = GetCache(AudioType::SIMPLE_SOUND, ResId)) play->Stop();
}

// --- sound modes

void AudioManager::GoToSoundMode(const std::string& name) {
  AudioManager& manager = GetInstance();
  std::string found = engine::AudioMixer::Instance().HasSnapshot(name) ? name : "";
  if (found == manager.currentSnapshot_) return;
  manager.lastSnapshot_ = manager.currentSnapshot_;
  manager.GoTo(found);
}

void AudioManager::BackToLastSoundMode() {
  AudioManager& manager = engine::Services::Get<AudioManager>();
  manager.GoTo(manager.lastSnapshot_);
}

void AudioManager::GoTo(const std::string& snapshot) {
  currentSnapshot_ = snapshot;
  if (!snapshot.empty()) engine::AudioMixer::Instance().GoTo(snapshot, 1);
}

const std::string& AudioManager::GetCurrentMixxerSnapshotName() {
  return engine::Services::Get<AudioManager>().currentSnapshot_;
}

// --- volumes

void AudioManager::SetMusicVolume(float volume) {
  musicVolume_ = volume;
  Bridge().SetPlaylistVolume(volume);
}

void AudioManager::SetSoundVolume(float volume) {
  soundVolume_ = volume;
  Bridge().SetAllBusesSoundVol(volume);
}

void AudioManager::SetCharacterVoiceVolume(float volume) {
  charVolume_ = volume;
  Bridge().SetCVBusSoundVol(volume);
}

static constexpr const char* kLastRole = "com.dorn.volume.role";

static const std::string& Role() { return Data::NetIO::ProtocolConstant::Instance().RoleID; }

static std::string VolumeKey(const char* kind) {
  return fmt::format("com.dorn.volume.{}.{}", kind, Role().empty() ? engine::Settings::GetText(kLastRole) : Role());
}

void AudioManager::LoadVolumeSettings() {
  if (!Role().empty()) engine::Settings::SetText(kLastRole, Role());
  SetSoundVolume(engine::Settings::GetFloat(VolumeKey("sound"), MAX_SOUND_VOL));
  SetMusicVolume(engine::Settings::GetFloat(VolumeKey("music"), MAX_MUSIC_VOL));
  SetCharacterVoiceVolume(engine::Settings::GetFloat(VolumeKey("cv"), MAX_CV_VOL));
}

void AudioManager::SaveVolumeSettings() {
  engine::Settings::SetFloat(VolumeKey("sound"), soundVolume_);
  engine::Settings::SetFloat(VolumeKey("music"), musicVolume_);
  engine::Settings::SetFloat(VolumeKey("cv"), charVolume_);
}

// --- sound objects

const AudioImportInfo* AudioManager::GetImportInfo(int64_t ResID) {
  auto rows = ManagerCsv::GetInstance().GetSoundTable();
  if (rows.data() != readRows_) loadInfoTable();  // after an update of the content
  readRows_ = rows.data();
  auto info = infoTable_.find(ResID);
  return info == infoTable_.end() ? nullptr : &info->second;
}

Asset<engine::AudioClip> AudioManager::PrepareResource(int64_t ResID) {
  const AudioImportInfo* info = GetImportInfo(ResID);
  if (!info) {
    engine::Log::Error("[AudioManager]  配置表缺少音效ID {}", ResID);
    return nullptr;
  }
  auto clip = AssetsManager::loadAudio(info->res_path);
  if (!clip)
    UtilLog::LogError("[AudioManager] 指定路径上缺少资源文件, 资源ID:[{}],资源路径:[{}]", ResID, info->res_path);
  return clip;
}

AudioPlayPtr AudioManager::NewAudioPlay(int64_t ResID) {
  const AudioImportInfo* info = GetImportInfo(ResID);
  if (!info) {
    UtilLog::LogError("[AudioManager]指定资源ID在Sound表不存在 ResID{}", ResID);
    return nullptr;
  }
  auto play = std::make_shared<AudioPlay>();
  play->ID = ResID;
  play->NameKey = info->res_path;
  play->Type = info->type;
  play->SetAudio(PrepareResource(ResID));
  play->SoundTag = info->tag;
  play->OnLoad(*info);
  play->SetStatus(AudioPlay::AudioStatus::READY);
  return play;
}

AudioManager::Cache* AudioManager::CacheOf(AudioType type) {
  switch (type) {
    case AudioType::SIMPLE_SOUND:
      return &simpleSoundCache_;
    case AudioType::BGM:
      return &bgmCache_;
    case AudioType::ADVANCE:
      return &advSoundCache_;
  }
  return nullptr;
}

AudioPlayPtr AudioManager::GetCache(AudioType type, int64_t ID) {
  Cache* cache = CacheOf(type);
  AudioPlayPtr* play = cache ? cache->Find(ID) : nullptr;
  return play ? *play : nullptr;
}

bool AudioManager::UnloadSingleAudioPlay(const AudioPlayPtr& p) {
  AudioPlayPtr cached = p ? GetCache(p->Type, p->ID) : nullptr;
  if (!cached) return false;
  p->OnUnload();
  cached->SetAudio(nullptr);
  CacheOf(p->Type)->Erase(p->ID);
  return true;
}

void AudioManager::UnloadAllAudioPlayByType(AudioType type) {
  Cache* cache = CacheOf(type);
  if (!cache) return;
  for (const auto& [id, play] : std::exchange(*cache, {})) play->OnUnload();
}

void AudioManager::UnloadAll() {
  UnloadAllAudioPlayByType(AudioType::ADVANCE);
  UnloadAllAudioPlayByType(AudioType::SIMPLE_SOUND);
  Bridge().DeleteAllDynSndGrps();
}

}  // namespace Tolvane::Mirel::Core::Manager::Audio
