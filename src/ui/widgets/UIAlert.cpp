#include "ui/widgets/UIAlert.h"

#include "assets/AssetsManager.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Label.h"
#include "engine/ui/Panel.h"
#include "engine/ui/UiTween.h"
#include "ui/framework/UIWindowsManager.h"

namespace Tolvane {
namespace {

using engine::Label;

constexpr const char* kBox = "Center";
constexpr float kAnimationTime = 0.3f;
constexpr float kSmallScale = 0.3f;

template <class T>
Ref<T> ComponentOf(const Ref<SceneObject>& object) {
  return object ? object->Get<T>() : nullptr;
}

void Raise(const Ref<SceneObject>& object, float units) {
  if (object) object->SetLocalPosition(object->LocalPosition() + Vec3(0, units, 0));
}

}  // namespace

void UIAlert::setData(std::string sTitle, std::string sInfo) {
  title_ = std::move(sTitle);
  info_ = std::move(sInfo);
  infoFormat_.clear();
}

void UIAlert::setDataFormat(std::string sTitle, std::vector<UIAlertInfo> sInfo) {
  setData(std::move(sTitle), "");
  infoFormat_ = std::move(sInfo);
}

void UIAlert::setListener(Function sListenerYes, Function sListenerNo) {
  listenerYes_ = std::move(sListenerYes);
  listenerNo_ = std::move(sListenerNo);
}

void UIAlert::setButton(bool sLockBackClick, const std::string& sYes, const std::string& sNo) {
  lockBackClick_ = sLockBackClick;
  SetCaption("btnYes", sYes, "btnNo");
  SetCaption("btnNo", sNo, "btnYes");
}

void UIAlert::SetCaption(const char* button, const std::string& caption, const char* otherButton) {
  if (const auto label = ComponentOf<Label>(Part(std::string(button) + "/labelNameCh"))) label->SetText(caption);
  if (!caption.empty()) return;
  if (const Ref<SceneObject> hidden = Part(button)) hidden->SetActive(false);
  if (const Ref<SceneObject> other = Part(otherButton)) other->SetLocalPosition(other->LocalPosition() * Vec3(0, 1, 1));
}

Ref<SceneObject> UIAlert::Part(const std::string& path) const {
  return Owner()->FindChild(std::string(kBox) + '/' + path);
}

// A fresh copy of the box has the template's size, buttons and captions.
void UIAlert::OnShownAgain() {
  LeaveBackKey();
  setData("", "");
  setListener({}, {});
  lockBackClick_ = false;
  isPresented_ = false;

  const Ref<SceneObject> source =
      AssetsManager::LoadResources("UI/Prefab/UIPrefab/UIAlert", AssetsManager::AssetsType::UIPrefab);
  const Ref<SceneObject> freshBox = source ? source->FindChild(kBox) : nullptr;
  if (!freshBox) return;
  engine::DestroyNow(Owner()->FindChild(kBox));
  engine::AddChild(Owner(), freshBox)->SetName(kBox);
  initListener();
}

// Layout

void UIAlert::Start() {
  GUtilUISuper::Start();
  Present();
}

void UIAlert::LateUpdate() { Present(); }

void UIAlert::Present() {
  if (isDestroy_ || std::exchange(isPresented_, true)) return;
  if (const auto title = ComponentOf<Label>(Part("labelTitle"))) title->SetText(title_);
  GrowBox(LayOutText());
  // It may have replaced another question.
  if (MustBeConfirmed())
    UIWindowsManager::GetInstance().OpenLocked(this);
  else
    TakeBackKey();
}

bool UIAlert::MustBeConfirmed() const {
  const Ref<SceneObject> no = Part("btnNo");
  return lockBackClick_ && !(no && no->ActiveSelf());
}

Function UIAlert::BackAction() { return MustBeConfirmed() ? Function() : Function(this, &UIAlert::btnNo); }

float UIAlert::LayOutText() {
  const Ref<Label> first = ComponentOf<Label>(Part("labelInfo"));
  if (!first) return 0;
  first->SetText(info_);
  if (infoFormat_.empty()) return static_cast<float>(first->Height());

  std::vector<Ref<Label>> lines;
  float height = 0;
  for (const UIAlertInfo& line : infoFormat_) {
    const Ref<Label> label = lines.empty() ? first : engine::Instantiate(first, first->Owner()->Parent());
    label->SetFontSize(line.size);
    label->SetText(line.info);
    lines.push_back(label);
    height += static_cast<float>(label->Height() + line.spacing);
  }
  float rise = height / 2;
  for (size_t i = 0; i < lines.size(); ++i) {
    const auto reach = [&](size_t at) {
      return static_cast<float>(lines[at]->Height()) / 2 + static_cast<float>(infoFormat_[at].spacing);
    };
    if (i > 0) rise -= reach(i - 1) + reach(i);
    Raise(lines[i]->Owner(), rise);
  }
  return height;
}

void UIAlert::GrowBox(float textHeight) {
  constexpr int kRoomInTemplate = 100;
  constexpr float kScreenMargin = 80;
  const int growth = static_cast<int>(std::min(textHeight, screenHeight() - kScreenMargin)) - kRoomInTemplate;
  if (growth <= 0) return;
  if (const auto frame = ComponentOf<engine::Widget>(Part("back/Sprite3"))) frame->SetHeight(frame->Height() + growth);
  const auto half = static_cast<float>(growth / 2);
  for (const char* upper : {"back/Sprite5", "back/Sprite4", "labelTitle"}) Raise(Part(upper), half);
  for (const char* lower : {"btnNo", "btnYes"}) Raise(Part(lower), -half);
}

// Animation

void UIAlert::animShow() {
  if (isDestroy_) return;
  if (const Ref<SceneObject> box = Owner()->FindChild(kBox)) {
    box->SetLocalScale(Vec3(kSmallScale));
    engine::TweenScale::Begin(box, kAnimationTime, Vec3(1))->curve.keys = {
        {0, 0, 0, 1}, {0.7f, 1.3f, 1.3f, 0.7f}, {1, 1, 1, 0}};
  }
  for (const Ref<engine::UiRect>& rect : Owner()->GetAll<engine::UiRect>()) rect->SetAlpha(0);
  engine::TweenAlpha::Begin(Owner(), kAnimationTime, 1);
}

void UIAlert::animClose() {
  if (!BeginClosing()) return;
  if (const auto shrink = engine::TweenScale::Begin(Owner()->FindChild(kBox), kAnimationTime, Vec3(kSmallScale)))
    shrink->curve.keys = {{0, 0, 0, 1}, {0.3f, -0.3f, -0.3f, 0.7f}, {1, 1, 1, 0}};
  engine::TweenAlpha::Begin(Owner(), kAnimationTime, 0)->onFinished.Add({this, &UIAlert::destroy});
}

// Answers

void UIAlert::back() {
  if (!lockBackClick_) btnNo();
}

// The listener runs last: it may ask the next question.
void UIAlert::Answer(Function listener) {
  animClose();
  setListener({}, {});
  listener();
}

void UIAlert::Describe(engine::TypeInfo<UIAlert>& type) {
  METHODS(setData, setDataFormat, setListener, setButton, btnYes, btnNo, back);
}

}  // namespace Tolvane
