// Requests of the draws. The draw's cost is taken by who sends them.
#pragma once

#include "net/requests/GameRequest.h"

namespace Tolvane::Mirel::Data::NetIO {

// Paid with gold
class GoldDrawSingle : public LootRequest {
 public:
  GoldDrawSingle();
};
class GoldDrawTen : public LootRequest {
 public:
  explicit GoldDrawTen(const std::string& times);
};

// Paid with the draw item
class RmbDrawSingle : public LootRequest {
 public:
  RmbDrawSingle();
};
class RmbDrawTen : public LootRequest {
 public:
  explicit RmbDrawTen(const std::string& times);
};

// From the pool of the activity play, and from that of a draw activity, which its id names
class ActivityPlayDraw : public LootRequest {
 public:
  explicit ActivityPlayDraw(const std::string& times);
  std::string offlineValue() const override { return times_; }

 private:
  std::string times_;
};
class ActivityDrawSpecial : public LootRequest {
 public:
  ActivityDrawSpecial(const std::string& times, const std::string& baseid);
  std::string offlineValue() const override { return times_; }

 private:
  std::string times_;
};

// A draw whose result is known before: the reply has none.
class FakeDraw : public CommonRequest {
 public:
  explicit FakeDraw(const std::string& fakeid);
};

}  // namespace Tolvane::Mirel::Data::NetIO
