// The basic values of a player, as a row of numbers.
#pragma once

namespace Tolvane::Mirel::Data::Entity {

struct Player {
  using Row = std::array<Value, 16>;  // ID to ResetExpedition

  Player() = default;
  explicit Player(const Row& arguments) { Reset(arguments); }
  int Reset(const Row& arguments);  // returns 0; what is not a number keeps its default

  uint64_t ID = 0;
  int64_t RoleID = 10011001;
  int64_t RMB = 0;
  int Level = 15;
  int64_t Gold = 10000, Exp = 0;
  int Vit = 0, Vip = 0;
  int Vittime = 0;
  int64_t Updatevittime = 0;
  int FreeGoldDrawTime = 0;
  int64_t CDGoldDraw = 0;
  int FreeRMBDrawTime = 0, BuyVitTime = 0, BuyGoldTime = 0, ResetExpedition = 0;
};

}  // namespace Tolvane::Mirel::Data::Entity
