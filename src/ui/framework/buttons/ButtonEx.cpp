#include "ui/framework/buttons/ButtonEx.h"

#include <ranges>

#include "audio/AudioManager.h"
#include "core/GuideEvents.h"
#include "core/UtilLog.h"
#include "engine/animation/Animator.h"
#include "engine/base/Text.h"
#include "engine/core/Services.h"
#include "engine/input/Input.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Atlas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "net/ProtocolManager.h"
#include "ui/framework/RunningLesson.h"
#include "ui/framework/panels/UIPanelBase.h"

namespace Tolvane {
namespace {

namespace Text = engine::Text;

constexpr const char* kNormal = "Normal";
constexpr const char* kPressed = "Pressed";
constexpr const char* kDisabled = "Disabled";
constexpr const char* kLongPressCheck = "CheckLongPress";

struct SharedState {
  std::unordered_map<std::string, std::vector<Ref<ButtonEx>>> groupDict;
  bool isCurrGuidingBtnTrigger = false;
};
SharedState& Shared() { return engine::Services::Get<SharedState>(); }

struct TypeName {
  UIBtnType type;
  std::string_view name;
};
constexpr TypeName kTypeNames[] = {
#define BUTTON_TYPE(name, number) {UIBtnType::name, #name},
#include "ui/framework/buttons/UIBtnTypes.inc"
#undef BUTTON_TYPE
};

std::string_view NameOf(UIBtnType type) {
  const auto entry = std::ranges::find(kTypeNames, type, &TypeName::type);
  return entry == std::end(kTypeNames) ? "" : entry->name;
}

bool IsContainer(UIBtnType type) { return NameOf(type).ends_with(ButtonExRegCenter::ContainerNameEndStr); }

// Controls that have taken the place of others, by whose names lessons may still call them.
struct Successor {
  UIBtnType former, present;
};
constexpr Successor kSuccessors[] = {{UIBtnType::dev_return, UIBtnType::status_return},
                                     {UIBtnType::servant_list_return, UIBtnType::status_return},
                                     {UIBtnType::mainmap_return, UIBtnType::status_return},
                                     {UIBtnType::levelinfo_return, UIBtnType::status_return},
                                     {UIBtnType::bag_return, UIBtnType::status_return},
                                     {UIBtnType::achievement_return, UIBtnType::status_return},
                                     {UIBtnType::quest_return, UIBtnType::status_return},
                                     {UIBtnType::prepare_return, UIBtnType::selected_return},
                                     {UIBtnType::prepare_fight, UIBtnType::selected_fighting},
                                     {UIBtnType::prepare_icons, UIBtnType::selected_servant_icons},
                                     {UIBtnType::mainmap_normal, UIBtnType::mainmap_changeDifficulty},
                                     {UIBtnType::mainmap_elite, UIBtnType::mainmap_changeDifficulty},
                                     {UIBtnType::dev_general_addStar, UIBtnType::dev_star}};

// A number that has two names is found under both. Only the cells of lists need their keys.
std::vector<std::string> KeysOf(UIBtnType type, const std::string& typeKey) {
  std::vector<std::string> keys;
  for (const Successor& each : kSuccessors) {
    if (each.present == type) std::ranges::move(KeysOf(each.former, typeKey), std::back_inserter(keys));
  }
  for (const TypeName& entry : kTypeNames) {
    if (entry.type != type) continue;
    if (!IsContainer(type)) keys.emplace_back(entry.name);
    for (const std::string& part : Text::Split(typeKey, ButtonExRegCenter::TypeKeySplitChar)) {
      if (!part.empty()) keys.push_back(std::string(entry.name) + ButtonExRegCenter::TypeKeyJoinChar + part);
    }
  }
  return keys;
}

int64_t SoundOf(UIBtnSoundType type) {
  switch (type) {
#define BUTTON_SOUND(name, number, sound) \
  case UIBtnSoundType::name:              \
    return sound;
#include "ui/framework/buttons/UIBtnSounds.inc"
#undef BUTTON_SOUND
  }
  return 0;
}

bool IsStateChild(const SceneObject& child) { return child.Name() == kNormal || child.Name() == kDisabled; }

Ref<engine::Sprite> BackgroundOf(const SceneObject& stateChild) {
  const Ref<SceneObject> background = stateChild.FindChild("Bg");
  return background ? background->Get<engine::Sprite>() : stateChild.GetInChildren<engine::Sprite>(true);
}

// The cell of a list may stand for something else by now.
bool HasKey(const SceneObject& object, const std::string& key) {
  const Ref<ButtonEx> button = object.Get<ButtonEx>();
  return button && std::ranges::count(KeysOf(button->btnType, button->btnTypeKey), key) > 0;
}

bool IsFreeOfLessons(const ButtonEx& button) {
  const RunningLesson* lesson = RunningLesson::Get();
  return button.ignoresLessons || !lesson || lesson->IsOverTriggerObj(button.Owner());
}

// Makes a button the current one for a scope, which may end by an exception.
struct CurrentButton {
  explicit CurrentButton(Ref<engine::Button> button) { engine::Button::SetCurrent(button); }
  ~CurrentButton() { engine::Button::SetCurrent(nullptr); }
};

}  // namespace

bool& ButtonEx::isCurrGuidingBtnTrigger() { return Shared().isCurrGuidingBtnTrigger; }

void ButtonEx::Register() {
  if (std::exchange(isRegister_, true) || group.empty()) return;
  Shared().groupDict[group].push_back(this);
}

void ButtonEx::OnInit() {
  RegisterKey();
  Button::OnInit();
}

void ButtonEx::RegisterKey() { ButtonExRegCenter::GetInstance().Reg(btnType, btnTypeKey, Owner()); }

void ButtonEx::RegisterKeyLater() {
  if (IsInitialized()) CallLater("RegisterKey", 0);
}

// States

void ButtonEx::SetState(State state, bool) {
  Register();
  isShownHeld_ = false;
  if (std::exchange(recordedState_, state) != state) {
    if (state != Hover) PlayAnimation(state == Normal ? kNormal : state == Pressed ? kPressed : kDisabled);
    if (state == Normal) DisableRestOfGroup();
  }
  Button::SetState(state, true);
}

void ButtonEx::DisableRestOfGroup() {
  const auto members = Shared().groupDict.find(group);
  if (members == Shared().groupDict.end()) return;
  for (const Ref<ButtonEx>& other : std::vector(members->second)) {
    if (other && other.Get() != this) other->SetState(Disabled, false);
  }
}

void ButtonEx::PlayAnimation(const std::string& name) {
  if (!animator_) animator_ = Owner()->Get<engine::Animator>();
  if (animator_) animator_->SetEnabled(false);
  for (const Ref<SceneObject>& child : Owner()->Children()) {
    if (IsStateChild(*child)) child->SetActive(child->Name() == name);
  }
}

engine::Routine ButtonEx::WaitingAnimInit(std::string animation) {
  if (!animator_) animator_ = Owner()->Get<engine::Animator>();
  while (animator_ && !animator_->ActiveAndEnabled()) co_await engine::NextFrame();
  if (animator_) animator_->Play(animation);
}

void ButtonEx::SetBtnName(const std::string& text) {
  btnName = text;
  for (const Ref<engine::Label>& label : Owner()->GetAllInChildren<engine::Label>(true)) label->SetText(text);
}

// Presses

void ButtonEx::OnPress(bool down) {
  CancelCalls(kLongPressCheck);
  if (down) {
    pressBeginPos_ = engine::UiEvents::Touch().position;
    finger_ = engine::UiEvents::Touch().id;
    CallLater(kLongPressCheck, LONG_PRESS_DURATION_LIMIT);
    if (!IsFreeOfLessons(*this))
      Framework::Event::EventEngine::FireEvent_UIGuide(Mirel::Guide::Event::BtnPrseedUIEvent(this));
  }
  SetPressedState(down);
  ShowHeld(down);
}

// The kit's buttons have no state children: they dip while held. That is only a look, which the group does not see.
void ButtonEx::ShowHeld(bool isHeld) {
  if (isHeld == isShownHeld_ || (isHeld && (pressedScale == 1 || GetState() != Normal))) return;
  isShownHeld_ = isHeld;
  Button::SetState(isHeld ? Pressed : Normal, true);
}

void ButtonEx::CheckLongPress() {
  const CurrentButton none(nullptr);
  const engine::Touch* finger = engine::Input::Find(finger_);
  if (!finger || glm::distance(finger->position, pressBeginPos_) <= MOVE_DISTANCE_LIMIT) onlongPress.Execute();
}

void ButtonEx::SetPressedState(bool isPressed) {
  for (const Ref<SceneObject>& child : Owner()->Children()) {
    const Ref<engine::Sprite> sprite = IsStateChild(*child) ? BackgroundOf(*child) : nullptr;
    if (!sprite || !sprite->Sheet()) continue;
    const std::string name = GetPressed(sprite->SpriteName(), isPressed);
    if (sprite->Sheet()->Find(name)) sprite->SetSpriteName(name);
  }
}

std::string ButtonEx::GetPressed(const std::string& spriteName, bool isPressed) {
  for (const std::string ending : {kNormal, kPressed}) {
    if (spriteName.ends_with('_' + ending)) return Text::Replace(spriteName, ending, isPressed ? kPressed : kNormal);
  }
  return "";
}

// Clicks

namespace {

// Whether a window around it fades out. That has been answered, and takes no second tap.
bool IsClosing(const Ref<SceneObject>& object) {
  using Mirel::View::Panel::UIPanelBase;
  const Ref<UIPanelBase> window = object ? object->GetInParents<UIPanelBase>() : nullptr;
  return window && ((window->IsLock() && !window->IsOpen()) || IsClosing(window->Owner()->Parent()));
}

int RequestsUnderWay() { return Mirel::Data::NetIO::ProtocolManager::GetInstance().getNormalMsgCount(); }

}  // namespace

// After a request the button rests, since the reply may be there before the second half of a double click, which would
// pay once more. Only that one is dropped: then the player means to press again and again.
void ButtonEx::OnClick() {
  constexpr double kDoubleClick = 0.4;  // seconds
  const double now = engine::Time::UnscaledNow();
  if (Current() || !IsEnabled() || IsClosing(Owner())) return;
  if (now < restsUntil_) {
    restsUntil_ = now;
    return;
  }
  const bool pressesOn = now < restsUntil_ + kDoubleClick;
  const CurrentButton current(this);
  if (IsClickSound) PlaySoundEff();
  const Ref<ButtonEx> self = this;  // a handler may destroy it
  const int requests = RequestsUnderWay();
  RunClickHandlers();
  if (self && RequestsUnderWay() > requests) restsUntil_ = pressesOn ? now : now + kDoubleClick;
}

void ButtonEx::RunClickHandlers() {
  if (IsFreeOfLessons(*this)) return onClick.Execute();
  const RunningLesson& lesson = *RunningLesson::Get();
  if (!lesson.IsTriggerReady() || !lesson.IsValidButtonExObj(this) || lesson.CompletesText()) return;
  const Mirel::Guide::Event::BtnClickUIEvent click(this);  // made first: a handler may destroy the button
  onClick.Execute();
  Framework::Event::EventEngine::FireEvent_UIGuide(click);
}

void ButtonEx::PlaySoundEff(UIBtnSoundType sType) const {
  if (const int64_t sound = SoundOf(sType)) Mirel::Core::Manager::Audio::AudioManager::PlaySound(sound);
}

void ButtonEx::Awake() {
  Register();
  Button::Awake();
}

// Its release may never come.
void ButtonEx::OnDisable() {
  CancelCalls(kLongPressCheck);
  ShowHeld(false);
}

void ButtonEx::OnDestroy() {
  const auto members = Shared().groupDict.find(group);
  if (members == Shared().groupDict.end()) return;
  std::erase_if(members->second, [this](const Ref<ButtonEx>& each) { return !each || each.Get() == this; });
  if (members->second.empty()) Shared().groupDict.erase(members);
}

void ButtonEx::Describe(engine::TypeInfo<ButtonEx>& type) {
  using Self = ButtonEx;
  FIELDS(btnType, btnTypeKey, group, sndType, IsClickSound, onlongPress, ignoresLessons, isBtnIn3DCamera, btnName);
  type.Property("isCurrGuidingBtnTrigger", &isCurrGuidingBtnTrigger, nullptr);
  type.Property(
      "BtnName", &Self::btnName, +[](Self& self, const std::string& text) {
        if (text != self.btnName) self.SetBtnName(text);  // a copy of a button has copies of its labels
      });
  METHODS(RegisterKey, Register, InvokeOnClickEvent, SetBtnName);
  type.Method(kLongPressCheck, &Self::CheckLongPress);
  type.Method("PlaySoundEff", static_cast<void (Self::*)() const>(&Self::PlaySoundEff));
  type.Method("PlaySoundEff", static_cast<void (Self::*)(UIBtnSoundType) const>(&Self::PlaySoundEff));
}

// The registry

ButtonExRegCenter& ButtonExRegCenter::GetInstance() { return engine::Services::Get<ButtonExRegCenter>(); }

void ButtonExRegCenter::Reg(UIBtnType btnType, const std::string& typeKey, Ref<SceneObject> obj) {
  if (!obj) return UtilLog::LogError(" 注册容器类btnEx时,容器本地obj为空  btnTypeName={}", NameOf(btnType));
  if (IsContainer(btnType) && typeKey.empty())
    return UtilLog::LogError(" 注册容器类btnEx时,按钮没有填写 typeKey, obj={}", obj->Name());
  if (btnType == UIBtnType::Empty) return;  // no lesson asks for it, and most buttons are of that kind
  for (const std::string& key : KeysOf(btnType, typeKey)) {
    std::vector<Ref<SceneObject>>& buttons = id2objMap_[key];
    std::erase_if(buttons, [&](const Ref<SceneObject>& each) { return !each || each == obj; });
    buttons.push_back(obj);
  }
}

void ButtonExRegCenter::UnReg(UIBtnType btnType, const std::string& typeKey) {
  if (IsContainer(btnType) && typeKey.empty())
    return UtilLog::LogError(" 注销 容器类btnEx时,按钮没有填写 typeKey, btnType={}", NameOf(btnType));
  for (const std::string& key : KeysOf(btnType, typeKey)) id2objMap_.erase(key);
}

Ref<SceneObject> ButtonExRegCenter::GetBtnObj(const std::string& key, bool isAllowNull) const {
  const auto entry = id2objMap_.find(key);
  if (entry == id2objMap_.end()) {
    if (!isAllowNull) UtilLog::LogError("从BtnEx RegCenter 获取对象的key无效，key={}", key);
    return nullptr;
  }
  Ref<SceneObject> latest;
  for (const Ref<SceneObject>& button : entry->second | std::views::reverse) {
    if (!button || !HasKey(*button, key)) continue;
    if (button->ActiveInHierarchy()) return button;
    if (!latest) latest = button;
  }
  return latest;
}

}  // namespace Tolvane
