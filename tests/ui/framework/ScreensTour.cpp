#include "tour/Tour.h"

namespace Tolvane::Touring {
namespace {

// The mailbox starts a warm-up that also loads screens which have no template yet.
const Step kWarmUpMisses = Expect("assets/resources/ui/prefab/");

const Tour kScreens(
    {
        {"PlainBag", From::Lobby, {Tap("Bag")}, {"PlainScreen", "ResBarPanelController"}},
        {"PlainShop", From::Lobby, {Tap("Shop")}, {"PlainScreen"}},
        {"PlainMail", From::Lobby, {kWarmUpMisses, Tap("Mail")}, {"PlainScreen"}},
    },
    {
        {"MoneyGameControl", "Incomplete: the daily screen leads there"},
        {"UIMoneyGame", "Incomplete: the daily screen leads there"},
    });

}  // namespace
}  // namespace Tolvane::Touring
