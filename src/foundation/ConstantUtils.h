/*
 * Gathers fixed strings, numbers, angles and colours that the rest of the program would otherwise
 * repeat. Values known in advance are static constexpr members, so they take no work at start-up
 * and can stand in constant expressions; paths and addresses that are only known at run time are
 * static functions instead. The class holds no data that changes, and no instance of it is needed.
 * The strings are plain pointers, so compare them through std::string or std::string_view: ==
 * between two const char* compares addresses, not text.
 */
#pragma once
#include <string>

#include "engine/Geometry.h"

// The keys of the device's preferences, and the app's other fixed names, paths and values.
class ConstantUtils {
 public:
  // ---- Preferences. The token itself lies in the secure store.
  static constexpr const char* TokenKey = "tk";
  // The text of a key is what ties a saved value to this member. A changed string makes an
  // installed app miss what it saved before, while a renamed member changes nothing on the device.
  static constexpr const char* TokenTimeKey = "tkt";
  static constexpr const char* VersionKey = "versionNo";
  static constexpr const char* HotfixKey = "hotfixNumber";
  // EternalGameObject::RefreshFirstRun asks only whether this key exists and then stores 0 under
  // it, so its presence counts and not its value.
  static constexpr const char* FirstRunKey = "firstRunKey";
  static constexpr const char* LastLoginUrl = "lastLoginUrl";
  static constexpr const char* IsAgreement = "IsAgreement";
  static constexpr const char* isClickSetting = "isClickSetting";
  static constexpr const char* isClickWeeklyReport = "isClickWeeklyReport";
  static constexpr const char* isClickTrainTarget = "isClickTrainTarget";
  static constexpr const char* isClickSelfData = "isClickSelfData";
  static constexpr const char* isClickFriendInvite = "isClickFriendInvite";
  static constexpr const char* isGiveUpDeepEvalGuide = "isGiveUpDeepEvalGuide";
  static constexpr const char* deepEvalGuideDay = "deepEvalGuideDay";
  static constexpr const char* isFirstShowSpeenTrainView = "isFirstShowSpeenTrainView";
  static constexpr const char* isFirstShowLogicTrainView = "isFirstShowLogicTrainView";
  // The stored key is not the member's name here: isClickSystemMessage stands for
  // "isSystemMessage", and the next two drop the Click in the same way.
  static constexpr const char* isClickSystemMessage = "isSystemMessage";
  static constexpr const char* isClickFriendMessage = "isFriendMessage";
  static constexpr const char* isClickChatMessage = "isChatMessage";
  static constexpr const char* tottleSystemMesUnReadNum = "tottleSystemMesUnReadNum";
  static constexpr const char* tottleFriendMesUnReadNum = "tottleFriendMesUnReadNum";
  static constexpr const char* loginChannel = "loginChannel";
  static constexpr const char* isShowApplyGuide = "isShowApplyGuide";
  static constexpr const char* isShowHelpActivity = "isShowHelpActivity";
  static constexpr const char* voiceType = "voiceType";
  static constexpr const char* isSkipBegin = "isSkipBegin";
  // From here to challengeCompleteTipPrefix the stored text differs from the member's name as
  // well, if only by a capital letter.
  static constexpr const char* todayInvitePhoneNumbers = "TodayInvitePhoneNumbers";
  static constexpr const char* dailyDeepEvalStat = "DeepEvaluationStat";
  static constexpr const char* seriesFailedShareTip = "SeriesFailed";
  static constexpr const char* challengeCompleteTipPrefix = "gameCompletedTip";
  static constexpr const char* getAppAComment = "getAppAComment";
  static constexpr const char* trainRemaindStatus = "trainRemaindStatus";
  static constexpr const char* guideStatus = "guideStatus";
  static constexpr const char* unReadyImportMessageCount = "unReadyImportMessageCount";
  static constexpr const char* expEnhanceMenuRequest = "expEnhanceMenuRequest";

  // ---- Paths in the data folder
  static std::string LogErrorPath();
  // These are functions because the data folder is not known before the app runs.
  static std::string PrintScreenPath();
  // Saved images share the folder of the screen prints, so clearing or listing one covers the
  // other.
  static std::string SaveImage() { return PrintScreenPath(); }
  static std::string VersionConfigPath();
  static std::string SetConfigPath();
  static std::string LoginConfigPath();
  static std::string TonkenConfigPath();
  // A bare file name; whoever uses it has to put the folder in front.
  static constexpr const char* BundleInfoConfigName = "Bundle.txt";

