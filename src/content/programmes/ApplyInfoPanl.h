#pragma once
#include "net/protocol/content.pb.h"
#include "ui/PopUp.h"
#include "ui/WaitingButton.h"

class SexSelectPanl;
namespace engine {
class TextField;
}

// The application for a class. What was handed in, or typed last, stands there the next time.
class ApplyInfoPanl : public PopUp {
  COMPONENT(ApplyInfoPanl, PopUp)
 public:
  Ref<TextField> nickNameInput, ageInput, contactInput_2, contactInput_3, hobbyInput, awardsInput,
      dreamInput;
  Ref<SceneObject> sixInput;
  Ref<Text> sexTxt, brains;
  Ref<::SexSelectPanl> SexSelectPanl;
  Ref<WaitingButton> submitBtn;
  wire::JuvenileRecruitment juvenileRecruitment;

  // Asks for the stored one, before the form is seen.
  void Init();

 private:
  struct Line;
  static const Line kLines[];
  static std::string PurposeOf(const Line& line);
  static std::string TextOf(const Line& line, wire::JuvenileRecruitment info);
  bool Check(const Line& line);
  void SetSex(wire::SEX sex);
  void Submit();
  void Received(const wire::RequestJuvenileRecruitment_S2C& reply);
  void Fill(const wire::JuvenileRecruitment& known);
};
