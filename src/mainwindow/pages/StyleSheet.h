// StyleSheet.h
// The look of the whole program. The main window's libraries carry it as ":/navigator.qss".
#pragma once

#include <QString>

QString navigatorStyleSheet(); // for QApplication::setStyleSheet
