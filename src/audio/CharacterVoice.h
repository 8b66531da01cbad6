// Plays the voice lines of servants and of the main role.
#pragma once

#include <string>
#include <vector>

#include "audio/AudioPlay.h"
#include "engine/core/Services.h"

namespace Tolvane::Mirel::Core::Manager::Audio {

// Each event of a servant has sentences, played in random order; none repeats before all were played. A sentence may
// have several clauses, which are played one at a time.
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

  // A speaking servant is interrupted only by a more important event, unless `ignorePriority`. Sentence -1 is a random
  // one, -2 the previous one; clause -1 is the next. `supressOtherSound` lowers other sounds until no servant speaks.
  void PlayCV(int64_t servantID, CVEventType type, int sentenceIdx, int clauseIdx, bool supressOtherSound,
              bool ignorePriority);
  void ForceStopCV(int64_t servantID, bool useFadeOut);
  void ForceStopAllCV();  // all servants

  // The main role is never interrupted.
  void PlayMainRoleCV(CVMainRoleEventType type, int sentenceIdx, bool supressOtherSound, bool ignorePriority);
  void ForceStopMainRoleCV() {}

  // The lines listed on a servant's screen. Some are unlocked by the servant's favour level.
  struct CVPreviewItem {
    int64_t ServantId, SoundId, TextId;
    bool Unlocked;
    CVEventType EventType;
    int sentenceIdx, clauseIdx;
  };
  std::vector<CVPreviewItem> GetCVPreview(int64_t ServantId, int favLevel);
  void PlayCVPrevItem(const CVPreviewItem& item, bool SupressOtherSound);
  std::vector<int64_t> GetFavIds(int64_t ServantId, int favLevel);  // sounds unlocked at this favour level

  struct Clause {
    int64_t SoundID;
    int64_t LineID;  // id of the spoken text; 0 if there is none
  };
  struct Sentence {
    std::vector<Clause> clauses;
    int currentPlayIdx = 0;  // the next clause
  };
  using Sentences = std::shared_ptr<std::vector<Sentence>>;                       // null if there are none
  Sentences GetCVSoundIDs(int64_t servantID, CVEventType type, bool forNewList);  // those not played yet, or a new list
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

  OrderedMap<int64_t, CVStatus> statusMap_;  // by servant
  MainRoleCVStatus mainRoleStatus_;
  std::unordered_map<std::string, Sentences> sentencesCache_, mainRoleCVCache_;  // sentences not played yet
  float playerCvAtkRnd_, playerCvHitRnd_, playerCvCritRnd_;                      // probabilities
};

}  // namespace Tolvane::Mirel::Core::Manager::Audio
