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
#include "net/requests/MailRequests.h"
#include "net/requests/PaymentRequests.h"
#include "net/requests/RoleRequests.h"
#include "offline/OfflineBooks.h"
#include "proto/mail.pb.h"
#include "rules/ItemContents.h"

namespace Tolvane::Mirel::Data::NetIO {
namespace {

struct Passes {
  std::map<int, int64_t> mailed;                                  // the day of each card's last mail
  std::vector<std::pair<const TypeCsvMonthCard*, int64_t>> sent;  // all mails, with their time
};

int CountCards() { return static_cast<int>(CurrentPlayer().MonthCardDays().size()); }

// In the player's language. Nullopt without a gift.
std::optional<mailmod::MailDetail> MailOf(const TypeCsvMonthCard& card, int64_t time) {
  const TypeCsvItem* gift = NeededRow(&ManagerCsv::GetItem, card.item_id);
  const TypeCsvItemClient* look = gift ? NeededRow(&ManagerCsv::GetItemClient, gift->item_client_id) : nullptr;
  if (!look) return std::nullopt;
  mailmod::MailDetail mail;
  mail.set_mailid(fmt::format("card{}-{}", card.ID, time));
  mail.set_title(GameTables().GetName(look->item_name));
  mail.set_from(GameTables().GetNameStatic("Shop"));
  mail.set_content(GameTables().GetName(look->item_desc));
  mail.set_receivetime(engine::DateTime::FromUnix(time).Format("yyyy-MM-dd HH:mm:ss"));
  mail.set_haveattach(true);
  mail.set_attachid(card.item_id);
  for (const ItemContent& each : ContentsOf(*gift)) Add(*mail.mutable_attachs(), each);
  return mail;
}

void Send(const TypeCsvMonthCard& card) {
  const int64_t now = GUtilTime::toUtcTimestamp();
  const auto mail = MailOf(card, now);
  if (!mail) return;
  engine::Services::Get<Passes>().sent.emplace_back(&card, now);
  Entity::Mail& mails = CurrentUser().GetMails();
  mails.getSpecialMails().Insert(0, std::make_shared<Entity::ObservableSingleMail>(*mail));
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

// The mailbox is fetched anew when the player chooses another language. The newest stand first.
void TellMails(const MailFatchAll&, mailmod::MailResult& reply) {
  auto& mails = *reply.mutable_specialmail();
  for (const auto& [card, time] : engine::Services::Get<Passes>().sent) {
    *mails.Add() = MailOf(*card, time).value();
    std::rotate(mails.begin(), mails.end() - 1, mails.end());
  }
}

void ForgetPasses(const RoleLoginLogic&) { engine::Services::Get<Passes>() = {}; }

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
  On(&TellMails);
  On(&Deliver);
}

}  // namespace Tolvane::Mirel::Data::NetIO
