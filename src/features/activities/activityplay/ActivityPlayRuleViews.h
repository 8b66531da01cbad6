// They sit beside the panels of the rules, which run their commands through them and hear of the end.
#pragma once

#include "features/activities/activityplay/ActivityPlaySystemManager.h"

namespace Tolvane {

class ActivityPlaySystemManagerRule1View : public ActivityPlaySystemManagerViewBase {
  void Bind(ActivityPlaySystemManagerViewModel& vm) override;
};

class ActivityPlaySystemManagerView : public ActivityPlaySystemManagerViewBase {  // of rule 3
  void Bind(ActivityPlaySystemManagerViewModel& vm) override;
};

class ActivityPlaySystemManagerRule4View : public ActivityPlaySystemManagerViewBase {
  void Bind(ActivityPlaySystemManagerViewModel& vm) override;
};

class ApRule5View : public ActivityPlaySystemManagerViewBase {  // of the screen, each tower, and the exchange of keys
  void Bind(ActivityPlaySystemManagerViewModel& vm) override;
};

class ActivityPlayAttributeView : public ActivityPlaySystemManagerViewBase {  // of the attribute screen
  void Bind(ActivityPlaySystemManagerViewModel& vm) override;
};

}  // namespace Tolvane
