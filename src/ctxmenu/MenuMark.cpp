#include "ctxmenu/MenuMark.h"

#include "ctxmenu/OwnModule.h"

namespace {

struct Mark {
    ~Mark() { DeleteObject(bitmap); } // when Explorer lets go of the DLL

    const HBITMAP bitmap = LoadBitmapW(own_module(), MAKEINTRESOURCEW(1));
};

}

HBITMAP menu_mark()
{
    static const Mark mark;
    return mark.bitmap;
}
