// ProxySettings.h
// The proxy that a user's programs reach the web through. Its user name and password are stored enciphered:
// they can be read on this system volume only, and only with the key string of the installation.
#pragma once

#include "common/results/ErrorCode.h"

#include <QNetworkProxy>
#include <cstdint>

void readProxySettings(QNetworkProxy& proxy);
QNetworkProxy proxyFromSettings();

// Without a key string in the installation's settings, which the service makes, a user name or password is a Failure.
ErrorCode writeProxySettings(const QNetworkProxy& proxy);

uint32_t systemVolumeSerial(); // 0 when it cannot be read
uint32_t volumeSerial(const wchar_t* root);
