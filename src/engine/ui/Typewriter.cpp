#include "engine/ui/Typewriter.h"

#include "engine/scene/SceneObject.h"
#include "engine/time/Time.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextWalker.h"

namespace engine {
namespace {

constexpr float kLetterGrace = 0.001f;  // sums of frames may fall this short of a letter

int CountLetters(const Label& label) {
  TextWalker walker(label.Text(), label.Markup());
  int letters = 0;
  while (walker.Next()) letters += walker.letter != '\n';
  return letters;
}

}  // namespace

void Typewriter::Restart() {
  active_ = true;
  letters_ = 0;
  Reveal(0);
}

void Typewriter::Finish() {
  if (!std::exchange(active_, false)) return;
  Reveal(INT32_MAX);
  OnFinished.CallGuarded();
}

void Typewriter::Update() {
  Ref<Label> label = active_ ? Owner()->Get<Label>() : nullptr;
  if (!label) return;
  int before = static_cast<int>(letters_ + kLetterGrace);
  letters_ += charsPerSecond_ * Time::UnscaledDelta();
  int now = static_cast<int>(letters_ + kLetterGrace);
  if (charsPerSecond_ <= 0 || now >= CountLetters(*label)) {
    OnPlaying.CallGuarded();
    return Finish();
  }
  if (now == before) return;
  Reveal(now);
  OnPlaying.CallGuarded();
}

void Typewriter::Reveal(int letters) {
  Ref<Label> label = Owner()->Get<Label>();
  if (!label) return;
  label->revealed_ = letters;
  label->MarkChanged();
}

void Typewriter::OnEnable() {
  if (startOnEnable_) Restart();
}

void Typewriter::Describe(TypeInfo<Typewriter>& type) {
  type.Property("charsPerSecond", &Typewriter::CharsPerSecond, &Typewriter::SetCharsPerSecond);
  type.Property("startOnEnable", &Typewriter::StartOnEnable, &Typewriter::SetStartOnEnable);
  type.Property("isActive", &Typewriter::IsActive, nullptr);
  METHODS(Restart, Finish);
}

}  // namespace engine
