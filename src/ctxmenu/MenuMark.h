// MenuMark.h
// The small picture beside the product's entry in the menu.
#pragma once

#include <windows.h>

// One for all menus, which do not own it. Null when it cannot be loaded.
HBITMAP menu_mark();
