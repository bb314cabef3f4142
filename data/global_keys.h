/*
 * Makes string constants out of two lists of names, so that a key is typed once and its constant
 * can't differ from its text. Each list is a macro that takes another macro and applies it to its
 * names one by one. CAROMHOLD_KEY is that other macro: it is defined with one body for the
 * constants, undefined, and defined again with a second body for the array. Both lists yield
 * constants, but only the first fills InUse. A spare key therefore compiles wherever it is used,
 * and stays out of InUse until it is moved to the first list.
 */
#pragma once

#include <array>
#include <string_view>

// The keys of the global-number table (GlobalCfg). A key's text is its own name.
// clang-format off
#define CAROMHOLD_GLOBAL_KEYS(KEY) \
	KEY(TalentRandomLibDropId) KEY(AD_SeasonPass) KEY(PlayerExp) KEY(ReliveDimond) KEY(ShockWaveSkillId) \
	KEY(AFKRewardInterval) KEY(AFKAccumulatedLimit) KEY(AFKReddotTime) KEY(AFKADTime) KEY(AllDailyTaskReward) \
	KEY(XSelectSkillTimes) KEY(StartHero) KEY(ResurrectSilverCoin) KEY(GuideSkills) KEY(HeroYOffset) \
	KEY(ShareReward) KEY(AllFirstMoneyId) KEY(PatrolTicketConsumption) KEY(PatroCostAndReward) \
	KEY(PatroFreeTimes) KEY(MonsterAtkPara) KEY(MonsterHpPara) KEY(DailyFreeTimes) KEY(DynamicDifficulty) \
	KEY(PotatoGift) KEY(PvPChallengeTimes) KEY(FacebookUrl) KEY(DiscordUrl) KEY(DailyFightReward) \
	KEY(PastWarsReward) KEY(Q3StartSilverCoin) KEY(FirstEnemyLineup) KEY(FirstEnemyMap) KEY(Q3InjuryGetSilver) \
	KEY(Q3DefenseSuccessHpGrowth) KEY(FirstEnemyInitSilver) KEY(Q3MaxTrophyChange) KEY(Q3ArenaSeasonPassWinExp) \
	KEY(Q3ArenaSeasonPassLoseExp) KEY(Q3WinDifficultyPointChange) KEY(Q3LoseDifficultyPointChange) \
	KEY(Q3DefaultDifficultyPoint) KEY(VersionUpdateRewards) KEY(VersionPreviewRewards) KEY(Q3GuideSkillList) \
	KEY(Q3GuideSkillChose) KEY(Q3BattleSkillLimitTime) KEY(Q3ArenaSeasonPassBuyLevel1) \
	KEY(Q3ArenaSeasonPassBuyLevel2) KEY(Q3ArenaSeasonPassBuyLevel3) KEY(GiftPackLimit) KEY(BootyCardNum) \
	KEY(CombatInitHp) KEY(CombatWinNum) KEY(BattleWinGetRewardTimes) KEY(BuildingSkillShow) \
	KEY(Q7FissionNumbLimit) KEY(Q7FissionIdLimit) KEY(Q7GoldNumb) KEY(Q7MiniBallID) KEY(Q7GridSpeed) \
	KEY(Q3UpRefreshPrice) KEY(Q7AimAssistRefraction) KEY(Q7BattleBallScale) KEY(Q7GuideBall) \
	KEY(Q7GuideChoseBallList) KEY(Q7GuideChoseBall) KEY(Q7CrystalTime) KEY(DayGold)

