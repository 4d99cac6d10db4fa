// Loaded into a program before the C library: ends it, as a kill would, right before one of its changes on
// the disk. WRITE tells which, counted from 1.

#include <fcntl.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>
#include <cstdlib>

namespace {

void count() {
    static int left = std::atoi(std::getenv("WRITE"));
    if (--left == 0) std::raise(SIGKILL);
}

}  // namespace

extern "C" {

int fsync(int file) {
    count();
    return ::fdatasync(file);
}
int rename(const char* from, const char* to) noexcept {
    count();
    return ::renameat(AT_FDCWD, from, AT_FDCWD, to);
}
int unlink(const char* path) noexcept {
    count();
    return ::unlinkat(AT_FDCWD, path, 0);
}
}
