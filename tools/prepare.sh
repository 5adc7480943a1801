# Functions of ./play and ./test that install missing packages and build the project.

set -euo pipefail

say() { printf '\033[1m%s\033[0m\n' "$*"; }

packages=(
  g++ cmake ninja-build pkg-config mold ccache
  libsdl2-dev libsdl2-image-dev libsdl2-ttf-dev libsdl2-mixer-dev libvorbis-dev
  libglm-dev libsqlite3-dev libcurl4-openssl-dev zlib1g-dev libicu-dev nlohmann-json3-dev
  libgtest-dev libgmock-dev
  fonts-noto-core fonts-noto-cjk fonts-noto-color-emoji
)

install_missing() {
  install_packages "${packages[@]}"
  fetch_pictures
}

# install_packages PACKAGE...
# Does nothing on systems without apt, where the player has to install the packages.
install_packages() {
  command -v apt-get >/dev/null || return 0
  local missing=() package
  for package in "$@"; do
    [ "$(dpkg-query -W -f='${db:Status-Abbrev}' "$package" 2>/dev/null)" = "ii " ] || missing+=("$package")
  done
  [ ${#missing[@]} -eq 0 ] && return
  local as_root=()
  if [ "$(id -u)" -ne 0 ]; then
    if ! command -v sudo >/dev/null; then
      echo "Some packages are missing, and only root can install them here. Please run this as root, then try again:"
      echo "apt-get update && apt-get install --no-install-recommends ${missing[*]}"
      exit 1
    fi
    as_root=(sudo)
  fi
  say "Installing ${missing[*]}"
  echo "This is done once and can take several minutes."
  local log
  log=$(mktemp)
  if ! { "${as_root[@]}" apt-get update -q && "${as_root[@]}" env DEBIAN_FRONTEND=noninteractive \
           apt-get install -y -q --no-install-recommends "${missing[@]}"; } >"$log" 2>&1; then
    tail -n 20 "$log"
    echo "The packages could not be installed."
    exit 1
  fi
  rm -f "$log"
}

# Downloads the emoji pictures to the user's cache, which all checkouts of this project share. Without them,
# the game uses the emoji font of the system.
fetch_pictures() {
  local name=fluent-emoji-3d version=1.1.0
  local folder="${XDG_CACHE_HOME:-${HOME:-.}/.cache}/tansy-brae" part
  grep -qs "\"version\": \"$version\"" "$folder/$name/package.json" && return
  say "Fetching the picture set"
  command -v npm >/dev/null || (install_packages npm) || true
  mkdir -p "$folder"
  part=$(mktemp -d "$folder/part-XXXXXX")
  if npm install --prefix "$part" --ignore-scripts --no-package-lock \
      --fetch-retries=1 --fetch-retry-mintimeout=1000 "@lobehub/$name@$version" >"$part/log" 2>&1; then
    rm -rf "${folder:?}/$name"
    mv -T "$part/node_modules/@lobehub/$name" "$folder/$name"
  else
    head -n 3 "$part/log"
    echo "The picture set could not be fetched. The game plays without it, in plainer pictures."
  fi
  rm -rf "$part"
}

# build PRESET TARGET
build() {
  say "Building $2 ($1)"
  local log="build/$1.log"
  mkdir -p build
  # CMake refuses to use a build folder that was created at another path, for example before the project was
  # moved. Such a folder is configured again from scratch.
  if ! cmake --preset "$1" >"$log" 2>&1 &&
     ! { grep -q "CMakeCache.txt was created" "$log" && cmake --fresh --preset "$1" >"$log" 2>&1; }; then
    tail -n 30 "$log"
    build_failed
  fi
  cmake --build --preset "$1" --target "$2" || build_failed
}

build_failed() {
  command -v apt-get >/dev/null ||
    echo "If a program or library is missing, install what your system offers for these packages of Debian:" \
         "${packages[*]}"
  exit 1
}
