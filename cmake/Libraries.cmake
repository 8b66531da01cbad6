find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
find_package(Protobuf REQUIRED)

# What the engine stands on. Only its sources see these; its headers need glm, fmt/core.h and nlohmann/json_fwd.hpp.
pkg_check_modules(ENGINE_LIBS REQUIRED IMPORTED_TARGET
  fmt libcrypto zlib libzstd libzip sdl2 SDL2_mixer libcurl pugixml lua5.1 lua5.1-bitop lua5.1-lpeg freetype2 epoxy egl)
pkg_check_modules(RSVG REQUIRED librsvg-2.0)  # draws the stencils; one source of the packer sees it
pkg_check_modules(SQLITE REQUIRED IMPORTED_TARGET sqlite3)

find_path(BULLET_INCLUDE btBulletCollisionCommon.h PATH_SUFFIXES bullet REQUIRED)
find_path(RECAST_INCLUDE Recast.h PATH_SUFFIXES recastnavigation REQUIRED)
find_path(IMGUI_INCLUDE imgui.h PATH_SUFFIXES imgui REQUIRED)
