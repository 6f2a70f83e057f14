#pragma once
#include <stdlib.h>
#include <time.h>

// Sets the time zone of this process for as long as it lives.
class Zone {
 public:
  explicit Zone(const char* name) { Set(name); }
  ~Zone() { Set("UTC"); }

 private:
  static void Set(const char* name) {
    ::setenv("TZ", name, 1);
    ::tzset();
  }
};
