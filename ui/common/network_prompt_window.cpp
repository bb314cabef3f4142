/*
 * Keeps the retry action from opening until closing, and runs it in OnClosed if one was given.
 */
#include "ui/common/network_prompt_window.h"

namespace Main {

void NetworkPromptWinPresenter::OnCreated() {
	CloseOn({"btn_submit"});
}

void NetworkPromptWinPresenter::OnOpened(const JXLite::Args &args) {
	if (const auto *retry = args.Find<std::function<void()>>(0))
		_callback = *retry;
}

void NetworkPromptWinPresenter::OnClosed() {
	if (_callback)
		_callback();
}

}
