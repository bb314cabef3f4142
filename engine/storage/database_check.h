#pragma once

#include <string_view>

namespace engine {

// LMDB trusts its file: one wrong number in it is a crash, or a write over other rows. So the file's bytes are walked
// first, with every step checked. Throws DamagedDatabaseError unless all pages in use hold together. The texts of the
// rows aren't looked at.
void CheckDatabaseFile(std::string_view bytes);

}
