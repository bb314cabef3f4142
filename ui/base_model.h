#pragma once

#include "framework/args.h"

namespace JXLite {

class BasePersenter;

// What a window remembers while it is open, or longer, by its cache time. Only windows that hold something need one.
class BaseModel {
public:
	virtual ~BaseModel() = default;

	virtual void OnCreated() {}
	virtual void OnOpened(const Args &) {}
	virtual void OnClosed() {}
	virtual void OnDestroyed() {}
	virtual void OnUpdate(float /* scaled seconds */) {}
};

}
