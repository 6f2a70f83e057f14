#pragma once
#include <string>
#include <string_view>

#include "foundation/JsonData.h"

// What differs from one deployment to the next: addresses, keys, service ids. They stand in one
// file, settings.json beside the program, and nowhere in the code:
//
//   server, statusServer, storage  the back end's HTTP services, and where files have public
//                                  addresses
//   loginServers                   more addresses of the login service, with blanks between
//   serverKey                      the public key that logins are sealed with
//   visitorModels                  parts of phone models whose users may always be visitors
//   testServer                     the test channel's server, its host alone
//   pageServer, gamePageServer, shareServer, webSite
//                                  pages that users share
//   introMovie                     the address of the film on the introduction pages
//   mapServer, mapKey              tell in which city the device is
//   serviceQQ, serviceWechat       whom users can write to
//   wechatAppId, wechatAppSecret, qqAppId
//                                  the app's names there
//   storageEndpoint, storageBucket, storageKeyId, storageKeySecret
//                                  for a storage that wants signatures; without a bucket files are
//                                  put at their address
//   channel, programVersion        in place of the packaged ".channel" and the program's own
//   packagedFolder, localVersion   other bundles than those beside the program; only the packaged
//                                  ones, and no updates
//   localBackend                   a file of the data folder in which a back end on this machine
//                                  tells its addresses and its key: they count
class Settings {
 public:
  // The empty text for what is not set.
  static std::string Get(std::string_view name);
  static bool IsOn(std::string_view name);
  // In place of the file's, for this run: tests and the command line.
  static void Set(std::string_view name, JsonData value);
  // All members of an object, such as a back end in this process gives.
  static void Add(const JsonData& more);
  // Another file instead; the next read takes it up and forgets what was set.
  static void SetFile(const std::string& path);
};
