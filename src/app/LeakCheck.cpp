// What the leak check at the end of a program is told at its start. Test programs have it too.

// It guesses where libraries loaded later, such as the graphics driver, keep their threads' data. Now and then it
// guesses wrong and crashes behind tests that have passed.
extern "C" const char* __asan_default_options() { return "intercept_tls_get_addr=0"; }

// Mesa 25 loses some memory when it compiles shaders for the first time.
extern "C" const char* __lsan_default_suppressions() { return "leak:libgallium"; }
extern "C" const char* __lsan_default_options() { return "print_suppressions=0"; }
