#pragma once

#include <memory>
#include <type_traits>

namespace engine {

// A thing that others may refer to without keeping it: a node, a widget, a window. When it is destroyed, every Ref to
// it reads empty at once, though its memory may be kept until the end of the frame so that running code can finish.
class Living {
public:
	Living() = default;
	virtual ~Living() { Vanish(); }
	Living(const Living &) = delete;
	Living &operator=(const Living &) = delete;

	bool HasVanished() const { return _vanished; }
	bool IsReferredTo() const { return _cell.use_count() > 1; } // a pool waits for the last Ref to go

protected:
	void Vanish() {
		_vanished = true;
		if (_cell)
			*_cell = nullptr;
	}

private:
	template <class T> friend class Ref;

	const std::shared_ptr<Living *> &Cell() {
		if (!_cell)
			_cell = std::make_shared<Living *>(_vanished ? nullptr : this);
		return _cell;
	}

	std::shared_ptr<Living *> _cell;
	bool _vanished = false;
};

// A reference that knows when its target is gone.
template <class T> class Ref {
public:
	Ref() = default;
	Ref(std::nullptr_t) {}
	Ref(T *target) : _cell(target ? static_cast<Living *>(target)->Cell() : nullptr) {}
	Ref(T &target) : Ref(&target) {}
	template <class U>
		requires std::is_convertible_v<U *, T *>
	Ref(const Ref<U> &other) : Ref(other.Get()) {}

	T *Get() const { return _cell && *_cell ? static_cast<T *>(*_cell) : nullptr; }
	T *operator->() const { return Get(); }
	T &operator*() const { return *Get(); }
	explicit operator bool() const { return Get() != nullptr; }

	friend bool operator==(const Ref &a, const Ref &b) { return a.Get() == b.Get(); }
	friend bool operator==(const Ref &a, const T *b) { return a.Get() == b; }
	friend bool operator==(const Ref &a, std::nullptr_t) { return !a; }

private:
	std::shared_ptr<Living *> _cell;
};

}
