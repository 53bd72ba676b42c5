#include "gui/windows/LinkColour.h"
#include "gui/windows/SharpScreens.h"

#include <QApplication>
#include <gtest/gtest.h>

int main(int argument_count, char** arguments)
{
    prepareForSharpScreens();
    QApplication application(argument_count, arguments);
    makeLinksReadable();
    testing::InitGoogleTest(&argument_count, arguments);
    return RUN_ALL_TESTS();
}
