#include "engine/storage/database_check.h"

#include "engine/storage/database.h"

#include <lmdb.h>

#include <algorithm>
#include <bit>
#include <cstring>
#include <unordered_set>

namespace engine {
namespace {

static_assert(MDB_VERSION_MAJOR == 0 && sizeof(size_t) == 8, "the file's layout is known for LMDB 0.9 on 64 bits");

// The file is a row of pages. Each of the first two describes one commit; the others are parts of trees, or free.
struct PageHead {
	enum Kind : uint16_t { Branch = 1, Leaf = 2, LongValue = 4, Commit = 8 };
	uint64_t number;
	uint16_t unused, kind;
	uint16_t offsetsEnd, entriesBegin; // of a long value: its number of pages, low half first
};

struct Tree {
	static constexpr uint64_t NoRoot = ~uint64_t{0};
	uint32_t pageSize; // told in the tree of free pages only
	uint16_t flags, depth;
	uint64_t counts[4], root;
};

struct CommitPage {
	PageHead head;
	uint32_t magic, version;
	uint64_t unused[2];
	Tree freePages, tables;
	uint64_t lastPage, number;
};

// Key and value follow it. In a branch, `size` and `kind` together are the number of the page below.
struct Entry {
	enum Kind : uint16_t { Plain = 0, LongValue = 1, Table = 2 };
	uint32_t size;
	uint16_t kind, keySize;
};

void Require(bool holds, const char *otherwise) {
	if (!holds)
		throw DamagedDatabaseError(std::string("the database is damaged: ") + otherwise);
}

std::string_view Part(std::string_view bytes, uint64_t offset, uint64_t size) {
	Require(offset <= bytes.size() && size <= bytes.size() - offset, "something reaches beyond its end");
	return bytes.substr(offset, size);
}

template <class T> T Read(std::string_view bytes, uint64_t offset = 0) {
	T value;
	std::memcpy(&value, Part(bytes, offset, sizeof(T)).data(), sizeof(T));
	return value;
}

CommitPage ReadCommit(std::string_view file, uint64_t offset) {
	const auto commit = Read<CommitPage>(file, offset);
	Require(commit.head.kind == PageHead::Commit && commit.magic == 0xBEEFC0DE && commit.version == 1,
			"it doesn't begin like one");
	return commit;
}

CommitPage LatestCommit(std::string_view file) {
	const CommitPage even = ReadCommit(file, 0), odd = ReadCommit(file, even.freePages.pageSize);
	const uint32_t pageSize = even.freePages.pageSize;
	Require(std::has_single_bit(pageSize) && pageSize == odd.freePages.pageSize && file.size() / pageSize >= 2,
			"its pages have no proper size");
	const bool isNew = even.number == 0 && odd.number == 0;
	const bool areNeighbours = even.number + 1 == odd.number || odd.number + 1 == even.number;
	Require(isNew || (areNeighbours && even.number % 2 == 0), "it doesn't know its latest commit");
	return even.number < odd.number ? odd : even;
}

class FileWalk {
public:
	explicit FileWalk(std::string_view file)
		: _file(file), _commit(LatestCommit(file)), _pageSize(_commit.freePages.pageSize) {}

	void Check() {
		CheckTree(_commit.tables, Holds::Tables);
		CheckTree(_commit.freePages, Holds::FreePages);
		// Free pages at the end may never have been written.
		Require(_commit.lastPage >= 1 && _commit.lastPage < _file.size() / _pageSize + _taken.size(),
				"it is cut short");
	}

private:
	enum class Holds { Tables, Rows, FreePages };

	void CheckTree(const Tree &tree, Holds holds) {
		constexpr int deepest = 32;
		Require((tree.flags & ~MDB_NOSUBDIR) == (holds == Holds::FreePages ? MDB_INTEGERKEY : 0) &&
					tree.depth <= deepest && (tree.depth == 0) == (tree.root == Tree::NoRoot),
				"a table is of no known kind");
		if (tree.depth > 0)
			CheckPage(tree.root, tree.depth, holds);
	}

	// Its entries fill its end, without a gap and without overlapping.
	void CheckPage(uint64_t number, int depth, Holds holds) {
		const std::string_view page = TakePages(number, 1);
		const auto head = Read<PageHead>(page);
		Require(head.number == number && head.kind == (depth > 1 ? PageHead::Branch : PageHead::Leaf) &&
					head.offsetsEnd > sizeof(PageHead) && head.offsetsEnd <= head.entriesBegin,
				"a page isn't what it should be");
		std::vector<uint16_t> offsets;
		for (size_t at = sizeof(PageHead); at < head.offsetsEnd; at += sizeof(uint16_t))
			offsets.push_back(Read<uint16_t>(page, at));
		std::ranges::sort(offsets);
		size_t next = head.entriesBegin;
		for (const uint16_t offset : offsets) {
			Require(offset == next, "the entries of a page overlap");
			const auto entry = Read<Entry>(page, offset);
			const std::string_view key = Part(page, offset + sizeof(Entry), entry.keySize);
			next += sizeof(Entry) + key.size();
			if (depth > 1)
				CheckPage(entry.size | uint64_t{entry.kind} << 32, depth - 1, holds);
			else
				next += CheckValue(entry, key, page.substr(next), holds);
			next += next % 2;
		}
		Require(next == page.size(), "a page has lost entries");
	}

	// Answers how many bytes of `rest` it takes.
	size_t CheckValue(const Entry &entry, std::string_view key, std::string_view rest, Holds holds) {
		if (holds == Holds::Tables) {
			Require(entry.kind == Entry::Table && entry.size == sizeof(Tree), "a table has become something else");
			CheckTree(Read<Tree>(rest), Holds::Rows);
			return entry.size;
		}
		const bool isLong = entry.kind == Entry::LongValue;
		Require(isLong || entry.kind == Entry::Plain, "a row has become something else");
		const std::string_view value = Part(isLong ? TakeLongValue(Read<uint64_t>(rest)) : rest, 0, entry.size);
		if (holds == Holds::FreePages) {
			Require(Read<uint64_t>(key) <= _commit.number, "pages were freed by a commit that never was");
			for (uint64_t i = Read<uint64_t>(value); i > 0; --i)
				Take(Read<uint64_t>(value, i * sizeof(uint64_t)));
		}
		return isLong ? sizeof(uint64_t) : entry.size;
	}

	std::string_view TakeLongValue(uint64_t number) {
		const auto head = Read<PageHead>(TakePages(number, 1));
		const uint64_t count = head.offsetsEnd | uint64_t{head.entriesBegin} << 16;
		Require(head.number == number && head.kind == PageHead::LongValue && count > 0, "a long row is lost");
		TakePages(number + 1, count - 1);
		return Part(_file, number * _pageSize, count * _pageSize).substr(sizeof(PageHead));
	}

	std::string_view TakePages(uint64_t first, uint64_t count) {
		Require(first <= _file.size() / _pageSize && count <= _file.size() / _pageSize - first, "it is cut short");
		for (uint64_t number = first; number < first + count; ++number)
			Take(number);
		return _file.substr(first * _pageSize, count * _pageSize);
	}

	void Take(uint64_t number) {
		Require(number >= 2 && number <= _commit.lastPage && _taken.insert(number).second,
				"a page is used twice, or isn't there");
	}

	std::string_view _file;
	CommitPage _commit;
	uint64_t _pageSize;
	std::unordered_set<uint64_t> _taken;
};

}

void CheckDatabaseFile(std::string_view bytes) {
	FileWalk(bytes).Check();
}

}