// Known, but nothing asks for them. Whoever comes to need one moves it up, and the table must have it.
#define CAROMHOLD_SPARE_GLOBAL_KEYS(KEY) \
	KEY(MagicCrystalFixed) KEY(MagicCrystalRandom) KEY(MagicCrystalMonsterId) KEY(MonsterSpawnRange) \
	KEY(MonsterCountCeiling) KEY(ShopRefreshPriceBasis) KEY(SupplyTankSpeed) KEY(CombatExp) KEY(CombatCoin) \
	KEY(ReliveItem) KEY(UpgradeRefreshPriceBasis) KEY(TalentReRandom) KEY(PickUpReferenceBuffId) \
	KEY(AddMoneyDropId) KEY(TalentQualityWeigh) KEY(AD_FirstRecharge) KEY(AD_PigBank) KEY(AD_ShopDiamond) \
	KEY(PiggyBankAddSchedul) KEY(DefendConstant) KEY(PlayerReliveSkillId) KEY(LuckyValueEquip) \
	KEY(LuckyValueUpLevel) KEY(OwnWeaponWeighUp) KEY(CureDropId) KEY(VirusNestReBloodSkillId) KEY(DeathWave) \
	KEY(DeathProbability) KEY(WaveReliveItem) KEY(SpecialMoveEffect) KEY(FirstNormalEquipId) \
	KEY(FirstSuperiorPetId) KEY(FirstTalentId) KEY(XEquipBoxPropRate) KEY(GuideBuyEquip) KEY(StartProtein) \
	KEY(XShopLuckyPreset) KEY(GuideWeaponChange) KEY(HeroMaxStar) KEY(WallHp) KEY(LevelGrid) KEY(DailyLevelGrid) \
	KEY(ArenaGrid) KEY(WaveSilverCoin) KEY(RampageBuff) KEY(LevelStartSilverCoin) KEY(DailyLevelStartSilverCoin) \
	KEY(ArenaLevelStartSilverCoin) KEY(FightShopRefreshPrice) KEY(GridBagAnimTime) KEY(GridAdRefreshMaxTimes) \
	KEY(GuideInitHeroId) KEY(MonthCardFirstExchangePrice) KEY(WeightAddInBag) KEY(BackpackCountCheck) \
	KEY(BackpackFixs) KEY(BackpackRefresh) KEY(FightPassGrid) KEY(FightPassSliver) KEY(FightPassDeleteSkill) \
	KEY(ShopCoinTime) KEY(GuaranteedCellTimes) KEY(ArenaRewardTime) KEY(ArenaChallengeTimesDay) \
	KEY(PastSelectCountDown) KEY(AatrolAdvertisementTimes) KEY(BossAtkPara) KEY(PvPGrid) KEY(PvPStartSilverCoin) \
	KEY(PvPWaveSilverCoin) KEY(PvPDailyTimes) KEY(PvPTimesAddPrice) KEY(PvPTimesAddLimit) KEY(PvPWinningStreak) \
	KEY(PVPHpBonus) KEY(PVPWinningTimes) KEY(PVPDefaultTimes) KEY(PVPSkillChooseNumb) KEY(PvPBattleTime) \
	KEY(PvPPowerUpTime) KEY(PvPPowerUp) KEY(PvPPassSkilllist) KEY(MonsterDeathGetCoinMax) KEY(Q3BuyPrice1) \
	KEY(Q3BuyPrice2) KEY(Q3SellPrice) KEY(Q3ReplacePrice) KEY(Q3SynthesisNumb) KEY(Q3DefeateNumb) \
	KEY(Q3PlayerBaseRevenueTime) KEY(Q3PlayerBaseRevenue) KEY(Q3HeroLimitNumb) KEY(Q3HeroUpBuyPrice) \
	KEY(Q3HeroUpRefreshPrice) KEY(Q3WaveTime) KEY(Q3AutoChessWaveTime) KEY(Q3WaveCountDown) \
	KEY(Q3MonsterRefreshTime) KEY(Q3MonsterInit) KEY(Q3AISilverFactor) KEY(Q3WaveDefaultMonsterNum) \
	KEY(Q3UpgradeHeroStarGetExp) KEY(FirstEnemyAiPara) KEY(Q3MonsterHeroRate) KEY(Q3SynthesisChange) \
	KEY(Q3MatchingFakeWaitTime) KEY(Q3GameWinResultsReward) KEY(Q3GameLoseResultsReward) \
	KEY(Q3BattleLimitTimeDelay) KEY(Q3AutoChessLimitTimeDelay) KEY(Q3BattleLimitTime) KEY(Q3AutoChessLimitTime) \
	KEY(Q3RankBoxADLimit) KEY(Q3RankBoxDiamondTime) KEY(Q3RankBoxADTime) KEY(Q3GuideBox) KEY(Q3AILevelUp) \
	KEY(Q3AILevelWinChange) KEY(Q3AILevelLostChange) KEY(DevilsChallengeTimes) KEY(DevilsRankReward) \
	KEY(Q3GuildHeroId) KEY(CaptainSkillPointResetFreeNum) KEY(CaptainSkillPointResetCost) KEY(InitGrid) \
	KEY(CameraSize) KEY(InitCardNum) KEY(CombatCardLimitMax) KEY(ExpandGrid) KEY(EquipCardMaxNum) \
	KEY(BattleWinGetBoxStar) KEY(BoxUpStarProb) KEY(BoxUpStarTimes) KEY(Q7AimAssistLine)
// clang-format on

namespace Main::GameConfig::GlobalConfig {

// The # turns the argument into text: KEY(PlayerExp) becomes a constant PlayerExp that holds
// "PlayerExp". So a key must be a valid C++ name, and correcting its spelling here also changes
// what is looked up in the table; both have to change together. Case counts as well, as in
// PvPBattleTime and PVPDefaultTimes. The semicolon belongs to the macro because the lists put
// nothing but spaces between their entries.
#define CAROMHOLD_KEY(name) constexpr std::string_view name = #name;
// The constants have to come before InUse, whose elements they are. There the second body leaves a
// row of names with a comma after each, the last one included, which a braced list allows; the
// array takes its length from that row, so no count needs care. A key that stands twice, in one
// list or in both, defines its constant twice and doesn't compile. Some names also exist one
// namespace further out: GameConfig::CombatCoin is the item id 100011, while
// GlobalConfig::CombatCoin is a text, and inside GlobalConfig the text hides the number.
CAROMHOLD_GLOBAL_KEYS(CAROMHOLD_KEY)
CAROMHOLD_SPARE_GLOBAL_KEYS(CAROMHOLD_KEY)
#undef CAROMHOLD_KEY

#define CAROMHOLD_KEY(name) name,
inline constexpr std::array InUse{CAROMHOLD_GLOBAL_KEYS(CAROMHOLD_KEY)};
#undef CAROMHOLD_KEY

}
