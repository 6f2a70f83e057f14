/*
 * Carries one download from its order to at most one yes or no. Try sends the request, OnReply
 * sorts the answer, Verify checks and renames the file, and TryAgain either plans the next Try or
 * gives up through End. The waiting callbacks hold a shared pointer to the Fetch, so it can live
 * on when the caller drops his. Once over_ is set, by End or Cancel, no later step calls done_.
 */
#include "foundation/Fetch.h"

#include <filesystem>

#include "engine/Clock.h"
#include "engine/Words.h"
#include "engine/services/Files.h"
#include "engine/services/Jobs.h"
#include "foundation/LogUtils.h"
#include "foundation/MiscUtils.h"

using engine::Files;
using engine::Jobs;
using engine::Web;

namespace {
constexpr const char* kNotWritten = "cannot be written";
}

// The shared pointer must exist before Try, which calls shared_from_this.
std::shared_ptr<Fetch> Fetch::Start(Order order, engine::Callback<bool> done) {
  std::shared_ptr<Fetch> fetch(new Fetch(std::move(order), std::move(done)));
  fetch->Try();
  return fetch;
}

Fetch::Fetch(Order order, engine::Callback<bool> done)
    : order_(std::move(order)), done_(std::move(done)) {
  // Start-up spares names with ".temp" when it cleans the folders.
  temp_ = order_.resume ? std::filesystem::path(order_.path).replace_extension(".temp").string()
                        : order_.path + ".temp";
  // For "a.zip" a resumable download uses "a.temp" and "a.temp.json", any other "a.zip.temp".
  note_ = temp_ + ".json";
}

void Fetch::Cancel() {
  over_ = true;
  request_.Cancel();
}

void Fetch::End(bool good) {
  if (over_) return;
  over_ = true;
  done_(good);
}

// May fill known_ and mark_ and still answer no; Try then resets them by writing a fresh note.
bool Fetch::IsPartOfThis() {
  if (!order_.resume || !Files::Exists(temp_) || !Files::Exists(note_)) return false;
  const JsonData note = JsonData::Parse(Files::Read(note_).value_or(""));
  known_ = note.TryGetLong("length", -1);
  mark_ = note.TryGetString("mark");
  const std::string url = note["url"].Text();
  if (note["md5"].Text() != order_.md5) return false;
  if (url == order_.url) return true;
  // An earlier run has found it elsewhere: the rest is there, too.
  if (!order_.otherUrl || url != order_.otherUrl(order_.url)) return false;
  order_.url = url;
  return true;
}

void Fetch::WriteNote(int64_t length, std::string_view mark) {
  known_ = length;
  mark_ = mark;
  JsonData note = JsonData::NewObject();
  note.Set("url", order_.url).Set("md5", order_.md5).Set("length", length).Set("mark", mark);
  Files::Write(note_, note.ToJson());
}

void Fetch::Try() {
  if (over_) return;
  ++tried_;
  if (!MiscUtils::IsSafeAddress(order_.url)) {
    LogUtils::LogError("Not a safe address: " + order_.url);
    // Posted, so that done_ doesn't run before Start has returned the pointer. Another attempt
    // would meet the same address, so there is none.
    Jobs::Post([self = shared_from_this()] { self->End(false); });
    return;
  }
  if (!IsPartOfThis()) {
    if (Files::Exists(temp_)) Files::Delete(temp_);
    if (order_.resume) WriteNote(-1, "");
  } else if (known_ > 0 && Files::Size(temp_) == known_) {
    return Verify(known_);  // only the renaming was missing
  }
  Web::Request request{.url = order_.url,
                       .file = temp_,
                       .resume = order_.resume,
                       .timeout = 0,
                       .idleTimeout = order_.patience};
  // A file that has changed meanwhile comes anew, from its start.
  if (!mark_.empty()) request.headers.emplace_back("If-Range", mark_);
  if (order_.progress)
    request.progress = [self = shared_from_this()](int64_t there, int64_t all) {
      // Without a length from the server the ordered one serves; with neither there is no
      // progress. 50 of 200 bytes give 0.25.
      if (all < 0) all = self->order_.length;
      if (all > 0 && !self->over_)
        self->order_.progress(std::min(1.f, static_cast<float>(there) / static_cast<float>(all)));
    };
  request_ = Web::Send(std::move(request), [self = shared_from_this()](const Web::Reply& reply) {
    if (!self->over_) self->OnReply(reply);
  });
}

void Fetch::OnReply(const Web::Reply& reply) {
  if (reply.IsGood()) return Verify(reply.total);
  if (reply.error != Web::Error::None) {
    // Remembered for the attempt that asks for the rest.
    if (order_.resume && reply.total > 0) WriteNote(reply.total, reply.Header("etag"));
    return TryAgain(reply.error == Web::Error::NotWritten ? kNotWritten : reply.Failure());
  }
  // 416 means that nothing lies beyond what is here already: with 1000 bytes in the file and a
  // total of 1000 it is whole.
  if (reply.status == 416 && reply.total > 0 && reply.total == Files::Size(temp_))
    return Verify(reply.total);
  if (order_.resume) Files::Delete(temp_);
  // A 416 objects to the range and not to the address, so the next attempt asks the same address,
  // from the start.
  if (order_.otherUrl && reply.status != 416) order_.url = order_.otherUrl(order_.url);
  TryAgain(reply.Failure());
}

void Fetch::Verify(int64_t length) {
  // The work gets copies, as it runs on another thread and must not touch the members. A length of
  // -1 is unknown and isn't compared; an empty file without a digest counts as wrong.
  const auto work = [temp = temp_, length, md5 = order_.md5, wanted = order_.length,
                     path = order_.path, check = order_.check]() -> std::string {
    const int64_t size = Files::Size(temp);
    if (!md5.empty()) {
      if (MiscUtils::GetMD5HashFromFile(temp) != engine::LowerCase(md5)) return "wrong digest";
    } else if ((wanted >= 0 && size != wanted) || (length >= 0 && size != length) || size == 0) {
      return "wrong length";
    }
    if (check && !check(temp)) return "wrong content";
    return Files::Move(temp, path) ? "" : kNotWritten;
  };
  Jobs::Run(work, [self = shared_from_this()](const std::string& wrong) {
    if (wrong.empty()) {
      if (self->order_.resume) Files::Delete(self->note_);
      return self->End(true);
    }
    // If it stayed, a resumed download could find its length right and check the same wrong bytes
    // again.
    Files::Delete(self->temp_);
    self->TryAgain(wrong);
  });
}

void Fetch::TryAgain(const std::string& why) {
  LogUtils::Log("下载失败：url: " + order_.url + ", error: " + why, true);
  if (over_) return;
  // With five attempts the pauses are 0.5, 1, 1.5 and 2 seconds, and the fifth failure ends it. A
  // file that cannot be written ends it at once.
  const bool refused = why == kNotWritten;
  if (refused) order_.notWritten();
  if (refused || tried_ >= order_.attempts) {
    if (!order_.resume && Files::Exists(temp_)) Files::Delete(temp_);
    return End(false);
  }
  // A little later each time, so that a short failure doesn't use them all up.
  Jobs::RunAt(engine::Clock::RealTime() + 0.5 * tried_,
              [self = shared_from_this()] { self->Try(); });
}
