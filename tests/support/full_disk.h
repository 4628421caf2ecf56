#pragma once

// Windows has no such way to take a process's room.
#include <QtGlobal>
#ifdef Q_OS_UNIX

#include <sys/resource.h>

#include <csignal>

/// While this lives, no file that this process writes grows beyond `bytes`; what would is refused as on a
/// full disk, after a part of it has been written.
class FullDisk {
public:
    explicit FullDisk(rlim_t bytes) {
        std::signal(SIGXFSZ, SIG_IGN);
        getrlimit(RLIMIT_FSIZE, &m_former);
        const rlimit limit{bytes, m_former.rlim_max};
        setrlimit(RLIMIT_FSIZE, &limit);
    }

    ~FullDisk() { setrlimit(RLIMIT_FSIZE, &m_former); }

private:
    rlimit m_former;
};
#endif
