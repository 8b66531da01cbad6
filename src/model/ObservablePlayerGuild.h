// The player as a member of a guild.
#pragma once

#include "model/PropertyChangeedObservable.h"

namespace Tolvane::Mirel::Data::Entity {

class ObservablePlayerGuild : public PropertyChangeedObservable {
 public:
  void setContent(const ObservablePlayerGuild& guild) {
    isOpen_ = guild.isOpen_, guildState_ = guild.guildState_;
    SelfChange();
  }
  void UpdatePlayer(PropertyChangeedObservable&) {}  // the player's record has changed: opens guilds at their level

  bool IsOpen() const { return isOpen_; }
  int GuildState() const { return guildState_; }  // 1: a member
  int DonateCount() const { return donateCount_; }
  void SetDonateCount(int count) { donateCount_ = count, SelfChange(); }
  int DailyVitality() const { return dailyVitality_; }
  void SetDailyVitality(int vitality) { dailyVitality_ = vitality, SelfChange(); }

 private:
  bool isOpen_ = false;
  int guildState_ = 0, donateCount_ = 0, dailyVitality_ = 0;
};

}  // namespace Tolvane::Mirel::Data::Entity
