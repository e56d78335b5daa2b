# Installs the Debian packages that the build and the run need and this machine lacks. Sourced by ./play and ./check.
packages="g++ cmake ninja-build ccache lld pkg-config libsdl2-dev libsdl2-ttf-dev libsdl2-image-dev libsdl2-mixer-dev
 libasio-dev libcurl4-openssl-dev libprotobuf-dev libprotoc-dev protobuf-compiler libpugixml-dev nlohmann-json3-dev
 zlib1g-dev liblzma-dev libzip-dev libsodium-dev libssl-dev libfmt-dev libspdlog-dev liblua5.4-dev libsqlite3-dev libgtest-dev libgmock-dev
 libbenchmark-dev libwebp-dev libvorbis-dev fonts-wqy-microhei python3"

missing=""
for package in $packages; do
  dpkg-query -W -f='${Status}' "$package" 2>/dev/null | grep -q 'ok installed' || missing="$missing $package"
done
if [ -n "$missing" ]; then
  echo "Installing:$missing"
  as_root=""; [ "$(id -u)" = 0 ] || as_root=sudo
  $as_root apt-get update -qq >/dev/null
  DEBIAN_FRONTEND=noninteractive $as_root apt-get install -y -qq $missing >/dev/null
fi

# build FOLDER TARGET... [-- CMAKE-OPTION...]: configures when needed and builds.
build() {
  local folder=$1 targets=(); shift
  while [ $# -gt 0 ] && [ "$1" != -- ]; do targets+=("$1"); shift; done
  [ "${1:-}" != -- ] || shift
  [ -f "$folder/build.ninja" ] || cmake -S . -B "$folder" -G Ninja "$@" >"$folder.log" 2>&1 || { cat "$folder.log"; return 1; }
  ninja -C "$folder" ${JOBS:+-j$JOBS} "${targets[@]}" >"$folder.log" 2>&1 || { grep -vE '^\[[0-9]+/' "$folder.log" | head -n 60; return 1; }
}
