// Reminds the player of the game while it is away.
#pragma once

#include <optional>
#include <string>
#include <vector>

#include "config/TypeCsvPush.h"

namespace Tolvane {

// Lives for the whole run. The reminders of the Push table are handed to the phone when the game is paused, and taken
// back when it comes to the front again.
class UtilLocalMessage : public engine::Component {
 public:
  enum Repeat { kOnce, kDaily, kWeekly };

  // The next moment of a row, in UTC; its own time is that of the region. None for a moment that has passed and does
  // not repeat, and for a row of an unknown type. Throws if the time cannot be read.
  static std::optional<engine::DateTime> NextTime(const TypeCsvPush& row, engine::DateTime utc, int hourOffset);

  void notificationMessage(const std::string& title, const std::string& message, engine::DateTime date, Repeat repeat);
  void cleanNotification();

  std::vector<TypeCsvPush> _csvPushList;  // those of the edition

  void Awake() override;
  void Start() override;
  void OnPause(bool paused) override;
  static void Describe(engine::TypeInfo<UtilLocalMessage>& type);
};

}  // namespace Tolvane
