#include "app/Rooms.h"

#include "account/UserInfoModel.h"
#include "net/LoginSession.h"
#include "net/MessageProcessor.h"
#include "share/RuntimeTool.h"

void ConnectRooms() {
  LoginSession::exitLogin = RuntimeTool::ExitLogin;
  RuntimeTool::forgetUser.Add(&Stage::Lasting(), &UserInfoModel::ClearLoginState);
  MessageProcessor::CommonMessageEventBind();
}
