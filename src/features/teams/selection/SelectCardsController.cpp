#include "features/teams/selection/SelectCardsController.h"

#include "audio/CharacterVoice.h"
#include "battle/levels/modes/APInfoHelper.h"
#include "battle/levels/modes/ActivityAcceleratePlayMode.h"
#include "config/NeededRow.h"
#include "config/TypeCsvCharacterLevelInfo.h"
#include "config/TypeCsvFashion.h"
#include "core/GlobalErrorCode.h"
#include "core/UtilLog.h"
#include "engine/ui/Atlas.h"
#include "engine/ui/Toggle.h"
#include "features/growth/outfits/HeroClothPanel.h"
#include "features/guide/GuideLessonExecutor.h"
#include "features/teams/TeamTools.h"
#include "features/teams/hired/SelectActivityViewControl.h"
#include "features/teams/hired/SelectExpeditionViewControl.h"
#include "features/teams/selection/HireMercenaryView.h"
#include "features/teams/selection/SelectActivityAdvance.h"
#include "features/teams/selection/SelectProperty.h"
#include "features/teams/selection/SelectingViewControl.h"
#include "features/teams/selection/ServantPrefab.h"
#include "features/teams/selection/WeaponInfos.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/ActivityPlay.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "model/player/ObservablePlayer.h"
#include "model/servants/ObservableSingleServant.h"
#include "rules/ProgressInfoHelper.h"
#include "ui/framework/ScreenTools.h"
#include "ui/framework/UISceneManager.h"
#include "ui/framework/buttons/ButtonEx.h"
#include "ui/framework/panels/UIPanelSingleContainer.h"
#include "ui/items/ArticleData.h"
#include "ui/widgets/UIUtil.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using namespace TeamTools;
using Core::Manager::Audio::CharacterVoice;
using Data::Entity::ObservablePlayerGuild;
using Playmode::ModeType;
using UIFrame::UISceneManager;

namespace {

constexpr int kPlaces = SelectCardsData::SelectCount;
constexpr int kDefaultOutfit = 1;

// A pick as its card shows it.
struct Fighter {
  int64_t id;
  int level, rank, star;
  bool isMercenary;
  int serial;
};

std::optional<Fighter> FighterOf(const SelectCardsData& team, int pick, int hireMode) {
  const int64_t id = team.servants[pick];
  if (team.rids[pick] != 0) {
    if (const auto* hired = SelectCardsData::GetMercenary(id, team.rids[pick], hireMode))
      return Fighter{id, hired->Level, hired->Rank, hired->Star, true, hired->CurrentFashion};
  } else if (const auto* own = SelectCardsData::GetObservableServant(id)) {
    return Fighter{id, own->Level(), own->Rank(), own->Star(), false, kDefaultOutfit};
  }
  return std::nullopt;
}

}  // namespace

void SelectCardsController::Awake() {
  using Self = SelectCardsController;
  Show(ClothBtn);
  UIPanelBase::Awake();
  OnClick(OpenPropertyBtn, {this, &Self::OpenProperty});
  OnClick(OpenActivityAdvanceBtn, {this, &Self::OpenAdvance});
  OnClick(SelectedReturnBtn, {this, &Self::Return});
  OnClick(SelectingReturnBtn, {this, &Self::InitSelectedView});
  OnClick(ContinueBtn, {this, &Self::SelectServants});
  OnClick(DisContinueBtn, {this, [] { Warn(GlobalErrorCode::BATTLE_NEED_SELECT_SV); }});
  OnClick(FightingBtn, {this, &Self::IsFighting});
  OnClick(DisFightingBtn, {this, &Self::DisFighting});
  OnClick(ClothBtn, {this, [this] { OpenCloth(nullptr); }});
}

void SelectCardsController::OpenPanel(UIDataPtr data) {
  const auto outfit = std::dynamic_pointer_cast<ClothUIData>(data);
  ReturnToLevel(outfit ? outfit->screen : data);
  UIPanelBase::OpenPanel(nullptr);
  current = this;
  hasDroppedDetail_ = false;
  currmode = CurrentMode();
  if (!currmode) return ShowNoTeam();
  RememberLevel();
  currmode->OnSelectCardBegin();
  InitSelectedView();
  if (outfit) OpenCloth(outfit);
}

void SelectCardsController::GoBack() { UISceneManager::getInstance().BackPreScene(); }

