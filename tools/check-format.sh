#!/usr/bin/env bash
# Lists all C++ code that isn't formatted as .clang-format says. With --mend, formats it instead.
cd "$(dirname "$0")/.." || exit 1
. tools/prepare.sh
command -v clang-format >/dev/null || install_packages clang-format
say "Checking the format"
how=(--dry-run --Werror)
[ "${1:-}" = --mend ] && how=(-i)
git ls-files -z 'src/*.cpp' 'src/*.h' 'tests/*.cpp' 'tests/*.h' 'bench/*.cpp' 'bench/*.h' |
  xargs -0 -P 4 -n 100 clang-format "${how[@]}"
