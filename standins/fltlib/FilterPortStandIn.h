/* FilterPortStandIn.h
   What the library fltLib's stand-in and the driver's stand-in agree upon: a pipe in message mode takes the place
   of the port. Messages of the driver go over it as they are, what the service sends begins with a 32-bit tag. */
#pragma once

#include <windows.h>

enum { FilterReplyTag = 1, FilterCommandTag = 2 };

struct FilterPortStandIn {
    HRESULT send_result; /* of the next commands, which the driver only gets when it is S_OK */
    BOOL keeps_replies; /* the driver gets none any more */
};

/* The DLL's export "filter_port_stand_in". */
typedef struct FilterPortStandIn* (*FilterPortStandInFunction)(void);
