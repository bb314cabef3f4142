#pragma once

#include <map>
#include <memory>
#include <optional>
#include <string>

#include "ui/base_model.h"
#include "ui/base_view.h"

namespace JXLite {

// A window as the rest of the game knows it: ShowWindow answers its presenter, whose public functions others may call.
class BasePersenter : public WindowPart {
public:
	virtual engine::Task<> DoOpenAnimation() { return _view->DoOpenAnimation(); }
	virtual engine::Task<> DoCloseAnimation() { return _view->DoCloseAnimation(); }

	BaseView &GetView() const { return *_view; }
	const std::string &Name() const { return _name; } // "CityPresenter"
	const std::string &PackageName() const { return _package; }
	UILayer Layer() const { return _layer; }
	bool IsGuestOf(WindowRole screen) const { return _role != screen && _role != WindowRole::FloatsAboveAll; }
	bool IsOnScreen() const { return _showing != nullptr; } // from ShowWindow to the end of the closing animation
	bool GetIsLoadDone() const { return _isLoadDone; }		// from OnOpened to OnClosed

	// Asleep: the game calls none of these.
	CacheTime Cache() const { return _cache; }

protected:
	BasePersenter(std::unique_ptr<BaseView> view, std::unique_ptr<BaseModel> model)
		: _view(std::move(view)), _model(std::move(model)) {
		_window = _view->_window = this;
	}

	std::unique_ptr<BaseView> _view;
	std::unique_ptr<BaseModel> _model;

private:
	friend class UIManager;
	friend class WindowPart;

	struct Closing {
		engine::CancelToken token;
		long firstFrame;
		bool wasTouchable;
	};

	std::string _name, _package;
	UILayer _layer = UILayer::PopWin;
	CacheTime _cache = CacheTime::Once;
	WindowRole _role = WindowRole::Guest;
	std::map<std::string, Operation> _operations;

	Args _args;
	std::unique_ptr<engine::Living> _showing; // what belongs to one stay on the screen is bound to this
	std::optional<Closing> _closing;
	engine::Completion<> _closed;
	float _untilNextSecond = 0;
	bool _isLoadDone = false, _announcesClose = false;
};

// The base of every window's presenter:
//
//	class TipPresenter : public Window<> { ... };                       most windows
//	class ShopPresenter : public Window<ShopView, ShopModel> { ... };   one with much to draw and to remember
template <class ViewType = BaseView, class ModelType = BaseModel> class Window : public BasePersenter {
public:
	Window() : BasePersenter(std::make_unique<ViewType>(), std::make_unique<ModelType>()) {}
	Window(std::string package, UILayer layer, CacheTime cache = CacheTime::Once, WindowRole role = WindowRole::Guest)
		: Window() {
		Use(std::move(package), layer, cache, role);
	}

	ViewType &View() const { return static_cast<ViewType &>(*_view); }

	// Asleep: the game calls none of these.
	ModelType &Model() const { return static_cast<ModelType &>(*_model); }
};

}
