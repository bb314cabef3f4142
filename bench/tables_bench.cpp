/*
 * Measures a table's way from an encrypted file to a typed row: it writes one large made-up table
 * to a temporary folder once, then times the loading and a lookup in it.
 */
#include "data/tables/all_tables.h"
#include "data/tables/hero_rows.h"
#include "data/tables/table_manager.h"
#include "tests/support/temporary_folder.h"

#include "engine/core/files.h"
#include "engine/storage/cipher.h"

#include <benchmark/benchmark.h>

// The first request for a table of 10,000 rows: reading the file, deciphering and 19 columns of all kinds.
static void LoadTable(benchmark::State &state) {
	std::string text =
		"ID^HeroName^HeroDes^HeroIcon^PanelImage^HeroModel^ModelScale^CampType^Quality^HeroLv^UpID^Attribute^"
		"AttributeShow^SkillID^SkilledText^Sort^FirstShow^IsShow^Rarity\n\n";
	for (int id = 500000; id < 510000; ++id)
		text += fmt::format("{0}^Hero_{0}_Name^Hero_{0}_Desc^hero-{0}^hero-{0}-large^hero-{0};hero-{0}^1;1^1^4^30^3^"
							"3;1000;55|17;40;4|18;40;4|19;4;0|5;18;0|38;600;0^0.5^1201;1202^1;2|3;4^{0}^1^1^100\n",
							id);
	const TemporaryFolder folder;
	const std::string key(32, 'A'), iv(16, 'B');
	engine::WriteFileAtomically(folder.Path() / "TableEncryption/Hero.bytes", engine::EncryptAesCbc(text, key, iv));
	for (auto _ : state) {
		// A new manager in each turn, so that none finds the table already loaded by the turn
		// before. The id asked for is that of the last row, as the ids run from 500000 to 509999.
		JXLite::TableManager tables(Main::AllTables(), {folder.Path(), folder.Path(), [&] { return key; }, iv});
		benchmark::DoNotOptimize(tables.GetTableData<Main::HeroCfg>(509999));
	}
}
BENCHMARK(LoadTable)->Unit(benchmark::kMillisecond);
