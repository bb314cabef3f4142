#pragma once

#include <memory>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/core/type_name.h"

namespace JXLite {

// A part of the framework that lives as long as the game and has its turn in every frame.
class Module {
public:
	virtual ~Module() = default;
	virtual void OnCreate() {}
	virtual void OnUpdate() {}
	virtual void OnLateUpdate() {} // when all that this frame brings has come, before it is drawn
};

// Makes the modules and calls them in the order in which they were made.
class ModuleHost {
public:
	~ModuleHost() { DestroyAll(); }

	void DestroyAll() {
		while (!_modules.empty())
			_modules.pop_back();
	}

	template <class T, class... Arguments> T &Create(Arguments &&...arguments) {
		auto module = std::make_unique<T>(std::forward<Arguments>(arguments)...);
		T &result = *module;
		result.OnCreate();
		_modules.push_back(std::move(module));
		return result;
	}

	template <class T> T *Find() const {
		for (const auto &module : _modules)
			if (T *found = dynamic_cast<T *>(module.get()))
				return found;
		return nullptr;
	}

	// For modules that can't do without another one.
	template <class T> T &Require(const char *message) const {
		if (T *found = Find<T>())
			return *found;
		throw std::logic_error(message);
	}

	void Update() {
		for (size_t i = 0; i < _modules.size(); ++i)
			_modules[i]->OnUpdate();
	}
	void LateUpdate() {
		for (size_t i = 0; i < _modules.size(); ++i)
			_modules[i]->OnLateUpdate();
	}

private:
	std::vector<std::unique_ptr<Module>> _modules;
};

}
