#pragma once
#include <string>

#include "engine/Engine.h"
#include "foundation/JsonData.h"
#include "ui/Pending.h"

// Talks to the game server for hot-fix scripts. They name the records, whose fields are JSON; those
// that have their default may be missing in what is heard:
//
//   ServerMessages.Listen(self.instance, "RankList_S2C", function(list)
//     print(list:TryGetInt("rankId", 0))
//   end)
//   ServerMessages.Send("RequestGallery_C2S", '{"userId": "7"}', true)
//
// `Request` is what panels use: the button waits, and hears when there is no reply.
//
//   btnBuy:WaitFor(ServerMessages.Request(self.instance, "Buy_C2S", '{"goodsId": 7}', "Buy_S2C",
//                                         function(reply) … end, function() … end))
//
// What a method of the app gets from the server, or wants, is read and written in the same way:
//
//   function Shop:OnBought(reply)
//     print(reply:TryGetInt("goodsId", 0))
//     self.instance:OnBought('{"goodsId": 7}')
//   end
class ServerMessages {
  RECORD(ServerMessages)
  // Once, with the other managers.
  static void ServeScripts();
  // Throws when there is no such record, or when the fields don't fit it: all required ones are
  // wanted. With `isPrevent` the loading overlay covers the screen until the next message comes in.
  static void Send(const std::string& record, const std::string& fields, bool isPrevent);
  // See `Request` of MessageProcessor.h.
  static Pending Request(Component* owner, const std::string& record, const std::string& fields,
                         const std::string& reply, Callback<const JsonData&> heard, Action none);
  // In place of the listener that the owner already has, until the owner goes.
  static void Listen(Component* owner, const std::string& record, Callback<const JsonData&> heard);
};
