// How the sanitizers behave in every program of a checked build, however it is started.

extern "C" {

// The checker takes some libraries' thread-local memory for what it isn't, and crashes when it looks for leaks there.
const char* __asan_default_options() {
    return "check_initialization_order=1:detect_stack_use_after_return=1:strict_string_checks=1:intercept_tls_get_addr=0";
}

const char* __ubsan_default_options() { return "print_stacktrace=1"; }

// Only what the window library and the graphics driver keep for themselves, and what the Ogg reader loses over damaged files.
const char* __lsan_default_suppressions() {
    return "leak:libSDL2\nleak:libdbus\nleak:libEGL\nleak:_dri.so\nleak:libgallium\nleak:vorbis_info_init\n";
}

const char* __lsan_default_options() { return "print_suppressions=0"; }

const char* __tsan_default_options() { return "second_deadlock_stack=1"; }

// The graphics driver and the web server's library lock in ways that the checker doesn't see.
const char* __tsan_default_suppressions() { return "race:_dri.so\nrace:libgallium\nrace:libcpp-httplib\n"; }
}
