#include "platforms/AdjustJP.h"

#include "core/UtilLog.h"
#include "engine/base/Text.h"
#include "engine/native/Native.h"

namespace Tolvane {
namespace {

using Token = std::string (*)();
#define EVENT(name) &AdjustJP::JP_ADJUST_EVENT_##name

constexpr std::pair<const char*, Token> kEvents[] = {
#define JP_ADJUST_EVENT(name, token) {"JP_ADJUST_EVENT_" #name, &AdjustJP::JP_ADJUST_EVENT_##name},
#include "platforms/JPAdjustEvents.inc"
#undef JP_ADJUST_EVENT
};

struct Purchase {
  std::optional<int> diamonds;
  Token token;
  const char* revenue;
};
constexpr Purchase kPurchases[] = {{14, EVENT(PURCHASE_14), "120#JPY"},      {28, EVENT(PURCHASE_28), "240#JPY"},
                                   {56, EVENT(PURCHASE_56), "480#JPY"},      {140, EVENT(PURCHASE_140), "1200#JPY"},
                                   {280, EVENT(PURCHASE_280), "2400#JPY"},   {630, EVENT(PURCHASE_630), "5400#JPY"},
                                   {1150, EVENT(PURCHASE_1150), "9800#JPY"}, {{}, EVENT(PURCHASE_CARD), "480#JPY"}};

constexpr Token kGuideSteps[] = {EVENT(GUIDE_LVL1_BEGIN),  EVENT(GUIDE_LVL1_WIN),   EVENT(GUIDE_NAME),
                                 EVENT(GUIDE_NAME_FINISH), EVENT(GUIDE_LVL2_BEGIN), EVENT(GUIDE_LVL2_WIN),
                                 EVENT(GUIDE_MAIN_MENU),   EVENT(GUIDE_LVL3_BEGIN), EVENT(GUIDE_LVL3_WIN),
                                 EVENT(GUIDE_LVL4_BEGIN),  EVENT(GUIDE_LVL4_WIN),   EVENT(GUIDE_LVL4_LOSE)};
#undef EVENT

}  // namespace

void AdjustJP::Init() {
  UtilLog::Log("AdjustJP: starting");
  constexpr bool kMaySuppressLog = true;
  const std::string appToken = engine::Options::Text("adjust.appToken", "e9wnqz3pt7xb");
  engine::Native::Call(kKit, "start", {appToken, "production", kMaySuppressLog, "verbose"});
}

void AdjustJP::TriggerEvent(const std::string& etype, const std::vector<std::string>&) {
  UtilLog::Log("AdjustJP: event {}", GetNameFromType(etype));
  std::vector<Value> event{etype};
  if (const auto revenue = GetRevenueParams(etype)) {
    const std::vector<std::string> parts = engine::Text::Split(*revenue, "#");
    event.emplace_back(engine::Text::ToDouble(parts[0]).value());
    event.emplace_back(parts[1]);
  }
  engine::Native::Call(kKit, "trackEvent", event);
  UtilLog::Log("AdjustJP: event sent");
}

void AdjustJP::TriggerEventPay(int amount) {
  for (const Purchase& purchase : kPurchases) {
    if (purchase.diamonds == amount) TriggerEvent(purchase.token());
  }
}

void AdjustJP::TriggerEventGuide(int progress) {
  if (progress >= 0 && progress < std::ssize(kGuideSteps)) TriggerEvent(kGuideSteps[progress]());
}

void AdjustJP::TriggerEventLogin() { UtilLog::Log("AdjustJP: TriggerEventLogin is not implemented"); }
void AdjustJP::TriggerEventLevelUp(int) { UtilLog::Log("AdjustJP: TriggerEventLevelUp is not implemented"); }
void AdjustJP::TriggerEventUserRegist() { UtilLog::Log("AdjustJP: TriggerEventUserRegist is not implemented"); }

std::string AdjustJP::GetNameFromType(const std::string& etype) {
  for (const auto& [name, token] : kEvents) {
    if (token() == etype) return name;
  }
  return "";
}

std::optional<std::string> AdjustJP::GetRevenueParams(const std::string& etype) {
  for (const Purchase& purchase : kPurchases) {
    if (purchase.token() == etype) return purchase.revenue;
  }
  return std::nullopt;
}

}  // namespace Tolvane
