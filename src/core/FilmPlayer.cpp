#include "core/FilmPlayer.h"

#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/files/Files.h"
#include "engine/time/Time.h"
#include "engine/types/TypeInfo.h"

namespace Tolvane {

void FilmPlayer::Load(const std::string& file) {
  isLoaded_ = true;
  seconds_ = 0;
  const std::string content = engine::Files::Exists(file) ? engine::Files::Read(file).value_or("") : "";
  length_ = engine::Text::ToFloat(engine::Text::Trim(content)).value_or(0);
  if (length_ <= 0) UtilLog::LogWarning("this film cannot be played: " + file);
}

void FilmPlayer::UnLoad() { isLoaded_ = false; }

int64_t FilmPlayer::GetSeekPosition() const { return static_cast<int64_t>(seconds_ * 1000 + 0.5); }

// The last call of each branch: a listener may unload the film or destroy its player.
void FilmPlayer::Update() {
  if (!isLoaded_) return;
  if (length_ <= 0) {
    UnLoad();
    return OnVideoError();
  }
  seconds_ += engine::Time::UnscaledDelta();
  if (seconds_ < length_) return;
  if (isLoop) {
    seconds_ = 0;
    return;
  }
  UnLoad();
  OnEnd();
}

void FilmPlayer::Describe(engine::TypeInfo<FilmPlayer>& type) {
  FIELDS(isLoop);
  METHODS(Load, UnLoad, GetSeekPosition);
}

}  // namespace Tolvane
