#include "features/lobby/UIAnnouncement.h"

#include "audio/AudioManager.h"
#include "engine/base/Text.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/UiTween.h"
#include "features/login/LoginFormal.h"
#include "model/player/SystemNoticeMngr.h"
#include "ui/framework/KitColors.h"
#include "ui/framework/buttons/ButtonEx.h"

namespace Tolvane {

using Mirel::Core::Manager::Audio::AudioManager;
using Mirel::Data::Entity::ZoneEntryNotice_IComparer;
using Mirel::View::Panel::LoginFormal;
using Mirel::View::Panel::LoginSubView;

namespace {

constexpr const char* kTitles = "Center/scrollBtnView";
constexpr const char* kText = "Center/scrollView";
constexpr float kTitleSpacing = 166;
constexpr float kFadeSeconds = 0.3f;
constexpr int64_t kTurnSound = 99120100359;
constexpr int64_t kCloseSound = 99120100356;

std::string TitleName(int index) { return "btnMenu_" + std::to_string(index); }
Ref<engine::Label> LabelOf(Ref<SceneObject> object) { return object->FindChild("label")->Get<engine::Label>(); }

}  // namespace

void UIAnnouncement::Start() {
  notices_ = Mirel::Data::Entity::SystemNoticeMngr::GetInstance().zoneEntryNoticeList;
  std::ranges::stable_sort(
      notices_, [](const auto& a, const auto& b) { return ZoneEntryNotice_IComparer::Compare(a.get(), b.get()) < 0; });
  LabelOf(Owner()->FindChild(kText))->SetText("");

  const Ref<SceneObject> first = Owner()->FindChild(kTitles)->FindChild("btn");
  first->SetName(TitleName(0));
  first->SetActive(!notices_.empty());
  int opened = 0;
  for (int index = 0; index < std::ssize(notices_); ++index) {
    const Ref<SceneObject> title = index == 0 ? first : cloneObject(first, TitleName(index));
    title->SetLocalPosition(first->LocalPosition() - Vec3(0, kTitleSpacing * static_cast<float>(index), 0));
    LabelOf(title)->SetText(notices_[index]->title);
    if (notices_[index]->ID == openTitle) opened = index;
  }
  GUtilUISuper::Start();  // wires the titles too
  btnMenu({std::to_string(opened)});
  const Ref<SceneObject> titles = Owner()->FindChild(kTitles);
  titles->GetInParents<engine::ScrollView>()->ScrollTo(titles->FindChild(TitleName(opened)));
}

void UIAnnouncement::btnMenu(const std::vector<std::string>& sArg) {
  const int index = sArg.empty() ? -1 : engine::Text::ToInt(sArg[0]).value_or(-1);
  if (index < 0 || index >= std::ssize(notices_)) return;
  if (preIndex_ >= 0) {
    MarkTitle(preIndex_, false);
    AudioManager::PlaySound(kTurnSound);
  }
  MarkTitle(index, true);
  preIndex_ = index;

  const Ref<SceneObject> text = Owner()->FindChild(kText);
  LabelOf(text)->SetText(notices_[index]->content);
  text->Get<engine::ScrollView>()->ResetPosition();
}

void UIAnnouncement::MarkTitle(int index, bool isChosen) {
  const Ref<SceneObject> title = Owner()->FindChild(kTitles)->FindChild(TitleName(index));
  title->Get<ButtonEx>()->SetIsEnabled(!isChosen);
  LabelOf(title)->SetTint(isChosen ? Kit::kOnGold : Kit::kCream);
}

void UIAnnouncement::btnClose() {
  animClose();
  if (LoginFormal::Exists())
    LoginFormal::GetInstance()->SwitchSubView(LoginSubView::zoneNoticeView, LoginSubView::roleLoginView);
  AudioManager::PlaySound(kCloseSound);
}

void UIAnnouncement::animClose() {
  if (!BeginClosing()) return;
  engine::TweenAlpha::Begin(Owner(), kFadeSeconds, 0)->onFinished.Add({this, &UIAnnouncement::destroy});
}

void UIAnnouncement::Describe(engine::TypeInfo<UIAnnouncement>& type) {
  FIELDS(openTitle);
  METHODS(btnMenu, btnClose);
}

}  // namespace Tolvane
