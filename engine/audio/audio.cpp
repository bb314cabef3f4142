#include "engine/audio/audio.h"

#include "engine/audio/mixer.h"
#include "engine/audio/sound_devices.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace engine {
namespace {

constexpr float LowestPitch = 0.1f, HighestPitch = 10;
constexpr double ForEver = std::numeric_limits<double>::infinity();

}

Audio::Audio(std::filesystem::path assets, bool hasSound) : _assets(std::move(assets)) {
	if (hasSound)
		OpenDevice();
}

Audio::~Audio() = default;

void Audio::OpenDevice() {
	if (_mixer)
		return;
	_devices.reset(); // another sound server may run by now, and only a new beginning finds it
	_devices = std::make_unique<SoundDevices>();
	_mixer = Mixer::Open(Channels);
	_devices->HasNew(); // it tells first of all that are there, and these were just tried
	ForEachPlaying([&](int channel, const Voice &voice) {
		const Clip &clip = Find(voice.location).second;
		if (voice.secondsLeft == ForEver)
			Sound(channel, clip.variants[static_cast<size_t>(clip.lastVariant)]);
	});
}

// Players plug in a headset when the first ball has sounded, and pull it out again.
void Audio::FollowDevices() {
	if (!_devices)
		return;
	const bool hasNew = _devices->HasNew(), hasLost = _devices->HasLost();
	if (hasLost)
		_mixer.reset();
	if (hasLost || hasNew)
		OpenDevice();
}

template <class Action> void Audio::ForEachPlaying(Action action) {
	for (int channel = 0; channel < Channels; ++channel)
		if (Voice &voice = _voices[channel]; voice.secondsLeft > 0)
			action(channel, voice);
}

Audio::Clips::value_type &Audio::Find(std::string_view location) {
	if (const auto known = _clips.find(location); known != _clips.end())
		return *known;
	const std::string name(location);
	return *_clips.emplace(name, Clip{FindSoundFiles(_assets, name)}).first;
}

const SoundFile &Audio::NextVariant(Clip &clip) {
	const auto count = static_cast<int>(clip.variants.size());
	clip.lastVariant = (clip.lastVariant + _random.Int(1, count)) % count;
	return clip.variants[clip.lastVariant];
}

// The free channel that began longest ago, since a stopped effect still fades. In a full house, the one nearest its
// end.
int Audio::ChannelFor(AudioLayer layer) const {
	if (layer == AudioLayer::Music)
		return Mixer::MusicChannel;
	const auto need = [](const Voice &voice) { return std::pair(voice.secondsLeft, voice.id); };
	const auto least = std::ranges::min_element(_voices.begin() + Mixer::MusicChannel + 1, _voices.end(), {}, need);
	return static_cast<int>(least - _voices.begin());
}

Audio::PlayId Audio::Play(AudioLayer layer, std::string_view location, bool loops) {
	auto &[name, clip] = Find(location);
	if (clip.variants.empty())
		return 0;
	const SoundFile &file = NextVariant(clip);
	const float pitch = layer == AudioLayer::Music ? 1 : Pitch(layer);
	const int channel = ChannelFor(layer);
	_voices[channel] = {++_lastId, layer, name, loops ? ForEver : file.seconds / pitch};
	Sound(channel, file);
	return _lastId;
}

void Audio::Sound(int channel, const SoundFile &file) {
	if (!_mixer)
		return;
	const Voice &voice = _voices[channel];
	const bool isMuted = IsMuted(voice.layer), isStill = voice.isPaused || _isHeld;
	_mixer->Play(channel, file.path,
				 {.loops = voice.secondsLeft == ForEver, .isMuted = isMuted || isStill, .pitch = Pitch(voice.layer)});
	_mixer->SetPaused(channel, isStill);
	_mixer->SetMuted(channel, isMuted); // only now, or a held sound's beginning might slip out
}

void Audio::Silence(int channel) {
	_voices[channel].secondsLeft = 0;
	if (_mixer)
		_mixer->Stop(channel);
}

void Audio::Stop(PlayId id) {
	ForEachPlaying([&](int channel, const Voice &voice) {
		if (voice.id == id)
			Silence(channel);
	});
}

void Audio::Stop(AudioLayer layer) {
	ForEachPlaying([&](int channel, const Voice &voice) {
		if (voice.layer == layer)
			Silence(channel);
	});
}

void Audio::SetPaused(AudioLayer layer, bool isPaused) {
	ForEachPlaying([&](int channel, Voice &voice) {
		if (voice.layer != layer)
			return;
		voice.isPaused = isPaused;
		if (_mixer)
			_mixer->SetPaused(channel, isPaused || _isHeld);
	});
}

void Audio::SetHeld(bool isHeld) {
	_isHeld = isHeld;
	if (_mixer)
		ForEachPlaying([&](int channel, const Voice &voice) { _mixer->SetPaused(channel, voice.isPaused || isHeld); });
}

void Audio::SetMuted(AudioLayer layer, bool isMuted) {
	_layers[static_cast<size_t>(layer)].isMuted = isMuted;
	ForEachPlaying([&](int channel, const Voice &voice) {
		if (_mixer && voice.layer == layer)
			_mixer->SetMuted(channel, isMuted);
	});
}

void Audio::SetPitch(AudioLayer layer, float pitch) {
	_layers[static_cast<size_t>(layer)].pitch = std::isnan(pitch) ? 1 : std::clamp(pitch, LowestPitch, HighestPitch);
}

void Audio::Preload(std::string_view location) {
	for (const SoundFile &file : Find(location).second.variants)
		if (_mixer)
			_mixer->Preload(file.path);
}

double Audio::Length(std::string_view location) {
	const Clip &clip = Find(location).second;
	return clip.variants.empty() ? 0 : clip.variants.front().seconds;
}

bool Audio::IsPlaying(PlayId id) const {
	return std::ranges::any_of(_voices, [id](const Voice &voice) { return voice.id == id && voice.secondsLeft > 0; });
}

std::vector<std::string> Audio::Playing(AudioLayer layer) const {
	std::vector<std::string> locations;
	for (const Voice &voice : _voices)
		if (voice.secondsLeft > 0 && voice.layer == layer)
			locations.emplace_back(voice.location);
	return locations;
}

void Audio::Update(double realSeconds) {
	FollowDevices();
	ForEachPlaying([&](int, Voice &voice) {
		if (!voice.isPaused && !_isHeld)
			voice.secondsLeft = std::max(0.0, voice.secondsLeft - realSeconds);
	});
}

}
