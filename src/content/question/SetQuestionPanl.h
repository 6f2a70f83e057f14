#pragma once
#include <vector>

#include "engine/controls/TextField.h"
#include "net/protocol/content.pb.h"
#include "ui/PopUp.h"

class PictureUploaderNew;
class WaitingButton;
namespace wire {
class CommonResult_S2C;
}

// A question of the user's own, with its answer: each a text, a picture or both, in the order in
// which they were added. The form is emptied when it is hidden; its words are there again at the
// next opening, until they are posted.
class SetQuestionPanl : public PopUp {
  COMPONENT(SetQuestionPanl, PopUp)
 public:
  Ref<TextField> postTopic, postAnswer;
  Ref<PictureUploaderNew> picUploaderTopic, picUploaderAnswer;
  // Beside them: that there can be a picture, or that there is one.
  Ref<Text> picNumTopic, PicNumAnswer;
  Ref<WaitingButton> postBtn;

  void OnWake() override;
  void Open() override;
  void ClearContent();

 protected:
  void Closed() override;

 private:
  using Content = std::vector<wire::ArticleContentItem>;
  void Record(Content& content, wire::ArticleContentType type, const std::string& data);
  wire::PostDailyQuestion_C2S Question() const;
  void Post();
  Routine PostOnceUploaded();

  Content topic_, answer_;
};
