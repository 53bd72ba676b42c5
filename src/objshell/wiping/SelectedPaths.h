// SelectedPaths.h
// A search finds a folder and what lies in it side by side, and its user selects both.
#pragma once

#include <string>
#include <vector>

// Without what goes with a folder of the list anyway, and would be missing by its turn; the others in their order.
std::vector<std::wstring> without_contained(const std::vector<std::wstring>& paths);
