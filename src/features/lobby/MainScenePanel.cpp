#include "features/lobby/MainScenePanel.h"

#include "battle/levels/modes/APInfoHelper.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvActivity.h"
#include "config/TypeCsvServantWeapon.h"
#include "core/GUtilUpdate.h"
#include "core/GlobalErrorCode.h"
#include "core/GlobalObjects.h"
#include "core/GuideEvents.h"
#include "core/UtilLog.h"
#include "engine/animation/Animator.h"
#include "engine/files/Settings.h"
#include "engine/render/Texture.h"
#include "engine/ui/Atlas.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextureWidget.h"
#include "engine/ui/UiTween.h"
#include "features/chat/window/UIChat.h"
#include "features/growth/outfits/HeroDevPanel.h"
#include "features/lobby/HeroInfoControl.h"
#include "features/lobby/HeroInteraction.h"
#include "features/lobby/LiuLiAnimStateComponet.h"
#include "features/lobby/MainUIRoot.h"
#include "features/lobby/PhoneReminderSystemManager.h"
#include "features/lobby/UserPlayerHeadIconView.h"
#include "features/quests/QuestSystemManager.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/Activity.h"
#include "model/activities/ActivityPlay.h"
#include "model/player/Mail.h"
#include "model/player/ObservablePlayer.h"
#include "model/player/ProtocolConstant.h"
#include "platforms/AdjustJP.h"
#include "rules/ReminderInfoHelper.h"
#include "scripting/LuaManager.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/items/ArticleData.h"
#include "ui/items/GetAwardsPanel.h"
#include "ui/widgets/UITool.h"
#include "ui/widgets/touch/UIScreenClick.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using namespace Data::Entity;
using UIFrame::UISceneManager;

namespace {

constexpr int kLobbyPage = 0;  // of the scripts
constexpr float kReanchorDelay = 1;
constexpr double kTvSeconds = 8;
constexpr int kShownOnTv = 1;  // an activity's show_type
constexpr const char* kTvFolder = "UI/UIImage/ActivityImg/TV/";
constexpr const char* kDefaultTvPicture = "TV3";

template <class VM>
std::shared_ptr<VM> FindSystem() {
  return engine::ViewModelContainer::Current().Find<VM>();
}

// What the other screens have loaded for themselves.
void UnloadScreenAssets() {
  constexpr AssetsType kTypes[] = {
#define ASSETS_TYPE(name, number) AssetsType::name,
#include "assets/AssetsTypes.inc"
#undef ASSETS_TYPE
  };
  for (const AssetsType type : kTypes) {
    if (type >= AssetsType::Temp_1) AssetsManager::UnloadType(type);
  }
}

Ref<SceneObject> AddFromTemplate(Ref<SceneObject> parent, const std::string& path) {
  const Ref<SceneObject> source = parent ? AssetsManager::LoadResources(path, AssetsType::UIPrefab) : nullptr;
  return source ? engine::AddChild(parent, source) : nullptr;
}

void NotifyScripts() {
  const std::string pending = std::exchange(UISceneManager::getInstance().backLua, "");
  const Ref<Lunvale::LuaManager> scripts = Lunvale::LuaManager::GetInstance();
  if (!scripts) return;
  if (!pending.empty()) scripts->CallFunction(pending);
  scripts->CallFunction("Utils.ShowPageC2L", {kLobbyPage});
}

std::string BigActivityKey() {
  return fmt::format("com.dorn.bigactivity:{}:{}", CurrentUser().getActivityPlay().Serial(),
                     Data::NetIO::ProtocolConstant::Instance().RoleID);
}

Asset<engine::Texture> LoadTvPicture(const std::string& name) {
  return AssetsManager::LoadResources<engine::Texture>(kTvFolder + name, AssetsType::Atlas);
}

}  // namespace

// Opening and closing

