#pragma once
// Includes Lua, built as C++ so that its errors are exceptions. Its functions have C names in some releases, C++ names
// in others.
#ifdef LUA_HAS_CPP_NAMES
#include <lua.h>

#include <lauxlib.h>
#include <lualib.h>
#else
#include <lua.hpp>
#endif
