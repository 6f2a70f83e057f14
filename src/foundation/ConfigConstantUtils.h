/*
 * Gives the names of configuration tables as compile-time strings, without any state.
 * CommonConfigManager lower-cases a name before it looks in its cache or reads a bundle, so the
 * mixed-case and the lower-case spellings here work alike there. A table read through it comes
 * from the Config folder of the common resources.
 */
#pragma once

// The names of the common tables.
class ConfigConstantUtils {
 public:
  static constexpr const char* BrainScienceTipConfig = "brainsciencetipconfig";
  // Becomes "languageconfig" as cache key and as file name, so either spelling gets the same
  // table.
  static constexpr const char* LanguageConfig = "LanguageConfig";
  static constexpr const char* AudioConfig = "AudioConfig";
  // Constant and value differ: the table is asked for as "topsetting", so look for the resource by
  // the value.
  static constexpr const char* GameTopSettingConfig = "TopSetting";
  static constexpr const char* RankConfig = "RankConfig";
  static constexpr const char* IllicitTxtConfig = "IllicitTxtConfig";
  static constexpr const char* SystemErrorConfig = "SystemErrorConfig";
  static constexpr const char* GameConfig = "GameConfig";
  static constexpr const char* GamePassConfig = "GamePassConfig";
  static constexpr const char* GameGradeLanguageConfig = "GameGradeLanguageConfig";
  // This and the two map tables below have a "Game" in the constant that the value lacks.
  static constexpr const char* GameComboConfig = "ComboConfig";
  static constexpr const char* GameMapSizeConfig = "MapSizeConfig";
  static constexpr const char* GameMapDataConfig = "MapDataConfig";
  static constexpr const char* GameAbilityConfig = "GameAbilityConfig";
  static constexpr const char* GameIconConfig = "gameiconconfig";
  static constexpr const char* GameGuideConfig = "gameguideconfig";
  static constexpr const char* RoleNameConfig = "rolenameconfig";
  static constexpr const char* SignUpBattleConfig = "signupbattleconfig";
  static constexpr const char* CollegeTaskDiscribeConfig = "collegetaskdiscribeconfig";
  static constexpr const char* PowerConfig = "powerconfig";
  static constexpr const char* GameBattleLevelConfig = "gamebattlelevelconfig";
  static constexpr const char* ProfessionNameConfig = "professionnameconfig";
  static constexpr const char* AgeContrastConfig = "agecontrastconfig";
  static constexpr const char* BadgeInfoConfig = "badgeinfoconfig";
  // The resource begins with "indepth", unlike the constant, and has no "config" at its end; the
  // same holds for the next one.
  static constexpr const char* DepthEvaluationQuestionConfig = "indepthevaluationquestions";
  static constexpr const char* DepthEvaluationOrderConfig = "indepthevaluationorder";
  static constexpr const char* StartPageTipConfig = "startpagetipconfig";
  static constexpr const char* QuestionAssessConfig = "questionassessconfig";
  static constexpr const char* QuestionAgeConfig = "questionageconfig";
  static constexpr const char* TrainAgeQuantumConfig = "trainagequantumconfig";
  static constexpr const char* TrainTypeSortConfig = "traintypesortconfig";
  static constexpr const char* GameFailedTipsConfig = "GameFailedTipsConfig";
  static constexpr const char* GameAbilityIconsConfig = "GameAbilityIconsConfig";
  static constexpr const char* TrainingGameLevelConfig = "TrainingGameLevelConfig";
  static constexpr const char* UnLimitMathConfig = "UnLimitMathConfig";
  static constexpr const char* MoreTrainInfoConfig = "moretraininfoconfig";
  static constexpr const char* AnnualReportConfig = "annualreportconfig";
  static constexpr const char* IntegralCashConfig = "integralcashconfig";
  static constexpr const char* NewYearCardConfig = "newyearcardconfig";
};