void MainScenePanel::OpenPanel(UIDataPtr data) {
  if (UITool::IsJpPlatform())
    GameAnalytics::GetInstance(GameAnalytics::JP_Adjust)->TriggerEvent(AdjustJP::JP_ADJUST_EVENT_GUIDE_MAIN_MENU());
  UnloadScreenAssets();
  lobby_ = GlobalObjects::MainUIRoot;
  UIPanelSingle::OpenPanel(data);
  Show(lobby_->_3Dobj);
  InitGet3Dobj();
  if (!current) SetUpOnce();
  Framework::Event::EventEngine::FireEvent_UIGuide(
      Guide::Event::GuideUIEvent(Guide::Event::UIEvtType::EnterMainScene, ""));

  InitSceneComponent();
  SetHeroHeadInfo();
  SwitchActivityIcon();
  ReSetVip();
  ShowSecretShops();
  ShowReminders();
  if (!GUtilUISuper::getUI<UIChat>()) GUtilUISuper::show<UIChat>("UIChat");
  GUtilUISuper::show<UIScreenClick>("UIScreenClick");
  SetActivityPlayState(true);
  CancelCalls("SetSyncPoint");
  CallLater("SetSyncPoint", kReanchorDelay);
  QueryPlatformMessages();
  ActOn(data);
  NotifyScripts();
}

void MainScenePanel::SetUpOnce() {
  current = this;
  AddEvent();
  AddFromTemplate(storyContainer, "UI/Prefab/StoryMiniPanel");
  if (const Ref<SceneObject> panel = AddFromTemplate(Owner(), "UI/Prefab/HeroDevPanel")) {
    heroDevPanel_ = panel->Get<Panel::HeroDevPanel>();
    panel->SetActive(false);
  }
}

void MainScenePanel::ActOn(const UIDataPtr& data) {
  if (const auto main = std::dynamic_pointer_cast<MainUIData>(data); main && main->isShowActivity) GoToRun();
  if (std::dynamic_pointer_cast<ClothUIData>(data)) {
    tempUIDataBase_ = data;
    GoHeroPanel();
  }
}

void MainScenePanel::ClosePanel(Function action) {
  if (!isOpen) return;
  if (heroDevPanel_) heroDevPanel_->ClosePanel({});
  CancelCalls("OpenDrone");
  UIPanelSingle::ClosePanel(std::move(action));
  Hide(lobby_->ui);
  Hide(lobby_->bgBox);
  ForgetPlatformMessages();
}

void MainScenePanel::AddConfigItem() {
  UIPanelSingle::AddConfigItem();
  btnList.insert(btnList.end(), {ExpeditionBtn, Daily1Btn, Daily2Btn, MainStoryBtn, GuideTaskBtn});
}

void MainScenePanel::OnEnable() {
  UIPanelSingle::OnEnable();
  ShowChatEntry(true);
}

void MainScenePanel::OnDisable() {
  UIPanelSingle::OnDisable();
  if (!isOpen && lobby_) Hide(lobby_->_3Dobj);  // not before the panel has faded away
  GUtilUpdate::removeHasEvent({this, &MainScenePanel::ShowActivityImg});
  ShowChatEntry(false);
}

void MainScenePanel::ShowChatEntry(bool shown) {
  const auto chat = GUtilUISuper::getUI<UIChat>();
  if (!chat) return;
  if (shown)
    chat->ShowMain();
  else
    chat->HideMain();
}

// The head block and the reminder marks

void MainScenePanel::SetHeroHeadInfo() {
  if (heroIconControl) heroIconControl->SetHeroInfo(HeadIconView);
}

void MainScenePanel::ReSetVip() { SetText(VipText, fmt::format("Rank{}", CurrentPlayer().Vip())); }
void MainScenePanel::SetMailBtn(bool _New) { Show(MailBtn, _New); }
void MainScenePanel::SetActivityRemind(bool _isShow) { Show(lobby_->ActivityPlayModeRemind, _isShow); }
void MainScenePanel::ActivityRemind(bool _isShow) { Show(lobby_->activityRemind, _isShow); }

