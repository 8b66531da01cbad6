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
    if (id.size() >= kShortest) _story[id.substr(1, 2)].push_back(story);
  }
}

void UIStoryList::FindGroups() {
  constexpr int kNumbers = 100;
  for (int i = 0; i < kNumbers; ++i) {
    const std::string key = fmt::format("{:02}", i);
    const Ref<SceneObject> button = Child(Owner(), fmt::format("{}/btn_{}", kList, key));
    if (!button) continue;
    const auto stories = _story.find(key);
    if (stories != _story.end()) {
      Enable(button, *stories->second.front());
    } else {
      if (const auto control = button->Get<ButtonEx>()) control->SetIsEnabled(false);
      Show(Child(button, "lock"));
    }
    _viewLesson.push_back(button);
  }
}

// A chapter

void UIStoryList::btn(const Args& sArg) {
  const auto stories = sArg.empty() ? _story.end() : _story.find(sArg[0]);
  if (stories == _story.end()) return;
  showImage(engine::Text::ToInt(sArg[0]).value_or(0) + 1);
  hideLesson();
  showStorySon(stories->second);
}

void UIStoryList::showImage(int sData) {
  constexpr int kLast = 99, kOther = 3;
  constexpr std::pair<int, int> kSizes[] = {{216, 284}, {476, 670}, {524, 730}, {548, 730}};
  const auto image = Child<engine::Sprite>(Owner(), kPicture);
  if (!image) return;
  if (!_imageTemp) {
    _imageTemp = engine::Instantiate(image, image->Owner()->Parent());
    _imageTemp->Owner()->SetName("imageTemp");
    _imageTemp->SetDepth(image->Depth() - 2);
  }
  _imageTemp->SetSpriteName(image->SpriteName());
  SetSize(_imageTemp, image->Width(), image->Height());
  _imageTemp->SetTint(Kit::kWhite);
  engine::TweenColor::Begin(_imageTemp->Owner(), kFade, {0, 0, 0, 0});

  const int number = sData >= kLast ? kOther : sData;
  FitSprite(image, fmt::format("Image{}", number));
  if (number >= 0 && number < std::ssize(kSizes)) SetSize(image, kSizes[number].first, kSizes[number].second);
  image->SetAlpha(0);
  engine::TweenAlpha::Begin(image->Owner(), kFade, 1);
}

void UIStoryList::hideLesson() {
  _isHideLesson = true;
  for (size_t i = 0; i < _viewLesson.size(); ++i) SlideTo(_viewLesson[i], -SideOf(i));
}

void UIStoryList::showLesson() {
  _isHideLesson = false;
  for (const Ref<SceneObject>& button : _viewLesson) SlideTo(button, 0);
  UpdateBar();
}

// Its lessons

void UIStoryList::showStorySon(const Stories& sData) {
  constexpr float kStep = 160;
  if (_viewLesson.empty()) return;
  const Ref<SceneObject> first = _viewLesson.front();
  const Vec3 top = first->LocalPosition();
  for (size_t i = 0; i < sData.size(); ++i) {
    const LessonTrigger& story = *sData[i];
    if (i == _viewLessonSon.size()) _viewLessonSon.push_back(cloneObject(first, "lesson"));
    const Ref<SceneObject> button = _viewLessonSon[i];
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
  while (_viewLessonSon.size() > sData.size()) {
    engine::Destroy(_viewLessonSon.back());
    _viewLessonSon.pop_back();
  }
  initListener();
  UpdateBar();
}

void UIStoryList::lesson(const Args&) { UtilLog::LogError("该剧情播放功能已 废弃了"); }

void UIStoryList::hideStorySon() {
  for (size_t i = 0; i < _viewLessonSon.size(); ++i) SlideTo(_viewLessonSon[i], SideOf(i));
  CallLater("hideStorySonHD", kSlide);
}

// Another chapter may have been chosen meanwhile, which uses the same buttons.
void UIStoryList::hideStorySonHD() {
  if (IsClosing() || _isHideLesson) return;
  for (const Ref<SceneObject>& button : std::exchange(_viewLessonSon, {})) engine::Destroy(button);
  UpdateBar();
}

void UIStoryList::UpdateBar() {
  const auto list = Child<engine::ScrollView>(Owner(), kList);
  if (!list) return;
  list->UpdateBars(true);
  list->RestrictWithinBounds(true);  // fewer buttons may be left than it has been scrolled by
}

void UIStoryList::close() {
  if (!_isHideLesson) return animClose();
  showLesson();
  hideStorySon();
  showImage(0);
}

void UIStoryList::Describe(engine::TypeInfo<UIStoryList>& type) { METHODS(btn, lesson, close, hideStorySonHD); }

}  // namespace Tolvane
