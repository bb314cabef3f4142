#pragma once

#include <map>
#include <string>
#include <vector>

namespace weeks {

// How often each task was met: a daily one of its days, a weekly one of its weeks, one of the seven evenings at all.
class TaskBook {
public:
	void EndDay(int day); // the first is a Monday
	void Print() const;
	std::vector<std::string> Hopeless() const; // those that are missed as often as met

private:
	struct Record {
		std::string title;
		int met = 0, set = 0;
	};

	void Note(int id, const std::string &title, bool isMet);

	std::map<int, Record> _records; // by task; the chests of the seven evenings by their bag
};

}
