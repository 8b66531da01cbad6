// What a player may show of himself, and where his VIP experience came from.
#pragma once

#include <cstdint>
#include <string>
#include <vector>

namespace vipmod {
class OneDayVipExp;
}

namespace Tolvane::Mirel::Data::Entity {

// The player's lists hold all that the tables offer; `Unlock` tells what he owns. Texts are in the language that was
// set when the list was made.
struct HeadIcon {
  int64_t ID = 0;
  std::string Resource, Name;
  bool Unlock = false;

  static void Describe(engine::TypeInfo<HeadIcon>& type);
};

struct HeadIconBox {  // the frame around it
  int64_t ID = 0;
  std::string Resource, Name;
  bool Unlock = false;

  static void Describe(engine::TypeInfo<HeadIconBox>& type);
};

struct UserTitle {
  int64_t ID = 0;
  std::string Icon, Name;
  int64_t Activity_Game = 0;  // the activity that grants it
  bool Unlock = false;

  static void Describe(engine::TypeInfo<UserTitle>& type);
};

struct BordAction {  // a pose of the character in the lobby
  int64_t ID = 0;
  std::string Icon, Name;
  int64_t Activity_Game = 0;
  bool Unlock = false;

  static void Describe(engine::TypeInfo<BordAction>& type);
};

struct CharactorInteraction {
  int64_t ID = 0;
  std::string Icon, Name, Description;
  bool Unlock = false;

  static void Describe(engine::TypeInfo<CharactorInteraction>& type);
};

struct VipExp {
  int Exp = 0;
  int Source = 0;  // as the server numbers them

  static void Describe(engine::TypeInfo<VipExp>& type);
};

struct DayVipExp {
  static DayVipExp Of(const vipmod::OneDayVipExp& day);

  int Exp = 0;  // gained that day
  std::vector<VipExp> ExpBySource;
  int TodayExpireVipExp = 0;  // lost that day

  static void Describe(engine::TypeInfo<DayVipExp>& type);
};

struct TimedRmb {  // diamonds that are there for a time
  int64_t Value = 0;
  int64_t Time = 0;  // seconds since 1970

  static void Describe(engine::TypeInfo<TimedRmb>& type);
};

}  // namespace Tolvane::Mirel::Data::Entity
