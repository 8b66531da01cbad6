#include "features/media/LocalNotifications.h"

#include "engine/core/Services.h"

namespace Tolvane {
namespace {

struct Reminders {
  std::vector<LocalNotification> waiting;
};

std::vector<LocalNotification>& All() { return engine::Services::Get<Reminders>().waiting; }

}  // namespace

void LocalNotifications::Send(LocalNotification notification) { All().push_back(std::move(notification)); }

void LocalNotifications::Cancel(int id) {
  std::erase_if(All(), [id](const LocalNotification& each) { return each.id == id; });
}

const std::vector<LocalNotification>& LocalNotifications::Waiting() { return All(); }

}  // namespace Tolvane
