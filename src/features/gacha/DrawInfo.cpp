#include "features/gacha/DrawInfo.h"

#include <limits>

#include "config/Constants.h"
#include "config/ManagerCsv.h"
#include "config/TypeCsvActivity.h"
#include "core/GMath.h"
#include "core/GUtilTime.h"
#include "core/GlobalConstant.h"
#include "features/gacha/pools/CrystalBallButton.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/bag/Package.h"
#include "model/player/ObservablePlayer.h"
#include "proto/rate.pb.h"
#include "rules/UserInfoHelper.h"
#include "ui/widgets/UITool.h"

namespace Tolvane::Mirel::View::Panel {

using Data::Entity::UserInfoHelper;
using engine::DateTime;

DrawInfo::DrawInfo(LuckDrawTypes kind, int64_t sort, Ref<CrystalBallButton> ball)
    : luckDrawType(kind), sortIndex(sort), crystalBall(std::move(ball)) {
  if (kind == LuckDrawTypes::Gold) button = GOLD_BUTTON_BG_ICON;
  if (kind == LuckDrawTypes::Diamond) button = DIAMOND_BUTTON_BG_ICON;
  UpdateInfo();
}

DrawInfo::DrawInfo(const DrawActivityData& activity, Ref<CrystalBallButton> ball)
    : luckDrawType(static_cast<LuckDrawTypes>(activity.CsvActivityData->argument5)),
      crystalBall(std::move(ball)),
      drawActivityData(activity) {
  UpdateInfo();
}

// What changes while the pool is shown. Ten pools do this in each frame, so nothing here allocates.

namespace {

const TypeCsvActivity* RowOf(const DrawInfo& pool) {
  return pool.drawActivityData ? pool.drawActivityData->CsvActivityData : nullptr;
}

void UpdateActivity(DrawInfo& pool, const TypeCsvActivity& row) {
  pool.isApDraw = true;
  // After a ticket's draw it names what has come out, which is taken when the player accepts it.
  if (pool.state != DrawArgu::kSpecialTen) pool.drawBaseId = pool.drawActivityData->DrawBaseID;
  pool.apCloseTime = UITool::TimeStamp2DateTime(pool.drawActivityData->DrawActivityEndTime);
  pool.actId = row.ID;
  pool.sortIndex = row.argument7;
  pool.cardPoolType = row.argument5;
  pool.bg = row.argument11;
  pool.front = row.argument12;
  pool.button = row.argument13;

  const auto& rates = CurrentUser().RateInfos().ratemap();
  const auto rate = rates.find(row.argument3);
  pool.showGuarantees = rate != rates.end();
  pool.guaranteesTimeCount = pool.showGuarantees ? rate->second.nextmaintarget() : 0;
  pool.isFirstRestrict = pool.showGuarantees && rate->second.firstrestrict() && row.argument3 != 0;
}

void UpdateFreeDraw(DrawInfo& pool) {
  const auto& player = CurrentPlayer();
  const auto from = [&pool](int used, int allowed, DateTime next) {
    pool.canFree = true;
    pool.freeCount = used;
    pool.freeCountMax = allowed;
    pool.freeTime = used < allowed ? next : UITool::GetResetTime();
  };
  switch (pool.luckDrawType) {
    case LuckDrawTypes::Gold: {
      const DateTime last = UITool::TimeStamp2DateTime(player.CDGoldDraw());
      from(player.FreeGoldDrawTime(), UserInfoHelper::FreeGoldDrawMaxTime(),
           last.AddSeconds(UserInfoHelper::DRAW_COOLDOWN_GOLD()));
      break;
    }
    case LuckDrawTypes::Diamond:
      from(player.FreeRMBDrawTime(), UserInfoHelper::FreeRmbDrawMaxTime(), DateTime());
      break;
    default:
      pool.canFree = false;
      pool.freeTime = DateTime::FromUnix(std::numeric_limits<int64_t>::max());
  }
  pool.isFree = GUtilTime::serverTimeFormat() > pool.freeTime;
}

// While an activity gives free ten draws for gold, the single ones are never free.
void UpdateFreeTen(DrawInfo& pool) {
  pool.isFree10 = false;
  if (pool.luckDrawType != LuckDrawTypes::Gold || CurrentUser().getActivity().GetDrawActFreeGoldTenDraw() == -1) return;
  pool.freeCount = CurrentPlayer().FreeGold10DrawTimes();
  pool.freeCountMax = UserInfoHelper::FreeGold10DrawMaxTime();
  pool.isFree10 = pool.freeCount < pool.freeCountMax;
  pool.isFree = false;
}

void UpdatePrices(DrawInfo& pool) {
  pool.multButtonSpecialKind = DrawInfo::SpecialKinds::General;
  if (pool.luckDrawType == LuckDrawTypes::Gold) {
    pool.currencyType = DrawInfo::CurrencyTypes::Gold;
    pool.currencyIcon = DrawInfo::GOLD_ICON;
    pool.drawCurrency = UserInfoHelper::DRAW_COST_SINGLE_GOLD();
    pool.drawTenCurrency = UserInfoHelper::DRAW_COST_MULTI_GOLD_TEN();
    return;
  }
  const TypeCsvActivity* row = pool.luckDrawType == LuckDrawTypes::OperatingActivity ? RowOf(pool) : nullptr;
  const int64_t times = row ? std::max(row->argument4, 1) : 1;
  pool.currencyType = DrawInfo::CurrencyTypes::Item;
  pool.currencyIcon = DrawInfo::DIAMOND_ICON;
  pool.drawCurrency = GMath::Sum(0, times * UserInfoHelper::DRAW_COST_SINGLE_DIAMOND());
  pool.drawTenCurrency = GMath::Sum(0, times * UserInfoHelper::DRAW_COST_MULTI_DIAMOND());

  if (pool.luckDrawType != LuckDrawTypes::Diamond || !UITool::IsJpPlatform()) return;
  if (CurrentUser().GetPackage().GetItemOrEquipNum(UserInfoHelper::DRAW_COST_MULTI_SPECIAL()) < 1) return;
  pool.drawTenCurrency = 1;
  pool.multButtonSpecialKind = DrawInfo::SpecialKinds::JapanMultSpecial;
}

// Gold comes first on the screen, and the premium pool last.
void UpdateListing(DrawInfo& pool) {
  const TypeCsvActivity* row = RowOf(pool);
  const std::string& own = GameTables().GetName(row ? row->title : 0);
  pool.name = own;
  pool.tagArg.clear();
  const auto tag = [&pool](const std::string& title, int64_t notice) {
    fmt::format_to(std::back_inserter(pool.tagArg), "{}={}", title, notice);
  };
  switch (pool.luckDrawType) {
    case LuckDrawTypes::Gold:
      pool.sortIndex = std::numeric_limits<int>::min();
      pool.showProb = pool.showGuarantees = false;
      if (!row) pool.name = GameTables().GetName(Constants::Id("DRAW_DEFAULT_GLOD_TITLE"));
      return;
    case LuckDrawTypes::Diamond: {
      pool.sortIndex = std::numeric_limits<int>::max();
      const std::string& title = GameTables().GetName(Constants::Id("DRAW_DEFAULT_DIAMOND_TITLE"));
      const bool isReplaced = CurrentUser().getActivity().GetDrawActReplaceDiamondDraw() > 0;
      if (!isReplaced) pool.showGuarantees = false;
      tag(title, row && isReplaced ? row->argument8 : 0);
      if (!row) pool.name = title;
      return;
    }
    default:
      return tag(own, row ? row->argument8 : 0);
  }
}

}  // namespace

void DrawInfo::UpdateInfo() {
  if (const TypeCsvActivity* row = RowOf(*this)) UpdateActivity(*this, *row);
  UpdateFreeDraw(*this);
  UpdateFreeTen(*this);
  UpdatePrices(*this);
  UpdateListing(*this);
}

// The chosen button

void DrawInfo::SetState(DrawCountTypes count) {
  const bool isOne = count == DrawCountTypes::One;
  drawCountType = count;
  cacheFree = isFree;
  needCurrency = isOne ? drawCurrency : drawTenCurrency;
  switch (luckDrawType) {
    case LuckDrawTypes::BigActivity:
      state = isOne ? GlobalConstant::DRAW_TYPE_AP_SINGLE : GlobalConstant::DRAW_TYPE_AP_TEN;
      break;
    case LuckDrawTypes::Gold:
      if (isOne)
        state = isFree ? GlobalConstant::DRAW_TYPE_GOLD_FREE : GlobalConstant::DRAW_TYPE_GOLD_SINGLE;
      else
        state = isFree10 ? GlobalConstant::DRAW_TYPE_GOLD_FREE_TEN : GlobalConstant::DRAW_TYPE_GOLD_TEN;
      break;
    case LuckDrawTypes::Diamond:
      if (isOne)
        state = isFree ? GlobalConstant::DRAW_TYPE_RMB_FREE : GlobalConstant::DRAW_TYPE_RMB_SINGLE;
      else
        state = multButtonSpecialKind == SpecialKinds::JapanMultSpecial ? DrawArgu::kSpecialTen
                                                                        : GlobalConstant::DRAW_TYPE_RMB_TEN;
      break;
    case LuckDrawTypes::OperatingActivity:
      state = isOne ? GlobalConstant::DRAW_TYPE_ACTIVITY_SINGLE : GlobalConstant::DRAW_TYPE_ACTIVITY_TEN;
      break;
  }
}

void DrawInfo::Describe(engine::TypeInfo<DrawInfo>& type) {
  FIELDS(luckDrawType, sortIndex, name, front, bg, button, crystalBall, showProb, tagArg, isApDraw, drawBaseId, actId,
         cardPoolType, apCloseTime, showGuarantees, guaranteesTimeCount, isFirstRestrict, currencyType, currencyIcon,
         drawCurrency, drawTenCurrency, multButtonSpecialKind, canFree, isFree, isFree10, freeCount, freeCountMax,
         freeTime, drawCountType, state, needCurrency, cacheFree);
  METHODS(UpdateInfo, SetState, IsFree, IsJpMultSpecialDraw);
}

}  // namespace Tolvane::Mirel::View::Panel
