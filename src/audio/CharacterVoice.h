// Lets servants and the main role speak their lines.
#pragma once

#include <string>
#include <vector>

#include "audio/AudioPlay.h"
#include "engine/core/Services.h"

namespace Tolvane::Mirel::Core::Manager::Audio {

// Each event of a servant has sentences, which come in any order and only again when all were heard. A sentence may
// have several clauses, which are spoken one at a time.
class CharacterVoice : public engine::Object, public AudioPlay::AudioPlayListener {
 public:
  enum class CVEventType {
#define CV_EVENT(event, inPreview) event,
#include "audio/CVEvents.inc"
#undef CV_EVENT
  };
  enum class CVMainRoleEventType {
#define MAIN_CV_EVENT(event) event,
#include "audio/CVMainRoleEvents.inc"
#undef MAIN_CV_EVENT
  };

  static CharacterVoice& GetInstance();

  // A servant who speaks is interrupted by a more important event only, unless `ignorePriority`. Sentence -1 is any,
  // -2 the last one again; clause -1 is the next. `supressOtherSound` lowers all others until no servant speaks.
  void PlayCV(int64_t servantID, CVEventType type, int sentenceIdx, int clauseIdx, bool supressOtherSound,
              bool ignorePriority);
  void ForceStopCV(int64_t servantID, bool useFadeOut);
  void ForceStopAllCV();  // all servants

  // The main role is never interrupted.
  void PlayMainRoleCV(CVMainRoleEventType type, int sentenceIdx, bool supressOtherSound, bool ignorePriority);
  void ForceStopMainRoleCV() {}

  // The lines that a servant's screen offers. Some open with the servant's favour.
  struct CVPreviewItem {
    int64_t ServantId, SoundId, TextId;
    bool Unlocked;
    CVEventType EventType;
    int sentenceIdx, clauseIdx;
  };
  std::vector<CVPreviewItem> GetCVPreview(int64_t ServantId, int favLevel);
  void PlayCVPrevItem(const CVPreviewItem& item, bool SupressOtherSound);
  std::vector<int64_t> GetFavIds(int64_t ServantId, int favLevel);  // the sounds that this favour opens

  struct Clause {
    int64_t SoundID;
    int64_t LineID;  // the spoken text; 0: none
  };
  struct Sentence {
    std::vector<Clause> clauses;
    int currentPlayIdx = 0;  // the next clause
  };
  using Sentences = std::shared_ptr<std::vector<Sentence>>;                       // none: nothing to say
  Sentences GetCVSoundIDs(int64_t servantID, CVEventType type, bool forNewList);  // those not heard yet, or a new list
  Sentences GetMainRoleCVSoundIDs(CVMainRoleEventType type);

 private:
  friend engine::Services;

  struct Speaker {
    int currentSentenceIndex = 0;
    bool isPlaying = false;
    AudioPlayPtr currentPlay;
  };
  struct CVStatus : Speaker {
    CVEventType currentEvnetType{};
    int currentClauseIndex = 0;
  };
  struct MainRoleCVStatus : Speaker {
    CVMainRoleEventType currentEvnetType{};
  };

  CharacterVoice();
  void PlayCVInternal(int64_t servantID, CVStatus& status, int sentenceIdx, int clauseIdx, bool silence, bool fresh);
  bool IsInTheMood(CVMainRoleEventType type) const;
  void Speak(Speaker& speaker, int64_t soundID, const std::string& tag, bool silence);
  void OnPlayStatusChanged(AudioPlay& obj, AudioPlay::AudioStatus status) override;

  OrderedMap<int64_t, CVStatus> statusMap;  // of the servants who have spoken
  MainRoleCVStatus mainRoleStatus;
  std::unordered_map<std::string, Sentences> sentencesCache, mainRoleCVCache;  // what was not heard yet
  float PLAYER_CV_ATK_RND, PLAYER_CV_HIT_RND, PLAYER_CV_CRIT_RND;              // how often; 1: always
};

}  // namespace Tolvane::Mirel::Core::Manager::Audio
