#!/bin/bash
# Builds everything and runs all tests. Arguments go to ctest: ./test.sh -R Invoice
set -euo pipefail
cd "$(dirname "$0")"
. tools/prepare.sh

build release
ctest --test-dir build/release --parallel "$(nproc)" --output-on-failure "$@"
