#include "player/sound/sound_manager.h"

#include "data/enum_names.h"
#include "data/tables/battle_rows.h"
#include "data/tables/shared_rows.h"
#include "data/tables/table_manager.h"
#include "engine/app/engine.h"
#include "framework/game.h"
#include "player/settings/setting_manager.h"

using namespace JXLite;
using engine::AudioLayer;

namespace Main {
namespace {

constexpr double CoolDownUnitsPerSecond = 10000;

engine::Audio &Audio() {
	return Game::Current().engine.audio;
}

const SoundTableCfg *FindRow(std::string_view soundName) {
	return VadoZavu::TableMgr().GetTable<SoundTableCfg>().Find(soundName);
}

const SoundTableCfg *FindRowOrWarn(std::string_view soundName) {
	const SoundTableCfg *row = FindRow(soundName);
	if (!row)
		JXLiteLog::LogWarning("未找到文件：", soundName);
	return row;
}

constexpr char Folder[] = "Sound/";

std::string Location(const std::string &file) {
	return Folder + file;
}

}

// A window that plays the buttons' sound itself meets its cool-down, so that it is heard once.
void SoundManager::Init() {
	_soundCDDic.clear();
	Game::Current().engine.ui.onTap = [] {
		Ins().PlayEffect(AudioLayer::Interface, NameOf(SoundName::ClickTheButton));
	};
}

void SoundManager::PlayBgm(SoundName name, bool loop) {
	PlayBgm(NameOf(name), loop);
}

void SoundManager::PlayBgm(std::string_view soundName, bool loop) {
	StopBgm();
	if (const SoundTableCfg *row = FindRowOrWarn(soundName))
		Audio().Play(AudioLayer::Music, Location(row->Name), loop);
}

engine::Task<> SoundManager::PlayBgm(SoundName name, std::function<void()> callback) {
	PlayBgm(name, false);
	co_await engine::Milliseconds(std::trunc(Length(name)) * 1000);
	if (callback)
		callback();
}

void SoundManager::StopBgm() {
	Audio().Stop(AudioLayer::Music);
}
void SoundManager::PauseBgm() {
	Audio().Pause(AudioLayer::Music);
}
void SoundManager::UnPauseBgm() {
	Audio().Resume(AudioLayer::Music);
}

void SoundManager::PlayEft(SoundName id) {
	Play(NameOf(id));
}

// Effects speed up with the game.
void SoundManager::Play(std::string_view soundName) {
	const float timeScale = Game::Current().engine.clock.timeScale;
	Audio().SetPitch(AudioLayer::Sound, timeScale == 0 ? 1 : timeScale);
	PlayEffect(AudioLayer::Sound, soundName);
}

engine::Task<> SoundManager::PlayEftDely(SoundName name, int delyMilliseconds) {
	co_await engine::Milliseconds(delyMilliseconds);
	PlayEft(name);
}

double SoundManager::Length(SoundName name) const {
	const SoundTableCfg *row = FindRow(NameOf(name));
	return row ? Audio().Length(Location(row->Name)) : 0;
}

void SoundManager::StopEft() {
	Audio().Stop(AudioLayer::Sound);
}

void SoundManager::PlaySkill(std::string_view soundName) {
	if (SettingManager::Ins().GetEftActive())
		PlayEffect(AudioLayer::Skill, soundName);
}

void SoundManager::PlayBeside(SoundName id) {
	PlaySkill(NameOf(id));
}

void SoundManager::PlayEffect(AudioLayer layer, std::string_view soundName) {
	const SoundTableCfg *row = FindRowOrWarn(soundName);
	if (!row)
		return;
	const double now = Game::Current().engine.clock.Now(engine::TimeKind::Unscaled);
	const auto [lastStart, isFirst] = _soundCDDic.try_emplace(row->ID, now);
	if (!isFirst && now < lastStart->second + row->Cd / CoolDownUnitsPerSecond)
		return;
	lastStart->second = now;
	if (layer == AudioLayer::Sound)
		StopEft();
	Audio().Play(layer, _location.assign(Folder).append(row->Name));
}

void SoundManager::PreLoadCombatSound() {
	for (const SkillCfg &skill : VadoZavu::TableMgr().GetTable<SkillCfg>())
		for (const std::string &name : {skill.SoundAttID, skill.SoundID})
			if (const SoundTableCfg *row = FindRow(name))
				Preload(Location(row->Name));
}

// Names that begin with M_ are messages that a skill sends, and have no file.
void SoundManager::Preload(std::string_view location) {
	if (!location.starts_with("Sound/M_"))
		Audio().Preload(location);
}

}
