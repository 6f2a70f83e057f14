#pragma once
#include <functional>
#include <string>
#include <string_view>

namespace wire {
class CommonResult_S2C;
}

// What the server's error codes mean, from the table "SystemErrorConfig".
class ServerErrors {
 public:
  // A text id or a text; the fallback for codes that the table doesn't have.
  static std::string Describe(int code, std::string_view fallback);
  // As a toast; the bare number where nothing better is known.
  static void Show(int code);
  // As an alert: the text, and the reason where there are words for it.
  static void Alert(int code, std::string_view textId);
  // Why a request has no reply, for `Request`: the refusal's reason, or that nobody answered.
  static void Tell(const wire::CommonResult_S2C* refusal);
  // The same, to be done later.
  static std::function<void()> Telling(const wire::CommonResult_S2C* refusal);
};
