#pragma once

#include "data/system_define.h"
#include "engine/async/task.h"
#include "engine/audio/audio.h"
#include "framework/base_manager.h"

#include <functional>
#include <map>

namespace Main {

// Plays music and effects by their names in the sound table. An effect takes the place of the one before it, skills
// and buttons sound beside that, and whatever is asked for again within its cool-down is dropped.
//
//	SoundManager::Ins().PlayEft(SystemDefine::SoundNameDefine::ShopBuy);
class SoundManager : public BaseManager<SoundManager> {
public:
	using SoundName = SystemDefine::SoundNameDefine;

	SoundManager() : BaseManager(12) {}

	void Init() override;

	void PlayBgm(SoundName name, bool loop);
	void PlayBgm(std::string_view soundName, bool loop);
	engine::Task<> PlayBgm(SoundName name, std::function<void()> callback); // once; calls back at its end
	void StopBgm();

	void PlayEft(SoundName id);
	void PlayBeside(SoundName id); // a fanfare, or what may come with one: it cuts nothing off, and isn't cut off
	void Play(std::string_view soundName);
	void StopEft();
	double Length(SoundName name) const; // seconds
	void PlaySkill(std::string_view soundName);

	void PreLoadCombatSound();
	void Preload(std::string_view location);

	// Asleep: the game calls none of these.
	void PauseBgm();
	void UnPauseBgm();
	engine::Task<> PlayEftDely(SoundName name, int delyMilliseconds);

private:
	void PlayEffect(engine::AudioLayer layer, std::string_view soundName);

	std::map<std::string, double> _soundCDDic; // unscaled seconds at which each last began
	std::string _location;					   // kept, so that a hit's sound needs no memory
};

}
