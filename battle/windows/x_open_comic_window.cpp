#include "battle/windows/x_open_comic_window.h"

#include "battle/windows/battle_window.h"
#include "player/sound/sound_manager.h"

using Main::SoundManager;
using Main::SystemDefine::SoundNameDefine;

namespace DOvid {

void XOpenComicPresenter::OnCreated() {
	OnClick("mask", [this] { OnClickMask(); });
}

void XOpenComicPresenter::OnOpened(const JXLite::Args &) {
	BattleWindow::HoldTime(*this);
	SoundManager::Ins().PlayBgm(SoundNameDefine::StorySound, true);
	for (int number = 1; number <= AnimNum; ++number)
		SetVisible(fmt::format("anim/n{}", number), false);
	_index = 0;
	PlayAnim();
}

void XOpenComicPresenter::PlayAnim() {
	if (++_index > AnimNum)
		return Close();
	SetVisible(fmt::format("anim/n{}", _index), true);
	SetBar("probar", _index * 100 / AnimNum, 100);
	Panel(_index).Play([this] { PlayAnim(); });
}

void XOpenComicPresenter::OnClickMask() {
	if (_index > AnimNum)
		return;
	Panel(_index).Stop();
	PlayAnim();
}

engine::ui::Transition &XOpenComicPresenter::Panel(int number) const {
	return Transition(fmt::format("anim/anim{}", number));
}

void XOpenComicPresenter::OnClosed() {
	BattleWindow::ReleaseTime(*this);
	SoundManager::Ins().PlayBgm(SoundNameDefine::BattleBackgroundMusic, true);
}

}
