// The steps in which a reward reaches the player's records, but for amounts.
#pragma once

#include "rules/Duplicates.h"

namespace Tolvane::Mirel::Data::Entity {

class ObservablePlayer;
class Package;
class ServantCore;
struct LootList;

// An id that nobody knows costs only itself, and a line in the log.
class LootSteps {
 public:
  explicit LootSteps(const LootList& loot);  // which has to stay meanwhile

  // What the player has already becomes pieces and items.
  void AddServants();
  void AddWeapons();
  void AddFashions();

  void AddItems();     // and equipment
  void UnlockHeads();  // and their frames
  void UnlockGestures();
  void UnlockTitles();
  void UnlockServantImages();                                   // with those that are linked to them
  static void UnlockServantImage(int64_t servant, int serial);  // that one alone

 private:
  void Gain(const Piece& piece);

  const LootList& loot_;
  Duplicates duplicates_;
  ObservablePlayer& player_;
  ServantCore& servants_;
  Package& bag_;
};

}  // namespace Tolvane::Mirel::Data::Entity
