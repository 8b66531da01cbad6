#include "features/teams/hired/SelectExpeditionViewControl.h"

#include "engine/ui/Grid.h"
#include "engine/ui/ScrollView.h"
#include "features/teams/hired/ServantSpecialInfo.h"
#include "features/teams/hired/SetTeamPanelControl.h"
#include "features/teams/selection/HireMercenaryView.h"
#include "features/teams/selection/SelectCardsData.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/activities/Expedition.h"
#include "model/guild/ObservablePlayerGuild.h"
#include "ui/framework/ScreenTools.h"

namespace Tolvane::Mirel::View::Panel {

using namespace ScreenTools;
using Data::Entity::MercenaryServant;
using Data::Entity::ObservablePlayerGuild;

namespace {

const std::vector<int64_t>& Team() { return CurrentUser().GetExpedition().ServantCardIDGroup; }

std::string CountOf(size_t count, int places) { return fmt::format("{}/{}", count, places); }

}  // namespace

bool SelectExpeditionViewControl::IsGuild() {
  constexpr int kInGuild = 1;
  return CurrentUser().GetGuild().GuildState() == kInGuild;
}

std::span<const MercenaryServant> SelectExpeditionViewControl::GetMercenaryServantIDs() {
  const auto* hired = CurrentUser().GetGuild().GetHiredMercenaryListByMode(ObservablePlayerGuild::kExpedition);
  return hired ? *hired : std::span<const MercenaryServant>();
}

const Data::Entity::ObservableSingleServant* SelectExpeditionViewControl::GetMyServantData(int64_t _sid) {
  return SelectCardsData::GetObservableServant(_sid);
}

void SelectExpeditionViewControl::OpenPanel(UIDataPtr mData) {
  UIPanelBase::OpenPanel(std::move(mData));
  current = this;
  ExpeditionInit();
}

void SelectExpeditionViewControl::ExpeditionInit() {
  if (IsGuild() || !GetMercenaryServantIDs().empty())
    SetIsMercenaryServantList();
  else
    SetNoMercenaryServantList();
  if (team->IsOpen())
    team->ClosePanel({});
  else
    Hide(team);
}

void SelectExpeditionViewControl::HideTeam() {
  Hide(IsGuildView);
  Hide(NoGuildView);
}

void SelectExpeditionViewControl::SetNoMercenaryServantList() {
  Show(NoGuildView);
  Hide(IsGuildView);
  SetMyExpeditonServants(*noGuildScroll, *noGuildGrid);
  SetText(noGuildCountText, CountOf(Team().size(), MyServantCount));
}

void SelectExpeditionViewControl::SetIsMercenaryServantList() {
  Show(IsGuildView);
  Hide(NoGuildView);
  SetMyExpeditonServants(*isGuildMyScroll, *isGuildMyGrid);
  SetMercenaryServant();
  SetText(isServantCountText, CountOf(Team().size(), MyServantCount));
  SetText(isMercenaryCountText, CountOf(GetMercenaryServantIDs().size(), MercenaryServantCount));
}

// One that the player no longer owns keeps his place, which looks empty.
void SelectExpeditionViewControl::SetMyExpeditonServants(engine::ScrollView& _scroll, engine::Grid& _grid) {
  MakeCells(_scroll, _grid, MyServantCount);
  for (int i = 0; i < MyServantCount; ++i) {
    const auto cell = _grid.Owner()->Child(i)->Get<ServantSpecialInfo>();
    const auto* servant = i < std::ssize(Team()) ? GetMyServantData(Team()[i]) : nullptr;
    servant ? cell->SetExpeditionInfo(*servant) : cell->SetNull();
  }
}

void SelectExpeditionViewControl::SetMercenaryServant() {
  MakeCells(*isGuildMercenaryScroll, *isGuildMercenaryGrid, MercenaryServantCount);
  const auto hired = GetMercenaryServantIDs();
  for (int i = 0; i < MercenaryServantCount; ++i) {
    const auto cell = isGuildMercenaryGrid->Owner()->Child(i)->Get<ServantSpecialInfo>();
    i < std::ssize(hired) ? cell->SetExpeditionMercenaryInfo(hired[i]) : cell->SetMercenaryNull();
  }
}

// They are empty while the list takes its place, for the frame around a chosen one would count as content.
void SelectExpeditionViewControl::MakeCells(engine::ScrollView& scroll, engine::Grid& grid, int count) {
  if (!expeditionServant_)
    expeditionServant_ =
        AssetsManager::LoadResources("UI/Prefab/SelectFighting/Expedition/servantSpecialItem", AssetsType::UIPrefab);
  CreatePrefab(grid.Owner(), count, grid.Owner()->ChildCount(), expeditionServant_);
  for (const Ref<SceneObject>& cell : grid.Owner()->Children()) cell->Get<ServantSpecialInfo>()->SetNull();
  grid.Reposition();
  scroll.ResetPosition();
}

void SelectExpeditionViewControl::Describe(engine::TypeInfo<SelectExpeditionViewControl>& type) {
  FIELDS(view, team, IsGuildView, NoGuildView, isGuildMyScroll, isGuildMercenaryScroll, noGuildScroll, isGuildMyGrid,
         isGuildMercenaryGrid, noGuildGrid, isServantCountText, isMercenaryCountText, noGuildCountText);
}

}  // namespace Tolvane::Mirel::View::Panel
