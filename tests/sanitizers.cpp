// How the sanitizers behave in every program that is built with them.
//
// The first finding ends the program, and by a signal: that also fails a test which only reads the output, or whose child it was.

// handle_abort: a finding of the other sanitizer, which writes no files, is told as well where `log_path` says.
extern "C" const char* __asan_default_options() { return "abort_on_error=1:handle_abort=1:detect_leaks=1:detect_stack_use_after_return=1"; }
extern "C" const char* __ubsan_default_options() { return "abort_on_error=1:halt_on_error=1:print_stacktrace=1"; }

// SDL 2.26 loses 288 bytes with a window that nobody sees, though it is closed as it was opened. A leak is SDL's where nothing but SDL is
// known to have asked for the memory.
extern "C" const char* __lsan_default_suppressions() { return "leak:libSDL2"; }
extern "C" const char* __lsan_default_options() { return "print_suppressions=0"; }
