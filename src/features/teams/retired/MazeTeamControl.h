// A row of slots with the expedition's team and whom the player has picked for it.
#pragma once

#include <string>
#include <vector>

#include "engine/ui/UiEvents.h"

namespace Tolvane {

class MazeTeamControl : public engine::Component {
 public:
  void Init();                 // with the picks that are confirmed
  void Chagne();               // with those that are not yet
  int SaveServantNum() const;  // how many of them are the player's own

  std::vector<Ref<engine::Sprite>> items;  // the slots; each has a mark as its first child

  static void Describe(engine::TypeInfo<MazeTeamControl>& type);

 private:
  const std::vector<int64_t>& Picks() const;
  void SetUI();
  void SetInitUI();
  void Fill(int first, int count, const char* frame, const char* mark, bool isPicked);

  bool isInit_ = false;
};

// Parts of older servant screens, which only templates name.

class ItemShow : public engine::Component, public engine::UiHandler {  // a tap shows its text as a tip
 public:
  std::string text;
  void OnClick() override;
  static void Describe(engine::TypeInfo<ItemShow>& type);
};

class SynthesisEquipment : public engine::Component {
 public:
  static void Describe(engine::TypeInfo<SynthesisEquipment>&) {}
};

class SvSndRes : public engine::Component {
 public:
  static void Describe(engine::TypeInfo<SvSndRes>&) {}
};

}  // namespace Tolvane
