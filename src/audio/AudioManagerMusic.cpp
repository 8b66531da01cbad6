// The music of AudioManager.
#include "audio/AudioManager.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvChangeFightSound.h"
#include "config/TypeCsvFightSound.h"
#include "core/UtilLog.h"
#include "engine/base/Random.h"
#include "model/progress/CurrentBattle.h"

namespace Tolvane::Mirel::Core::Manager::Audio {
namespace {

using Status = AudioPlay::AudioStatus;

AudioPackageBridge& Bridge() { return AudioPackageBridge::instance(); }

}  // namespace

void AudioManager::PlayBGM(int64_t ResID, bool shouldRestartIfSameSongIsAlreadyPlaying, float startPosition) {
  if (currentBGM_ && currentBGM_->ID == ResID && !shouldRestartIfSameSongIsAlreadyPlaying) return;
  StopBGM();
  currentBGM_ = getBGM(ResID);
  if (currentBGM_) PlayFadedIn(currentBGM_, startPosition);
}

void AudioManager::PlayFadedIn(const AudioPlayPtr& bgm, float startPosition) {
  bgm->StartPosition = startPosition;
  ApplyFadeInToBGM(bgm, 1);  // first: else its beginning is heard at full volume
  bgm->Play();
}

void AudioManager::StopBGM() {
  if (!currentBGM_) return;
  Status status = currentBGM_->Status();
  if (status == Status::READY || status == Status::PLAYING || status == Status::PAUSED) currentBGM_->Stop();
}

void AudioManager::PauseCurrentBgm() {
  if (AudioPlayPtr music = GetInstance().currentBGM_) music->PauseAudioPlay();
}

void AudioManager::ResumeCurrentBgm() {
  if (AudioPlayPtr music = GetInstance().currentBGM_) music->ResumeAudioPlay();
}

void AudioManager::PlayGuideBGM(int64_t ResID, float startPosition) {
  StopBGM();
  if (guideBGM_) guideBGM_->Stop();
  guideBGM_ = getBGM(ResID);
  if (!guideBGM_) return UtilLog::LogError("加载引导BGM失败:{}", ResID);
  PlayFadedIn(guideBGM_, startPosition);
}

void AudioManager::StopGuideBGM() {
  if (guideBGM_) guideBGM_->Stop();
  guideBGM_ = nullptr;
}

AudioPlayPtr AudioManager::getBGM(int64_t ResID) {
  if (AudioPlayPtr known = GetCache(AudioType::BGM, ResID)) {
    known->SetAudio(PrepareResource(ResID));
    return known;
  }
  if (bgmCache_.size() > MAX_BGM_CACHING_CAPACY) {
    UtilLog::Log("when getBGM:{} trigger unload", ResID);
    const auto [id, oldest] = *std::ranges::find_if(
        bgmCache_, [this](const auto& each) { return each.second != currentBGM_ && each.second != guideBGM_; });
    UnloadSingleAudioPlay(oldest);
    bgmCache_.Erase(id);  // also if it is an effect that a table uses as music
  }
  AudioPlayPtr made = NewAudioPlay(ResID);
  if (made)
    bgmCache_.Set(ResID, made);
  else
    UtilLog::LogError("when getBGM:{} trigger unload and newaudio is null", ResID);
  return made;
}

// --- battles

static const TypeCsvFightSound* FindFightSound(int64_t level, int64_t chapter, int mode) {
  using Row = TypeCsvFightSound;
  const std::function<bool(const Row&)> stages[] = {
      [&](const Row& row) { return row.InstanceID == level; },
      [&](const Row& row) { return row.InstanceID <= level && level <= row.InstanceIDMax; },
      [&](const Row& row) { return row.ChapID == chapter; },
      [&](const Row& row) { return row.ModeType == mode; },
      [&](const Row& row) { return row.ID == 1; },
  };
  for (const auto& fits : stages) {
    for (const Row* row : ManagerCsv::GetInstance().GetFightSoundDictionary()) {
      if (fits(*row)) return row;
    }
  }
  return nullptr;
}

void AudioManager::PlayMainFightBgm(bool) {
  const Playmode::IPlayMode* mode = Playmode::CurrentBattle::CurrentMode();
  if (!mode) return;
  int64_t level = mode->GetInstanceID(), chapter = mode->GetChapterID();
  int type = static_cast<int>(mode->GetModeType());
  UtilLog::Log("玩法类型（modeType）：{}\t章节ID（chapID）：{}\t关卡ID（instanceID）：{}", type, chapter, level);

  const TypeCsvFightSound* row = FindFightSound(level, chapter, type);
  if (!row) return UtilLog::LogError("FightSound配置错误！");
  int64_t music = row->SoundID(1 + engine::Random::Shared().Int(0, row->SoundCount - 1));  // never the last one
  if (music == 0) music = row->SoundID1;
  UtilLog::Log("当前战斗音乐索引（FightSound.csv）：{}\tSoundID：{}", row->ID, music);
  GetInstance().PlayBGM(music, true, 0);
}

void AudioManager::PlayFightBGM(int i) {
  bool known = i >= 0 && i < static_cast<int>(RES_ID_FIGHT_BGM.size());
  GetInstance().PlayBGM(RES_ID_FIGHT_BGM[known ? i : 0], true, 0);
}

void AudioManager::ChangeFightBGM() {
  AudioManager& manager = GetInstance();
  if (!manager.currentBGM_) return;
  const TypeCsvChangeFightSound* row = ManagerCsv::GetInstance().GetChangeFightSound(manager.currentBGM_->ID);
  if (!row) return;
  UtilLog::Log("切换战斗音乐：{}", row->ChangeID);
  manager.ChangeBGMInFade(row->ChangeID, 1);
}

void AudioManager::ChangeBGMInFade(int64_t BGMResID, float fadeInTimeInSec) {
  if (!currentBGM_) return PlayBGM(BGMResID, false, 0);
  if (BGMResID == currentBGM_->ID || musicVolume_ == 0) return;
  nextBGMResID_ = BGMResID;
  CurrentBGMFadeFinished.Set({this, &AudioManager::onCurrentBGMFinished});  // first: silent music fades out at once
  StartFade(AnimatingBGM_Fade(currentBGM_, fadeInTimeInSec, false));
}

void AudioManager::onCurrentBGMFinished(AudioPlayPtr, bool) {
  CurrentBGMFadeFinished.Clear();
  StopBGM();
  PlayBGM(nextBGMResID_, false, 0);
}

// --- fades: all of them move the one volume of the music

void AudioManager::ApplyFadeInToBGM(const AudioPlayPtr& bgm, float fadeInTimeInSec) {
  if (bgm->Type != AudioType::BGM || musicVolume_ == 0) return;
  StartFade(AnimatingBGM_Fade(bgm, fadeInTimeInSec, true));
}

engine::Routine AudioManager::AnimatingBGM_Fade(AudioPlayPtr audio, float seconds, bool isFadeIn) {
  if (audio->audio()) {
    Bridge().SetPlaylistVolume(isFadeIn ? 0 : musicVolume_);
    double end = engine::Time::Now() + seconds;  // in case an opposite fade blocks this one
    for (bool reached = false; !reached; co_await engine::NextFrame()) {
      float volume = Bridge().PlaylistVolume(), step = musicVolume_ * AudioPlay::ShareOfFade(seconds);
      reached = (isFadeIn ? volume >= musicVolume_ : volume <= 0) || engine::Time::Now() >= end;
      Bridge().SetPlaylistVolume(isFadeIn ? volume + step : volume - step);
    }
  }
  Bridge().SetPlaylistVolume(isFadeIn ? musicVolume_ : 0);
  CurrentBGMFadeFinished(audio, isFadeIn);
}

void AudioManager::ApplyMuteAndFadeInToCurrentBGM(float muteTimeInSec, float fadeInTimeInSec) {
  if (musicVolume_ == 0) return;
  StartFade(MuteAndFadeIn(currentBGM_, muteTimeInSec, fadeInTimeInSec));
}

engine::Routine AudioManager::MuteAndFadeIn(AudioPlayPtr audio, float muteSeconds, float fadeSeconds) {
  if (audio && audio->audio()) {
    Bridge().SetPlaylistVolume(0);
    co_await engine::Seconds(muteSeconds);
    while (Bridge().PlaylistVolume() < musicVolume_) {
      Bridge().SetPlaylistVolume(Bridge().PlaylistVolume() + musicVolume_ * AudioPlay::ShareOfFade(fadeSeconds));
      co_await engine::NextFrame();
    }
  }
  Bridge().SetPlaylistVolume(musicVolume_);
}

}  // namespace Tolvane::Mirel::Core::Manager::Audio
