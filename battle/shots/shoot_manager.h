#pragma once

namespace DOvid {

class BaseBattle;

// TO BUILD
class ShootManager {
public:
	explicit ShootManager(BaseBattle &) {}
};

}
