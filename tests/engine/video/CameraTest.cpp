/*
 * Checks that a camera hands out one picture after another, and that a device which does not exist
 * yields none.
 */
#include "engine/services/Services.h"
#include "engine/video/Camera.h"
#include "tests/engine/StageTest.h"

namespace engine {
namespace {

using CameraTest = StageTest;

TEST_F(CameraTest, GivesOnePictureAfterAnother) {
  // A picture may need some frames to arrive, so it asks up to 20 times and runs the services
  // after each try.
  const auto take = [](Camera& camera) {
    Picture picture;
    for (int i = 0; i < 20 && !picture; ++i) {
      picture = camera.Take();
      Services::Frame();
    }
    return picture;
  };
  // One that the media library draws itself.
  Camera camera("lavfi", "testsrc=size=64x48:rate=20");
  for (int i = 0; i < 3; ++i) {
    const Picture picture = take(camera);
    ASSERT_TRUE(picture) << i;
    EXPECT_EQ(picture.Width(), 64);
  }
  Camera missing("video4linux2", "/dev/no-camera");
  EXPECT_FALSE(take(missing));
  Services::Shutdown();
}

}  // namespace
}  // namespace engine
