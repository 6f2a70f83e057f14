#include "share/PhotoPickMenuNode.h"

#include "foundation/device/NativePhotosTool.h"
#include "share/PhotoPickTools.h"
#include "ui/PointerListener.h"

EXPOSE(PhotoPickMenuNode, cameraBtn, galleryBtn, CameraBtnClick, GalleryBtnClick)

void PhotoPickMenuNode::Init() {
  HOTFIX();
  Node::Init();
  PointerListener::Get(cameraBtn)->onClick.Add(this, &PhotoPickMenuNode::CameraBtnClick);
  PointerListener::Get(galleryBtn)->onClick.Add(this, &PhotoPickMenuNode::GalleryBtnClick);
  cameraBtn->SetActive(NativePhotosTool::Instance().IsHaveCamera());
}

void PhotoPickMenuNode::CameraBtnClick() {
  HOTFIX();
  PhotoPickTools::Instance().CameraBtnClick();
  Close();
}

void PhotoPickMenuNode::GalleryBtnClick() {
  HOTFIX();
  PhotoPickTools::Instance().GalleryBtnClick();
  Close();
}