void SelectCardsController::Return() {
  if (IsBusy() || IsBattleLoading()) return;
  if (currmode) currmode->OnSelectCardReturn();
  GoBack();
}

void SelectCardsController::LeaveView() {
  if (IsShown(SelectingReturnBtn)) return InitSelectedView();
  Return();
}

// The two views

void SelectCardsController::InitSelectedView() {
  Show(selectedView);
  for (Part other :
       std::initializer_list<Part>{selectingView, selectingExpeditonView_, selectingActivityView, weaponSelectView})
    Hide(other);
  ShowButtonsFor(true);
  ResetClothIcon();
  SetText(titleName, StaticText("SelectReadyCenter"));
  selectMercenaryIndexs.clear();
  currentData = SelectCardsData::For(*currmode);
  SetFightingBtnUI();
  DrawTeam();
  Show(ChallengeText, currentData->showChallengeRemindText);
  Show(hpWidget, currentData->showHp);
  Show(fightingWidget, currentData->showFighting);
  Show(OpenActivityAdvanceBtn, currentData->showAdvance);
  Show(OpenPropertyBtn, currentData->showProperty);
}

// Nothing works without a play mode but the way back.
void SelectCardsController::ShowNoTeam() {
  UtilLog::LogError("the team screen was opened without a play mode");
  ShowButtonsFor(true);
  for (Part part : std::initializer_list<Part>{selectedView, selectingView, weaponSelectView, FightingBtn,
                                               DisFightingBtn, OpenPropertyBtn, OpenActivityAdvanceBtn})
    Hide(part);
}

void SelectCardsController::InitSelectingView() {
  if (Type() == ModeType::challenge) return Warn(GlobalErrorCode::BATTLE_TEAM_RESTRICT_SV_CANNOT_CHANGE);
  ShowButtonsFor(false);
  Hide(OpenPropertyBtn);
  const bool inExpedition = Type() == ModeType::expediton || Type() == ModeType::debugExpedition;
  SetText(titleName, StaticText(inExpedition ? "SelectSvExpeditionTeam" : "SelectSvTeam"));
  if (!inExpedition) {
    Hide(PanelFrom(selectingActivityView, "activitySelectingView"));
    selectingView->OpenPanel(nullptr);
  } else if (PanelFrom(selectingExpeditonView_, "expeditionSelectingView")) {
    selectingExpeditonView_->OpenPanel(nullptr);
  }
  SetContinueBtnUI();
  Hide(selectedView);
}

void SelectCardsController::ShowButtonsFor(bool isTeamView) {
  for (const auto& button : {SelectedReturnBtn, FightingBtn, DisFightingBtn}) Show(button, isTeamView);
  for (const auto& button : {SelectingReturnBtn, ContinueBtn, DisContinueBtn}) Show(button, !isTeamView);
}

void SelectCardsController::SetContinueBtnUI() {
  Show(ContinueBtn, currentData->HasServant());
  Show(DisContinueBtn, !currentData->HasServant());
}

void SelectCardsController::SelectServants() {
  for (int64_t servant : currentData->servants) {
    if (servant != 0)
      CharacterVoice::GetInstance().PlayCV(servant, CharacterVoice::CVEventType::CV_TYPE_FIGHT, -1, -1, false, false);
  }
  const SelectCardsData::Picks weapons = currmode->SelectCards(currentData->servants, currentData->rids);
  if (Type() == ModeType::debugExpedition)
    engine::Services::Get<TeamDebugHooks>().SetSelect(weapons, currentData->servants);
  InitSelectedView();
}

// Drawing the team

void SelectCardsController::DrawTeam() {
  if (const auto* challenge = dynamic_cast<const SelectChallengeData*>(currentData.get()))
    return SetChallenge(*challenge);
  if (const auto* expedition = dynamic_cast<const SelectExpeditionData*>(currentData.get())) {
    SetExpeditionServant(*expedition);
    ReSetHpUI();
  } else if (Type() == ModeType::activity) {
    SetActivityServant();
    ReSetHpUI();
  } else {
    SetChallegeServant(currentData->restrictedServants);
    SetStoryServant();
  }
  SetWeapon();
  ReSetFightingUI();
}

