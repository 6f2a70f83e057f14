#pragma once
#include "net/protocol/social.pb.h"
#include "ui/Node.h"
#include "ui/PagedList.h"

// What people say about a game.
class GameCommentNode : public Node {
  COMPONENT(GameCommentNode, Node)
 public:
  Ref<SceneObject> postBtn;
  Ref<PagedList> comments;

  static void OpenGameCommentNode(int gameId);

  void Init() override;
  void Open() override;
  // Once more from the newest one.
  void Restart() { comments->Restart(); }

 private:
  Pending SendGameCommentListC2S(int page);
  void RequestGameComment(const wire::RequestGameComment_S2C& reply);
  static int gameId;
};
