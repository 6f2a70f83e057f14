#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "engine/Engine.h"
#include "engine/draw/Picture.h"
#include "foundation/DateTime.h"
#include "net/protocol/common.pb.h"
#include "startup/BrainTips.h"

namespace engine {
class TextField;
class Toggle;
}  // namespace engine
class RadioButton;
class SequenceAnimation;

// What an uploaded picture is for. The name in lower case is its folder in the storage.
enum class UploadFileType { User_Photo = 0, Share_Pic = 1, Feedback = 2, User_Head = 3 };

// A detail that goes with a counted step.
struct TrackParam {
  std::string key, value;
};

// The app's helpers that features all over the house call: head pictures, checks of what users
// type, dates and colours, usage tracking, uploads, QR pictures, and the way out of the account.
class RuntimeTool {
  RECORD(RuntimeTool)

  // ---- Head pictures
  static SpriteRef GetHeadSpriteWithSex(wire::SEX sex);
  static SpriteRef GetSexIcon(wire::SEX sex);
  // The picture at that address, or the default one of the sex: at once where there is no address.
  // For a place of so many pixels, or any.
  static void LoadHeadbySexOrUrl(wire::SEX sex, const std::string& headUrl,
                                 Callback<const SpriteRef&> callback, int side = 0);
  // The same onto an image. Of several requests for one image the newest counts, so rows of a list
  // may be used again.
  static void LoadHeadbySexOrUrl(wire::SEX sex, const std::string& headUrl, Image* image,
                                 Action callback = nullptr);

  // ---- What users type
  static std::string ReduceNickNameToLength(std::string_view str, int length);
  // No more can be typed than has this width, where a Chinese character counts two. A name, a
  // signature and a city have 30.
  static void LimitWidth(TextField& field, int widest = 30);
  static bool HasIllicitWords(std::string_view content);
  // Also tells the user.
  static bool IsIllicitContent(std::string_view content);
  // The forbidden words, read at the first check.
  static std::vector<std::string> illicitTxtDlls;
  static bool IsRightTelNum(std::string_view telNum);
  // True for a password or code that is not allowed: with blanks or characters outside ASCII.
  static bool InputPassOnEndEdit(std::string_view passText);
  static bool IsPostalcode(std::string_view postalcode);
  // The width of the message in the font and size of `text`.
  static int GetCharactersLen(std::string_view message, const Text& text);

  // ---- Bars, controls and effects
  static void SetStatusBarActivity(bool isShowBar, bool isFullScreen, bool isLight,
                                   bool isShowStatu);
  static void SetPanelStatusBarColor(bool isWhite, bool isShowStatu);
  // Whether the topmost panel answers the back key.
  static void SetNodeIsRespondKeyBoard(bool isTrue);
  // After a wrong answer: the page shakes, and the game's "LightScreen" flashes.
  static void ShakeScreen(bool isLightScreen, bool isShake, bool isRed);
  // The root of the running game, or null. Filled in by the game room.
  static std::function<SceneObject*()> gameRoot;
  // Plays the animation on the mark of a toggle that was switched on.
  static void TogSelectAnim(Toggle& toggle);
  // A button that is on shows the first picture of the animation, else that plays.
  static void ChangeDefStatus(SequenceAnimation& sAnim, const RadioButton& radioButton);

  // ---- Dates, numbers and colours
  static std::string GetBrainTip() { return BrainTips::ForNow(); }
  static TimeStage GetCurrentTimeStage() { return BrainTips::Now(); }
  // "Today", or the name of the weekday; 0 is Sunday.
  static std::string SetDayText(int dayOfWeek);
  // In whole years.
  static int GetAgeByNow(const DateTime& birthday);
  // Cut to so many decimals, not rounded.
  static float ConvertPointNum(float num, int count);
  static std::string NumberToChinese(int number);
  // The colour of an ability by its number (10, 20 … 60).
  static engine::Color BrainColor(int num);

  // ---- Login, server and channel
  // Ends the connection, lets the rooms forget the user, and opens the login page.
  static void ExitLogin();
  // To the login page after trouble: the stored login stays, and the page repeats it.
  static void SignInAgain();
  // For what pops up: on the login page it would go with that page.
  static Wait UntilSignedIn();
  // Whatever belongs to the signed-in user is to be dropped now; the stored login only if this says
  // true.
  static Event<bool> forgetUser;
  // The error's text as a toast.
  static void AnalyisErrorCode(int code);
  static void SendMessageGetOtherUserInfo(const std::string& displayId, const std::string& userId);
  static void SendMessageGetOtherBrainValue(const std::string& userId);
  static void SendMessageGetShareData(wire::ShareType shareType);
  static bool IsTestChannel();
  static bool IsTestOnlineChannel();

  // ---- Usage tracking. Never in anyone's way: what can't be sent is not counted.
  // Counts a page, a panel or a step; before the login without its details.
  static void RecordTrack(const std::string& trackName,
                          const std::vector<TrackParam>& trackParams = {});
  static void RecordTrackByHttp(const std::string& trackName);

  // ---- Pictures
  // Stores a JPEG and gives its public address. Who reports that to the server should be a lasting
  // manager.
  static void UploadFileToOSS(std::string bytes, UploadFileType uploadFileType,
                              Callback<std::string> callback, Action failed = nullptr);
  // One after the other; empty ones get no address. The first failure ends it.
  static void UploadFilesToOSS(std::vector<std::string> bytesList, UploadFileType uploadFileType,
                               Callback<std::vector<std::string>> callback,
                               Action failed = nullptr);
  // Black on white, with whole pixels for every square; larger than asked for where the text needs
  // it. None for what no code can hold.
  static Picture EncodeString2QRCode(const std::string& textForEncoding, int width, int height);
};
