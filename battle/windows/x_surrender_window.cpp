#include "battle/windows/x_surrender_window.h"

using namespace JXLite;

namespace DOvid {

void XSurrenderPresenter::OnCreated() {
	CloseOn({"btn_cancel"});
	OnClick("btn_surrender", [this] {
		if (_callBack)
			_callBack();
		Close();
	});
}

void XSurrenderPresenter::OnOpened(const Args &args) {
	_callBack = args.Get(0, std::function<void()>());
}

}
