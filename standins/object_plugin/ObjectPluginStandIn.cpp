#include "standins/object_plugin/ObjectPluginStandIn.h"
