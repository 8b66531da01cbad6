// The small window that shares a picture of the screen, in editions with a network for that.
#pragma once

#include "ui/framework/GUtilUISuper.h"

namespace Tolvane {

class UIShare : public GUtilUISuper {
 public:
  static constexpr int kAfterServant = 1, kFromSettings = 2;  // what has opened it

  static void Show(int ShowType);
  static void Hide();
  static bool HasTarget();  // whether this edition can share

  // The buttons, by their names
  void Mask() { Hide(); }
  Function BackAction() override { return ShowType == kFromSettings ? Function(&Hide) : Function(); }
  void kakaotalk();
  void facebook();
  void twitter();

  int ShowType = kAfterServant;

  void Start() override;
  static void Describe(engine::TypeInfo<UIShare>& type);

 private:
  static const char* TargetOfEdition();  // null without one
};

}  // namespace Tolvane
