#pragma once

#include <filesystem>

// Where tests find their material and leave their pictures.
namespace folders {

std::filesystem::path Content(); // as it is written
std::filesystem::path Assets();	 // as it is packed
std::filesystem::path Tests();
std::filesystem::path Shots();

}
