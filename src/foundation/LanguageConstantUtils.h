/*
 * Gives compile-time names to the keys of display texts, so that a caller writes a name and not a
 * row of digits. It holds no state: each member is a static constexpr pointer to a literal, usable
 * without an object. The keys are digits kept as text, so compare them by content, not by pointer.
 * The last member is no key but a pattern, whose {0} is a place of the kind MiscUtils::Fill
 * replaces.
 */
#pragma once

// Text ids with names of their own. Whoever needs another id writes it where it is used.
class LanguageConstantUtils {
 public:
  // The names from here to USERAGREEMENT_CONTENT stand in alphabetical order, so neighbouring ids
  // can lie far apart: 700100123 is down at PM.
  static constexpr const char* AM = "700100122";
  static constexpr const char* APPELLATION_LEVEL = "250200001";
  static constexpr const char* BIND_FAILURE = "100100150";
  static constexpr const char* CANNOTUSEHELP = "450100055";
  static constexpr const char* CHOOSE = "350100049";
  static constexpr const char* CONFIRM = "350100039";
  static constexpr const char* CONFIRM_BIND = "350100017";
  static constexpr const char* DETECTION_PACKAGE = "100100041";
  static constexpr const char* DETECTION_PACKAGE2 = "100100042";
  static constexpr const char* FUNCTIONCLOSED = "150100001";
  static constexpr const char* GET_FAILURE = "100100044";
  // This id and the next have four digits, so nothing may count on a fixed length.
  static constexpr const char* I18N_CURRENT_SCORE_FORMAT = "1016";
  static constexpr const char* I18N_RATIO_FORMAT = "1017";
  static constexpr const char* INPUT_RIGHT_PHONE = "100200017";
  static constexpr const char* LOGIN_FAILURE = "100100043";
  static constexpr const char* NONE_SIGH = "450100057";
  static constexpr const char* PACKAGE_DONELOAD_FAILURE = "100100032";
  static constexpr const char* PM = "700100123";
  static constexpr const char* PRIVACYPOLICY = "551000001";
  static constexpr const char* PRIVACYPOLICY_CONTENT = "551000002";
  static constexpr const char* REQUESTFALIURE = "100100023";
  static constexpr const char* SERVER_BUSY = "100100140";
  static constexpr const char* SHARE_CANCEL = "350200011";
  static constexpr const char* SHARE_FAILURE = "350200010";
  // Lies in another range than SHARE_CANCEL and SHARE_FAILURE, so none of the three can be
  // reckoned from another.
  static constexpr const char* SHARE_SUCCESS = "450200001";
  static constexpr const char* TITLE_DETIAL = "450500005";
  static constexpr const char* TITLE_HELP = "450500003";
  static constexpr const char* TRYAUTOLOGIN = "100100025";
  static constexpr const char* UNKONW = "350100023";
  static constexpr const char* UPDATE_FAILURE = "100100024";
  // Here the plain name has the higher id, 47 before 46 at the end; with DETECTION_PACKAGE it is
  // 41 before 42.
  static constexpr const char* UPDATE_PACKAGE = "100100047";
  static constexpr const char* UPDATE_PACKAGE2 = "100100046";
  static constexpr const char* USERAGREEMENT = "552000001";
  static constexpr const char* USERAGREEMENT_CONTENT = "552000002";

  static constexpr const char* TipLanguage24 = "150500230";
  static constexpr const char* TipLanguage48 = "100100160";
  // LogUtils::UploadAllLog writes this same id as a literal, so a change here does not reach it.
  static constexpr const char* TipLanguage51 = "462700045";
  static constexpr const char* OthLanguage22 = "100100027";
  static constexpr const char* OthLanguage9 = "100100029";
  static constexpr const char* OthLanguage19 = "100100031";
  static constexpr const char* WeeklyLanguage1 = "461400020";
  static constexpr const char* WeeklyLanguage2 = "461400030";
  static constexpr const char* WeeklyLanguage3 = "800300001";
  static constexpr const char* WeeklyLanguage4 = "800300002";
  static constexpr const char* WeeklyLanguage5 = "800300003";
  static constexpr const char* WeeklyLanguage6 = "800300004";
  static constexpr const char* WeeklyLanguage7 = "800300005";
  static constexpr const char* WeeklyLanguage8 = "800300006";
  static constexpr const char* WeeklyLanguage9 = "651000043";
  static constexpr const char* WeeklyLanguage10 = "461400040";
  // The row has no WeeklyLanguage11.
  static constexpr const char* WeeklyLanguage12 = "651000084";
  static constexpr const char* ComLanguage1 = "800100001";
  static constexpr const char* ComLanguage2 = "800100002";
  // A rank and the sign behind it.
  static constexpr const char* AnnalsLanguage16 = "{0}名";
};
