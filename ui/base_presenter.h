#pragma once

#include <memory>
#include <string>

#include "engine/async/scheduler.h"
#include "engine/core/living.h"
#include "framework/args.h"
#include "ui/base_model.h"
#include "ui/base_view.h"

namespace JXLite {

// A window as the rest of the game knows it: ShowWindow answers its presenter, whose public functions others may call.
// Its hooks run right before those of the model and the view.
class BasePersenter : public engine::Living {
public:
	virtual void OnCreated() {}
	virtual void OnOpened(const Args &) {}
	virtual void OnUpdate(float /* scaled seconds */) {}
	virtual void OnClosed() {}
	virtual void OnDestroyed() {}

	void Close(); // hides the window
	BaseView &GetView() const { return *_view; }
	const std::string &Name() const { return _name; } // "CityPresenter"
	bool GetIsLoadDone() const { return _isLoadDone; } // from OnOpened to OnClosed

protected:
	BasePersenter(std::unique_ptr<BaseView> view, std::unique_ptr<BaseModel> model)
		: _view(std::move(view)), _model(std::move(model)) {
		_view->_presenter = this;
	}

	void Start(engine::Task<> flow) { std::move(flow).BoundTo(*this); }

	std::unique_ptr<BaseView> _view;
	std::unique_ptr<BaseModel> _model;

private:
	friend class UIManager;

	enum class State { New, Opening, Open, Closing, Hidden };

	std::string _name;
	State _state = State::New;
	Args _args;
	int _shownOrder = 0; // among windows of a layer, the one shown last lies on top
	bool _isLoadDone = false;
	engine::Completion<> _closed;
	bool _isAwaited = false;
};

// The base of every window's presenter:
//
//	class TipPresenter : public Window<TipView> { ... };             a window that remembers nothing
//	class ShopPresenter : public Window<ShopView, ShopModel> { ... };
template <class ViewType, class ModelType = BaseModel> class Window : public BasePersenter {
public:
	Window() : BasePersenter(std::make_unique<ViewType>(), std::make_unique<ModelType>()) {}

	ViewType &View() const { return static_cast<ViewType &>(*_view); }
	ModelType &Model() const { return static_cast<ModelType &>(*_model); }
};

}
