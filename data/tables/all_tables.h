#pragma once

#include "data/tables/table_type.h"

namespace Main {

// Every configuration table of the game. To add one, write its row class into the header of its group (hero_rows.h and
// the like) and name it in the source file beside that header.
const std::vector<JXLite::TableType> &AllTables();

}