  // ---- Bundles, pictures and other names
  static constexpr const char* DefultIconBundleName = "GameIcon";
  static constexpr const char* GameDisPlayBundleName = "GameDisPlay";
  static constexpr const char* SignUpDisPlayBundleName = "SignUpDisPlay";
  // The string, not the member's name, is what to look for among the bundles.
  static constexpr const char* BattleLevelBundleName = "DanGrading";
  static constexpr const char* BadgeSpriteBundleName = "BadgeSprite";
  static constexpr const char* NewYearCardName = "NewYearCard";
  static constexpr const char* DeepEvalQuestionBundleName = "DeepEvaluation";
  static constexpr const char* SystemMessageNoticeBundleName = "SystemMessageNoticeNode";
  static constexpr const char* QuestionAssessSprite = "QuestionAssessSprite";
  static constexpr const char* EvaluationHead = "EvaluationHead";
  static constexpr const char* DefaultHeadIconName = "common_default_head";
  static constexpr const char* DefaultBoyHeadIconName = "common_boy";
  static constexpr const char* DefaultGirlHeadIconName = "common_girl";
  static constexpr const char* CommonShareThumbIconName = "common_share_thumb";
  static constexpr const char* ShareName = "Share";
  static constexpr const char* AudioGameSuccessSettle = "GameSuccessSettle";
  static constexpr const char* StatementContent = "463000055";
  static constexpr const char* appName = "tessel";
  static constexpr const char* MultilingualTagStart = "<L>";
  static constexpr const char* MultilingualTagEnd = "</L>";

  // ---- From the settings: addresses and whom users can write to
  static std::string SharePrintScreenUrl();
  // Functions again, since settings are read at run time and can't be constexpr.
  static std::string ShareHomeUrl();
  static std::string QdCodeUrl();
  static std::string WebAdd();
  static std::string QQServiceNumber();
  static std::string WechatServiceNumber();
  // A smaller copy of a stored picture: behind its address, or with the height in pixels.
  static constexpr const char* AliyunImagePreviewPattern = "?x-oss-process=image/resize,h_200";
  // {0} takes the picture's address and {1} the height: a.png with 300 becomes
  // a.png?x-oss-process=image/resize,h_300. The fixed pattern above has no placeholders and is
  // simply appended.
  static constexpr const char* AliyunImagePreviewPatternWithCustomSize =
      "{0}?x-oss-process=image/resize,h_{1}";

  // ---- Numbers
  static constexpr int Const0 = 0;
  // These are ints, so a division by one of them drops the fraction when the other side is an int
  // too: 45 / Const90 is 0, 45.f / Const90 is 0.5.
  static constexpr int Const1 = 1;
  static constexpr int Const90 = 90;
  static constexpr int Const180 = 180;
  static constexpr int Const360 = 360;
  static constexpr float Coefficient = 0.004f;
  static constexpr int TotalTrainDaysType_AppComment = 1;

  // The number that ends each name is its value. The letters alone don't tell two ids apart, as
  // JMYT stands with both 12 and 19.
  static constexpr int GAMEID_DSRK1 = 1;
  static constexpr int GAMEID_ZSJS5 = 5;
  static constexpr int GAMEID_CDZJ_7 = 7;
  static constexpr int GAMEID_YFDG8 = 8;
  static constexpr int GAMEID_GMBW10 = 10;
  static constexpr int GAMEID_XXDD_11 = 11;
  static constexpr int GAMEID_JMYT12 = 12;
  static constexpr int GAMEID_SXZB_18 = 18;
  static constexpr int GAMEID_JMYT_19 = 19;
  static constexpr int GAMEID_JPJQ22 = 22;
  static constexpr int GAMEID_QEZZ_23 = 23;
  static constexpr int GAMEID_KPDS27 = 27;
  static constexpr int GAME_SZKS_31 = 31;
  static constexpr int GAME_RLSB_48 = 48;

  // Angles in degrees about one axis: the Forward ones fill z, the Up ones y.
  static constexpr engine::Vec3 VecForward90{0, 0, 90};
  static constexpr engine::Vec3 VecForward180{0, 0, 180};
  static constexpr engine::Vec3 VecForward360{0, 0, 360};
  static constexpr engine::Vec3 VecUp90{0, 90, 0};
  static constexpr engine::Vec3 VecUp180{0, 180, 0};
  static constexpr engine::Vec3 VecUp360{0, 360, 0};

  // ---- The colours of the six abilities
  static constexpr engine::Color jiYi{69 / 255.f, 210 / 255.f, 194 / 255.f};
  // The plain 1 is a full channel, the same as 255 / 255.f.
  static constexpr engine::Color jiSuan{97 / 255.f, 143 / 255.f, 1};
  static constexpr engine::Color zhuanZhu{165 / 255.f, 117 / 255.f, 1};
  static constexpr engine::Color fanYing{244 / 255.f, 77 / 255.f, 133 / 255.f};
  static constexpr engine::Color luoJi{250 / 255.f, 103 / 255.f, 69 / 255.f};
  static constexpr engine::Color xiangXiang{250 / 255.f, 176 / 255.f, 67 / 255.f};
};
