#include "battle/systems/base_battle.h"

#include "battle/balls/ball_component.h"
#include "battle/effects/asset_cache_manager.h"
#include "battle/effects/effect_manager.h"
#include "battle/effects/hero_statistics_manager.h"
#include "battle/entities/entity_manager.h"
#include "battle/entities/hero/hero_entity.h"
#include "battle/entities/monster/monster_entity.h"
#include "battle/game_manager.h"
#include "battle/shots/shoot_manager.h"
#include "battle/skills/skill_condition_logic.h"
#include "battle/skills/skill_list_tool.h"
#include "battle/skills/target_factory.h"
#include "battle/systems/turn_system.h"
#include "battle/systems/wave_system.h"
#include "framework/jxlite_log.h"

using JXLite::JXLiteLog;

namespace DOvid {

BaseBattle::BaseBattle(GameManager &game)
	: _game(game), _engine(game.GetEngine()), _targetFactory(std::make_unique<TargetFactory>(*this)),
	  _conditions(std::make_unique<SkillConditionLogic>(*this)), _skillLists(std::make_unique<SkillListTool>(*this)),
	  _shots(std::make_unique<ShootManager>(*this)) {}

BaseBattle::~BaseBattle() {
	Vanish();
}

AssetCacheManager &BaseBattle::Assets() const {
	return _game.Assets();
}
EffectManager &BaseBattle::Effects() const {
	return _game.Effects();
}
HeroStatisticsManager &BaseBattle::Statistics() const {
	return _game.Statistics();
}

void BaseBattle::Start(engine::Task<> flow) {
	std::move(flow).BoundTo(*this).With(CancelTokens.Get());
}

int BaseBattle::GetCurrTurnNum() const {
	return GetSystem<WaveSystem>().GetCurWave();
}

void BaseBattle::Init(const BattleInfo &info) {
	BattleData = info;
	SetBattleState(EBattleState::Init);
	InitSystem();
	Tell(&SystemBase::OnInit);
}

void BaseBattle::BattleBegin() {
	SetBattleState(EBattleState::Prepare);
	Tell(&SystemBase::OnBattleBegin);
}

void BaseBattle::Prepare() {
	SetBattleState(EBattleState::Prepare);
	Tell(&SystemBase::OnPrepare);
	JXLiteLog::Log("Prepare");
}

void BaseBattle::PauseBattle() {
	SetBattleState(EBattleState::Pause);
	Tell(&SystemBase::OnPauseBattle);
	JXLiteLog::Log("PauseBattle");
}

void BaseBattle::UnPauseBattle() {
	SetBattleState(EBattleState::Prepare);
	Tell(&SystemBase::OnUnPauseBattle);
	JXLiteLog::Log("UnPauseBattle");
}

void BaseBattle::SelectSkillBegin() {
	if (HeroEntity *hero = Entities().FirstHero())
		_oldMiniBallNumb = hero->GetAttValue(AttrType::MiniBallNumb);
	Tell(&SystemBase::OnSelectSkillBegin);
	for (HeroEntity *hero : Entities().Heros())
		hero->SelectSkillBegin();
	Conditions().SelectSkillBegin();
}

void BaseBattle::SelectSkillEnd() {
	Tell(&SystemBase::OnSelectSkillEnd);
	for (HeroEntity *hero : Entities().Heros())
		hero->SelectSkillEnd();
	Conditions().SelectSkillEnd();
	if (HeroEntity *hero = Entities().FirstHero())
		hero->GetBallComponent().OnMiniBallNumbChange(_oldMiniBallNumb, hero->GetAttValue(AttrType::MiniBallNumb));
}

bool BaseBattle::IsAsGoodAsWon() const {
	return HasLastBossFallen() ||
		   (GetSystem<WaveSystem>().IsWaveEnd() && std::ranges::all_of(Entities().Monsters(), &MonsterEntity::IsDead));
}

bool BaseBattle::HasLastBossFallen() const {
	return GetSystem<WaveSystem>().BossIsComing && !Entities().IsHaveBoss() &&
		   std::ranges::any_of(Entities().Monsters(), &MonsterEntity::IsBoss);
}

bool BaseBattle::CheckBattleFail() {
	const auto lives = [](const HeroEntity *hero) { return hero->CurrHP > 0; };
	return std::ranges::none_of(Entities().Heros(), lives) && End(EBattleState::Lose);
}

bool BaseBattle::CheckBattleSuccess() {
	return GetSystem<WaveSystem>().IsWaveEnd() && Entities().Monsters().empty() && End(EBattleState::Win);
}

void BaseBattle::BattleEndedEarlier() {
	if (End(EBattleState::Win))
		Entities().SetLeftMonsterDead(true);
}

bool BaseBattle::End(EBattleState result) {
	if (IsFinished())
		return false;
	SetBattleState(EBattleState::End);
	GetSystem<TurnSystem>().SetTurnState(EBattleState::End, result);
	return true;
}

void BaseBattle::BattleEnd(EBattleState result) {
	SetBattleState(result);
	CancelTokens.CancelAll();
	Tell(&SystemBase::OnBattleEnd, result);
}

}
