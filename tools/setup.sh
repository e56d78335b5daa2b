# Installs the Debian packages that the build and the run need and this machine lacks. ./play and ./check source this
# file, and end here when a package can't be installed.
for place in . build*; do
  if [ -e "$place" ] && [ ! -w "$place" ]; then
    echo "$(realpath "$place") can't be written to."
    exit 1
  fi
done

packages="g++ cmake ninja-build ccache lld pkg-config libsdl2-dev libsdl2-ttf-dev libsdl2-image-dev libsdl2-mixer-dev
 libasio-dev libcurl4-openssl-dev libprotobuf-dev libprotoc-dev protobuf-compiler libpugixml-dev nlohmann-json3-dev
 zlib1g-dev liblzma-dev libzip-dev libsodium-dev libssl-dev libcrypt-dev libfmt-dev libfast-float-dev libspdlog-dev
 liblua5.4-dev libsqlite3-dev libgtest-dev libgmock-dev libbenchmark-dev libwebp-dev libvorbis-dev fonts-wqy-microhei
 python3"

missing=""
for package in $packages; do
  dpkg-query -W -f='${Status}' "$package" 2>/dev/null | grep -q 'ok installed' || missing="$missing $package"
done
if [ -n "$missing" ]; then
  as_root=""; [ "$(id -u)" = 0 ] || as_root=sudo
  if [ -n "$as_root" ] && ! command -v sudo >/dev/null; then
    echo "An administrator has to install these packages:$missing"
    exit 1
  fi
  echo "Installing:$missing"
  $as_root apt-get update -qq >/dev/null || true  # the installation below tells what can't be installed
  $as_root env DEBIAN_FRONTEND=noninteractive apt-get install -y -qq $missing >/dev/null || exit 1
fi

# build FOLDER TARGET... [-- CMAKE-OPTION...]: configures when needed and builds. FOLDER.log keeps the whole output;
# JOBS=2 uses only two cores.
build() {
  local folder=$1 targets=(); shift
  while [ $# -gt 0 ] && [ "$1" != -- ]; do targets+=("$1"); shift; done
  [ "${1:-}" != -- ] || shift
  # A copied checkout brings a build folder along that still builds the original checkout.
  if [ ! -f "$folder/build.ninja" ] || ! grep -qxF "CMAKE_HOME_DIRECTORY:INTERNAL=$PWD" "$folder/CMakeCache.txt"; then
    cmake --fresh -S . -B "$folder" -G Ninja "$@" >"$folder.log" 2>&1 || { cat "$folder.log"; return 1; }
  fi
  ninja -C "$folder" ${JOBS:+-j$JOBS} "${targets[@]}" 2>&1 | tee "$folder.log" | show_progress
  return "${PIPESTATUS[0]}"
}

# Shows how far a build is, in tenths without a terminal, and what compilers say.
show_progress() {
  local line tenth=0 percent=0 said=0
  while IFS= read -r line; do
    if [[ $line =~ ^\[([0-9]+)/([0-9]+)\] ]]; then
      percent=$((100 * BASH_REMATCH[1] / BASH_REMATCH[2]))
      if [ -t 1 ]; then
        [ $percent = 0 ] || printf '\rBuilding: %d%% ' $percent
      elif [ $((percent / 10)) -gt $tenth ]; then
        tenth=$((percent / 10))
        echo "Building: $percent%"
      fi
    elif [[ ! $line =~ ^(ninja: (Entering|no work)|-- ) ]] && [ $((said += 1)) -le 60 ]; then
      echo "$line"
    fi
  done
  [ ! -t 1 ] || [ $percent = 0 ] || echo
}