void MainScenePanel::PhoneRemind(bool _isPlay) {
  const Ref<SceneObject> mark = mainTelephone ? mainTelephone->Owner()->Child(0) : nullptr;
  if (!mark) return;
  mark->SetActive(_isPlay);
  const Ref<engine::Animator> animator = mark->Get<engine::Animator>();
  if (!animator) return;
  animator->SetEnabled(_isPlay);
  if (animator->ActiveAndEnabled()) animator->Play("Remind");
}

void MainScenePanel::ShowReminders() {
  SetMailBtn(CurrentUser().GetMails().HaveNewMail());
  Show(lobby_->taskIcon, ReminderInfoHelper::CanReceiveAchivement() || ReminderInfoHelper::CanReceiveQuest());
  const auto phone = FindSystem<PhoneReminderSystemManagerViewModel>();
  PhoneRemind(phone && phone->ShowRedPoint);
  SetActivityRemind(IsShowBigActivityLabel());
}

void MainScenePanel::ShowSecretShops() {
  const auto player = FindSystem<UserPlayerManagerViewModel>();
  const bool isFirstOpen = player && player->SecretShop1State;
  const bool isSecondOpen = player && player->SecretShop2State;
  UtilLog::Log("SecretShop1State:{} SecretShop2State:{}", isFirstOpen, isSecondOpen);
  for (const Part& part : {Part(lobby_->shop1Obj), Part(lobby_->shop1), Part(special1ShopBtn)}) Show(part, isFirstOpen);
  for (const Part& part : {Part(lobby_->shop2Obj), Part(lobby_->shop2), Part(special2ShopBtn)})
    Show(part, isSecondOpen);
}

void MainScenePanel::IsShowLeadTask() {
  const auto quests = FindSystem<QuestSystemManagerViewModel>();
  const bool isClaimable = quests && quests->NewGuideQuest;
  Show(taskBG, isClaimable);
  if (const auto spin = taskBG ? taskBG->Get<engine::TweenRotation>() : nullptr) spin->SetEnabled(isClaimable);
  Show(taskTanHao_eff, !isClaimable);
  if (!GuideTaskBtn) return;
  Show(GuideTaskBtn, isClaimable || (quests && quests->InProgressGuideQuest));
  SetSpriteName(GuideTaskBtn->Owner()->Get<engine::Sprite>(),
                isClaimable ? "Button_MainUI_Mission_Clear" : "Button_MainUI_Mission_Get");
}

void MainScenePanel::OrvikMessageResult(bool hasUnReadMessage) {
  UtilLog::Log("OrvikMessageResult:{}", hasUnReadMessage);
  Show(SdkRemind, hasUnReadMessage);
}

bool MainScenePanel::IsShowBigActivityLabel() {
  return APInfoHelper::IsApOepnOrDelayClose() == GlobalErrorCode::kAllowed &&
         engine::Settings::GetInt(BigActivityKey()) != 1;
}

void MainScenePanel::TryMarkBigActivityLabelAsShowed() { engine::Settings::SetInt(BigActivityKey(), 1); }

// The TV

void MainScenePanel::SwitchActivityIcon() {
  activityTextures_.clear();
  index_ = 0;
  for (const int64_t activity : CurrentUser().getActivity().ActIds) {
    const Rows<TypeCsvActivity> rows = GameTables().GetActivitys(activity);
    if (rows.empty() || rows[0]->show_type != kShownOnTv || rows[0]->background.find('_') == std::string::npos)
      continue;
    if (const auto picture = LoadTvPicture(rows[0]->background)) activityTextures_.push_back(picture);
  }
  ShowActivityImg();
  GUtilUpdate::addUpdateDelat({this, &MainScenePanel::ShowActivityImg}, kTvSeconds, false);
}