void SelectCardsController::SetChallegeServant(const std::vector<ServantDataOnChallleage>& prescribed) {
  for (int place = 0; place < kPlaces; ++place) {
    const bool isFilled = place < std::ssize(prescribed);
    const ServantDataOnChallleage trial = isFilled ? prescribed[place] : ServantDataOnChallleage();
    if (isFilled)
      servantBoxs.at(place)->SetInfo(trial.servantID, trial.level, trial.rank, trial.star, trial.weaponID,
                                     kDefaultOutfit);
    else
      servantBoxs.at(place)->SetNull();
    weaponBoxs.at(place)->SetInfo(trial.servantID, trial.weaponID, 0, trial.wpLevel, trial.wpPromote);
  }
}

void SelectCardsController::SetStoryServant() {
  for (int place = currentData->TrialCount(); place < kPlaces; ++place) {
    if (const auto* own = SelectCardsData::GetObservableServant(currentData->servants[currentData->PickAt(place)]))
      servantBoxs.at(place)->SetInfo(*own);
    else if (!currentData->canSelect[place])
      servantBoxs.at(place)->SetLock();
  }
}

void SelectCardsController::SetExpeditionServant(const SelectExpeditionData& team) {
  for (int pick = 0; pick < kPlaces; ++pick) {
    if (const auto one = FighterOf(team, pick, ObservablePlayerGuild::kExpedition))
      servantBoxs.at(pick)->SetExpeditionInfo(one->id, one->level, one->rank, one->star, team.energys[pick],
                                              one->isMercenary, one->serial);
    else
      servantBoxs.at(pick)->SetNull();
  }
}

void SelectCardsController::SetActivityServant() {
  for (int pick = 0; pick < kPlaces; ++pick) {
    if (const auto one = FighterOf(*currentData, pick, ObservablePlayerGuild::kActivityPlay))
      servantBoxs.at(pick)->SetActivityInfo(one->id, one->level, one->rank, one->star, 0, one->isMercenary,
                                            one->serial);
    else
      servantBoxs.at(pick)->SetNull();
  }
}

void SelectCardsController::SetChallenge(const SelectChallengeData& team) {
  SetChallegeServant(team.data);
  for (size_t place = team.data.size(); place < servantBoxs.size(); ++place) servantBoxs[place]->SetLock();
  ReSetFightingUI();
}

void SelectCardsController::SetWeapon() {
  const SelectCardsData& team = *currentData;
  for (int place = team.TrialCount(); place < kPlaces; ++place) {
    const int pick = team.PickAt(place);
    weaponBoxs.at(place)->SetInfo(team.servants[pick], team.weapons[pick], team.rids[pick], 0, 0);
  }
}

void SelectCardsController::ResetClothIcon() {
  const auto* outfit = NeededRow(&ManagerCsv::GetFashion, CurrentUser().FashionID());
  if (!outfit) return;
  // The template may bring small pictures in a sheet of its own.
  const bool hasSmall = heroFashion->Sheet() && heroFashion->Sheet()->Find(outfit->icon);
  if (hasSmall) return heroFashion->SetSpriteName(outfit->icon);
  SetIcon(heroFashion, outfit->icon);
}

void SelectCardsController::ReSetHpUI() {
  const auto* level = NeededRow(&ManagerCsv::GetCharacterLevelInfo, CurrentPlayer().Level());
  limitHp = level ? level->core_instance_hp_cap : 0;
  totalHp = currentData->GetSelectsHp();
  SetText(hpText, Grouped(std::min(totalHp, limitHp)));
  slider->SetFillAmount(limitHp > 0 ? static_cast<float>(totalHp) / static_cast<float>(limitHp) : 0);
}

void SelectCardsController::ReSetFightingUI() {
  const int score = currentData->GetFightingvalue();
  SetText(fightingText, Grouped(score));
  CurrentUser().CurrentCombatScoreBeforeBattle = score;
}

void SelectCardsController::ReSetHpAndFighting() {
  ReSetHpUI();
  ReSetFightingUI();
  SetFightingBtnUI();
}

void SelectCardsController::FreshPicks() {
  ReSetHpUI();
  ReSetFightingUI();
  SetContinueBtnUI();
}

// The start

void SelectCardsController::SetFightingBtnUI() {
  if (selectedView && !selectedView->ActiveSelf()) return;  // while servants are picked, "Continue" stands there
  const bool isReady = TeamTools::IsReadyToFight(*currmode);
  Show(FightingBtn, isReady);
  Show(DisFightingBtn, !isReady);
}

