#pragma once
#include "net/protocol/content.pb.h"
#include "rest/player/RestBase.h"
#include "ui/Node.h"

class MeditationSetPanl;

// The dark page on which a meditation, music or a pomodoro plays. It holds one player at a time,
// made from the template of its kind and number ("Rest/MUSIC/MUSIC1/Prefab/MUSIC1"), and the music
// ends with it.
//
//   RestRootNode::OpenRest(wire::MUSIC, 1, 2110);  // once the server has agreed
class RestRootNode : public Node {
  COMPONENT(RestRootNode, Node)
 public:
  Optional<RestBase> currentRest;
  // Holds the player, below all that the page itself has.
  Ref<SceneObject> restPnl;
  Ref<SceneObject> gameTop, btnBack, meditationBtn;
  Ref<MeditationSetPanl> meditationSetPanl;

  static void LoadRest(const wire::RequestRestGameIsUse_S2C& reply);
  static void OpenRest(wire::RestEnum type, int restId, int restChildId);

  void Init() override;
  // As the user does it, by the back key: asks first once something has begun. The arrow always
  // asks.
  void Close(bool isActiveClose = true) override;
  // Without a question.
  void Leave();
  bool KeepsRestReminder() const override { return true; }

 private:
  void LoadRestPrefab(wire::RestEnum type, int restId, int restChildId);
  void Ask(std::string_view question);
  bool isSure_ = false;
};
