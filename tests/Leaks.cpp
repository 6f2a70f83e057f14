// What libraries keep until the process ends, for the sanitizer: the graphics driver, glib, a net
// library, which come along with the decoders of sound and film, and D-Bus, which SDL asks for
// where there is a display, also when nobody answers.
extern "C" const char* __lsan_default_suppressions() {
  return "leak:_dri.so\nleak:libEGL\nleak:libGLX\nleak:libLLVM\nleak:libgallium\nleak:SDL_EGL\n"
         "leak:libglib\nleak:libsrt\nleak:libdbus\n";
}

// Without a word about it, since tests read what a program says.
extern "C" const char* __lsan_default_options() { return "print_suppressions=0"; }

// The sanitizer guesses where a library keeps what belongs to a thread, and once in a while reads
// beside it: then it ends the test instead of checking it.
extern "C" const char* __asan_default_options() { return "intercept_tls_get_addr=0"; }
