// Month cards send their gift by mail: on the day of the purchase, and on each that follows.
#include <map>

#include "config/NeededRow.h"
#include "config/TypeCsvItem.h"
#include "config/TypeCsvItemClient.h"
#include "config/TypeCsvMonthCard.h"
#include "core/GUtilListener.h"
#include "core/GUtilTime.h"
#include "engine/core/Services.h"
#include "model/GameState.h"
#include "model/UserInfo.h"
#include "model/player/Mail.h"
#include "model/player/ObservablePlayer.h"
#include "net/offline/OfflineBooks.h"
#include "net/requests/PaymentRequests.h"
#include "net/requests/RoleRequests.h"
#include "proto/mail.pb.h"
#include "rules/ItemContents.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

struct Passes {
  std::map<int, int64_t> mailed;  // the day of each card's last mail
};

int CountCards() { return static_cast<int>(CurrentPlayer().MonthCardDays().size()); }

void Send(const TypeCsvMonthCard& card) {
  const TypeCsvItem* gift = NeededRow(&ManagerCsv::GetItem, card.item_id);
  const TypeCsvItemClient* look = gift ? NeededRow(&ManagerCsv::GetItemClient, gift->item_client_id) : nullptr;
  if (!look) return;
  const int64_t now = GUtilTime::toUtcTimestamp();
  mailmod::MailDetail mail;
  mail.set_mailid(fmt::format("card{}-{}", card.ID, now));
  mail.set_title(GameTables().GetName(look->item_name));
  mail.set_from(GameTables().GetNameStatic("Shop"));
  mail.set_content(GameTables().GetName(look->item_desc));
  mail.set_receivetime(engine::DateTime::FromUnix(now).Format("yyyy-MM-dd HH:mm:ss"));
  mail.set_haveattach(true);
  mail.set_attachid(card.item_id);
  for (const ItemContent& each : ContentsOf(*gift)) Add(*mail.mutable_attachs(), each);
  Entity::Mail& mails = CurrentUser().GetMails();
  mails.getSpecialMails().Insert(0, std::make_shared<Entity::ObservableSingleMail>(mail));
  mails.SetNewMailNum(mails.NewMailNum() + 1);
}

void SendAll() {
  const int64_t today = CurrentPlayer().Time0();
  for (int id = 1; id <= CountCards(); ++id) {
    const TypeCsvMonthCard* card = GameTables().GetMonthCard(id);
    int64_t& last = engine::Services::Get<Passes>().mailed[id];
    if (card && CurrentPlayer().GetMonthCardSendById(id) && std::exchange(last, today) != today) Send(*card);
  }
}

void ForgetPasses(const RoleLoginLogic&) { engine::Services::Get<Passes>().mailed.clear(); }

void Deliver(const ShopCheckPayment&) {
  constexpr float kShipped = 2;  // seconds until the player has what he paid for
  GUtilListener::calledTime(&SendAll, kShipped);
}

}  // namespace

void BeginDayOfPasses() {
  Entity::ObservablePlayer& player = CurrentPlayer();
  for (int id = 1; id <= CountCards(); ++id) {
    const int days = player.GetMonthCardDayById(id);
    player.SetMonthCardSendById(id, days > 0);
    player.SetMonthCardDayById(id, std::max(days - 1, 0));
  }
  SendAll();
}

void OfflineBooks::KeepPasses() {
  On(&ForgetPasses);
  On(&Deliver);
}

}  // namespace Tolvane::Mirel::Data::NetIO
