// SendRequest.h
// Asks the service, and words a failure for the user.
#pragma once

#include "client/requests/CodeTexts.h"
#include "client/requests/ConnectionInterface.h"

// Success when `reply` was filled, else the outcome's code and a text: from `refusals` when the service refused.
// Without a connection the service is not reached.
ErrorCode sendRequest(ConnectionInterface* connection, const CPMessage& request, CPMessage& reply, CodeTexts refusals,
                      QString& text);

// Why an exchange failed that the service did not refuse.
QString exchangeErrorText(ErrorCode result);
