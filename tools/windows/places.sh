# Where the libraries for Windows are kept. Read from the top of the repository.

windows=${QUORVANITE_WINDOWS:-${XDG_CACHE_HOME:-~/.cache}/quorvanite/windows}
toolchain=$PWD/tools/windows/toolchain.cmake
export QUORVANITE_WINDOWS_ROOT=$windows/root
