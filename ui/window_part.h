#pragma once

#include <any>
#include <functional>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>

#include "engine/async/scheduler.h"
#include "engine/core/living.h"
#include "framework/args.h"
#include "framework/va_dozavu.h"
#include "ui/pane.h"
#include "ui/window_types.h"

namespace JXLite {

class BasePersenter;

// What a window's presenter and its view have in common: the content, the hooks, and the means to write them. Code can
// therefore move from one to the other as it is. The presenter's hooks run first, then the model's, then the view's.
class WindowPart : public Pane, public engine::Living {
public:
	virtual void OnCreated() {} // once, inside ShowWindow, when the content has just been made
	virtual void OnOpened(const Args &) {
	} // at each showing, a frame after ShowWindow; the content is seen from then on
	virtual void OnUpdate(float /* scaled seconds */) {} // every frame from before OnOpened until it has closed
	virtual void OnSecond() {}							 // right after OnOpened, then once a second: for countdowns
	virtual void RefreshScreen() {}						 // the screen has another size; the layout has followed it
	virtual void OnClosed() {}							 // when it has left the screen
	virtual void OnDestroyed() {}

	void Close(); // hides the window

	// What others may do by name: the tutorial asks windows for their buttons and presses them. Nothing when the window
	// offers no such operation.
	std::any Call(const std::string &operation, const Args &args = {});
	bool Offers(const std::string &operation) const;

protected:
	using Operation = std::function<std::any(const Args &)>;

	// For the presenter's constructor or the view's SetUIConfig. The content is the component "Main" of this package.
	void Use(std::string package, UILayer layer, CacheTime cache = CacheTime::Once,
			 WindowRole role = WindowRole::Guest);

	// `Offer("GetGuide", &TipPresenter::GetGuide)`; the name is part of the content, however it is spelled. The
	// method's parameters are read from the arguments by place and exact type.
	template <class Part, class Result, class... Parameters>
	void Offer(std::string operation, Result (Part::*method)(Parameters...)) {
		Offer(std::move(operation), [this, method](const Args &args) {
			return Invoke(static_cast<Part &>(*this), method, args, std::index_sequence_for<Parameters...>());
		});
	}
	void Offer(std::string operation, Operation function);

	void CloseOn(std::initializer_list<std::string_view> buttons);
	// For windows that ignore taps until their transition "Open" has ended.
	void OnClickOnceOpen(std::string_view path, std::function<void()> action);
	void CloseOnceOpen(std::initializer_list<std::string_view> buttons);
	bool HasFinishedOpening() const;

	// `Listen(EventConfig::OnGoldChange, [this] { Refresh(); })`; the handler may take `const Message *`. Begun in
	// OnCreated it is heard until the window is destroyed, begun later until it has closed.
	template <class Handler> void Listen(int id, Handler handler) {
		VadoZavu::EventMgr().AddListener(id, ListenersOwner(), std::move(handler));
	}
	template <class Handler> void Listen(std::initializer_list<int> ids, Handler handler) {
		for (const int id : ids)
			Listen(id, handler);
	}

	void Start(engine::Task<> flow) { std::move(flow).BoundTo(*this); } // runs for as long as the window exists
	void StartWhileOpen(engine::Task<> flow);							// until it has closed

private:
	friend class BasePersenter;
	friend class UIManager;

	template <class Part, class Result, class... Parameters, size_t... Places>
	static std::any Invoke(Part &part, Result (Part::*method)(Parameters...), [[maybe_unused]] const Args &args,
						   std::index_sequence<Places...>) {
		if constexpr (std::is_void_v<Result>)
			return (part.*method)(args.Get<std::decay_t<Parameters>>(Places)...), std::any();
		else
			return (part.*method)(args.Get<std::decay_t<Parameters>>(Places)...);
	}

	engine::Living &ListenersOwner();

	BasePersenter *_window = nullptr;
};

}
