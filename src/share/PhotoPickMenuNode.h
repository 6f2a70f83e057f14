#pragma once
#include "ui/Node.h"

// Where a new head picture comes from: the camera, if there is one, or the user's pictures.
class PhotoPickMenuNode : public Node {
  COMPONENT(PhotoPickMenuNode, Node)
 public:
  Ref<SceneObject> cameraBtn, galleryBtn;

  void Init() override;
  void CameraBtnClick();
  void GalleryBtnClick();
};
