#include "features/guide/conversation/ConversationManager.h"

#include "assets/AssetsManager.h"
#include "core/UtilLog.h"
#include "engine/types/TypeInfo.h"
#include "engine/ui/Widget.h"
#include "features/guide/GuidePictures.h"
#include "features/guide/Stage.h"
#include "features/guide/conversation/BgTexCtrl.h"
#include "features/guide/conversation/ConversationTextUI.h"
#include "features/guide/conversation/StoryRole.h"
#include "features/guide/conversation/StorySkipBtn.h"
#include "features/guide/hints/PicLayer.h"
#include "features/guide/lesson/LessonNames.h"
#include "model/guide/GuideCfg.h"

namespace Tolvane::Mirel::Guide::Content {

using DataModel::ConversationRole;

// Its beginning and its end

void ConversationManager::Begin(const std::string& bgPicName, bool isAllowSkip) {
  if (isRunning_) return UtilLog::LogError(" 重复触发 C_begin");
  isRunning_ = true;
  Owner()->SetActive(true);
  textUI->Reset();
  slotMngr_.Reset();
  bgUI->Reset();
  isConversationHidedBySpeakAside_ = isConversationDarkenBySpeakAside_ = false;
  if (!bgPicName.empty()) bgUI->SwapBg(bgPicName, 0);
  controls->SetActive(isAllowSkip || !bgPicName.empty());  // a word in the lobby has no log
  isAllowSkip ? skipBtn->EnableSkip() : skipBtn->DisableSkip();
}

void ConversationManager::End() {
  if (!isRunning_ || isStartEndCmd_) return;
  isStartEndCmd_ = true;
  skipBtn->DisableSkip();
  controls->SetActive(false);
  if (const Ref<Stage> stage = Stage::GetExistedInstance(); stage && stage->picLayer->IsRunning())
    stage->picLayer->HidePic();
  float delay = 0;
  for (const auto& [roleSN, role] : std::map(roleDict_)) {
    role->ForgetLines();
    delay = role->Disappear();
  }
  textUI->Reset();
  slotMngr_.Reset();
  StartRoutine(DelayRealEnd(delay));
}

engine::Routine ConversationManager::DelayRealEnd(float delay) {
  if (bgUI->GetIsRunningAnim()) bgUI->LetInstantFinish();
  while (bgUI->GetIsRunningAnim()) co_await engine::NextFrame();
  if (bgUI->isShowingBg()) bgUI->HideBg(delay);
  while (GetIsRunningAnim()) co_await engine::NextFrame();
  Owner()->SetActive(false);
}

void ConversationManager::OnDisable() {
  isRunning_ = isStartEndCmd_ = false;
  for (const auto& [roleSN, role] : std::exchange(roleDict_, {})) {
    if (role) engine::Destroy(role->Owner());
  }
}

bool ConversationManager::GetIsRunningAnim() const {
  if (!isRunning_) return false;
  const auto moves = [](const auto& entry) { return entry.second->GetIsRunningAnim(); };
  return bgUI->GetIsRunningAnim() || textUI->GetIsRunningAnim() || std::ranges::any_of(roleDict_, moves);
}

void ConversationManager::LetInstantFinish() {
  for (const auto& [roleSN, role] : roleDict_) {
    if (role->GetIsRunningAnim()) role->LetInstantFinish();
  }
  textUI->LetInstantFinish();
  if (bgUI->GetIsRunningAnim()) bgUI->LetInstantFinish();
}

bool ConversationManager::HasRemainingWord() const { return isRunning_ && textUI->GetHasRemainingWord(); }
void ConversationManager::ShowRemainingWord() {
  if (HasRemainingWord()) textUI->ShowRemainingWord();
}

// A character's line

Ref<StoryRole> ConversationManager::RoleOf(const std::string& roleSN) const {
  const auto role = roleDict_.find(roleSN);
  return role == roleDict_.end() ? nullptr : role->second;
}

void ConversationManager::RoleSpeak(const ConversationRole& roleData, const std::string& word, int slotIndex,
                                    const std::string& faceName, int64_t speechId, const std::string& spRoleName,
                                    bool isLanguage) {
  const std::string& roleSN = roleData.roleSN;
  const float delay = RecoverFromAside(roleSN);
  Ref<StoryRole> speaker = isRoleExistedOnAnySlot(roleSN) ? RoleOf(roleSN) : nullptr;
  if (!speaker) {
    speaker = BringIn(roleData, slotIndex, faceName, delay, isLanguage);
    if (speaker) DoSpeakAction(speaker, word, speechId, spRoleName);
    return;
  }

  if (slotIndex != -1) {
    slotMngr_.AssignSlot4Role(roleSN, slotIndex);
    speaker->Move(slotMngr_.GetRoleMoveDesPos(roleSN), delay);
  }
  if (speaker != lastSpeaker_) {
    for (const auto& [otherSN, other] : roleDict_) {
      if (other != speaker) other->BeDark();
    }
    speaker->BeNormal();
  } else if (std::exchange(isConversationDarkenBySpeakAside_, false)) {
    speaker->BeNormal();
  }
  if (!faceName.empty()) speaker->SwapFace(faceName);
  DoSpeakAction(speaker, word, speechId, spRoleName);
}

// The others make room first. Returns null without a template or a place.
Ref<StoryRole> ConversationManager::BringIn(const ConversationRole& roleData, int slotIndex,
                                            const std::string& faceName, float delay, bool isLanguage) {
  const std::string& roleSN = roleData.roleSN;
  if (slotMngr_.IsFull()) {
    UtilLog::LogError("speak配置有误，场上配置已满:" + roleSN);
    return nullptr;
  }
  const Ref<StoryRole> role = LoadStoryRole(roleSN + (isLanguage ? LanguageSuffix() : ""));
  if (!role) return nullptr;
  if (const Ref<StoryRole> former = RoleOf(roleSN)) engine::Destroy(former->Owner());  // which is still leaving
  role->BindRoleData(roleData, this);
  roleDict_[roleSN] = role;
  textUI->ClearOnNobodySpeak(false);
  if (slotIndex == -1)
    slotMngr_.AutoAssignSlotsOnRoleIn(roleSN);
  else
    slotMngr_.AssignSlot4Role(roleSN, slotIndex);

  constexpr float kMakingRoom = 0.33f;  // seconds
  for (const auto& [otherSN, other] : roleDict_) {
    if (other != role && isRoleExistedOnAnySlot(otherSN)) other->MoveAndDark(slotMngr_.GetRoleMoveDesPos(otherSN), 0);
  }
  if (roleDict_.size() > 1) delay += kMakingRoom;
  if (!faceName.empty()) role->SetAppearFace(faceName);
  role->Appear(slotMngr_.GetRoleMoveDesPos(roleSN), delay);
  return role;
}

Ref<StoryRole> ConversationManager::LoadStoryRole(const std::string& key) {
  const std::string folder = Config::GuideCfg::PrefabPathPrefix;
  const Ref<SceneObject> source =
      IsAssetName(key) ? AssetsManager::LoadResources(folder + "Role" + key, AssetsManager::AssetsType::Guide)
                       : nullptr;
  if (!source || !source->Get<StoryRole>()) {
    UtilLog::LogError("角色资源：{} 存在Bug,prefab不存在于 /Resource-/{}, 或者 没有为其设定AB", key, folder);
    return nullptr;
  }
  const Ref<SceneObject> copy = engine::AddChild(Owner(), source);
  copy->SetLocalPosition(source->LocalPosition());
  return copy->Get<StoryRole>();
}

void ConversationManager::DoSpeakAction(Ref<StoryRole> role, const std::string& word, int64_t speechId,
                                        const std::string& name) {
  textUI->ClearOnNobodySpeak(role == lastSpeaker_);
  role->Speak(word, speechId, name.empty() ? role->roleName() : name);
  lastSpeaker_ = role;
}

void ConversationManager::RoleOut(const ConversationRole& roleData) {
  const std::string& roleSN = roleData.roleSN;
  const Ref<StoryRole> leaver = RoleOf(roleSN);
  if (!leaver || !isRoleExistedOnAnySlot(roleSN))
    return UtilLog::LogError("错误,调用离场的角色 当前不在场上：" + roleSN);
  textUI->ClearOnNobodySpeak(false);
  slotMngr_.AutoAssignSlotsOnRoleOut(roleSN);
  for (const auto& [otherSN, other] : roleDict_) {
    if (isRoleExistedOnAnySlot(otherSN)) other->Move(slotMngr_.GetRoleMoveDesPos(otherSN), 0);
  }
  leaver->Disappear();
}

// A line that nobody on the stage speaks

void ConversationManager::SpeakAside(const std::string& word, const std::string& tmpName, bool isHideConversation,
                                     int64_t speechId) {
  if (!isHideConversation) {
    for (const auto& [roleSN, role] : roleDict_) role->BeDark();
    isConversationDarkenBySpeakAside_ = true;
  } else if (!std::exchange(isConversationHidedBySpeakAside_, true)) {
    for (const auto& [roleSN, role] : roleDict_) role->Hide();
    lastSpeaker_ = nullptr;
  }
  textUI->ShowWord(word);
  tmpName.empty() ? textUI->HideName() : textUI->ShowName(tmpName);
  if (speechId != -1) Stage::GetInstance()->PlaySpeech(speechId);
}

// Shows the portraits that an aside has hidden. Returns the seconds until they are there.
float ConversationManager::RecoverFromAside(const std::string& speakerSN) {
  constexpr float kShowing = 0.1f;
  if (!std::exchange(isConversationHidedBySpeakAside_, false)) return 0;
  for (const auto& [roleSN, role] : roleDict_) role->Show(roleSN != speakerSN);
  return roleDict_.empty() ? 0 : kShowing;
}

void ConversationManager::Describe(engine::TypeInfo<ConversationManager>& type) {
  FIELDS(textUI, bgUI);
  OPTIONALS(skipBtn, controls);  // which lie in another panel
}

}  // namespace Tolvane::Mirel::Guide::Content
