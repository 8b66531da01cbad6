#include "features/stories/retired/UIStoryList.h"

#include "config/TypeCsvLessonTrigger.h"
#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiTween.h"
#include "model/guide/GuideLessonProgressRecorder.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane {

using namespace ScreenTools;
using Mirel::Guide::GuideLessonProgressRecorder, Mirel::Guide::DataModel::LessonTrigger;

namespace {

constexpr float kSlide = 0.3f, kFade = 0.46f;  // seconds
constexpr float kAside = 800;                  // where buttons wait
constexpr const char *kList = "Center/scrollView", *kPicture = "Center/image";

float SideOf(size_t place) { return place % 2 == 0 ? kAside : -kAside; }

void SlideTo(const Ref<SceneObject>& button, float x) {
  const Vec3 place = button->LocalPosition();
  engine::TweenPosition::Begin(button, kSlide, {x, place.y, place.z});
}

// Only what has been told can be chosen.
void Enable(const Ref<SceneObject>& button, const LessonTrigger& story) {
  const bool isTold = story.recState() == LessonTrigger::RecOverState || story.isRecFinished();
  if (const auto control = button->Get<ButtonEx>()) control->SetIsEnabled(isTold);
  Show(Child(button, "lock"), !isTold);
}

}  // namespace

void UIStoryList::Start() {
  GUtilUISuper::Start();
  FindStories();
  FindGroups();
}

void UIStoryList::FindStories() {
  constexpr size_t kShortest = 3;
  for (const auto& [id, story] : GuideLessonProgressRecorder::GetInstance().storyMap) {
    if (id.size() >= kShortest) story_[id.substr(1, 2)].push_back(story);
  }
}

void UIStoryList::FindGroups() {
  constexpr int kNumbers = 100;
  for (int i = 0; i < kNumbers; ++i) {
    const std::string key = fmt::format("{:02}", i);
    const Ref<SceneObject> button = Child(Owner(), fmt::format("{}/btn_{}", kList, key));
    if (!button) continue;
    const auto stories = story_.find(key);
    if (stories != story_.end()) {
      Enable(button, *stories->second.front());
    } else {
      if (const auto control = button->Get<ButtonEx>()) control->SetIsEnabled(false);
      Show(Child(button, "lock"));
    }
    viewLesson_.push_back(button);
  }
}

// A chapter

void UIStoryList::btn(const Args& sArg) {
  const auto stories = sArg.empty() ? story_.end() : story_.find(sArg[0]);
  if (stories == story_.end()) return;
  showImage(engine::Text::ToInt(sArg[0]).value_or(0) + 1);
  hideLesson();
  showStorySon(stories->second);
}

void UIStoryList::showImage(int sData) {
  constexpr int kLast = 99, kOther = 3;
  constexpr std::pair<int, int> kSizes[] = {{216, 284}, {476, 670}, {524, 730}, {548, 730}};
  const auto image = Child<engine::Sprite>(Owner(), kPicture);
  if (!image) return;
  if (!imageTemp_) {
    imageTemp_ = engine::Instantiate(image, image->Owner()->Parent());
    imageTemp_->Owner()->SetName("imageTemp");
    imageTemp_->SetDepth(image->Depth() - 2);
  }
  imageTemp_->SetSpriteName(image->SpriteName());
  SetSize(imageTemp_, image->Width(), image->Height());
  imageTemp_->SetTint(Kit::kWhite);
  engine::TweenColor::Begin(imageTemp_->Owner(), kFade, {0, 0, 0, 0});

  const int number = sData >= kLast ? kOther : sData;
  FitSprite(image, fmt::format("Image{}", number));
  if (number >= 0 && number < std::ssize(kSizes)) SetSize(image, kSizes[number].first, kSizes[number].second);
  image->SetAlpha(0);
  engine::TweenAlpha::Begin(image->Owner(), kFade, 1);
}

void UIStoryList::hideLesson() {
  isHideLesson_ = true;
  for (size_t i = 0; i < viewLesson_.size(); ++i) SlideTo(viewLesson_[i], -SideOf(i));
}

void UIStoryList::showLesson() {
  isHideLesson_ = false;
  for (const Ref<SceneObject>& button : viewLesson_) SlideTo(button, 0);
  UpdateBar();
}

// Its lessons

void UIStoryList::showStorySon(const Stories& sData) {
  constexpr float kStep = 160;
  if (viewLesson_.empty()) return;
  const Ref<SceneObject> first = viewLesson_.front();
  const Vec3 top = first->LocalPosition();
  for (size_t i = 0; i < sData.size(); ++i) {
    const LessonTrigger& story = *sData[i];
    if (i == viewLessonSon_.size()) viewLessonSon_.push_back(cloneObject(first, "lesson"));
    const Ref<SceneObject> button = viewLessonSon_[i];
    button->SetName(fmt::format("lesson_{}_{}", story.recID, story.rawData.fileSuffixName));
    Enable(button, story);
    SetAlpha(Child<engine::Sprite>(button, "view"), 0);
    SetText(Child<engine::Label>(button, "label"), story.rawData.comment);
    SetSpriteName(Child<engine::Sprite>(button, "back"), "Btn3Normal");
    if (const auto control = button->Get<ButtonEx>()) {
      control->hover = control->disabled = {1, 1, 1, 0};
      control->pressed = Kit::kWhite;
    }
    button->SetLocalPosition({SideOf(i), top.y - kStep * static_cast<float>(i), top.z});
    SlideTo(button, 0);
  }
  while (viewLessonSon_.size() > sData.size()) {
    engine::Destroy(viewLessonSon_.back());
    viewLessonSon_.pop_back();
  }
  initListener();
  UpdateBar();
}

void UIStoryList::lesson(const Args&) { UtilLog::LogError("该剧情播放功能已 废弃了"); }

void UIStoryList::hideStorySon() {
  for (size_t i = 0; i < viewLessonSon_.size(); ++i) SlideTo(viewLessonSon_[i], SideOf(i));
  CallLater("hideStorySonHD", kSlide);
}

// Another chapter may have been chosen meanwhile, which uses the same buttons.
void UIStoryList::hideStorySonHD() {
  if (IsClosing() || isHideLesson_) return;
  for (const Ref<SceneObject>& button : std::exchange(viewLessonSon_, {})) engine::Destroy(button);
  UpdateBar();
}

void UIStoryList::UpdateBar() {
  const auto list = Child<engine::ScrollView>(Owner(), kList);
  if (!list) return;
  list->UpdateBars(true);
  list->RestrictWithinBounds(true);  // fewer buttons may be left than it has been scrolled by
}

void UIStoryList::close() {
  if (!isHideLesson_) return animClose();
  showLesson();
  hideStorySon();
  showImage(0);
}

void UIStoryList::Describe(engine::TypeInfo<UIStoryList>& type) { METHODS(btn, lesson, close, hideStorySonHD); }

}  // namespace Tolvane
