#include "assets/TextFetcher.h"

#include "assets/servers/HTTP.h"
#include "core/EnumName.h"
#include "engine/base/Text.h"
#include "engine/http/Http.h"

namespace Tolvane {

void TextFetcher::Fetch(const std::string& url) { HTTP::GET(url, shared_from_this(), url, false); }

void TextFetcher::OnData(const engine::Bytes& bytes, const std::string&, const std::string&, const std::string&) {
  int status = HTTP::ReplyStatus();
  bool isGood = status == 0 || status / 100 == 2;  // 0: a stored reply
  std::string_view text = bytes;
  if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);  // some editors mark their files so
  OnText(isGood ? engine::Text::Trim(text) : "");
}

void TextFetcher::OnTimeOut(engine::HttpState status) { OnFailure(EnumName(status)); }

}  // namespace Tolvane
