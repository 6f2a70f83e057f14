/*
 * Converts between time stamps and dates, picks rows out of JSON tables by the text of a cell, and
 * writes, lists and copies files. Dates meant for China share one offset, kChina, which is taken
 * off on the way to a stamp and added on the way back. Copying a folder collects the list of its
 * files first and then sends each through the same write as single files.
 */
#include "foundation/MiscUtils.h"

#include <fnmatch.h>

#include <filesystem>

#include "engine/services/Files.h"
#include "foundation/LogUtils.h"

// What scripts may call.
EXPOSE_RECORD(MiscUtils, IsNetworkConnecting, CheckAudio, GetStringLengthByGBK,
              ReduceStringToLength, GetRandomString, VectorAngle, GetVersionName, GetBigVersionName,
              GetChannel, GetCurrentPlatform, GetDeviceId, GetMd5Hash, GetSha1Hash, EncodeBase64,
              DecodeBase64, NewGuid, NewFileName, SendHttpGetRequest, SendHttpPostRequest,
              DownloadImage, GetDateTimeByTimeStamp, GetDateTimeByMillisecondsTimeStamp,
              GetTimeStampByDateTime, GetMillisecondsTimeStampByDateTime,
              GetChinaDateTimeByMilliseconds, (NumToString, int64_t),
              (MathJsonByIndex, const JsonData&, std::string_view, std::string_view),
              (MathJsonByIndex, const JsonData&, std::string_view, std::string_view, bool),
              IsTestChannel, GetSystemVersion, GetPhoneModel, GetIP, GetLocationByGPS,
              GetLocationByIP, AesEncrypt, RSAEncrypt, GetMillionFromByte)

namespace {
// The date that China's clocks show at the beginning of all stamps.
constexpr int64_t kChina = int64_t{8} * 3600'000;
}  // namespace

DateTime MiscUtils::GetDateTimeByTimeStamp(int64_t timeStamp) {
  return DateTime::FromUnixMillis(timeStamp * 1000);
}
DateTime MiscUtils::GetDateTimeByMillisecondsTimeStamp(int64_t timeStamp) {
  return DateTime::FromUnixMillis(timeStamp);
}
// 1500 ms and 2500 ms both give 2.
int64_t MiscUtils::GetTimeStampByDateTime(const DateTime& time) {
  // Halves go to the even neighbour.
  return std::llrint(static_cast<double>(GetMillisecondsTimeStampByDateTime(time)) / 1000);
}
// Ticks are milliseconds on China's clocks here: 28,800,000 of them, its eight hours, give stamp
// 0.
int64_t MiscUtils::GetMillisecondsTimeStampByDateTime(const DateTime& time) {
  return time.Ticks() - kChina;
}
DateTime MiscUtils::GetChinaDateTimeByMilliseconds(int64_t timeStamp) {
  return DateTime::FromTicks(timeStamp + kChina);
}

const JsonData& MiscUtils::MathJsonByIndex(const JsonData& self, std::string_view value,
                                           int columnIndex) {
  return self.FindRow(columnIndex, value);
}
const JsonData& MiscUtils::MathJsonByIndex(const JsonData& self, std::string_view value,
                                           std::string_view key) {
  if (self.Size() == 0) LogUtils::Log("传入的表是空的", true);
  return self.FindRow(key, value);
}
JsonData MiscUtils::MathJsonByIndex(const JsonData& self, std::string_view value, int columnIndex,
                                    bool isMultiple) {
  if (!isMultiple) return MathJsonByIndex(self, value, columnIndex);
  return self.FindRows(columnIndex, value);
}
JsonData MiscUtils::MathJsonByIndex(const JsonData& self, std::string_view value,
                                    std::string_view key, bool isMultiple) {
  // The single look-up reports an empty table itself; with the check ahead of this line it would
  // be logged twice.
  if (!isMultiple) return MathJsonByIndex(self, value, key);
  if (self.Size() == 0) LogUtils::Log("传入的表是空的", true);
  return self.FindRows(key, value);
}

bool MiscUtils::CreateTextFile(const std::string& filePath, std::string_view contents) {
  return CreateBytesFile(filePath, contents);
}
bool MiscUtils::CreateBytesFile(const std::string& filePath, std::string_view bytes) {
  if (engine::Files::Write(filePath, bytes)) return true;
  LogUtils::LogError("创建文件失败：" + filePath);
  return false;
}

std::vector<std::string> MiscUtils::GetFileInfoFromFolder(const std::string& folderPath, bool below,
                                                          const std::string& searchPattern) {
  std::vector<std::string> files;
  std::error_code error;
  // A folder that can't be opened sets the error and gives an empty list; a later error ends the
  // loop with the files found so far.
  std::filesystem::recursive_directory_iterator each(folderPath, error), end;
  for (; !error && each != end; each.increment(error)) {
    const std::string name = each->path().filename();
    if (each->is_directory()) {
      // Has to come before the next increment, which would step into this folder.
      if (!below) each.disable_recursion_pending();
    } else if (!name.ends_with(".DS_Store") &&
               fnmatch(searchPattern.c_str(), name.c_str(), 0) == 0) {
      // The path begins with folderPath just as it was given, which CopyDirectory counts on.
      files.push_back(each->path());
    }
  }
  return files;
}

void MiscUtils::CopyDirectory(const std::string& source, const std::string& target,
                              bool isDeleteExist, bool isReplace,
                              const std::string& searchPattern) {
  // Done before the source is read, so the source must not lie inside the target.
  if (isReplace && engine::Files::Exists(target)) engine::Files::Delete(target);
  for (const std::string& file : GetFileInfoFromFolder(source, true, searchPattern)) {
    // Source "a/b" and file "a/b/c/d.png" leave "/c/d.png" to put behind the target. A source that
    // ends in a slash leaves "c/d.png", so the target must then end in one too.
    const std::string copy = target + file.substr(source.size());
    if (!isDeleteExist && engine::Files::Exists(copy)) continue;
    // A file that can't be read is passed over, and a failed write doesn't stop the rest.
    if (const auto bytes = engine::Files::Read(file)) CreateBytesFile(copy, *bytes);
  }
}
