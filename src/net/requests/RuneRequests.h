// Requests of runes.
#pragma once

#include "net/requests/GameRequest.h"

namespace mosaicmod {
class MosaicResponse;
class MosaicRoleInfo;
}  // namespace mosaicmod

namespace Tolvane::Mirel::Data::NetIO {

// Fetches the runes, and which servant has which in its slots.
class RunePackage : public GameRequest<mosaicmod::MosaicRoleInfo> {
 public:
  explicit RunePackage(const std::string& runes);  // not sent

 private:
  void Apply(const mosaicmod::MosaicRoleInfo& reply) override;
};

// The same fetch, to look at only.
class RuneRoleInfo : public GameRequest<mosaicmod::MosaicRoleInfo> {
 public:
  RuneRoleInfo();
};

// An operation on runes. The bag learns of what it does with the next RunePackage. Several ids are joined by "|".
class RuneRequest : public GameRequest<mosaicmod::MosaicResponse> {
 protected:
  using GameRequest::GameRequest;
};

class RuneLock : public RuneRequest {
 public:
  explicit RuneLock(const std::string& runeids);
};
class RuneUnlock : public RuneRequest {
 public:
  explicit RuneUnlock(const std::string& runeids);
};
class RuneResolve : public RuneRequest {
 public:
  explicit RuneResolve(const std::string& runeids);
};

// One on a single rune, whose id is part of the address. What is no id is not sent, and fails.
class SingleRuneRequest : public RuneRequest {
 protected:
  SingleRuneRequest(int code, NetMsgType type, const std::string& rune, Arguments arguments = {});
};

class RuneDentify : public SingleRuneRequest {
 public:
  RuneDentify(const std::string& rune, const std::string& itemdataid);
};
class RuneDentifyConfirm : public SingleRuneRequest {
 public:
  RuneDentifyConfirm(const std::string& rune, const std::string& itemdataid);
};
class RuneMount : public SingleRuneRequest {
 public:
  RuneMount(const std::string& rune, const std::string& servantId, const std::string& index);
};
class RuneUnmount : public SingleRuneRequest {
 public:
  RuneUnmount(const std::string& rune, const std::string& servantId);  // which is not sent
};
class RuneLevelUp : public SingleRuneRequest {
 public:
  RuneLevelUp(const std::string& runeid, const std::string& runeids);  // the runes that it eats
};
class RuneBreak : public SingleRuneRequest {
 public:
  RuneBreak(const std::string& runeid, const std::string& runeids);
};
class RunePromote : public SingleRuneRequest {
 public:
  explicit RunePromote(const std::string& rune);
};

}  // namespace Tolvane::Mirel::Data::NetIO
