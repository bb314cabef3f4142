#include "engine/spare/dynamic_resolution.h"

#include <algorithm>

#include "engine/app/engine.h"

namespace engine {
namespace {

constexpr double CoarsestDetail = 0.5; // of the pixels on either side

// Shares of the time that a frame may take
constexpr double SteadyGrowth = 0.035, WorthwhileRest = 0.06;
constexpr double LittleRest = 0.1, MuchRest = 0.5;

constexpr int PatienceToRaise = 360, PatienceForSteady = 3, PatienceForFaster = 10;
constexpr double LeastRaise = 0.035 * 0.25, MostRaise = 0.035;

}

double DynamicResolution::Judge(double frameTime) {
	const double growth = _frameTime > 0 ? frameTime - _frameTime : 0;
	const double rest = _budget - frameTime;
	_frameTime = frameTime;
	if (rest < 0) {
		Change(rest / _budget);
	} else if (growth > rest) { // one more like this would be too much
		Change(-growth / _budget);
	} else {
		if (growth < 0)
			_patience += PatienceForFaster;
		else if (rest > WorthwhileRest * _budget && growth < SteadyGrowth * _budget)
			_patience += PatienceForSteady;
		if (_patience >= PatienceToRaise) {
			const double ease = std::clamp((rest / _budget - LittleRest) / (MuchRest - LittleRest), 0.0, 1.0);
			Change(LeastRaise + (MostRaise - LeastRaise) * ease);
		}
	}
	return _factor;
}

void DynamicResolution::Change(double by) {
	_patience = 0;
	_factor = std::clamp(_factor + by, 0.0, 1.0);
}

void DynamicResolution::OnFrame() {
	const double factor = Judge(GetEngine().WorkTime() * 1000);
	GetEngine().screen.SetDetail(static_cast<float>(CoarsestDetail + (1 - CoarsestDetail) * factor));
}

void DynamicResolution::OnDestroyed() {
	GetEngine().screen.SetDetail(1);
}

}
