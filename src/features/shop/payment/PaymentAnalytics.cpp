#include "config/ManagerCsv.h"
#include "config/TypeCsvConstant.h"
#include "config/TypeCsvGoods.h"
#include "core/GlobalEnum.h"
#include "features/shop/ShopSystemManager.h"
#include "model/GameState.h"
#include "platforms/AdjustJP.h"

namespace Tolvane {
namespace {

using Token = std::string (*)();
struct Events {
  Token paid, failed;
};
#define EVENTS(name) {&AdjustJP::JP_ADJUST_EVENT_PURCHASE_##name, &AdjustJP::JP_ADJUST_EVENT_FAIL_PURCHASE_##name}

constexpr Events kPacks[] = {EVENTS(14),  EVENTS(28),  EVENTS(56),  EVENTS(140),
                             EVENTS(280), EVENTS(630), EVENTS(1150)};  // GOODS_RMB_DIAMOND_ID1 and so on
constexpr Events kCard = EVENTS(CARD);
#undef EVENTS

const Events* EventsOf(int64_t good) {
  for (int i = 0; i < std::ssize(kPacks); ++i) {
    const TypeCsvConstant* pack = GameTables().GetConstant(fmt::format("GOODS_RMB_DIAMOND_ID{}", i + 1));
    if (pack && pack->value2 == good) return &kPacks[i];
  }
  const TypeCsvGoods* row = GameTables().GetGoods(good);
  return row && row->type == static_cast<int>(GlobalEnum::ResType::MonthCard) ? &kCard : nullptr;
}

}  // namespace

void ShopSystemManagerController::BuyDiamondAdjust(int64_t good, bool isPaid) {
  if (Edition::languageDefault() != Edition::Language::jp) return;
  const Events* events = EventsOf(good);
  if (!events) return;
  GameAnalytics::GetInstance(GameAnalytics::JP_Adjust)->TriggerEvent(isPaid ? events->paid() : events->failed());
}

}  // namespace Tolvane
