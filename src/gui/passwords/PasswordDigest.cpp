#include "gui/passwords/PasswordDigest.h"

#include "common/memory/PseudoRandomFill.h"
#include "crypto/ciphers/Gost3411.h"

#include <algorithm>

std::vector<uint8_t> passwordDigest(const QString& password)
{
    const bool fits_latin1 = std::all_of(password.begin(), password.end(), [](QChar c) { return c.unicode() <= 0xFF; });
    QByteArray bytes = fits_latin1 ? password.toLatin1() : password.toUtf8();
    std::vector<uint8_t> digest(Gost3411Size);
    Gost3411Context context;
    gost3411_init(context);
    gost3411_update(context, bytes.constData(), bytes.size());
    gost3411_final(context, digest.data());
    fill_pseudo_random(bytes.data(), bytes.size());
    fill_pseudo_random(&context, sizeof(context));
    return digest;
}
