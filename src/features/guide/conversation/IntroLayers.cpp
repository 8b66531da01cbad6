#include "features/guide/conversation/IntroLayers.h"

#include "core/DynamicTokenReplacer.h"
#include "core/UtilLog.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/TextureWidget.h"
#include "engine/ui/Typewriter.h"
#include "engine/ui/UiTween.h"
#include "features/guide/GuidePictures.h"
#include "features/guide/Stage.h"

namespace Tolvane::Mirel::Guide::Content {
namespace {

void ShowTitle(engine::Label& label, engine::Typewriter& writer, const BgIntroManager::Title& title) {
  label.SetTint(title.col);
  label.SetPivot(title.pivot);
  label.Owner()->SetLocalPosition({title.offset_x, title.offset_y, 0});
  label.SetAlign(title.align);
  label.SetFontSize(title.fontSize);
  label.SetText(DynamicTokenReplacer::GetInstance().Replace(title.word));
  writer.Restart();
}

}  // namespace

// Titles

void BgIntroManager::Begin(float x, float y) {
  if (GetIsRunning()) return UtilLog::LogError(" 重复触发 B_begin");
  Clear();
  Owner()->SetActive(true);
  Owner()->SetLocalPosition({x, y, 0});
}

void BgIntroManager::End() {
  Clear();
  UtilLog::Log("=========== bgIntro end ===========");
  Owner()->SetActive(false);
}

void BgIntroManager::Clear() {
  LetInstantFinish();
  textUI->topWordLabel->SetText("");
  textUI->bottomWordLabel->SetText("");
}

void BgIntroManager::ShowTopTitle(const Title& title) {
  ShowTitle(*textUI->topWordLabel, *textUI->writerEffTop, title);
}

void BgIntroManager::ShowBottomTitle(const Title& title) {
  ShowTitle(*textUI->bottomWordLabel, *textUI->writerEffBottom, title);
}

bool BgIntroManager::GetIsRunningAnim() const {
  return GetIsRunning() && (textUI->writerEffTop->IsActive() || textUI->writerEffBottom->IsActive());
}

void BgIntroManager::LetInstantFinish() {
  textUI->writerEffTop->Finish();
  textUI->writerEffBottom->Finish();
}

void BgIntroManager::Describe(engine::TypeInfo<BgIntroManager>& type) { FIELDS(textUI); }
void BgIntroTextUI::Describe(engine::TypeInfo<BgIntroTextUI>& type) {
  FIELDS(topWordLabel, bottomWordLabel, writerEffTop, writerEffBottom);
}

// The narrator

void AsideIntroLayer::Begin() {
  Owner()->SetActive(true);
  textUI->Clear();
}

bool AsideIntroLayer::GetIsRunningAnim() const { return Owner()->ActiveSelf() && textUI->writer->IsActive(); }
void AsideIntroLayer::LetInstantFinish() { textUI->writer->Finish(); }
void AsideIntroLayer::Describe(engine::TypeInfo<AsideIntroLayer>& type) { FIELDS(textUI); }

void AsideIntroTextUI::Awake() {
  if (const Ref<Stage> stage = Stage::GetExistedInstance()) writer->OnPlaying += {stage, &Stage::onWriterPlaying};
}

void AsideIntroTextUI::Clear() {
  writer->Finish();
  wordLabel->SetText("");
  role->Owner()->SetActive(false);
}

void AsideIntroTextUI::Show(std::string icon, const std::string& word) {
  if (icon.empty()) icon = lastRole_;
  const Asset<engine::Texture> portrait = LoadGuidePicture(rolePath + icon);
  if (!portrait) return;
  role->Owner()->SetActive(true);
  role->SetPicture(portrait);
  wordLabel->SetText(word);
  writer->Restart();
  if (std::exchange(lastRole_, icon) == icon) return;
  for (const Ref<engine::UiTween>& tween : {twaBgLeft, twsBGRight, twsBgLeft, twpHead, twpBGRight}) {
    tween->ResetToBeginning();
    tween->PlayForward();
  }
}

void AsideIntroTextUI::Describe(engine::TypeInfo<AsideIntroTextUI>& type) {
  FIELDS(wordLabel, writer, role, twaBgLeft, twsBGRight, twsBgLeft, twpHead, twpBGRight);
}

}  // namespace Tolvane::Mirel::Guide::Content
