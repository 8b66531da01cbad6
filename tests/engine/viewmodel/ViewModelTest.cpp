#include "engine/viewmodel/ViewModelContainer.h"

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>

#include "../Heard.h"
#include "engine/base/Errors.h"
#include "engine/core/Services.h"
#include "engine/data/Json.h"

namespace engine {
namespace {

// What outlives all sets: a record of the player.
struct PlayerRecord {
  Property<int64_t> Gold;
  Delegate<void()> reply;
};
PlayerRecord* player = nullptr;

struct MailItemViewModel : ViewModel {
  Property<int64_t> Id{this, "Id"};
};
struct MailViewModel : ViewModel {
  static constexpr const char* kName = "Mail";
  Property<int> NotRead{this, "NotRead", 2};
  Property<std::string> Owner{this, "Owner"};
  Children<MailItemViewModel> Items{this, "Items"};
  Command<int64_t> Read{this, "Read"};
  Command<> Finished{this, "Finished"};
  Computed<std::string> Title{this, "Title", {this, &MailViewModel::ComputeTitle}, {&NotRead, &Owner}};
  std::string ComputeTitle() {
    ++computed;
    return Owner.Get() + ":" + std::to_string(NotRead);
  }
  int computed = 0;
};
struct ShopViewModel : ViewModel {};

template <class VM>
struct TestController : Controller<VM> {
  Inject<MailViewModel> Mail{this, "Mail"};
  Inject<ShopViewModel> Nobody{this, "Nobody"};
};
struct MailItemController : TestController<MailItemViewModel> {};
struct MailController : TestController<MailViewModel> {
  Inject<MailItemController> items{this};
  void Wire(MailViewModel& vm) override { On(vm.Read, &MailController::Read); }
  void Initialize(MailViewModel& vm) override {
    heard.push_back("mail");
    vm.AddBinding(player->Gold.Subscribe([](int64_t gold) { heard.push_back("gold " + std::to_string(gold)); }));
    vm.Items.Add(items->Create());
  }
  void Read(MailViewModel& vm, const int64_t& id) {
    vm.NotRead = vm.NotRead - 1;
    heard.push_back("read " + std::to_string(id));
    player->reply = {this, &MailController::OnReply};
    vm.Finished();
  }
  void OnReply() { heard.push_back("reply"); }
};
struct ShopController : TestController<ShopViewModel> {
  void Initialize(ShopViewModel&) override { heard.push_back("shop knows " + Mail->Identifier); }
};

struct ViewModels : testing::Test {
  ViewModels() {
    player = &record;
    heard.clear();
  }
  ~ViewModels() override { Services::Reset(); }

