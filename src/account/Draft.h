#pragma once
#include <string>

#include "engine/Engine.h"
#include "engine/controls/TextField.h"

class UserInfoModel;

// What the signed-in user has typed and not sent yet. It stays on this device, so that neither the
// back key nor a closed app takes it away.
struct Draft {
  // The field shows what was last typed for this purpose, and remembers all that is typed from now
  // on. An empty one leaves nothing behind.
  // `saved` is the text of the user's record that it would replace. Once the server has another
  // one, that is newer, and what was typed is forgotten.
  static void Keep(TextField& field, const std::string& purpose,
                   std::string UserInfoModel::* saved = nullptr);
  // The field is emptied for other reasons: what stood there waits for the next `Keep`.
  static void Leave(TextField& field);
  // It has been sent.
  static void Forget(const std::string& purpose);
  // This has been sent; what has been typed since stays.
  static void Forget(const std::string& purpose, const std::string& sent);
  // The account is deleted.
  static void ForgetAll();
};
