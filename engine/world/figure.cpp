/*
 * Moves the parts of a jointed picture by clips and draws the result. SetPicture looks up the clip
 * sets, builds the joints and sizes the pose arrays, whose extra last entry stands for the whole
 * figure. Loop, PlayOnce and SetState pick a clip, and each change of clip goes through Begin. On
 * each frame OnFrame moves the time on, tells the clip's moments, samples its tracks into _pose
 * and turns that into the transforms in _places, which Draw and JointOf read. Clips are plain
 * pointers into the shared sets.
 */
#include "engine/world/figure.h"

#include <algorithm>
#include <cmath>

#include "engine/app/engine.h"
#include "engine/world/particle_cloud.h"
#include "engine/world/sprite.h"

namespace engine {
namespace {

constexpr const char *ShadowPicture = "effect-shadow";
constexpr float EffectHeight = 2;	// of a figure beside which effects are seen in their written size
constexpr float GroundLine = 0.95f; // where feet stand, in heights of the picture from its top
constexpr float FrostSeconds = 0.2f;
// The alpha of Frost is that of ice at its thickest; soot gets its alpha from the pose.
const Color Frost = Color::FromHex(0x7FD6FF, 0.62f), Soot = Color::FromHex(0x17112E);

// One layer of colour on top of another, as if both were one.
Color Over(const Color &above, const Color &below) {
	// Two layers of alpha 0.5 give 0.5 + 0.5 * 0.5 = 0.75, and the upper colour counts for 0.5 /
	// 0.75, two thirds. With nothing opaque there is no share to divide by.
	const float alpha = above.a + below.a * (1 - above.a);
	return alpha <= 0 ? below : Mix(below, above, above.a / alpha).WithAlpha(alpha);
}

}

Figure::Figure() = default;
Figure::~Figure() = default;

void Figure::SetPicture(std::string_view name, std::string_view set) {
	Pictures &pictures = GetEngine().pictures;
	const Picture *picture = pictures.Find(name);
	SetPicture(picture ? *picture : pictures.Missing(), set);
}

void Figure::SetPicture(const Picture &picture, std::string_view set) {
	Clips &clips = GetEngine().clips;
	const Clips::Cast &cast = clips.CastOf(picture.name);
	_picture = &picture;
	_own = &cast.own;
	// A set asked for by the caller wins over the one the cast names. With neither, only the
	// picture's own clips are left.
	const std::string_view setName = set.empty() ? std::string_view(cast.set) : set;
	_set = setName.empty() ? nullptr : clips.FindSet(setName);
	_shadowPicture = GetEngine().pictures.Find(ShadowPicture);
	// Only a width of zero is filled in, so a size that is already there outlives a change of
	// picture.
	if (size.x == 0)
		size = picture.size / Sprite::UnitsPerWorldUnit;
	// Has to come before Reset, which maps tracks to joints and writes into the pose arrays sized
	// here.
	FindJoints();
	// Replaces whatever phase held, so a phase of the caller's own must be set afterwards and
	// shows from the next Reset.
	phase = clips.NextPhase();
	_loop = FindClip("idle");
	Reset();
}

void Figure::FindJoints() {
	_joints.clear();
	// One index serves the picture's parts, _joints, _pose and _places alike, so this order must
	// stay that of the picture.
	for (const PicturePart &part : _picture->parts)
		_joints.push_back({_picture->ParentOf(part), part.pivot.value_or(Vec2()) / _picture->size});
	_pose.assign(_joints.size() + 1, {});
	_poseBefore = _pose;
	_places.resize(_pose.size());
}

const Clip *Figure::FindClip(std::string_view name) const {
	// The picture's own clip hides one of the same name in the shared set.
	const Clip *clip = _own ? _own->Find(name) : nullptr;
	return clip || !_set ? clip : _set->Find(name);
}

float Figure::Duration(std::string_view name) const {
	const Clip *clip = FindClip(name);
	return clip ? clip->length : 0;
}

float Figure::DurationOfAll() const {
	float seconds = 0;
	for (const ClipSet *set : {_own, _set})
		if (set)
			for (const Clip &clip : set->clips)
				if (FindClip(clip.name) == &clip)
					seconds += clip.length;
	return seconds;
}

const std::string &Figure::Current() const {
	static const std::string nothing;
	return _clip ? _clip->name : nothing;
}

bool Figure::Loop(std::string_view name) {
	const Clip *clip = FindClip(name);
	if (!clip)
		return false;
	_loop = clip;
	// While something plays once, only _loop changes and BeginResting picks it up at the end. A
	// kept clip never goes back by itself, so it is broken off here. _isOnce implies a clip, since
	// Begin gets true only with one that was found.
	if (!_isOnce || _clip->isKept)
		BeginResting();
	return true;
}

bool Figure::PlayOnce(std::string_view name) {
	const Clip *clip = FindClip(name);
	if (clip)
		Begin(clip, true);
	return clip != nullptr;
}

bool Figure::SetState(std::string_view name, bool isOn) {
	const Clip *clip = FindClip(name);
	if (!clip)
		return false;
	const bool wasOn = std::find(_states.begin(), _states.end(), clip) != _states.end();
	// Such clips never enter _states. Switching one on again starts it anew, and switching it off
	// matters only while it is the one that runs.
	if (!clip->isLooping) { // a movement such as falling over, held or not
		if (isOn)
			Begin(clip, true);
		else if (_clip == clip)
			BeginResting();
	} else if (isOn != wasOn) {
		// A state that is already on isn't added twice, so it keeps its place in the order and one
		// erase ends it.
		isOn ? _states.push_back(clip) : static_cast<void>(std::erase(_states, clip));
		// A clip that plays once, even a kept one, isn't disturbed; the list is read again when it
		// gives way.
		if (!_isOnce)
			BeginResting();
	}
	return true;
}

void Figure::Reset() {
	if (!_picture)
		return;
	_states.clear();
	_flashLeft = _frost = 0;
	isFrozen = false;
	for (const Puff &puff : _puffs)
		puff.cloud->Clear();
	Begin(_loop, false);
	// Begin has just set both times to zero, so these lines must follow it. A phase of 0.25 starts
	// a loop of 2 s at 0.5 s.
	_time = _loop ? phase * _loop->length : 0;
	_sinceChange = 1; // nothing to change from
	Pose();
}

void Figure::BeginResting() {
	// A resting clip that already loops goes on without a jump back to its start. After a one-time
	// clip the loop begins even if it is the same clip.
	if (_isOnce || _clip != Resting())
		Begin(Resting(), false);
}

void Figure::Begin(const Clip *clip, bool isOnce) {
	// What was last posed, even halfway through a change, is where the next change starts from.
	_poseBefore = _pose;
	_clip = clip;
	_isOnce = isOnce;
	_time = _sinceChange = 0;
	_trackParts.clear();
	if (clip)
		for (const Clip::Track &track : clip->tracks)
			_trackParts.push_back(track.part == Clip::WholeFigure ? static_cast<int>(_joints.size())
																  : _picture->FindPart(track.part));
}

void Figure::OnFrame() {
	const float seconds = GetEngine().clock.Delta(time) * speed;
	_flashLeft = std::max(0.0f, _flashLeft - seconds);
	// Ice grows and melts at the same pace: a frame of 0.05 s moves it by a quarter.
	_frost = std::clamp(_frost + (isFrozen ? seconds : -seconds) / FrostSeconds, 0.0f, 1.0f);
	// While frozen the clip's time stands still and no moments are told, but puffs already let go
	// move on.
	if (_clip && !isFrozen)
		Advance(seconds);
	else if (_picture)
		PlaceParts(); // it may still be flipped
	MovePuffs(seconds);
}

void Figure::Advance(float seconds) {
	const float before = _time;
	_time += seconds;
	_sinceChange += seconds;
	const Clip *running = _clip;
	TellMoments(before, _time);
	if (_clip != running || HasVanished()) // whoever heard of it began something else
		return;
	if (!_isOnce && _clip->length > 0) {
		// Keeps what ran over the end: 1.05 s in a loop of 1 s goes on at 0.05 s.
		_time = std::fmod(_time, _clip->length);
	} else if (_isOnce && _time >= _clip->length && before < _clip->length) {
		// Goes back to rest before onDone is sent, so that a clip which a listener starts isn't
		// replaced at once.
		if (!_clip->isKept)
			BeginResting();
		onDone.Send(running->name);
	}
	Pose();
}

// A loop's moments come once in each round.
void Figure::TellMoments(float from, float to) {
	const Clip &clip = *_clip;
	for (const Clip::Moment &moment : clip.moments) {
		// The span counts its start but not its end. In a loop of 1 s that goes from 0.9 to 1.2, a
		// moment at 0.95 passes the plain test below, and one at 0.1 counts as 1.1 here. One at 0
		// waits for the next frame when the round ends exactly at 1.
		const bool isNextRound = !_isOnce && to >= clip.length && moment.time + clip.length < to;
		if (!isNextRound && (moment.time < from || moment.time >= to))
			continue;
		if (moment.isEffect)
			LetGo(moment);
		else
			onMoment.Send(moment.name);
		// A listener may have switched clips or ended the figure; the remaining moments then no
		// longer apply.
		if (_clip != &clip || HasVanished())
			return;
	}
}

void Figure::LetGo(const Clip::Moment &moment) {
	const Effect *effect = GetEngine().effects.Find(moment.name);
	if (!effect)
		return;
	// Clouds that are over are used again, so the list grows only to as many as were alive at
	// once.
	auto idle = std::find_if(_puffs.begin(), _puffs.end(), [](const Puff &puff) { return puff.cloud->IsOver(); });
	if (idle == _puffs.end())
		idle = _puffs.insert(idle, Puff{std::make_unique<ParticleCloud>()});
	idle->height = moment.height;
	idle->cloud->Start(*effect);
}

// From the particles' own frame, y up, to the figure's node.
Affine Figure::PuffPlace(const Puff &puff) const {
	const float scale = size.y / EffectHeight;
	// Height counts in figure heights from the picture's lower edge: with a pivot of 0.5, a size
	// of 2 and height 0 the puff starts at -1.
	return Affine::Move({0, (pivot.y - 1 + puff.height) * size.y}) * Affine::Scale(isFlipped ? -scale : scale, scale);
}

bool Figure::HasPuffs() const {
	return std::ranges::any_of(_puffs, [](const Puff &puff) { return !puff.cloud->IsOver(); });
}

void Figure::MovePuffs(float seconds) {
	if (!HasPuffs())
		return;
	const Affine toWorld = GetNode().WorldTransform();
	for (const Puff &puff : _puffs)
		puff.cloud->Update(seconds, toWorld * PuffPlace(puff), GetEngine().visualRandom);
}

void Figure::Pose() {
	// Parts without a track in this clip go back to rest instead of keeping what an earlier clip
	// gave them.
	std::fill(_pose.begin(), _pose.end(), PartPose());
	if (_clip)
		for (size_t i = 0; i < _clip->tracks.size(); ++i)
			if (const int part = _trackParts[i]; part >= 0) {
				const Clip::Track &track = _clip->tracks[i];
				// The track names the field of the pose that it drives.
				_pose[static_cast<size_t>(part)].*track.value = _clip->ValueAt(track, _time);
			}
	const float blend = _clip ? _clip->blend : 0;
	if (_sinceChange < blend) {
		const float part = Apply(EaseType::SineOut, _sinceChange / blend);
		for (size_t i = 0; i < _pose.size(); ++i)
			_pose[i] = Mix(_poseBefore[i], _pose[i], part);
	}
	PlaceParts();
}

Affine Figure::PlaceOf(const PartPose &pose, Vec2 joint) const {
	const Vec2 at = (joint - pivot) * size;
	const float turn = -pose.turn * ToRadians; // against the clock, while y runs down
	// Read from the right: the joint goes to the origin, is scaled and turned there, then returns
	// with the shift added. Shifts on both axes count in heights, so x = 0.1 moves a figure 2 high
	// by 0.2.
	return Affine::Move(at + Vec2(pose.x, -pose.y) * size.y) * Affine::Turn(turn) *
		   Affine::Scale(pose.scaleX, pose.scaleY) * Affine::Move(-at);
}

// Parts may hang on one that is drawn later, so each chain is followed down to the ground.
void Figure::PlaceParts() {
	// The whole turns and stretches about the middle of the ground line, so the feet keep their
	// place. The flip stands leftmost and mirrors the finished pose.
	const Affine whole = Affine::Scale(isFlipped ? -1.0f : 1.0f, 1) * PlaceOf(_pose.back(), {0.5f, GroundLine});
	_places.back() = whole;
	for (size_t i = 0; i < _joints.size(); ++i) {
		Affine place = PlaceOf(_pose[i], _joints[i].at);
		// Each chain of parents has to end in a negative index, or this loop would not end.
		for (int above = _joints[i].parent; above >= 0; above = _joints[static_cast<size_t>(above)].parent)
			place = PlaceOf(_pose[static_cast<size_t>(above)], _joints[static_cast<size_t>(above)].at) * place;
		_places[i] = whole * place;
	}
}

Vec2 Figure::JointOf(std::string_view part) const {
	const int index = _picture ? _picture->FindPart(part) : -1;
	const auto place = static_cast<size_t>(index);
	const Vec2 at = index < 0 ? _places.back() * ((Vec2(0.5f) - pivot) * size)
							  : _places[place] * ((_joints[place].at - pivot) * size);
	return GetNode().WorldTransform() * Vec2(at.x, -at.y);
}

void Figure::Flash(const Color &color, float seconds) {
	_flash = color;
	// The lower bound keeps CoverNow from dividing by zero.
	_flashLeft = _flashLength = std::max(seconds, 0.01f);
}

Color Figure::CoverNow() const {
	Color result = Over(cover, Soot.WithAlpha(_pose.back().soot));
	if (_frost > 0)
		result = Over(Frost.WithAlpha(Frost.a * _frost), result);
	if (_flashLeft > 0) // full for its first half
		result = Over(_flash.WithAlpha(_flash.a * std::min(1.0f, 2 * _flashLeft / _flashLength)), result);
	return result;
}

void Figure::DrawShadow(Canvas &canvas, const DrawState &state) const {
	const PartPose &whole = _pose.back();
	const float near = std::clamp(1 - whole.y, 0.3f, 1.0f); // smaller under a figure that is in the air
	const float width = size.x * shadow * near * std::abs(whole.scaleX), height = width * 0.24f;
	// The shadow follows the figure sideways but not upwards: whole.y only makes it smaller and
	// fainter.
	const Vec2 feet{(0.5f - pivot.x) * size.x + whole.x * size.y * (isFlipped ? -1.0f : 1.0f),
					(GroundLine - pivot.y) * size.y};
	DrawState faint = state;
	faint.tint.a *= whole.alpha * near;
	canvas.DrawPicture(*_shadowPicture, {feet.x - width / 2, feet.y - height / 2, width, height}, faint);
}

void Figure::Draw(Canvas &canvas, const DrawState &state) {
	if (!_picture)
		return;
	DrawState own = state.Under(Affine::Scale(1, -1)); // pictures run downwards
	// Comes first to lie below the figure, and before cover is set, so flash and frost don't
	// colour it.
	if (shadow > 0 && _shadowPicture)
		DrawShadow(canvas, own);
	own.tint.a *= _pose.back().alpha;
	own.cover = CoverNow();
	const Rect frame{-pivot.x * size.x, -pivot.y * size.y, size.x, size.y};
	if (_joints.empty())
		canvas.DrawPicture(*_picture, frame, own.Under(_places.back()));
	for (size_t i = 0; i < _joints.size(); ++i) {
		DrawState part = own.Under(_places[i]);
		part.tint.a *= _pose[i].alpha;
		if (part.tint.a > 0)
			canvas.DrawPicturePart(*_picture, static_cast<int>(i), frame, part);
	}
	if (!HasPuffs())
		return;
	// Takes back the node's own transform, so this state counts in the world's coordinates, while
	// the other one follows the figure.
	const DrawState world = state.Under(GetNode().WorldTransform().Inverse());
	for (const Puff &puff : _puffs)
		puff.cloud->Draw(canvas, world, state.Under(PuffPlace(puff)));
}

// Struck figures flash, and frozen or dying ones are covered.
void Figure::Rehearse(Canvas &canvas, const DrawState &state) {
	// Drops the running clip, states and puffs. Effects are taken from both sets, whether or not
	// their clips ever ran.
	Reset();
	Draw(canvas, state);
	Flash(Color().WithAlpha(0.5f));
	Draw(canvas, state);
	for (const ClipSet *set : {_own, _set})
		for (const Clip &clip : set ? std::span(set->clips) : std::span<const Clip>())
			for (const Clip::Moment &moment : clip.moments)
				if (const Effect *effect = moment.isEffect ? GetEngine().effects.Find(moment.name) : nullptr)
					ParticleCloud::Rehearse(*effect, canvas, state.Under(PuffPlace({})));
}

void Figure::Load(const TextLine &line) {
	pivot = line.Pair("pivot", pivot);
	shadow = line.Number("shadow", shadow);
	speed = line.Number("speed", speed);
	isFlipped = line.Flag("flipped");
	time = line.Flag("unscaled") ? TimeKind::Unscaled : TimeKind::Scaled;
	tint = GetEngine().palette.Get(line, "tint");
	LoadOrder(line);
	SetPicture(GetEngine().pictures.Get(line.Word(1), line), line.Text("set"));
	if (line.Find("w")) // the height follows
		size *= line.Number("w") / size.x;
	// Must follow SetPicture, which finds the sets and chooses "idle". A clip begun here starts at
	// 0; the phase counts from the next Reset.
	if (line.Find("clip") && !Loop(line.Text("clip")) && _picture != &GetEngine().pictures.Missing())
		line.Complain("there is no clip " + line.Text("clip"));
}

}
