#include "model/activities/Expedition.h"

#include "core/UtilLog.h"
#include "engine/types/TypeInfo.h"
#include "model/GameDataHelper.h"
#include "model/Properties.h"
#include "model/UserInfo.h"
#include "model/player/RankData.h"
#include "proto/Reading.h"
#include "proto/activity_play.pb.h"
#include "proto/csc.pb.h"

namespace Tolvane::Mirel::Data::Entity {

// The road and who walks it

void Expedition::UpdateExpeditionByProtoBuf(const cscmod::CscInstance& cscInfo) {
  Nodes road;
  for (int i = 0; i < cscInfo.instanceids_size(); ++i)
    road.push_back({static_cast<uint64_t>(cscInfo.instanceids(i)), proto::At(cscInfo.instancelevels(), i)});
  Servants party;
  for (int i = 0; i < cscInfo.servantcardids_size(); ++i)
    party.push_back({cscInfo.servantcardids(i), proto::At(cscInfo.servantenegys(), i)});
  const auto ids = [](const auto& list) { return Ids(list.begin(), list.end()); };
  UpdateExpedition(std::move(road), std::move(party), cscInfo.curinstanceserial(), cscInfo.entercount(),
                   cscInfo.rolehp(), ids(cscInfo.servantcardidgroup()), ids(cscInfo.mercenarycardidgroup()),
                   ids(cscInfo.fashioncardids()));
}

void Expedition::UpdateExpedition(Nodes ExpeditionInfo, Servants ExpeditionServantInfo, int Index, int EnterCount,
                                  int hp, Ids ServantCardIDGroup, Ids MercenaryCardIDGroup, Ids fashions) {
  index_ = Index;
  enterCount_ = EnterCount;
  hp_ = hp;
  expeditionServantInfo_ = std::move(ExpeditionServantInfo);
  expeditionInfo_ = std::move(ExpeditionInfo);
  this->ServantCardIDGroup = std::move(ServantCardIDGroup);
  this->MercenaryCardIDGroup = std::move(MercenaryCardIDGroup);
  FashionCardIDs = std::move(fashions);
  for (auto* change : {&enterCountChange_, &indexChange_, &expeditionInfoChange_, &HPChange_}) change->SelfChange();
}

void Expedition::UpdateExpeditionServantInfo(const ExpeditionServant& expeditionServant) {
  bool isKnown = false;
  for (ExpeditionServant& each : expeditionServantInfo_) {
    if (each.ServantCardID != expeditionServant.ServantCardID) continue;
    each = expeditionServant;
    isKnown = true;
  }
  if (!isKnown) expeditionServantInfo_.push_back(expeditionServant);
}

void Expedition::MoveIndexToNext() {
  index_ = index_ < GameDataHelper::GetInstance().GetCoreInstanceAndChestTotal() ? index_ + 1 : -1;
}

void Expedition::Reset2InitWithoutNodes() {
  index_ = 1;
  hp_ = 0;
  expeditionServantInfo_.clear();
  for (auto* change : {&enterCountChange_, &indexChange_, &isOpenChange_, &expeditionServantChange_, &HPChange_})
    change->SelfChange();
}

const ExpeditionNode* Expedition::GetExpeditionNode(uint64_t ID) const {
  auto found = std::ranges::find(expeditionInfo_, ID, &ExpeditionNode::InstanceID);
  return found == expeditionInfo_.end() ? nullptr : &*found;
}

std::string Expedition::GetCurrentLevelID() const {
  if (index_ >= 1 && index_ <= std::ssize(expeditionInfo_))
    return std::to_string(expeditionInfo_[index_ - 1].InstanceID);
  UtilLog::LogError("the expedition has no point {}", index_);
  return "";
}

int ExpeditionInfoHelper::AlowFight() {
  const Expedition& expedition = UserInfo::GetInstance().GetExpedition();
  const int index = expedition.Index();
  if (!expedition.IsOpen()) return 1;
  if (index < 1 || index > GameDataHelper::GetInstance().GetCoreInstanceAndChestTotal()) return 3;
  return index % chestPerCoreLevelNum == 0 ? 0 : 2;
}

// Its values, each with a signal of its own

void Expedition::SetIsOpen(bool value) {
  isOpen_ = value;
  isOpenChange_.SelfChange();
}
void Expedition::SetIndex(int value) {
  index_ = value;
  indexChange_.SelfChange();
}
void Expedition::SetEnterCount(int value) {
  enterCount_ = value;
  enterCountChange_.SelfChange();
}
void Expedition::SetHp(int value) {
  hp_ = value;
  HPChange_.SelfChange();
}
void Expedition::SetExpeditionServantInfo(Servants value) {
  expeditionServantInfo_ = std::move(value);
  expeditionServantChange_.SelfChange();
}
void Expedition::SetExpeditionInfo(Nodes value) {
  expeditionInfo_ = std::move(value);
  expeditionInfoChange_.SelfChange();
}

namespace {

using engine::BindingOwner;

void Watch(PropertyChangeedObservable& change, Expedition::Action action, BindingOwner* owner) {
  BindingOwner& keeper = owner ? *owner : UserInfo::GetInstance();
  keeper.AddBinding(change.Subscribe(std::move(action)));
}

}  // namespace

void Expedition::SubscribeIsOpenChange(Action action, BindingOwner* owner) { Watch(isOpenChange_, action, owner); }
void Expedition::SubscribeIndexChange(Action action, BindingOwner* owner) { Watch(indexChange_, action, owner); }
void Expedition::SubscribeEnterCountChange(Action action, BindingOwner* owner) {
  Watch(enterCountChange_, action, owner);
}
void Expedition::SubscribeHPChange(Action action, BindingOwner* owner) { Watch(HPChange_, action, owner); }
void Expedition::SubscribeExpeditionServantChange(Action action, BindingOwner* owner) {
  Watch(expeditionServantChange_, action, owner);
}
void Expedition::SubscribeExpeditionInfoChange(Action action, BindingOwner* owner) {
  Watch(expeditionInfoChange_, action, owner);
}

// Rankings

void Expedition::SetRankDatas(const apmod::RankDatas& rawData) {
  rankDatas_.clear();
  for (const apmod::RankData& data : rawData.datas()) {
    RankData ranking = RankData::Of(data);
    ranking.BestScore = data.bestscore();
    for (const apmod::RankLevelInfo& level : data.ranklevelinfo()) {
      ranking.RankLevelInfos.push_back({level.leveltype(), level.ltyperank(), level.ltypedata(), level.ltypesection()});
    }
    rankDatas_.push_back(std::make_shared<RankData>(std::move(ranking)));
  }
}

Expedition::RankPtr Expedition::GetRankDataByType(int type) const {
  auto found = std::ranges::find(rankDatas_, type, [](const RankPtr& ranking) { return ranking->RankType; });
  return found == rankDatas_.end() ? nullptr : *found;
}

void Expedition::Describe(engine::TypeInfo<Expedition>& type) {
  using Self = Expedition;
  PROPERTY(IsOpen);
  PROPERTY(Index);
  PROPERTY(EnterCount);
  PROPERTY(Hp);
  FIELDS(ServantCardIDGroup, MercenaryCardIDGroup, FashionCardIDs);
  METHODS(GetCurrentLevelID);
}

}  // namespace Tolvane::Mirel::Data::Entity
