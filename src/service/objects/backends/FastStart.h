// FastStart.h
// The fast start of newer Windows. "Shut down" then writes the kernel and the drivers to the disk, past the volumes'
// filters, and the next start only reads them back: the password that is typed there serves nothing, since no driver looks
// for its key, and what was written is not enciphered.
#pragma once

#include "common/results/ErrorCode.h"

namespace FastStart {

// As long as the system partition is encrypted. Remembers the user's setting when it is called for the first time, and may
// be called again and again: updates of Windows switch it on.
ErrorCode switch_off();

// Gives the user's setting back, unless somebody has changed it since.
ErrorCode restore();

}
