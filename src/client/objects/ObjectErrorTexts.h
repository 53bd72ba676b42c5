// ObjectErrorTexts.h
// What result codes mean to a user for disks and containers alike: rows for the tables of both.
#pragma once

#include "client/requests/CodeTexts.h"

namespace ObjectErrors {

inline constexpr CodeText no_information = {
    Error::InputOutput, QT_TRANSLATE_NOOP("QObject", "Unable get information from service.")};
inline constexpr CodeText scripts_not_set = {
    AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Error set user scripts.\nError code: %1.")};
inline constexpr CodeText protection_not_changed = {
    AnyOtherCode, QT_TRANSLATE_NOOP("QObject", "Error change cryptoobject protection.\nError code: %1.")};

}
