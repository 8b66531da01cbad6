#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

const Tour kServants(
    {
        {"ServantList", From::Lobby, {Tap("dock/servants"), Wait(0.5f)}, {"ServantListPanelController"}},
    },
    {
        {"ShowServantListController", "has no behaviour, and no template carries it"},
    });

}  // namespace
}  // namespace Tolvane::Touring