// The old picture moves to the front and fades out over the new one.
void MainScenePanel::ShowActivityImg() {
  const Ref<engine::TextureWidget> back = lobby_->activityImgNext;
  const auto front = back ? ChildAt<engine::TextureWidget>(back->Owner(), 0) : nullptr;
  if (!front) return;
  const bool hasOld = !activityTextures_.empty() && back->Picture();
  front->SetPicture(hasOld ? back->Picture() : LoadTvPicture(kDefaultTvPicture));
  front->SetAlpha(1);
  if (activityTextures_.empty()) return;
  back->SetPicture(activityTextures_[index_]);
  index_ = (index_ + 1) % activityTextures_.size();
  if (const auto fade = front->Owner()->Get<engine::TweenAlpha>()) {
    fade->ResetToBeginning();
    fade->PlayForward();
  }
}

Asset<engine::Atlas> MainScenePanel::DefultAtlas() {
  return AssetsManager::LoadResources<engine::Atlas>("UI/Atlas/ActivityImg/ActivityImg", AssetsType::Atlas);
}

Asset<engine::Atlas> MainScenePanel::ActivityAtlas(const std::string& _spriteName) {
  constexpr size_t kAtlasNameLength = 10;
  if (_spriteName.size() < kAtlasNameLength) return DefultAtlas();
  return AssetsManager::LoadResources<engine::Atlas>("UI/Atlas/Activity/" + _spriteName.substr(0, kAtlasNameLength),
                                                     AssetsType::Atlas);
}

// Rewards

void MainScenePanel::GetAward() {
  std::vector<LotteryLootData> awards = GetAwardData();
  if (!awards.empty()) GetAwardsPanel::ShowAwards(std::move(awards));
}

std::vector<LotteryLootData> MainScenePanel::GetAwardData() {
  std::vector<LotteryLootData> awards;
  const auto player = FindSystem<UserPlayerManagerViewModel>();
  if (!player) return awards;
  std::vector<DrawResultData> loots(player->DrawLoot.begin(), player->DrawLoot.end());
  for (const DrawResultData& weapon : player->ExtraWeapon) {
    const TypeCsvServantWeapon* row = GameTables().GetServantWeapon(weapon.LootID);
    const auto servant = row ? std::ranges::find(loots, row->servant_id, &DrawResultData::LootID) : loots.end();
    if (servant == loots.end()) continue;
    awards.emplace_back(servant->LootID, servant->isFirstGet, weapon.LootID, weapon.isFirstGet, false);
    loots.erase(servant);
  }
  for (const DrawResultData& loot : loots)
    awards.emplace_back(loot.LootID, GlobalEnum::ResType(loot.LootType), loot.Value, loot.Num, loot.isFirstGet);
  return awards;
}

void MainMenuUI::Describe(engine::TypeInfo<MainMenuUI>& type) {
  OPTIONALS(menuButon, buttonContainer);
  METHODS(OpenDetail, CloseDetail);
}

void MainScenePanel::Describe(engine::TypeInfo<MainScenePanel>& type) {
  OPTIONALS(MailBtn, GuildBtn, VipBtn, GetAwardBtn, BigActivityBtn, GuideTaskBtn, DrawBtn, ServantBtn, DroneBtn,
            MainStoryBtn, Daily1Btn, Daily2Btn, Daily3Btn, ExpeditionBtn, hero, task, run, exploreBoxCollider,
            talkingBtn, mainTelephone, HeroInfoBtn, shopBtn, special1ShopBtn, special2ShopBtn, heroIconControl,
            HeadIconView, liuLiAnim, VipText, ButtonEXContainer, LockClick, taskBG, taskTanHao_eff, storyContainer,
            SdkRemind);
  FIELDS(guideHideableObjArr, speed);
  METHODS(GoToPackage, GoToMail, GoServant, GoToClothing, TestShowStoryPlay, ShowLogView, GetAward, OpenHeroInfoPanel,
          SetSyncPoint, OpenDrone, CloseDrag, OpenDrag, TryHideObjs4Guide, TryShowObjs4Guide, SetCameraPosition2Right);
}

}  // namespace Tolvane::Mirel::View::Panel
