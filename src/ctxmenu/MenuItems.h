// MenuItems.h
// What the menu can offer, and which of it fits a selection.
#pragma once

#include "ctxmenu/Companions.h"
#include "ctxmenu/MenuText.h"
#include "ctxmenu/Selection.h"

struct MenuItem {
    const char* verb; // its name for programs
    MenuText caption;
    MenuText help;
    void (*run)(const Selection& selection, const Companions& programs);
};

// In the order of the menu; nothing for a drive that is no open container. Asks the service at most once.
std::vector<const MenuItem*> menu_items(const Selection& selection, const Companions& programs);
