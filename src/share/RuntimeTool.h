#pragma once
#include <string>
#include <string_view>

#include "engine/Engine.h"
#include "net/protocol/common.pb.h"

namespace engine {
class Toggle;
}

// The app's helpers that features all over the house call: head pictures, checks of what users
// type, usage tracking, and the way out of the account.
class RuntimeTool {
  RECORD(RuntimeTool)

  // ---- Head pictures
  static SpriteRef GetHeadSpriteWithSex(wire::SEX sex);
  // The picture at that address, or the default one of the sex: at once where there is no address.
  static void LoadHeadbySexOrUrl(wire::SEX sex, const std::string& headUrl,
                                 Callback<const SpriteRef&> callback);

  // ---- What users type
  // Tells the user when it holds a forbidden word.
  static bool IsIllicitContent(std::string_view content);
  static bool IsRightTelNum(std::string_view telNum);
  // True for a password or code that is not allowed: with blanks or characters outside ASCII.
  static bool InputPassOnEndEdit(std::string_view passText);

  // ---- Controls
  // Plays the animation on the mark of a toggle that was switched on.
  static void TogSelectAnim(Toggle& toggle);

  // ---- Login, server and channel
  // Ends the connection, lets the rooms forget the user, and opens the login page.
  static void ExitLogin();
  // Whatever belongs to the signed-in user is to be dropped now.
  static Event<> forgetUser;
  // The error's text as a toast.
  static void AnalyisErrorCode(int code);
  static bool IsTestChannel();
  static bool IsTestOnlineChannel();
  // Counts a step that the user took.
  static void RecordTrack(const std::string& trackName);
};
