#include "gui/system/OwnRights.h"

#include "common/users/UserToken.h"
#include "gui/system/ApplicationProperties.h"

bool isAdministrator()
{
    UserToken user;
    return applicationSpec() != OwnComputer || user.open_current() != Error::Success || user.is_administrator();
}
