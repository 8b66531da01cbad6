// Pictures of the screen, and the problem reports that testers send with them.
#pragma once

#include <memory>
#include <string>

#include "engine/tasks/Routine.h"

namespace engine {
struct Image;
}

namespace Tolvane {

struct GUtilListenerEvent;

// What a report carries on its way to the server.
struct SendErrorScreenAndLogEvent {
  int title = -1;
  std::string info;
  std::shared_ptr<const engine::Image> screen;  // as it was when the report was sent
  std::string picture;                          // the same as it is posted
};

struct GUtilScreenShot {
  // Captures the screen at once, and posts it three seconds later with the log and the tester's account. Several
  // reports can be under way.
  static void SendErrorScreenAndLog(int sTitle, const std::string& sInfo);
  static void ZipErrorData(const GUtilListenerEvent& sEvent);   // makes a smaller picture, then sends
  static void SendErrorData(const GUtilListenerEvent& sEvent);  // the args of both: a SendErrorScreenAndLogEvent

  // These write a PNG file; an empty rectangle means the whole screen.
  static void Capture(const std::string& mFileName);
  static engine::Routine CaptureByRect(engine::Rect mRect, std::string mFileName);  // at the end of the frame
  static engine::Routine CaptureByCamera(Ref<engine::Camera> mCamera, engine::Rect mRect, std::string mFileName);
};

}  // namespace Tolvane
