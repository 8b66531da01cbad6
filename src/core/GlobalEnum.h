// Enumerations that server, tables and screens share; their numbers are part of the data.
#pragma once

namespace Tolvane {

struct GlobalEnum {
  enum class InstanceType { OtherInstance = 0, CoreInstance = 1, NormalInstance = 2, EliteInstance = 3 };
  enum class CombatAttrType {
    HP = 0,
    PATK = 1,
    MATK = 2,
    PDEF = 3,
    MDEF = 4,
    HR = 5,
    DR = 6,
    IPDR = 7,
    IMDR = 8,
    PCR = 9,
    MCR = 10,
    PCM = 11,
    MCM = 12
  };
  enum class PropertyType {
    HP = 0,
    PATK = 1,
    MATK = 2,
    PDEF = 3,
    MDEF = 4,
    HV = 5,
    DV = 6,
    IPDV = 7,
    IMDV = 8,
    PCV = 9,
    MCV = 10,
    PCMV = 11,
    MCMV = 12,
    HR = 13,
    DR = 14,
    IPDR = 15,
    IMDR = 16,
    PCR = 17,
    MCR = 18,
    PCM = 19,
    MCM = 20,
    EnergyRestoreTime = 99,
    EnergyRestoreKillingTime = 100,
    EnergyRestoreAttacked = 101,
    EnergyRestoreInjured = 102
  };
  enum class SpellType { CommonSpell = 1, ActiveSpell = 2, PassiveSpell = 3, WeaponSpell = 4 };
  enum class ItemType { ServantPiece = 1, EquipPiece = 2, Supply = 3 };
  enum class InstanceSetType { Test = 0, Main = 1, Daily = 2 };
  enum class PackageTypes { Equip = 0, Item = 1 };
  enum class ResItemType {
    None = 0,
    ServantShard = 1,
    EquipShard = 2,
    Consumable = 3,
    WeaponShard = 4,
    Curreny = 5,
    Goods = 6,
    Display = 9
  };
  enum class ResConsumableItemType {
    None = 0,
    WeaponExp = 1,
    ServantExp = 2,
    Stamina = 3,
    Gold = 4,
    Chest = 5,
    ActivityBuff = 6,
    ActivityCurrency = 7,
    Chest2 = 8,
    SPWeaponExp = 9,
    FashionChest = 13,
    ItemChest = 14,
    ChooseItemChest = 15,
    Ticket = 16
  };
  enum class ResType {
#define RES_TYPE(name, number) name = number,
#include "core/ResTypes.inc"
#undef RES_TYPE
  };
  enum class ResQuality { None = 0, White = 1, Green = 2, Blue = 3, Purple = 4, Orange = 5 };
  enum class ServantItemTypes { HAVENOTSERVANT = 0, HAVESERVANT = 1, CANHAVENSERVANT = 2 };
  enum class MainItemType { Nomal = 0, Special = 1 };
  enum class GuildPrivilege { Member = 1, Admin = 2, President = 4 };
  enum class ResouceType {
    Stamina = 12,
    Gold = 13,
    Maze = 14,
    Red = 15,
    Yellow = 16,
    Blue = 17,
    Green = 18,
    Association = 19,
    Contribution = 20,
    Vip = 21,
    ActivityStamina = 22,
    Draw = 23,
    ActivityStory = 26,
    BranchLineStory = 27,
    RecycleCurrency = 28,
    Prestige = 70,
    Diamond = 99,
    ItemCurrency = 101,
    DrawItem = 200,
    Fashion = 201,
    ActivitySpeedUp = 202,
    ActivityCurrency = 999,
    ActivityCurrency2 = 1000
  };
};

}  // namespace Tolvane
