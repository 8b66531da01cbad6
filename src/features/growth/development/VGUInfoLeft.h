// The two blocks of facts below a servant: its rank, and its level.
#pragma once

#include <vector>

#include "engine/ui/UiEvents.h"
#include "features/growth/development/HubPanel.h"

namespace Tolvane::Mirel::View::Panel {

class UIImageChooser;

// Each draws what its template has. A press shows all ranks.
class VGUInfoLeft : public HubPanel<SingleServantEvent>, public engine::UiHandler {
 public:
  void UpdatePanel() override;
  void OnPress(bool isPress) override;

  Ref<engine::Sprite> rankIcon, rankNameIcon;
  Ref<engine::Label> fightingValue, rankLevelLabel;
  std::vector<Ref<UIImageChooser>> starImageList;  // the first image is a star, the second an empty place
  int64_t servantId = 0;
  int star = 0, rank = 0, svcs = 0;

  void OnEnable() override;
  static void Describe(engine::TypeInfo<VGUInfoLeft>& type);
};

class VGUInfoLeftCommon : public HubPanel<SingleServantEvent> {
 public:
  void UpdatePanel() override;

  Ref<engine::Label> expLabel, expLimitLabel, levelLabel;
  Ref<engine::Sprite> expBar;
  int64_t exp = 0, expLimit = 0;
  int level = 0;

  void OnEnable() override;
  static void Describe(engine::TypeInfo<VGUInfoLeftCommon>& type);
};

}  // namespace Tolvane::Mirel::View::Panel
