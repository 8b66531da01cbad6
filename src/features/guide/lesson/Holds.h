// What lessons keep from the player for a while: a battle's time and controls, drags, the end of a loading screen.
#pragma once

namespace Tolvane::Mirel::Guide {

// Whoever takes something adds the function that gives it back, and whoever gives it back removes that again. The
// executor gives back what is left when no other lesson follows.
struct Holds {
  using Release = void (*)();
  static void Add(Release release);
  static void Remove(Release release);  // the latest of these
  static void GiveBack();
};

//   types.Add<BattleTask<&Hold<&PauseSkill, &ResumeSkill>>>("BattlePause");
//   types.Add<BattleTask<&Free<&ResumeSkill>>>("BattleResume");
template <void (*Take)(), Holds::Release release>
void Hold() {
  Take();
  Holds::Add(release);
}

template <Holds::Release release>
void Free() {
  Holds::Remove(release);
  release();
}

}  // namespace Tolvane::Mirel::Guide
