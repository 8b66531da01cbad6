// The tour: a row for each screen, with the steps that lead there. A folder keeps its rows in a file named *Tour.cpp.
//
//   const Tour kMail({
//       {"Mailbox", From::Lobby, {Tap("Mail")}, {"MailPanel"}},
//       {"MailContent", From::Lobby, {Tap("Mail"), Tap("list/mail#1")}, {"MailContentPanel"}},
//   });
//
// Each row is a test: it takes the steps, finds the classes on active objects, checks the layout in three screen
// shapes and leaves the screen, which must take its close action with it. The lobby that a row leaves as it was serves
// the next one, too. `scripts/shots` runs the same rows, each in a lobby of its own, and saves their pictures.
#pragma once

#include <functional>
#include <optional>
#include <string>
#include <vector>

#include "support/Player.h"

namespace Tolvane::Touring {

using Step = std::function<void(Player&)>;  // any lambda is a step, too

Step Tap(std::string control);
Step Type(std::string control, std::string text);
Step Back();
Step Close();  // by the topmost screen's own control named `close` or `back`, or else by the back key
Step WaitFor(std::string name, float seconds = 10);
Step Wait(float seconds);
Step Expect(std::string text);

enum class From { Start, Lobby };

struct Row {
  std::string name;  // of the test and the picture: letters and digits
  From from = From::Lobby;
  std::vector<Step> steps;
  std::vector<std::string> classes;  // that it shows, by their registered names
  // The steps that close it; the first class must be gone after them. Empty for a screen that has no way back.
  std::vector<Step> leave = {Close()};
  PlayerSetup setup;
  std::optional<int> closeActions;  // that wait afterwards, if the steps end in a battle or on another screen
};

// Fails, by the name of the class, if the steps do not close the screen, or if afterwards the back key has not the
// number of close actions that it had before the screen opened.
void Leave(Player& player, const std::string& className, const std::vector<Step>& steps, int closeActions);

// A class of screen that no row shows. The row that shows it one day fails, so that the reason goes.
struct Unreached {
  std::string name;
  std::string reason;
};

class Tour {
 public:
  explicit Tour(std::vector<Row> rows, std::vector<Unreached> unreached = {});

  // Of all tables:
  static std::vector<std::string>& ShownClasses();
  static std::vector<Unreached>& UnreachedClasses();
};

}  // namespace Tolvane::Touring
