#include "model/player/ObservablePlayer.h"

#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvHead.h"
#include "config/TypeCsvHeadBox.h"
#include "config/TypeCsvInteraction.h"
#include "config/TypeCsvKanban.h"
#include "config/TypeCsvTitle.h"
#include "core/GMath.h"
#include "core/GUtilTime.h"
#include "core/GlobalConstant.h"
#include "core/GlobalVariable.h"
#include "core/UtilLog.h"
#include "engine/viewmodel/ScriptMembers.h"
#include "model/UserInfo.h"
#include "proto/Reading.h"
#include "proto/role_info.pb.h"

namespace Tolvane::Mirel::Data::Entity {

// Making

ObservablePlayer::ObservablePlayer() : staminaCap_(Constants::Number("STAMINA_CAP_INSIDE")) {
  ManagerCsv& tables = ManagerCsv::GetInstance();
  const auto text = [&](int64_t id) { return tables.GetName(id); };
  for (const auto* row : tables.GetAllHead()) HeadList_.push_back({row->ID, row->head, text(row->name)});
  for (const auto* row : tables.GetAllHeadBox()) HeadBoxList_.push_back({row->ID, row->head_box, text(row->name)});
  for (const auto* row : tables.GetAllInteraction())
    ActionList_.push_back({row->ID, row->icon, text(row->name), text(row->description)});
  for (const auto* row : tables.GetAllBordAction())
    BoardActionList_.push_back({row->ID, row->icon, text(row->name), row->activity_game});
  for (const auto* row : tables.GetAllTitle())
    TitleList_.push_back({row->ID, row->icon, text(row->name), row->activity_game});
}

namespace {

// The server sends a flag for each id, from 1 on.
template <class Entry>
void Unlock(std::vector<Entry>& entries, const google::protobuf::RepeatedField<int32_t>& flags) {
  for (Entry& entry : entries)
    entry.Unlock = entry.ID >= 1 && entry.ID <= flags.size() && flags.Get(static_cast<int>(entry.ID) - 1) == 1;
}

}  // namespace

ObservablePlayer::ObservablePlayer(int64_t uid, const rolemod::ComplexRole& reply) : ObservablePlayer() {
  const rolemod::RoleInstanceProto& role = reply.roleinstanceproto();
  id_ = uid;
  roleID_ = role.roleid();
  Rolename_ = proto::Text(role.name());
  level_ = role.level();
  exp_ = role.exp();
  PreRoleLevel_ = reply.prerolelevel();

  Diamond_ = role.rmb();
  RealRmb_ = role.realrmb();
  RmbScore_ = role.rmbscore();
  for (const rolemod::TimedRmb& each : role.timedrmb()) TimedRmbInfo_.push_back({each.value(), each.time()});
  gold_ = role.gold();
  guildCurrency_ = role.guildcurrency();
  DrawCurrency_ = role.drawcurrency();
  StoryCurrency_ = role.storycurrency();
  ActivityStoryCurrency_ = role.activitystorycurrency();
  RecycleCurrency_ = role.recyclecurrency();
  CscCurrency_ = role.csccurrency();
  ActiveCurrencyRed_ = role.activecurrencyred();
  ActiveCurrencyYellow_ = role.activecurrencyyellow();
  ActiveCurrencyBlue_ = role.activecurrencyblue();
  ActiveCurrencyGreen_ = role.activecurrencygreen();

  Stamina_ = role.stamina();
  Vittime_ = role.staminatime();
  ActivityStamina_ = role.activitystamina();
  ActivityStaminaTime_ = role.activitystaminatime();
  if (reply.has_roletimeinstance()) UpdateTime(reply.roletimeinstance());

  Vip_ = role.vip();
  VipExp_ = role.vipexp();
  VipPoint_ = role.vippoint();
  MonthCardDays_.assign(role.monthcarddays().begin(), role.monthcarddays().end());
  MonthCardSend_.assign(role.monthcardsend().begin(), role.monthcardsend().end());

  Unlock(HeadList_, role.head());
  Unlock(HeadBoxList_, role.headbox());
  Unlock(TitleList_, role.title());
  Unlock(BoardActionList_, role.board());
  Unlock(ActionList_, role.action());
  CurHead_ = role.curhead();
  CurHeadBox_ = role.curheadbox();
  CurTitle_ = role.curtitle();
  CurBoard_ = role.curboard();

  for (const rolemod::FashionInstance& fashion : reply.fashioninstances()) AddFashion(fashion.fashioncardid());
  challenge_ = role.challenge();
  for (const auto& [camp, side] : role.gamecamp()) gameCamp_.Set(camp, side);
  IsReceivePhoneReward_ = role.bindphone() == 1;
}

void ObservablePlayer::UpdateTime(const rolemod::RoleTimeInstance& time) {
  hasTime_ = true;
  Time0_ = time.timepoint0();
  EveryDayRefreshTime_ = time.timepoint5();
  TimeZone_ = time.timezone();
  StaminaTime8_ = time.staminatime8();
  StaminaTime12_ = time.staminatime12();
  StaminaTime18_ = time.staminatime18();
  CanReceiveVit_ = MealWaits();

  BuyVitTime_ = time.buystaminatimes();
  BuyGoldTime_ = time.buygoldtimes();
  FreeGoldDrawTime_ = time.freegolddrawtimes();
  CDGoldDraw_ = time.freegolddrawtime();
  FreeGold10DrawTimes_ = time.freecontinusgolddrawtimes();
  CdGold10Draw_ = time.freecontinusgolddrawtime();
  FreeRMBDrawTime_ = time.freermbdrawtimes();
  FakeDrawMailTimes_ = time.fakedrawmailtimes();
  SelfChange();
}

bool ObservablePlayer::MealWaits() const {
  using Hours = GlobalConstant;
  const struct {
    int begin, end;  // hours of the edition's zone
    int64_t taken;
  } meals[] = {{Hours::RECEIVE_STAMINA_1_BEGIN, Hours::RECEIVE_STAMINA_1_END, StaminaTime8_},
               {Hours::RECEIVE_STAMINA_2_BEGIN, Hours::RECEIVE_STAMINA_2_END, StaminaTime12_},
               {Hours::RECEIVE_STAMINA_3_BEGIN, Hours::RECEIVE_STAMINA_3_END, StaminaTime18_}};
  const engine::DateTime now = GUtilTime::serverTimeLocalTime();
  for (const auto& meal : meals) {
    if (now.Hour() < meal.begin || now.Hour() >= meal.end) continue;
    const auto taken = engine::DateTime::FromUnix(meal.taken).AddSeconds(GUtilTime::HourOffset() * 3600);
    return taken.DayNumber() != now.DayNumber();
  }
  return false;
}

// The VIP gifts, the days of VIP experience and the free draws come from elsewhere: they stay.
void ObservablePlayer::setContent(const ObservablePlayer& player) {
  using Self = ObservablePlayer;
  const auto take = [&](auto... fields) { ((this->*fields = player.*fields), ...); };

  take(&Self::id_, &Self::roleID_, &Self::Rolename_, &Self::PreRoleLevel_);
  take(&Self::Diamond_, &Self::RealRmb_, &Self::RmbScore_, &Self::TimedRmbInfo_, &Self::gold_, &Self::guildCurrency_);
  take(&Self::DrawCurrency_, &Self::StoryCurrency_, &Self::ActivityStoryCurrency_, &Self::RecycleCurrency_);
  take(&Self::CscCurrency_, &Self::ActiveCurrencyRed_, &Self::ActiveCurrencyYellow_, &Self::ActiveCurrencyBlue_,
       &Self::ActiveCurrencyGreen_);
  take(&Self::Stamina_, &Self::Vittime_, &Self::ActivityStamina_, &Self::ActivityStaminaTime_);
  take(&Self::Vip_, &Self::VipExp_, &Self::VipPoint_, &Self::MonthCardDays_, &Self::MonthCardSend_);
  take(&Self::HeadList_, &Self::HeadBoxList_, &Self::TitleList_, &Self::BoardActionList_, &Self::ActionList_);
  take(&Self::CurHead_, &Self::CurHeadBox_, &Self::CurTitle_, &Self::CurBoard_);
  take(&Self::challenge_, &Self::gameCamp_, &Self::IsReceivePhoneReward_);
  if (player.hasTime_) {
    take(&Self::hasTime_, &Self::Time0_, &Self::EveryDayRefreshTime_, &Self::TimeZone_, &Self::StaminaTime8_,
         &Self::StaminaTime12_, &Self::StaminaTime18_, &Self::CanReceiveVit_);
    take(&Self::BuyVitTime_, &Self::BuyGoldTime_, &Self::FreeGoldDrawTime_, &Self::CDGoldDraw_,
         &Self::FreeGold10DrawTimes_, &Self::CdGold10Draw_, &Self::FreeRMBDrawTime_, &Self::FakeDrawMailTimes_);
  }
  for (const FashionPtr& fashion : player.fashions_) {
    if (!GetFashionByID(fashion->Id())) AddFashion(fashion->Id());
  }

  level_ = player.level_;
  exp_ = player.exp_;
  SelfChange();
}

// Level and currencies

void ObservablePlayer::SetLevel(int value) {
  level_ = value;
  SelfChange();
}

void ObservablePlayer::SetExp(int64_t value) {
  exp_ = value;
  SelfChange();
}

void ObservablePlayer::Reach(int level, int64_t exp) {
  level_ = level;
  SetExp(exp);
}

int64_t ObservablePlayer::TotalDiamond() const { return GMath::Sum(Diamond_, RealRmb_); }

void ObservablePlayer::ConsumeDiamond(int64_t cost) {
  const int64_t unpaid = std::min(Diamond_, cost);
  Diamond_ = GMath::Difference(Diamond_, unpaid);
  RealRmb_ = NotNegative(GMath::Difference(RealRmb_, GMath::Difference(cost, unpaid)));
  SelfChange();
}

void ObservablePlayer::AddDiamondNotFromPay(int64_t num) {
  Diamond_ = GMath::Sum(Diamond_, num);
  SelfChange();
}

void ObservablePlayer::AddRealDiamond(int64_t num) {
  RealRmb_ = GMath::Sum(RealRmb_, num);
  SelfChange();
}

namespace {

void LogChange(const char* what, int64_t given, int64_t kept) {
  if (GlobalVariable::Instance().showAnalysisRoleInfoChangeLog) UtilLog::Log("{}{} current: {}", what, given, kept);
}

}  // namespace

void ObservablePlayer::SetGold(int64_t value) {
  gold_ = NotNegative(value);
  LogChange("gold value:", value, gold_);
  SelfChange();
}

void ObservablePlayer::SetGuildCurrency(int64_t value) {
  guildCurrency_ = NotNegative(value);
  LogChange("guildCurrency value:", value, guildCurrency_);
  SelfChange();
}

int ObservablePlayer::InActiveRange(int value) {
  const int max = Constants::Number("ACTIVE_CURRENCY_MAX");
  return std::max(max > 0 ? std::min(value, max) : value, 0);
}

void ObservablePlayer::SetCanFreeDraw(bool value) {
  canFreeDraw_ = value;
  canFreeDrawChange_.SelfChange();
}

void ObservablePlayer::SubscribeCanFreeDrawChange(Action action) {
  UserInfo::GetInstance().AddBinding(canFreeDrawChange_.Subscribe(std::move(action)));
}

// Entries of its lists

namespace {

template <class Entries>
auto FindEntry(Entries& entries, int64_t id) {
  auto found = std::ranges::find(entries, id, &Entries::value_type::ID);
  return found == entries.end() ? nullptr : &*found;
}
template <class Entry>
bool IsUnlocked(const std::vector<Entry>& entries, int64_t id) {
  const Entry* entry = FindEntry(entries, id);
  return entry && entry->Unlock;
}

template <class T>
bool HasCard(const std::vector<T>& cards, int id) {
  if (id >= 1 && id <= std::ssize(cards)) return true;
  UtilLog::LogError("there is no month card {}", id);
  return false;
}

}  // namespace

bool ObservablePlayer::GetHeadStateById(int64_t id) const { return IsUnlocked(HeadList_, id); }
bool ObservablePlayer::GetHeadBoxStateById(int64_t id) const { return IsUnlocked(HeadBoxList_, id); }
UserTitle* ObservablePlayer::GetTitleById(int64_t id) { return FindEntry(TitleList_, id); }
BordAction* ObservablePlayer::GetBordActionById(int64_t id) { return FindEntry(BoardActionList_, id); }
CharactorInteraction* ObservablePlayer::GetActionById(int64_t id) { return FindEntry(ActionList_, id); }

int ObservablePlayer::GetMonthCardDayById(int id) const {
  return HasCard(MonthCardDays_, id) ? MonthCardDays_[id - 1] : 0;
}
void ObservablePlayer::SetMonthCardDayById(int id, int value) {
  if (HasCard(MonthCardDays_, id)) MonthCardDays_[id - 1] = value;
}
bool ObservablePlayer::GetMonthCardSendById(int id) const {
  return HasCard(MonthCardSend_, id) && MonthCardSend_[id - 1];
}
void ObservablePlayer::SetMonthCardSendById(int id, bool value) {
  if (HasCard(MonthCardSend_, id)) MonthCardSend_[id - 1] = value;
}

void ObservablePlayer::AddFashion(int64_t id) {
  auto fashion = std::make_shared<ObservableSingleFashion>();
  fashion->UpdateObservableSingleFashion(id);
  fashions_.Add(std::move(fashion));
}

ObservablePlayer::FashionPtr ObservablePlayer::GetFashionByID(int64_t id) const {
  auto found = std::ranges::find(fashions_, id, &ObservableSingleFashion::Id);
  return found == fashions_.end() ? nullptr : *found;
}

bool ObservablePlayer::GetChallengeBit(int index) const {
  if (index >= 0 && index < 16) return challenge_ >> index & 1;
  UtilLog::LogError("there is no challenge {}", index);
  return false;
}

void ObservablePlayer::SetChallengeBit(int64_t index) {
  if (index < 0 || index >= 16) return UtilLog::LogError("there is no challenge {}", index);
  challenge_ |= 1 << index;
}

std::array<bool, 8> ObservablePlayer::ChallengeState() const {
  std::array<bool, 8> state;
  for (int i = 0; i < 8; ++i) state[i] = GetChallengeBit(i);
  return state;
}

void ObservablePlayer::Describe(engine::TypeInfo<ObservablePlayer>& type) {
  using Self = ObservablePlayer;
  type.Constructor<>();
  type.Property("RoleID", &Self::RoleID, nullptr).Property("TotalDiamond", &Self::TotalDiamond, nullptr);
  PROPERTY(Rolename);
  PROPERTY(Level);
  PROPERTY(Exp);
  PROPERTY(PreRoleLevel);
  PROPERTY(Diamond);
  PROPERTY(RealRmb);
  PROPERTY(RmbScore);
  PROPERTY(TimedRmbInfo);
  PROPERTY(Gold);
  PROPERTY(GuildCurrency);
  PROPERTY(DrawCurrency);
  PROPERTY(StoryCurrency);
  PROPERTY(ActivityStoryCurrency);
  PROPERTY(RecycleCurrency);
  PROPERTY(CscCurrency);
  PROPERTY(ActiveCurrencyRed);
  PROPERTY(ActiveCurrencyYellow);
  PROPERTY(ActiveCurrencyBlue);
  PROPERTY(ActiveCurrencyGreen);
  PROPERTY(Stamina);
  PROPERTY(Vittime);
  PROPERTY(ActivityStamina);
  PROPERTY(ActivityStaminaTime);
  PROPERTY(CanReceiveVit);
  PROPERTY(StaminaTime8);
  PROPERTY(StaminaTime12);
  PROPERTY(StaminaTime18);
  PROPERTY(Time0);
  PROPERTY(EveryDayRefreshTime);
  PROPERTY(TimeZone);
  PROPERTY(BuyVitTime);
  PROPERTY(BuyGoldTime);
  PROPERTY(FreeGoldDrawTime);
  PROPERTY(CDGoldDraw);
  PROPERTY(FreeGold10DrawTimes);
  PROPERTY(CdGold10Draw);
  PROPERTY(FreeRMBDrawTime);
  PROPERTY(FakeDrawMailTimes);
  PROPERTY(CanFreeDraw);
  PROPERTY(Vip);
  PROPERTY(VipExp);
  PROPERTY(VipPoint);
  PROPERTY(Vip2GiftState);
  PROPERTY(Vip5GiftState);
  PROPERTY(RechargeVipExp);
  PROPERTY(TotalExpireVipExp);
  PROPERTY(DayVipExps);
  PROPERTY(MonthCardDays);
  PROPERTY(MonthCardSend);
  PROPERTY(HeadList);
  PROPERTY(HeadBoxList);
  PROPERTY(TitleList);
  PROPERTY(BoardActionList);
  PROPERTY(ActionList);
  PROPERTY(CurHead);
  PROPERTY(CurHeadBox);
  PROPERTY(CurTitle);
  PROPERTY(CurBoard);
  PROPERTY(IsReceivePhoneReward);
  METHODS(GetCurrentLevel, ConsumeDiamond, AddDiamondNotFromPay, AddRealDiamond, GetMonthCardDayById,
          SetMonthCardDayById, GetMonthCardSendById, SetMonthCardSendById, GetHeadStateById, GetHeadBoxStateById,
          AddFashion, GetFashionByID);
  type.Property("Fashions", &Self::Fashions, nullptr).Property("UserGameCamp", &Self::UserGameCamp, nullptr);
  METHODS(GetTitleById, GetActionById, GetBordActionById, SubscribeCanFreeDrawChange);
  type.Property("ObservarLevel", +[](Self& self) -> engine::Property<int>& { return self.ObservarLevel(); }, nullptr);
  type.Property("ObservarExp", &Self::ObservarExp, nullptr);
  METHODS(GetChallengeBit);
  type.Property("ChallengeState", &Self::ChallengeState, nullptr);
}

}  // namespace Tolvane::Mirel::Data::Entity
