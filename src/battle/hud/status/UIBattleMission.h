// The panel that names the level's objective and follows its progress.
#pragma once

#include <string>
#include <vector>

#include "battle/hud/HudWindow.h"

namespace Tolvane {

// It slides in when the battle starts and out again after a few seconds, unless the player has used its arrow.
class UIBattleMission : public HudWindow {
 public:
  // Of the running level. Each is empty for an objective that has none.
  static std::string formatLabelType();
  static std::string formatSpriteName();
  static std::string formatLabelInfo();
  static std::string TallyOf(const std::string& name, int killed, int total, bool areFoes);  // areFoes: that must fall
  static std::string formatInt(int value);  // from 10000 on in whole ten thousands

  void btnShow();
  void btnShowMouseDown();
  void btnShowCallTimeHD();

  void Start() override;
  void Update() override;
  static void Describe(engine::TypeInfo<UIBattleMission>& type);

 private:
  // The units that share a display name, and their line.
  struct Target {
    std::string name;
    int total = 0;
    int killed = 0;
    Ref<engine::Label> label;
  };

  void initView();
  void ListTargets(const Ref<engine::Label>& firstLine);
  void CountKills();
  void DrawTarget(const Target& target) const;
  void ShowDamageBar();
  void FillDamageBar() const;

  std::vector<Target> targetData_;
  Ref<engine::Sprite> viewScroll_;
  bool isShow_ = false;  // slid in
  std::string callTimeKey_;
};

}  // namespace Tolvane
