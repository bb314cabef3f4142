/*
 * Glues fixed subfolders onto SOURCE_FOLDER and BUILD_FOLDER, which must be string literals for
 * this to compile.
 */
#include "tests/support/folders.h"

namespace folders {

std::filesystem::path Content() {
	return SOURCE_FOLDER "/content";
}
std::filesystem::path Assets() {
	return BUILD_FOLDER "/bin/assets";
}
std::filesystem::path Tests() {
	return SOURCE_FOLDER "/tests";
}
std::filesystem::path Shots() {
	return BUILD_FOLDER "/shots";
}

}
