// The static helpers that all screens and the activity scripts share. Each subject has a source file of its own.
#pragma once

#include <string>
#include <vector>

#include "assets/AssetsManager.h"
#include "config/RowTypes.h"
#include "core/Function.h"
#include "core/Provided.h"
#include "model/bag/LootList.h"
#include "model/bag/Rarity.h"

namespace Tolvane {
struct DrawResultData;
class HeroSwitchSkin;
class LotteryLootData;
class WebView;
}  // namespace Tolvane

namespace Tolvane::Mirel::View::Panel {

// One level of an attribute that the player raises during an activity.
struct ActivityGameDataPropInfo {
  int type = 0;
  int price = 0;
  int rate = 0;
  int value = 0;

  bool operator==(const ActivityGameDataPropInfo&) const = default;
  static void Describe(engine::TypeInfo<ActivityGameDataPropInfo>& info);
};

class UITool : public Rarity {
 public:
  // The interface's root
  static Ref<engine::UiRoot> GetMainUIRoot();  // the lobby's, or else the oldest; null without any
  static Ref<engine::Camera> GetMainCamera();
  static int GetUIMainLayer();

  // Copies a template under the main root. Returns null, with an error line, if the template is missing.
  template <class T>
  static Ref<T> GetPanel(const std::string& prefabPath, AssetsManager::AssetsType type) {
    const Ref<SceneObject> instance = GetPanelObject(prefabPath, type);
    return instance ? instance->Get<T>() : nullptr;
  }
  static Ref<SceneObject> GetPanelObject(const std::string& prefabPath, AssetsManager::AssetsType type);
  static void Refresh(Ref<engine::Component> component);  // the panels on its object redraw at the end of the frame

  // Objects and widgets
  static void DestroyChildren(Ref<SceneObject> object);
  static std::string GetObjectPath(Ref<SceneObject> node, bool includeSelf);  // "/A/B/C"
  static std::string GetObjectPath(Ref<SceneObject> child, Ref<SceneObject> parent, bool includeSelf,
                                   bool includePrefix);
  static void TextureFillScreen(Ref<engine::TextureWidget> texture);
  // Shows a number as the sprites prefix + digit, on copies of the container's first child.
  static void Label2ImageLabel(Ref<SceneObject> container, int64_t value, const std::string& prefix);
  static void SetHeroInteractiveState(Ref<HeroSwitchSkin> hero, bool isActive);
  static Vec2 GetCirclePos(Vec2 centre, float degrees, float radius);
  static constexpr const char* kFrameAtlas = "UI/FormalAtlas/NewFrame/NewFrame";
  static constexpr const char* kButtonAtlas = "UI/FormalAtlas/NewButton/NewButton";
  static void LoadMissingAtlas(std::initializer_list<Ref<engine::Sprite>> sprites, const char* atlasPath);

  // Touches are blocked until the latest end that has been asked for, or until EnabledInput.
  static void DisabledInput(float duration);
  static void EnabledInput();

  // The edition
  static bool IsJpPlatform();
  static bool IsKrPlatform();
  static bool CanShowShare();
  static Ref<WebView> OpenWeb(const std::string& url);

  // Colours and markup
  static std::string GetRichTextColorStart(Color color);  // "[RRGGBBAA]"
  static std::string GetRichTextColorEnd() { return "[-]"; }
  static std::string GetRichText(const std::string& text, Color color);
  static Color ParseHex2Color(const std::string& hex);  // "#RRGGBB" or "#RRGGBBAA"; white for other texts
  static Color GetRankLevelTextColor(int level);        // white outside 1 to 10

  // Numbers as words
  static std::string GetNumText(int num);               // 0 to 9 in the edition's language; others in digits
  static std::string GetSimpleChineseNumText(int num);  // in digits unless the language is simplified Chinese

  // Times and dates. Time stamps are seconds since 1970 UTC.
  struct TimeSpan {
    int64_t ticks = 0;  // of 100 ns
  };
  static int64_t Sec2Ticks(int64_t seconds);
  static TimeSpan Sec2TimeSpan(int64_t seconds) { return {Sec2Ticks(seconds)}; }
  static std::string GetTimeSpanStr(int64_t seconds) { return GetTimeSpanStr(Sec2TimeSpan(seconds)); }
  static std::string GetTimeSpanStr(TimeSpan span);  // its two largest units: "1d2h", "2m5s", "45s"
  static engine::DateTime TimeStamp2DateTime(int64_t seconds) { return engine::DateTime::FromUnix(seconds); }
  static int64_t DateTime2TimeStamp(engine::DateTime date);  // to the nearest second
  static engine::DateTime GetDateTime(int64_t value);        // of a table's yyyyMMddHHmmss; 1970 if that is no date
  static engine::DateTime GetResetTime();                    // the next daily reset

