// What libraries keep until the process ends, for the sanitizer: the graphics driver, glib
// and a net library, which come along with the decoders of sound and film.
extern "C" const char* __lsan_default_suppressions() {
  return "leak:_dri.so\nleak:libEGL\nleak:libGLX\nleak:libLLVM\nleak:libgallium\nleak:SDL_EGL\n"
         "leak:libglib\nleak:libsrt\n";
}
