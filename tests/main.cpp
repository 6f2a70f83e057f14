#include <gtest/gtest.h>
#include <stdlib.h>
#include <time.h>

// Every test begins in the same time zone, wherever it runs.
int main(int argc, char** argv) {
  ::setenv("TZ", "UTC", 1);
  ::tzset();
  testing::InitGoogleTest(&argc, argv);
  return RUN_ALL_TESTS();
}
