// For tests; see cmake/Prelude.cmake.
#include <gtest/gtest.h>

#include "cmake/prelude.h"