  // A servant's rank, 1 to 15, is a colour and a step within that colour.
  enum class RankColors { White = 1, Green, Blue, Violet, Orange };
  static RankColors GetRankColor(int rank);
  static int GetRankLevel(int rank);
  static std::string GetRankIcon(int rank);
  static std::string GetRankNameIcon(int rank);
  static std::string GetRankPrepareHead(int rank);

  // Attributes and styles. A number outside its table gives an empty text.
  static std::string GetAttributeIext(int64_t id);
  static std::string GetAttributeIcon(int64_t id, const std::string& prefix, const std::string& suffix);
  static std::string GetServantStyle(int style);

  // The sprite names of weapons
  static std::string GetWeaponSuffix(int skinIndex);
  static std::string GetWeaponIcon(int64_t weaponId, int skinIndex);
  static std::string GetWeaponImage(int64_t weaponId, int skinIndex);
  static std::string GetWeaponMiniIcon(int64_t weaponId, bool isAwake);
  static std::string GetWeaponTypeIcon(int weaponType);
  static std::string GetWeaponQulityBg(int rare) { return GetWeaponRareIcon(rare, "Weapon_Qulity_"); }
  static std::string GetWeaponType(int weaponType) { return ""; }  // the types have no names

  // The texts of items, activities and help pages
  static std::string GetItemTypeName(int64_t itemId);
  static std::string GetActivityDesc(int64_t activityId);
  static std::string GetActivityIcon(int64_t activityId);
  static std::string GetActivityGamesDataDesc(int64_t id);  // of an activity's buff, with its numbers filled in
  // The kinds by which monsters grow stronger are "hp", "attack", "phydef" and "magicdef".
  static std::string GetActivityMobModulusDesc(const std::string& kind);
  static std::string GetActivityMobModulusIcon(const std::string& kind);
  static std::string LoadHelpText(const std::string& key);  // the lines key_0 to key_299 that exist

  // The cells of a reward: the single loots, then each weapon combined with the servant that came with it. A weapon
  // without its servant gets no cell. Given the server's records, the cells follow their order, and those that match
  // no record are left out.
  using LootCells = std::vector<LotteryLootData>;
  static LootCells GetLootDataList(const std::vector<DrawResultData>& weapons, std::vector<DrawResultData> loots,
                                   const Data::Entity::LootObjects* originalLoots = nullptr);
  static LootCells GetLootDataList(std::vector<DrawResultData> loots);
  static LootCells GetLootFromSpecialServiceCsv(int64_t id);
  static LootCells GetReward(int64_t rankId);
  static LootCells GetItemSets(int64_t itemId);  // what a chest holds

  // What a weapon and its servant turn into when the player has them already
  static LootCells GetServantResolve(const LotteryLootData& pair);
  static int GetServantPieceCount(const LotteryLootData& pair);
  static LootCells GetWeaponResolve(const LotteryLootData& pair);

  enum class LootDisplayType { PackageIcon, Num };
  static LootDisplayType GetLootDisplayType(int lootType);
  // Returns whether the loot has an acquisition animation. Plays it only if there is an action to run after it.
  static inline Provided<bool(const LotteryLootData& loot, Function onComplete)> TryPlayLootAnim;

  // A servant's pictures are numbered from 1, the default one. A call with `isDefaultImage` serves only that one, a
  // call without it only the others.
  static std::string GetServantImagePath(int64_t servantId, int serial, const std::string& suffix);  // empty if none
  static Asset<engine::Texture> GetServantImage(int64_t servantId, bool isDefaultImage, int serial);
  static Ref<SceneObject> GetServantDynamicImage(int64_t servantId, bool isDefaultImage, int serial);
  static void UnloadServantImage(int64_t servantId, bool isDefaultImage, int serial);
  static Asset<engine::Texture> GetServantImageBg(int64_t servantId, int serial);
  static const TypeCsvServantImage* GetServantImageTableData(int64_t servantId, int serial);
  static int GetServantImageSerial(int64_t servantId, int64_t mercenaryRoleId);  // the picture to show

  // Table look-ups
  static std::string GetWeaponPrefab(int64_t weaponId, int promoteLevel);
  static int GetWeaponIndex(int64_t weaponId);                              // -1 for an unknown weapon
  static std::vector<const TypeCsvServantWeapon*> GetServantWeaponTable();  // the visible ones
  static int GetCharacterTotalExp(int level, int exp);
  static const TypeCsvRank* GetRankTD(int serial, int64_t levelType, int section);  // null if there is none
  static ActivityGameDataPropInfo GetActivityGameDataInfo(int64_t id, int attribute);

  // The marker for stories that can be unlocked and that the player has not been shown since the program started
  static bool PlayNewStoryTipsAnim(int groupType);
  static void SaveCanUnlockStory();

  static void Describe(engine::TypeInfo<UITool>& type);

 private:
  // Describe, by source
  static void DescribeScene(engine::TypeInfo<UITool>& type);
  static void DescribeTexts(engine::TypeInfo<UITool>& type);
  static void DescribeLoot(engine::TypeInfo<UITool>& type);
  static void DescribeTables(engine::TypeInfo<UITool>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
