// A draw pool as the screens show it.
#pragma once

#include <optional>
#include <string>

#include "engine/base/DateTime.h"
#include "model/activities/Activity.h"
#include "model/shop/DrawArgu.h"

namespace Tolvane::Mirel::View::Panel {

class CrystalBallButton;

enum class LuckDrawTypes { BigActivity = 1, Gold = 2, Diamond = 3, OperatingActivity = 4 };  // kinds of pools
enum class DrawCountTypes { One = 1, Ten = 10 };

//   DrawInfo pool(LuckDrawTypes::Gold, 0, ball);
//   pool.UpdateInfo();                   // in each frame: prices, free draws and countdowns follow the record
//   pool.SetState(DrawCountTypes::Ten);  // one of its two buttons was chosen
//   view->ExecuteDraw(pool.Argument());
struct DrawInfo {
  using DrawActivityData = Data::Entity::DrawActivityData;
  enum class SpecialKinds { General = 0, JapanMultSpecial = 1 };  // of the button for ten draws
  enum class CurrencyTypes { Gold = 0, Item = 1 };

  static constexpr const char* GOLD_ICON = "Currency_Icon_Gold";
  static constexpr const char* DIAMOND_ICON = "Item40_200s";
  static constexpr const char* ACTIVITY_ICON = "Item40_200s";
  static constexpr const char* GOLD_BUTTON_BG_ICON = "Pattern_Coin";
  static constexpr const char* DIAMOND_BUTTON_BG_ICON = "Pattern_Diamonds";

  DrawInfo(LuckDrawTypes kind, int64_t sort, Ref<CrystalBallButton> ball);  // a pool that is always there
  DrawInfo(const DrawActivityData& activity, Ref<CrystalBallButton> ball);  // needs the activity's row

  void UpdateInfo();
  void SetState(DrawCountTypes count);
  bool IsFree() const { return drawCountType == DrawCountTypes::One && isFree; }
  bool IsJpMultSpecialDraw() const { return state == DrawArgu::kSpecialTen; }  // whatever the bag holds by now
  DrawArgu Argument() const { return {state, drawBaseId}; }

  // The pool
  LuckDrawTypes luckDrawType;
  int64_t sortIndex = 0;
  std::string name;
  std::string front, bg, button;       // its pictures; may be empty
  Ref<CrystalBallButton> crystalBall;  // shows it on the draw screen
  bool showProb = true;                // has published odds
  std::string tagArg;                  // its notice, "<title>=<id>"; empty: none

  // Its draw activity, if it has one
  std::optional<DrawActivityData> drawActivityData;
  bool isApDraw = false;
  int64_t drawBaseId = 0, actId = 0;  // of the activity, and of its row
  int cardPoolType = 0;               // a LuckDrawTypes, as the table has it
  engine::DateTime apCloseTime;

  // What the next draws guarantee
  bool showGuarantees = false;
  int guaranteesTimeCount = 0;   // draws until then
  bool isFirstRestrict = false;  // the first draw has a guarantee of its own

  // The two buttons
  CurrencyTypes currencyType = CurrencyTypes::Item;
  std::string currencyIcon;
  int drawCurrency = 0, drawTenCurrency = 0;  // the prices
  SpecialKinds multButtonSpecialKind = SpecialKinds::General;
  bool canFree = true;  // has free draws at all
  bool isFree = false, isFree10 = false;
  int freeCount = 0, freeCountMax = 0;  // used, and allowed
  engine::DateTime freeTime;            // of the next free single draw

  // The chosen button
  DrawCountTypes drawCountType = DrawCountTypes::One;
  int state = 0;           // its draw kind, as DrawArgu has it
  int needCurrency = 0;    // its price
  bool cacheFree = false;  // isFree, when it was chosen

  static void Describe(engine::TypeInfo<DrawInfo>& type);
};

using DrawInfoPtr = std::shared_ptr<DrawInfo>;

}  // namespace Tolvane::Mirel::View::Panel
