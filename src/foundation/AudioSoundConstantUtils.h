/*
 * Gives the text names of sounds as compile-time constants that carry no state and need no
 * instance. The number in a constant's name says nothing about its sound, so the string is what
 * has to match a stored clip. If one is passed to BundleManager::GetAudioClip, its case does not
 * matter there, because the path is lower-cased before the lookup.
 */
#pragma once

// The names of the common sounds and of those that the games share.
class AudioSoundConstantUtils {
 public:
  // A pointer to a literal: == with another const char* compares addresses, so compare the text
  // through std::string_view.
  static constexpr const char* AudioName1 = "ChangeRoad";
  static constexpr const char* AudioName2 = "ClickWrong";
  static constexpr const char* AudioName3 = "GameClick";
  static constexpr const char* AudioName4 = "GameClickRight";
  static constexpr const char* AudioName5 = "GameCountDown";
  static constexpr const char* AudioName6 = "GameExitScene";
  static constexpr const char* AudioName7 = "GameWrong";
  static constexpr const char* AudioName8 = "GameRight";
  static constexpr const char* AudioName9 = "GameRoundStart";
  static constexpr const char* AudioName10 = "Shoot";
  static constexpr const char* AudioName11 = "GameOverCountDown";
  static constexpr const char* AudioName12 = "JionBox";
  static constexpr const char* AudioName13 = "CarCrash";
  static constexpr const char* AudioName14 = "Plus";
  static constexpr const char* AudioName15 = "ShootRight";
  static constexpr const char* AudioName16 = "chaidanhuadong";
  // The beginning of "ClickWrong", too. BundleManager looks for an entry that starts with
  // "click.", dot included, so the one is not taken for the other.
  static constexpr const char* AudioName17 = "Click";
  static constexpr const char* AudioName18 = "Organ";
  static constexpr const char* AudioName19 = "GameEnter";
  static constexpr const char* AudioName20 = "Electric";
  static constexpr const char* AudioName21 = "Right";
  static constexpr const char* AudioName22 = "SelectAnswer";
  // A name of its own beside "ClickWrong", "GameWrong" and "ActionWrong".
  static constexpr const char* AudioName23 = "Wrong";
  static constexpr const char* AudioName24 = "Flop";
  static constexpr const char* AudioName25 = "GameSlide";
  static constexpr const char* AudioName26 = "GameChange";
  static constexpr const char* AudioName27 = "ShowAnser";
  static constexpr const char* AudioName28 = "GameScesess";
  static constexpr const char* AudioName29 = "GameHit";
  static constexpr const char* AudioName30 = "GameMove";
  static constexpr const char* AudioName31 = "GameMug";
  static constexpr const char* AudioName32 = "GameClock";
  static constexpr const char* AudioName33 = "GameCantClick";
  static constexpr const char* AudioName34 = "GameSea";
  static constexpr const char* AudioName35 = "Selet";
  static constexpr const char* AudioName36 = "Cooking";
  static constexpr const char* AudioName37 = "ActionWrong";
  static constexpr const char* AudioName38 = "Push";
  static constexpr const char* AudioName39 = "Open";
  static constexpr const char* AudioName40 = "Aerolite";
};