  ViewModelContainer& Begin() {
    auto& set = ViewModelContainer::Begin();
    set.Add<ShopController>("Shop");
    set.Add<MailController>("Mail");
    set.Add<MailItemController>();
    set.Setup();
    return set;
  }
  PlayerRecord record;
};

TEST_F(ViewModels, AreAllMadeBeforeTheFirstIsInitialised) {
  auto& set = Begin();
  EXPECT_EQ(heard, (Heard{"shop knows Mail", "mail"}));
  auto mail = set.Find<MailViewModel>();
  ASSERT_TRUE(mail);
  EXPECT_TRUE(mail->BindMemory);
  EXPECT_EQ(set.Get<ShopController>().Mail.operator->(), mail.get());
  EXPECT_EQ(set.Get<MailItemController>().Mail.operator->(), mail.get());
  EXPECT_EQ(set.Find<ShopViewModel>("Mail"), nullptr);  // another class
  try {
    set.Get<ShopController>().Nobody->Identifier = "x";
    FAIL();
  } catch (const MissingReference& error) {
    EXPECT_NE(std::string(error.what()).find("\"Nobody\""), std::string::npos);
  }
  EXPECT_THROW(ViewModelContainer::Begin().Get<ShopController>(), MissingReference);
}

TEST_F(ViewModels, OfAnOldSetHearNothingMore) {
  Begin().Find<MailViewModel>()->Read(1);
  auto kept = ViewModelContainer::Current().Find<MailViewModel>();
  auto oldReply = record.reply;
  oldReply();
  EXPECT_EQ(heard.back(), "reply");

  Begin();
  heard.clear();
  record.Gold = 5;
  EXPECT_EQ(heard, Heard{"gold 5"});  // once, though the old view model is still held
  oldReply();
  kept->Read(2);
  EXPECT_EQ(heard, Heard{"gold 5"});
}

TEST_F(ViewModels, RunCommandsAtOnceThenTellWhoWatches) {
  auto mail = Begin().Find<MailViewModel>();
  heard.clear();
  auto read = mail->Read.OnPublish([] { heard.push_back("after read"); });
  auto finished = mail->Finished.OnPublish([] { heard.push_back("finished"); });  // has no handler
  mail->Read(7);
  EXPECT_EQ(heard, (Heard{"read 7", "finished", "after read"}));
}

TEST_F(ViewModels, KnowTheirMembersAndParents) {
  auto mail = Begin().Find<MailViewModel>();
  Heard names;
  for (const Member* each : mail->Members()) {
    const MemberKind kind = each->Kind();
    const char* mark = kind.isCommand ? "!" : kind.isComputed ? "=" : kind.isCollection ? "*" : "";
    names.push_back(mark + std::string(each->Name()));
  }
  EXPECT_EQ(names, (Heard{"NotRead", "Owner", "*Items", "!Read", "!Finished", "=Title"}));
  EXPECT_STREQ(mail->Read.Kind().type, TypeName<int64_t>());
  EXPECT_TRUE(mail->Members()[0]->Read(nlohmann::ordered_json(9)));
  EXPECT_FALSE(mail->Members()[0]->Read(nlohmann::ordered_json("nine")));
  EXPECT_FALSE(mail->Read.Member::Read(nlohmann::ordered_json(9)));
  EXPECT_EQ(mail->NotRead, 9);

  auto item = mail->Items[0];
  MailViewModel other;
  EXPECT_EQ(item->Parent<MailViewModel>(), mail.get());
  EXPECT_EQ(item->Parent<ShopViewModel>(), nullptr);
  other.Items.Add(item);
  mail->Items.Clear();
  EXPECT_EQ(item->Parent<MailViewModel>(), &other);  // moved, not orphaned
  other.Items.Replace(0, item);
  EXPECT_EQ(item->Parent<MailViewModel>(), &other);
  other.Items.Clear();
  EXPECT_EQ(item->Parent<MailViewModel>(), nullptr);
}

TEST_F(ViewModels, AreStoredAndReadBack) {
  enum class Office { None, Member };
  struct Stack : ViewModel {
    Property<int64_t> Id{this, "Id"};
    Property<int> Num{this, "Num"};
  };
  struct Bag : ViewModel {
    Property<int> Size{this, "Size"};
    Property<int64_t> Gold{this, "Gold"};
    Property<bool> IsOpen{this, "IsOpen"};
    Property<Office> Rank{this, "Rank"};
    Property<std::string> Owner{this, "Owner"};
    Child<Stack> Shown{this, "Shown"};
    Children<Stack> Stacks{this, "Stacks"};
  } full, fresh;
  full.Size = 3;
  full.IsOpen = true;
  full.Rank = Office::Member;
  full.Stacks.Add(std::make_shared<Stack>());
  full.Stacks[0]->Num = 5;
  fresh.Gold = 7;
  fresh.Stacks.Add(std::make_shared<Stack>());

  Json stored;
  full.Write(stored);
  EXPECT_EQ(stored.dump(), R"({"Size":3,"IsOpen":true,"Rank":1})");
  stored["Gold"] = 9;  // is not among what is read
  EXPECT_TRUE(fresh.Read(stored));
  EXPECT_TRUE(fresh.Size == 3 && fresh.IsOpen && fresh.Rank == Office::Member && fresh.Gold == 7);
  EXPECT_EQ(fresh.Stacks[0]->Num, 0);

  for (bool isShown : {true, false}) {
    full.Shown = isShown ? full.Stacks[0] : nullptr;
    full.Write(stored, true);
    EXPECT_TRUE(fresh.Read(stored));
    ASSERT_EQ(fresh.Stacks.Count(), 1);
    EXPECT_EQ(fresh.Stacks[0]->Num, 5);
    ASSERT_EQ(fresh.Shown != nullptr, isShown);
    if (isShown) {
      EXPECT_EQ(fresh.Shown->Parent<Bag>(), &fresh);
    }
  }

  const auto damaged =
      ParseJson(R"({"Size": "three", "IsOpen": false, "Rank": 1e99, "Shown": 7, "Stacks": {"Num": {}}})");
  fresh.Shown = fresh.Stacks[0];
  EXPECT_TRUE(fresh.Read(*damaged));
  EXPECT_TRUE(fresh.Size == 3 && !fresh.IsOpen && fresh.Rank == Office::Member);
  EXPECT_EQ(fresh.Stacks.Count(), 1);
  EXPECT_EQ(fresh.Shown, fresh.Stacks[0]);
  EXPECT_TRUE(fresh.Read(*ParseJson(R"({"Stacks": [7, null, {"Num": 6}, {"Num": "six"}]})")));
  ASSERT_EQ(fresh.Stacks.Count(), 2);
  EXPECT_EQ(fresh.Stacks[0]->Num, 6);
  EXPECT_FALSE(fresh.Read(*ParseJson("[3]")));
}

TEST_F(ViewModels, ComputeWhenReadOrWhileWatched) {
  MailViewModel mail;
  mail.NotRead = 1;
  mail.Owner = "Ann";
  EXPECT_EQ(mail.computed, 0);
  EXPECT_TRUE(mail.Title == "Ann:1" && mail.Title == "Ann:1");
  EXPECT_EQ(mail.computed, 1);

  Heard titles;
  auto watching = mail.Title.Subscribe([&](const std::string& title) { titles.push_back(title); });
  mail.NotRead = 2;
  mail.NotRead = 2;
  EXPECT_EQ(titles, (Heard{"Ann:2", "Ann:2"}));
  watching.End();
  mail.NotRead = 3;
  EXPECT_EQ(mail.computed, 3);
  EXPECT_EQ(mail.Title.Get(), "Ann:3");
}

}  // namespace
}  // namespace engine
