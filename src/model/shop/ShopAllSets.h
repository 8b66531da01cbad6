// The shops that are open to the player, as the server last sent them.
#pragma once

#include "core/Provided.h"
#include "engine/viewmodel/Property.h"
#include "model/PropertyChangeedObservable.h"

namespace google::protobuf {
template <class T>
class RepeatedPtrField;
}
namespace shopmod {
class Goods;
class Shop;
}  // namespace shopmod

namespace Tolvane::Mirel::Data::Entity {

struct ShopGood {
  int64_t ShopGoodID = 0;
  int Price = 0;            // of one
  int Num = 0;              // how many more the player may buy; below 0: any number
  int Discount = 0;         // ten-thousandths off the price
  bool IsDiscount = false;  // it counts

  static void Describe(engine::TypeInfo<ShopGood>& type);
};

struct Shop {
  using GoodInfos = google::protobuf::RepeatedPtrField<shopmod::Goods>;

  Shop() = default;
  Shop(int64_t ID, const GoodInfos& goodInfos, int shopNum);
  ShopGood* GetGoodByID(int64_t id);  // null if there is none; valid until the next reply replaces all goods
  const ShopGood* GetGoodByID(int64_t id) const;

  int64_t ShopID = 0;
  int RemainShopItemNum = 0;  // how many more goods the player may buy here; below 0: any number
  int MaxShopItemNum = 0;
  std::vector<ShopGood> Goods;

  static inline Provided<void(int64_t good, int price)> NotePrice;  // of what costs money, in whole units

  static void Describe(engine::TypeInfo<Shop>& type);
};

// Shops that open, close and get new goods together. It is published when its goods, their stock or its state change.
class ShopSetInfo : public PropertyChangeedObservable {
 public:
  using ShopInfos = google::protobuf::RepeatedPtrField<shopmod::Shop>;

  void UpdateContent(int64_t id, int64_t timeLeft, bool AutoRefresh, bool ManualRefresh, int refreshCount,
                     int64_t startTime, int64_t stopTime, bool isOpen, const ShopInfos& shopinfos, int vip_Extra);
  bool CanShow() const;           // it is open now
  Shop* GetShopByID(int64_t ID);  // null if there is none; valid as long as its goods
  const Shop* GetShopByID(int64_t ID) const;

  bool OutOfDate() const { return outOfDate_; }  // its time has run out: it is to be fetched again
  void SetOutOfDate(bool outOfDate) {
    outOfDate_ = outOfDate;
    SelfChange();
  }
  void SetShopSetOutOfDate() { SetOutOfDate(true); }
  int RefreshCount() const { return refreshCount_; }  // by the player's own hand, today
  void SetRefreshCount(int count) {
    refreshCount_ = count;
    SelfChange();
  }

  void CountDown();  // what has gone by since it was last counted; at the end it is out of date

  int64_t SetID = 0;
  int64_t TimeLeft = 0;  // seconds until it gets new goods
  bool AutoRefresh = false, ManualRefresh = false;
  int64_t StartTime = 0, StopTime = 0;  // seconds since 1970; 0: IsOpen tells
  bool IsOpen = false;
  int VipExtra = 0;  // added to the VIP level that it asks for
  std::vector<Shop> Shops;

  static void Describe(engine::TypeInfo<ShopSetInfo>& type);

 private:
  bool outOfDate_ = false;
  int refreshCount_ = 0;
  double countedAt_ = 0;  // server seconds when TimeLeft was right
};

class ShopAllSets : public engine::Object {
 public:
  ShopAllSets();
  ~ShopAllSets() override;

  // Takes over one set of a reply; sets that it leaves out stay as they are.
  void UpdateShopSets(int64_t id, int64_t timeLeft, bool AutoRefresh, bool ManualRefresh, int refreshCount,
                      int64_t startTime, int64_t endTime, bool isOpen, const ShopSetInfo::ShopInfos& shops,
                      int VipExtra);
  Signal<const std::vector<int64_t>&> OnNewGoods;  // of these sets. Comes once for each reply, when it is booked.
  const std::vector<std::shared_ptr<ShopSetInfo>>& AllShopSetInfos() const { return shopSetInfos_; }
  ShopSetInfo* GetShopSetByID(int64_t ID) const;  // null when there is none
  void RefreshAllSetRefreshCount();               // a new day
  void RefreshCurrentRemainSeconds();             // once a second

  engine::Property<bool> ObservarSecretShop1State{false}, ObservarSecretShop2State{false};  // secret, weekend: open
  const std::vector<int64_t> Special1IDs, Special2IDs;                                      // their sets
  static std::vector<int64_t> SetsIn(int64_t bigSet);
  std::vector<int64_t> FreshSecretShopSets;                         // those that have just opened
  engine::Property<bool> ObservableFreshSecretShopSetState{false};  // told anew with each of them

  std::vector<int64_t> AllGoodsRMBBought;  // what the player has bought with money
  int64_t GoodsRMBTimes = 0;

  static void Describe(engine::TypeInfo<ShopAllSets>& type);

 private:
  std::vector<std::shared_ptr<ShopSetInfo>> shopSetInfos_;
};

}  // namespace Tolvane::Mirel::Data::Entity
