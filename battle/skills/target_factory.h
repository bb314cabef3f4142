#pragma once

namespace DOvid {

class BaseBattle;

// TO BUILD
class TargetFactory {
public:
	explicit TargetFactory(BaseBattle &) {}
};

}
