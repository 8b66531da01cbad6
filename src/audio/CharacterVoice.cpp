#include "audio/CharacterVoice.h"

#include <set>

#include "audio/AudioManager.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvCV.h"
#include "config/TypeCsvConstant.h"
#include "config/TypeCsvMainRoleCharVoice.h"
#include "core/EnumName.h"
#include "core/UtilLog.h"
#include "engine/base/Random.h"
#include "engine/base/Text.h"
#include "engine/types/TypeRegistry.h"
#include "model/progress/CurrentBattle.h"

namespace Tolvane::Mirel::Core::Manager::Audio {
namespace {

using engine::Random;
using Status = AudioPlay::AudioStatus;
using Event = CharacterVoice::CVEventType;
using MainEvent = CharacterVoice::CVMainRoleEventType;

constexpr int kAnySentence = -1, kSameSentence = -2, kNextClause = -1;
constexpr const char* kMainRole = "main_role_cv";  // tag of the main role's sounds; servants use their id

float Rate(const char* constant) {
  const TypeCsvConstant* row = ManagerCsv::GetInstance().GetConstant(constant);
  return row ? static_cast<float>(row->value4) / 10000 : 0;
}

// The event "VICTORY" reads the column "victory". Returns nullopt if there is no such column.
template <class Row>
std::optional<std::string> Cell(const Row& row, std::string_view event) {
  auto cell = engine::TypeOfRecord<Row>().Get(&row, engine::Text::Lower(event));
  return cell ? std::optional(cell->template As<std::string>()) : std::nullopt;
}

// "1+2|3": two sentences, the first with two clauses.
void Append(std::vector<CharacterVoice::Sentence>& sentences, const std::string& cell) {
  for (const std::string& text : engine::Text::Split(cell, "|")) {
    if (text.empty()) continue;
    CharacterVoice::Sentence& sentence = sentences.emplace_back();
    for (const std::string& clause : engine::Text::Split(text, "+")) {
      auto sound = engine::Text::ToInt64(clause);
      if (!sound) continue;
      const AudioImportInfo* info = AudioManager::GetInstance().GetImportInfo(*sound);
      if (!info) UtilLog::Log("[CharacterVoice] sound item {} is null!", *sound);
      sentence.clauses.push_back({*sound, info ? info->description : 0});
    }
  }
}

int ChooseSentence(int asked, int last, const std::vector<CharacterVoice::Sentence>& sentences,
                   const std::string& who) {
  int count = static_cast<int>(sentences.size());
  int index = asked == kAnySentence ? Random::Shared().Int(0, count) : asked == kSameSentence ? last : asked;
  if (index >= 0 && index < count) return index;
  UtilLog::LogError("{}_{}is incorrect use 0", who, index);
  return 0;
}

int ChooseClause(int asked, CharacterVoice::Sentence& sentence) {
  int count = static_cast<int>(sentence.clauses.size());
  if (count == 1) return 0;
  if (sentence.currentPlayIdx >= count) sentence.currentPlayIdx = 0;
  int clause = asked == kNextClause ? sentence.currentPlayIdx++ : asked;
  return clause >= 0 && clause < count ? clause : 0;
}

}  // namespace

CharacterVoice& CharacterVoice::GetInstance() { return engine::Services::Get<CharacterVoice>(); }

CharacterVoice::CharacterVoice()
    : playerCvAtkRnd_(Rate("CV_PLAYER_ATTACK")),
      playerCvHitRnd_(Rate("CV_PLAYER_INJURED")),
      playerCvCritRnd_(Rate("CV_PLAYER_CRITICAL")) {}

// --- servants

void CharacterVoice::PlayCV(int64_t servantID, CVEventType type, int sentenceIdx, int clauseIdx, bool supressOtherSound,
                            bool ignorePriority) {
  if (type == Event::CV_TYPE_GAIN_WEAPON1 || type == Event::CV_TYPE_GAIN_WEAPON2) ForceStopAllCV();
  CVStatus& status = statusMap_[servantID];
  if (status.isPlaying) {
    bool isSame = type == status.currentEvnetType && sentenceIdx == status.currentSentenceIndex &&
                  clauseIdx == status.currentClauseIndex;
    if (isSame || (!ignorePriority && type <= status.currentEvnetType)) return;
    status.currentPlay->Stop();
  }
  status.currentEvnetType = type;
  PlayCVInternal(servantID, status, sentenceIdx, clauseIdx, supressOtherSound, ignorePriority);
}

void CharacterVoice::PlayCVInternal(int64_t servantID, CVStatus& status, int sentenceIdx, int clauseIdx, bool silence,
                                    bool fresh) {
  Event type = status.currentEvnetType;
  Sentences sentences = GetCVSoundIDs(servantID, type, fresh);
  if (!sentences || sentences->empty()) return;
  int index = ChooseSentence(sentenceIdx, status.currentSentenceIndex, *sentences,
                             fmt::format("{}_{}", servantID, EnumName(type)));

  // A skill's cut-in plays the first clause at its start and the last one at its end.
  Sentence sentence = (*sentences)[index];
  int count = static_cast<int>(sentence.clauses.size());
  bool isHeard = type != Event::CV_TYPE_ULTIMATE_SKILL || count < 2 || clauseIdx == count - 1;
  int clause = count > 0 ? ChooseClause(clauseIdx, sentence) : 0;
  if (!isHeard)
    (*sentences)[index] = sentence;
  else if (!fresh)
    sentences->erase(sentences->begin() + index);
  if (count == 0) return;

  status.currentSentenceIndex = index;
  status.currentClauseIndex = clauseIdx;
  Speak(status, sentence.clauses[clause].SoundID, std::to_string(servantID), silence);
}

void CharacterVoice::Speak(Speaker& speaker, int64_t soundID, const std::string& tag, bool silence) {
  AudioManager& manager = AudioManager::GetInstance();
  AudioPlayPtr play = manager.GetCache(AudioPlay::AudioType::ADVANCE, soundID);
  if (play)
    play->reset();  // another speaker may be using it
  else
    play = manager.NewAudioPlay(soundID);
  if (!play) return UtilLog::LogError("[CharacterVoice] no sound {}", soundID);

  speaker.currentPlay = play;
  play->tag = tag;
  play->listener = this;
  if (silence) AudioManager::GoToSoundMode(AudioManager::MIXER_SNAPSHOT_CV);
  play->Play();
}

void CharacterVoice::OnPlayStatusChanged(AudioPlay& obj, AudioPlay::AudioStatus status) {
  if (obj.tag.empty() || (status != Status::PLAYING && status != Status::STOPED)) return;
  Speaker* speaker = &mainRoleStatus_;
  if (obj.tag != kMainRole) speaker = statusMap_.Find(engine::Text::ToInt64(obj.tag).value_or(0));
  if (!speaker || speaker->currentPlay.get() != &obj) return;
  speaker->isPlaying = status == Status::PLAYING;
  if (speaker->isPlaying || AudioManager::GetCurrentMixxerSnapshotName() != AudioManager::MIXER_SNAPSHOT_CV) return;
  bool isAnySpeaking = std::ranges::any_of(statusMap_, [](const auto& each) { return each.second.isPlaying; });
  if (!isAnySpeaking) AudioManager::BackToLastSoundMode();
}

void CharacterVoice::ForceStopCV(int64_t servantID, bool useFadeOut) {
  CVStatus* status = statusMap_.Find(servantID);
  if (!status || !status->isPlaying) return;
  if (useFadeOut)
    status->currentPlay->FadeOutAndStop(0.2f);
  else
    status->currentPlay->Stop();
}

void CharacterVoice::ForceStopAllCV() {
  for (const auto& [servant, status] : statusMap_) ForceStopCV(servant, false);
}

CharacterVoice::Sentences CharacterVoice::GetCVSoundIDs(int64_t servantID, CVEventType type, bool forNewList) {
  if (servantID == 0) return nullptr;
  std::string event = EnumName(type), key = fmt::format("{}:{}", servantID, event);
  if (auto known = sentencesCache_.find(key);
      !forNewList && known != sentencesCache_.end() && !known->second->empty()) {
    UtilLog::Log("Contains{}_{}", key, known->second->size());
    return known->second;
  }

  const TypeCsvCV* row = ManagerCsv::GetInstance().GetCharVoice(servantID);
  if (!row) {
    UtilLog::LogError("Lost voice:{}  {}", servantID, event);
    return nullptr;
  }
  constexpr std::string_view kPrefix = "CV_TYPE_";
  auto cell = event.starts_with(kPrefix) ? Cell(*row, event.substr(kPrefix.size())) : std::nullopt;
  if (!cell) {
    UtilLog::LogWarning("get CV failed-type missing,servantID={},CVEventType={}", servantID, event);
    return nullptr;
  }
  if (cell->empty()) {
    UtilLog::LogWarning("get CV failed-data empty, servantID={},CVEventType={}", servantID, event);
    return nullptr;
  }
  auto sentences = std::make_shared<std::vector<Sentence>>();
  Append(*sentences, *cell);
  if (!forNewList) sentencesCache_[key] = sentences;
  return sentences;
}

// --- the preview

std::vector<CharacterVoice::CVPreviewItem> CharacterVoice::GetCVPreview(int64_t ServantId, int favLevel) {
  constexpr std::pair<Event, bool> kEvents[] = {
#define CV_EVENT(event, inPreview) {Event::event, inPreview},
#include "audio/CVEvents.inc"
#undef CV_EVENT
  };
  std::vector<int64_t> open = GetFavIds(ServantId, favLevel);
  std::vector<CVPreviewItem> items;
  std::set<int64_t> met;
  for (auto [type, inPreview] : kEvents) {
    Sentences sentences = inPreview ? GetCVSoundIDs(ServantId, type, true) : nullptr;
    for (size_t s = 0; sentences && s < sentences->size(); ++s) {
      const auto& clauses = (*sentences)[s].clauses;
      for (size_t c = 0; c < clauses.size(); ++c) {
        auto [sound, text] = clauses[c];
        if (!met.insert(sound).second) continue;
        bool unlocked = type != Event::CV_TYPE_FAVORABILITY3 || std::ranges::count(open, sound) > 0;
        items.push_back({ServantId, sound, text, unlocked, type, static_cast<int>(s), static_cast<int>(c)});
      }
    }
  }
  return items;
}

void CharacterVoice::PlayCVPrevItem(const CVPreviewItem& item, bool SupressOtherSound) {
  PlayCV(item.ServantId, item.EventType, item.sentenceIdx, item.clauseIdx, SupressOtherSound, true);
}

std::vector<int64_t> CharacterVoice::GetFavIds(int64_t ServantId, int favLevel) {
  if (favLevel < 0 || favLevel > 5) return {};
  Event type = Event(static_cast<int>(Event::CV_TYPE_FAVORABILITY0) + std::min(favLevel, 3));
  std::vector<int64_t> ids;
  if (Sentences sentences = GetCVSoundIDs(ServantId, type, true)) {
    for (const Sentence& sentence : *sentences) {
      for (const Clause& clause : sentence.clauses) ids.push_back(clause.SoundID);
    }
  }
  return ids;
}

// --- the main role

void CharacterVoice::PlayMainRoleCV(CVMainRoleEventType type, int sentenceIdx, bool supressOtherSound, bool) {
  if (mainRoleStatus_.isPlaying) return;
  if (type == MainEvent::MAIN_CV_BATTLE_WIN_END) ForceStopAllCV();
  if (Playmode::CurrentBattle::IsPlayModeInCoreCombat() && !IsInTheMood(type)) return;

  Sentences sentences = GetMainRoleCVSoundIDs(type);
  if (!sentences || sentences->empty()) return;
  int index = ChooseSentence(sentenceIdx, mainRoleStatus_.currentSentenceIndex, *sentences,
                             "MainRole_" + EnumName(mainRoleStatus_.currentEvnetType));
  Sentence sentence = (*sentences)[index];
  sentences->erase(sentences->begin() + index);
  if (sentence.clauses.empty()) return;

  mainRoleStatus_.currentEvnetType = type;
  mainRoleStatus_.currentSentenceIndex = index;
  Speak(mainRoleStatus_, sentence.clauses[0].SoundID, kMainRole, supressOtherSound);
}

// In battle, frequent events play a line only some of the time.
bool CharacterVoice::IsInTheMood(CVMainRoleEventType type) const {
  auto speaks = [](float rate) { return static_cast<float>(Random::Shared().Int(0, 100)) <= rate * 100; };
  switch (type) {
    case MainEvent::MAIN_CV_ATTACK:
      return speaks(playerCvAtkRnd_);
    case MainEvent::MAIN_CV_HIT:
      return speaks(playerCvHitRnd_);
    case MainEvent::MAIN_CV_CRIT:
      return speaks(playerCvCritRnd_);
    default:
      return true;
  }
}

CharacterVoice::Sentences CharacterVoice::GetMainRoleCVSoundIDs(CVMainRoleEventType type) {
  constexpr int64_t kLines = 101;
  std::string event = EnumName(type);
  Sentences& sentences = mainRoleCVCache_[event];
  if (sentences && !sentences->empty()) return sentences;

  const TypeCsvMainRoleCharVoice* row = ManagerCsv::GetInstance().GetMainRoleCharVoice(kLines);
  auto cell = row ? Cell(*row, event) : std::nullopt;
  if (!cell || cell->size() < 2) return nullptr;
  sentences = std::make_shared<std::vector<Sentence>>();
  Append(*sentences, *cell);
  return sentences;
}

}  // namespace Tolvane::Mirel::Core::Manager::Audio
