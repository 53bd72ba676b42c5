// ContainerExtension.h
// What the name of an encrypted container's file ends with.
#pragma once

inline constexpr wchar_t ContainerExtension[] = L"ovk"; // behind the point
