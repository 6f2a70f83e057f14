#pragma once
#include <limits>
#include <vector>

#include "engine/controls/TextField.h"
#include "engine/controls/Toggle.h"
#include "net/protocol/social.pb.h"
#include "ui/Node.h"
#include "ui/Pending.h"
#include "ui/PopUp.h"

class PagedList;
class PictureUploader;
class RowList;
class WaitingButton;

// The form: a text, a way to answer, and pictures, which fill their slots from the left. Only the
// last one can be taken out again. All of it stays until the server has it.
class SuggestContentPanl : public Component {
  COMPONENT(SuggestContentPanl, Component)
 public:
  Ref<TextField> options, contact;
  std::vector<Ref<PictureUploader>> PictureUploaders;
  Ref<Text> TextPictureCurCount;
  Ref<WaitingButton> confirmBtn;
  Ref<SceneObject> btnUploadErrorLog;

  void OnStart() override;
  void UploadPicture();
  void DeletePicture();

 private:
  void OnHistory(const wire::RequestFeedbackHistory_S2C& reply);
  void ShowSlots();
  void Confirm();
  wire::Feedback_C2S Letter() const;
  std::vector<Picture> Pictures() const;
  // The user may have left by then.
  static Pending Send(const wire::Feedback_C2S& letter, int64_t newest);

  // When the newest letter was written that the server had when this page opened. Until it has said
  // so, none counts as newer.
  int64_t newest_ = std::numeric_limits<int64_t>::max();
  // How many slots are filled.
  int count_ = 0;
};

// What has been answered, the newest first.
class MessageContentPanl : public Component {
  COMPONENT(MessageContentPanl, Component)
 public:
  Ref<RowList> messages;
  void OnStart() override;
  void Refresh();
};

// What the user has written before, and what came of it. A tap opens the answer.
class FeedBackItem : public Component {
  COMPONENT(FeedBackItem, Component)
 public:
  Ref<Text> date, question, answer;
  void OnWake() override;
  void Show(const wire::FeedbackAnswer& feedback);

 private:
  int answerId_ = 0;
};

class FeedBackHistonyPanl : public PopUp {
  COMPONENT(FeedBackHistonyPanl, PopUp)
 public:
  Ref<PagedList> list;
  void Open() override;

 private:
  Pending Ask(int page);
};

// Writing to the people behind the app, and reading what they answer.
class FeedBackNode : public Node {
  COMPONENT(FeedBackNode, Node)
 public:
  Ref<Toggle> TabSuggest, TabMessage;
  Ref<SceneObject> HelperCenterBtn, historyBtn, massageMark;
  Ref<SuggestContentPanl> suggestContentPanl;
  Ref<MessageContentPanl> messageContentPanl;
  Ref<FeedBackHistonyPanl> history;

  void Init() override;
  void SetMessageMarkStatus();

 private:
  void ShowPage();
};
