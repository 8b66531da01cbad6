// The tips of single kinds of resources, which add to the general one.
#pragma once

#include "ui/items/ResTips.h"

namespace Tolvane::Mirel::View::Panel {

// Adds the weapon's type and the servant that carries it.
class WeaponTips : public ResTips {
 public:
  void OpenPanel(std::shared_ptr<TipsBaseData> data, Ref<SceneObject> target) override;

  Ref<engine::Label> weaponTypeLabel, servantNameLabel;
  Ref<engine::Sprite> servantIcon;

  static void Describe(engine::TypeInfo<WeaponTips>& type);
};

// Reads as a weapon's, but shows the reward's own cell. Takes only a LotteryLootData.
class WeaponAndSvTips : public WeaponTips {
 public:
  void OpenPanel(std::shared_ptr<TipsBaseData> data, Ref<SceneObject> target) override;

 protected:
  void DrawHead() override;

 private:
  std::shared_ptr<UIRawResData> reward_;
};

// Adds whose outfit it is.
class FashionTips : public ResTips {
 public:
  void OpenPanel(std::shared_ptr<TipsBaseData> data, Ref<SceneObject> target) override;

  Ref<engine::Label> ownLabel;

  static void Describe(engine::TypeInfo<FashionTips>& type);
};

// Adds how long a month card lasts, and how many of its days are left.
class MonthCardTips : public ResTips {
 public:
  void OpenPanel(std::shared_ptr<TipsBaseData> data, Ref<SceneObject> target) override;

  Ref<engine::Label> daysLabel, remainDaysLabel;

  static void Describe(engine::TypeInfo<MonthCardTips>& type);
};

// Adds the VIP experience that the player has.
class VipExpTips : public ResTips {
 public:
  void OpenPanel(std::shared_ptr<TipsBaseData> data, Ref<SceneObject> target) override;

  Ref<engine::Label> expLabel;

  static void Describe(engine::TypeInfo<VipExpTips>& type);
};

// Names the favour that a reward gives by its amount.
class ServantFavorTips : public ResTips {
 public:
  void OpenPanel(std::shared_ptr<TipsBaseData> data, Ref<SceneObject> target) override;
};

}  // namespace Tolvane::Mirel::View::Panel