void SelectCardsController::DisFighting() { TeamTools::TellWhyNotToFight(*currmode); }

void SelectCardsController::IsFighting() {
  const bool mindsEmptyPlaces =
      Type() == ModeType::storyline && !Guide::GuideLessonExecutor::GetInstance().IsIgnoreEmptySlotWarning();
  if (mindsEmptyPlaces && !currentData->IsFull() && currentData->IsOtherServant())
    return Ask(StaticText(GlobalErrorCode::INFO_TITLE),
               StaticText(GlobalErrorCode::SELECT_SERVANT_SLOT_NOT_FULL_WARNING),
               {this, &SelectCardsController::Fighting});
  Fighting();
}

void SelectCardsController::Fighting() {
  if (Type() == ModeType::daily) {
    if (WarnIfRefused(Data::Entity::ProgressInfoHelper::GetDailyErrorCode(currmode->GetInstanceID()))) return;
  }
  if (Type() == ModeType::activity && !CurrentUser().getActivityPlay().ActOpen())
    return Warn(GlobalErrorCode::AP_CLOSE);
  if (Type() != ModeType::activityAccelerate) return StartBattle();
  if (!Data::Entity::APInfoHelper::NeedToShowSelectTicketNum()) return StartWithTickets(1);
  Ask(StaticText(GlobalErrorCode::INFO_TITLE), StaticText("SpeedUpInstance"),
      {this, &SelectCardsController::ConfirmEvent}, {this, &SelectCardsController::CannelEvent});
}

void SelectCardsController::StartWithTickets(int count) {
  if (auto* mode = dynamic_cast<Playmode::ActivityAcceleratePlayMode*>(&*currmode)) mode->SetTicketUseNum(count);
  StartBattle();
}

bool SelectCardsController::IsBattleLoading() const {
  return currmode && currmode->GetState() != Playmode::PlayModeState::SelectCard;
}

void SelectCardsController::StartBattle() {
  if (IsBusy() || IsBattleLoading()) return;
  if (!std::exchange(hasDroppedDetail_, true)) UISceneManager::getInstance().PopUiSceneStacks();
  currmode->SetQuickWin(toggle && toggle->Value());
  currmode->OnTryStartBegin();
}

// Side panels

template <class T>
Ref<T> SelectCardsController::PanelFrom(Ref<T>& panel, const char* name) {
  if (panel) return panel;
  if (Ref<SceneObject> made = UIUtil::InitPrefab(std::string("UI/Prefab/SelectFaghting/") + name, Owner(), 1))
    panel = made->Get<T>();
  return panel;
}

void SelectCardsController::OpenCloth(UIDataPtr outfit) {
  if (!clothLoader) return;
  const auto panel = clothLoader->GetUIPanelSingle(AssetsManager::AssetsType::UIPrefab).As<HeroClothPanel>();
  if (!panel) return;
  panel->OnSelectSkin -= {this, &SelectCardsController::HeroClothChange};
  panel->OnSelectSkin += {this, &SelectCardsController::HeroClothChange};
  panel->OpenPanel(std::move(outfit));
}

void SelectCardsController::OpenProperty() {
  if (PanelFrom(property_, "propertyPanel"))
    property_->SetInfo(currentData->servants, currentData->weapons, currentData->rids);
}

void SelectCardsController::OpenAdvance() {
  if (PanelFrom(advance_, "SelectAdvancePanel")) advance_->OpenPanel(nullptr);
}

void SelectCardsController::FreshData() {
  if (const auto view = Owner()->Get<HireMercenaryView>()) view->ExecuteFreshCanHireList();
}

void SelectCardsController::Describe(engine::TypeInfo<SelectCardsController>& type) {
  FIELDS(SelectedReturnBtn, SelectingReturnBtn, ContinueBtn, DisContinueBtn, FightingBtn, DisFightingBtn, ClothBtn);
  OPTIONALS(OpenPropertyBtn, OpenActivityAdvanceBtn);
  FIELDS(hpWidget, fightingWidget, ChallengeText, selectedView, titleName, hpText, fightingText, slider, heroFashion);
  OPTIONALS(toggle, clothLoader);
  FIELDS(weaponSelectView, selectingView, servantBoxs, weaponBoxs);
}

}  // namespace Tolvane::Mirel::View::Panel
