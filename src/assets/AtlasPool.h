// Finds the atlas that contains a sprite, by the sprite's name. Tables name only the sprite.
#pragma once

#include <string>
#include <string_view>
#include <unordered_map>

#include "assets/AssetsManager.h"

namespace Tolvane {

class AtlasPool {
 public:
  enum class UIAtlasTypes { Gray };

  static AtlasPool& getInstance();
  static void clear();  // releases the grey atlases
  static void DisposeAll() { clear(); }

  // Null if no atlas is known for the name. FashionIndex selects the atlas of a servant's outfit; 1 is the default
  // outfit.
  Asset<engine::Atlas> getAtlast(const std::string& name, int FashionIndex = 1);
  Asset<engine::Atlas> getAtlas(const std::string& spriteName, UIAtlasTypes uiAtlasType);  // a grey copy
  Asset<engine::Atlas> Item(const std::string& key);                                       // by its name in Atlases.inc
  Asset<engine::Atlas> GetAtlasCurrencyIcon();
  Asset<engine::Atlas> getEnemyDetail() { return Item("EnemyDetail"); }  // null so far, like the next
  Asset<engine::Atlas> getBattleHead() { return Item("BattleHead"); }
  Asset<engine::Atlas> getServantFashionAtlas(const std::string& name, int FashionIndex) {  // by name and suffix
    return getAtlast(FashionIndex == 0 ? name : name + std::to_string(FashionIndex));
  }

  // A screen that releases its assets when it closes sets its own kind here while it is open.
  static AssetsManager::AssetsType loadType();
  static void SetLoadType(AssetsManager::AssetsType type);

  // The frame around an item, by its quality of 1 to 5.
  static std::string getItemFrame(int quality);
  static std::string getItemPieceFrame(int quality) { return getItemFrame(quality) + "_s"; }

  // The large pictures of servants.
  template <class T>
  static Asset<T> GetServantImage(const std::string& imageInfo, int fashinIndex, AssetsManager::AssetsType sType) {
    std::string outfit = fashinIndex == 1 ? "" : Outfit(fashinIndex);
    return AssetsManager::LoadResources<T>("UI/UIImage/Servant00" + outfit + "_Image/" + imageInfo, sType);
  }
  template <class T>
  static Asset<T> GetServantImageBg(const std::string& imageInfo, int fashinIndex) {
    return GetServantSpecialImageBg<T>(imageInfo + "_bg", fashinIndex);
  }
  template <class T>
  static Asset<T> GetServantSpecialImageBg(const std::string& imageInfo, int fashinIndex) {
    return AssetsManager::LoadResources<T>("UI/UIImage/Servant00" + Outfit(fashinIndex) + "_Image/" + imageInfo,
                                           AssetsManager::AssetsType::Temp_1);
  }

 private:
  static std::string Outfit(int fashionIndex);  // "_01" for 2
  std::string KeyOf(const std::string& name, int FashionIndex);
  std::string ServantKeyOf(const std::string& name, int FashionIndex);
  bool Holds(const std::string& key, const std::string& sprite);

  std::unordered_map<std::string, Asset<engine::Atlas>> uiAtlasDict_;  // grey ones, by their names
};

}  // namespace Tolvane
