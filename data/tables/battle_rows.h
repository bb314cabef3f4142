// Rows of the campaign battle: levels, maps, waves, monsters, skills, buffs and what a level-up offers.
#pragma once

#include <boost/describe/class.hpp>

#include <string>
#include <vector>

namespace Main {

// Campaign levels.
struct XLevelCfg {
	// Runs from 1 without gaps, so removing a level in the middle means renumbering those after
	// it.
	int ID = 0;
	std::string Title;
	std::string LevelDes;
	int MapID = 0;
	// Matches XWaveCfg::WaveID, not that table's ID, so one number here brings in a whole set of
	// wave rows.
	int WaveId = 0;
	std::vector<std::vector<int>> FissionRate;
	int BossTime = 0;
	// One flat pair of numbers for the level. The PowerUp of a wave has another form: groups of
	// three that begin with an attribute.
	std::vector<float> PowerUp;
	float SpeedUp = 0;
	// Waves refer to these monsters by place, counted from 1. Append new ones at the end: an
	// insertion at the front would make every CreatRate of the level's waves mean another monster.
	std::vector<int> MonsterID;
	// Has places of its own, separate from MonsterID, to which CreatBoss refers.
	std::vector<int> BossID;
	// The id of a drop bag, not an amount.
	int WaveReward = 0;
	// Exactly three groups, one for each box; the second number of a group is the id of a drop
	// bag.
	std::vector<std::vector<int>> PassReward;
	int BossShow = 0;
	int PatrolReward = 0;
};
// Code that works through the description sees only the members named here. The compiler doesn't
// object when one is left out, so a new column has to be added in both places.
BOOST_DESCRIBE_STRUCT(XLevelCfg, (),
					  (ID, Title, LevelDes, MapID, WaveId, FissionRate, BossTime, PowerUp, SpeedUp, MonsterID, BossID,
					   WaveReward, PassReward, BossShow, PatrolReward))

// Battle maps.
struct XMapCfg {
	int ID = 0;
	// Names a template under DOvid/Prefabs/MapBg/; it is not a text to show.
	std::string Name;
	std::string Icon;
	int RandomWeight = 0;
	std::vector<std::string> FloorRandomPool;
	std::vector<float> MapSize;
	float Scale = 0;
	std::vector<float> Pos;
	int GridShow = 0;
	std::string BagBg;
};
BOOST_DESCRIBE_STRUCT(XMapCfg, (),
					  (ID, Name, Icon, RandomWeight, FloorRandomPool, MapSize, Scale, Pos, GridShow, BagBg))

// Battle waves.
struct XWaveCfg {
	// The row's own number. Levels don't refer to it but to WaveID.
	int ID = 0;
	// Shared by all the rows that make up one set of waves.
	int WaveID = 0;
	int Layer = 0;
	// Must be unique among the rows with the same WaveID, and may recur under another.
	int LayerRow = 0;
	int Column = 0;
	// Groups of three: the id of an attribute, an AttrParamFlag and a number.
	std::vector<std::vector<float>> PowerUp;
	float SpeedUp = 0;
	// Pairs of place and count. 2;5 asks for five of the level's second monster, which is
	// MonsterID[1] in code.
	std::vector<std::vector<int>> CreatRate;
	// Pairs like those of CreatRate, but the place counts in the level's BossID.
	std::vector<std::vector<int>> CreatBoss;
	std::vector<std::vector<int>> FormationCreat;
	std::vector<std::vector<int>> HeroTypeWeigh;
	std::vector<std::vector<int>> HeroStarWeight;
	std::vector<std::vector<int>> SkillTypeWeigh;
	std::vector<std::vector<int>> SkillQualityWeigh;
};
BOOST_DESCRIBE_STRUCT(XWaveCfg, (),
					  (ID, WaveID, Layer, LayerRow, Column, PowerUp, SpeedUp, CreatRate, CreatBoss, FormationCreat,
					   HeroTypeWeigh, HeroStarWeight, SkillTypeWeigh, SkillQualityWeigh))

// Monsters.
struct XMonsterCfg {
	int ID = 0;
	// Inside this struct the member hides the enumeration of the same name, so code here must
	// write DOvid::MonsterType for the type. The default of 0 is none of its values, so each row
	// has to set one.
	int MonsterType = 0;
	std::string MonsterName;
	// Names a template under DOvid/Prefabs/Monsters/.
	std::string MonsterModel;
	int AnimType = 0;
	float Scale = 0;
	std::vector<std::vector<int>> Area;
	std::vector<int> SkillID;
	std::vector<int> SpecialSkillID;
	int Exp = 0;
	// The id of a drop bag, not an amount of silver.
	int InFightSilverDrop = 0;
	int Drop = 0;
	int HpNumb = 0;
	// Pairs that begin with an attribute's id. There is no AttrParamFlag between, unlike in the
	// groups of three that waves, buffs and battle items use.
	std::vector<std::vector<int>> Attribute;
	std::string HeadIcon;
	// Effects are plain ids here and in DieEffect and SummonEffect, whereas a skill keeps several
	// of its effect ids as text.
	int BornEffect = 0;
	int DieEffect = 0;
	int AttackType = 0;
	std::vector<int> MoveType;
	int SummonEffect = 0;
	int Path = 0;
};
BOOST_DESCRIBE_STRUCT(XMonsterCfg, (),
					  (ID, MonsterType, MonsterName, MonsterModel, AnimType, Scale, Area, SkillID, SpecialSkillID, Exp,
					   InFightSilverDrop, Drop, HpNumb, Attribute, HeadIcon, BornEffect, DieEffect, AttackType,
					   MoveType, SummonEffect, Path))

// Battle buffs.
struct XBuffCfg {
	int ID = 0;
	std::string DesKey;
	// -1 means always. 0 is accepted only for a buff without effects.
	int Rate = 0;
	int BuffType = 0;
	int Interval = 0;
	int ApplyTimes = 0;
	int RemoveTime = 0;
	// Must be filled when RemoveTime is 10, AttributeChange, and then has three numbers.
	std::vector<int> RemoveTimeParam;
	int DeathRemove = 0;
	int LifeTime = 0;
	int EffectType = 0;
	std::vector<std::vector<int>> EffectTypeParam;
	// Groups of three: the id of an attribute, an AttrParamFlag and a number. A flag of HelpValue
	// calls for a row in HelpParam at the same place.
	std::vector<std::vector<int>> EffectParam;
	// Matched to EffectParam by place, in the same form. If only the second effect needs help, two
	// rows are still needed, since the first one holds the place.
	std::vector<std::vector<int>> HelpParam;
	int GroupID = 0;
	// The default of 0 is no value of OverlayType, so even a buff that isn't meant to stack has to
	// name one.
	int OverlayType = 0;
	int OverlayNum = 0;
	int DisEffType = 0;
	int DisplayEffect = 0;
	std::vector<int> BuffUp;
	std::string DamageColor;
};
BOOST_DESCRIBE_STRUCT(XBuffCfg, (),
					  (ID, DesKey, Rate, BuffType, Interval, ApplyTimes, RemoveTime, RemoveTimeParam, DeathRemove,
					   LifeTime, EffectType, EffectTypeParam, EffectParam, HelpParam, GroupID, OverlayType, OverlayNum,
					   DisEffType, DisplayEffect, BuffUp, DamageColor))

// Battle equipment pieces.
struct XEquipCfg {
	int ID = 0;
	std::string NameKey;
	std::string TipsKey;
	std::string AwakeKey;
	std::vector<std::string> LinkIds;
	std::string Icon;
	int Body_part = 0;
	int Quality = 0;
	int DamageType = 0;
	int Type = 0;
	std::vector<std::vector<int>> Attribute;
	std::vector<int> Skill;
	std::vector<int> Special;
	std::vector<int> BuyPrice;
	int SoldPrice = 0;
	int MaxNum = 0;
	int Probability = 0;
	int Unlock = 0;
	int WeaponUnlock = 0;
	int UnlockShow = 0;
	int RandomWave = 0;
};
BOOST_DESCRIBE_STRUCT(XEquipCfg, (),
					  (ID, NameKey, TipsKey, AwakeKey, LinkIds, Icon, Body_part, Quality, DamageType, Type, Attribute,
					   Skill, Special, BuyPrice, SoldPrice, MaxNum, Probability, Unlock, WeaponUnlock, UnlockShow,
					   RandomWave))

// Battle equipment synthesis.
struct XEquipSynthesisCfg {
	int ID = 0;
	int TargetID = 0;
	int MainCostID = 0;
	std::vector<std::vector<int>> CostID;
};
BOOST_DESCRIBE_STRUCT(XEquipSynthesisCfg, (), (ID, TargetID, MainCostID, CostID))

// Skills.
struct SkillCfg {
	int ID = 0;
	std::string SkillTriggerDesc;
	std::string DamageColor;
	// Pairs: the id of a condition, then that of the skill that goes with it.
	std::vector<std::vector<int>> ComboSklls;
	int DelayShotTime = 0;
	int ChargeTime = 0;
	int InitCD = 0;
	int SkillCD = 0;
	int AutoRelease = 0;
	std::string SkillAnim;
	int AnimCount = 0;
	// Pairs that begin with an attribute's id.
	std::vector<std::vector<int>> AddType;
	// A single group of three in a flat list: the id of an attribute, an AttrParamFlag and a
	// number.
	std::vector<int> AttrDamage;
	int ReleaseEffType = 0;
	int SkillActionType = 0;
	std::vector<int> Condition;
	// Decides how TypeParams is read, so changing it usually means rewriting that column too.
	int SkillType = 0;
	// The meaning follows SkillType. For 6 each group starts with a monster's id and has at least
	// three numbers; for 7 it starts with a battle item's id and has at least four; for 22 every
	// number is a buff's id; for 103 a group starts with an attribute's id and has at least three.
	// Since the ids share the column with fractions they are floats, which hold whole numbers
	// exactly up to 16777216.
	std::vector<std::vector<float>> TypeParams;
	// 0 to 3 are values of ESkillPositionType and 100 upwards are markers; anything between is
	// refused.
	int SkillPosition = 0;
	// The default of 0 is Area, a valid value, so a column left unset passes the check and hits
	// all that it touches.
	int HurtType = 0;
	float AttRange = 0;
	int TargetType = 0;
	// 2;3;1 reads as MinDis, three targets, without the caster.
	std::vector<int> FilterCondition;
	int AddTarget = 0;
	int SkillOrder = 0;
	// Group i holds the conditions of BuffId[i]. There must be at least as many groups as buffs,
	// so a buff added there needs a group here as well.
	std::vector<std::vector<int>> BuffCondition;
	std::vector<int> BuffId;
	// One flat pair: the id of a condition, then that of the skill that follows.
	std::vector<int> NextId;
	// A name that starts with N_ is looked for among the bullet groups and any other among the
	// ball peripherals, so renaming can move it to another folder.
	std::vector<std::string> BulletConfig;
	int WarningEffect = 0;
	std::vector<int> SkillEffect;
	std::vector<float> WarningRadius;
	// Ids of effects written as text, as in ReleaseEffect and HitEffect. They must read as
	// numbers, unlike SkillEffect, which holds numbers already.
	std::vector<std::string> StartEffect;
	std::vector<std::string> ReleaseEffect;
	std::string HitEffect;
	std::string SoundAttID;
	std::string SoundID;
	std::vector<int> Repel;
};
BOOST_DESCRIBE_STRUCT(SkillCfg, (),
					  (ID, SkillTriggerDesc, DamageColor, ComboSklls, DelayShotTime, ChargeTime, InitCD, SkillCD,
					   AutoRelease, SkillAnim, AnimCount, AddType, AttrDamage, ReleaseEffType, SkillActionType,
					   Condition, SkillType, TypeParams, SkillPosition, HurtType, AttRange, TargetType, FilterCondition,
					   AddTarget, SkillOrder, BuffCondition, BuffId, NextId, BulletConfig, WarningEffect, SkillEffect,
					   WarningRadius, StartEffect, ReleaseEffect, HitEffect, SoundAttID, SoundID, Repel))

// Passive-skill conditions.
struct SkillConditionCfg {
	int ID = 0;
	// A ConditionKind, which decides what Condition means; change the two together.
	int Type = 0;
	// An attribute's id when Type is 2, and a ConditionType when it is 3. The same 4 is thus
	// attribute 4 in one row and Crit in another.
	int Condition = 0;
	int Target = 0;
	// Never empty: an event that asks for no number still has a 0 here.
	std::vector<int> Params;
};
BOOST_DESCRIBE_STRUCT(SkillConditionCfg, (), (ID, Type, Condition, Target, Params))

// Skill levels and field replacements.
struct SkillLevelCfg {
	int ID = 0;
	int Group = 0;
	std::string SkilIcon;
	int Level = 0;
	int SkillPoint = 0;
	std::string SkillDes;
	std::string SkillValueDes;
	std::vector<int> ReplaceTableId;
	std::vector<std::string> ReplaceField;
	std::string ReplaceContent;
};
BOOST_DESCRIBE_STRUCT(SkillLevelCfg, (),
					  (ID, Group, SkilIcon, Level, SkillPoint, SkillDes, SkillValueDes, ReplaceTableId, ReplaceField,
					   ReplaceContent))

// Special skills.
struct SpecialSkillCfg {
	int ID = 0;
	std::string NameKey;
	std::string Icon;
	int Quality = 0;
	int SynthesizeId = 0;
	int ItemSize = 0;
	std::vector<int> Type;
	int Unlock = 0;
	int RandomWave = 0;
	int Probability = 0;
};
BOOST_DESCRIBE_STRUCT(SpecialSkillCfg, (),
					  (ID, NameKey, Icon, Quality, SynthesizeId, ItemSize, Type, Unlock, RandomWave, Probability))

// Special battle items.
struct SpecialItemCfg {
	// The same members as SpecialSkillCfg without Probability, but an unrelated type, so a change
	// to one has to be repeated in the other where both need it.
	int ID = 0;
	std::string NameKey;
	std::string Icon;
	int Quality = 0;
	int SynthesizeId = 0;
	int ItemSize = 0;
	std::vector<int> Type;
	int Unlock = 0;
	int RandomWave = 0;
};
BOOST_DESCRIBE_STRUCT(SpecialItemCfg, (),
					  (ID, NameKey, Icon, Quality, SynthesizeId, ItemSize, Type, Unlock, RandomWave))

// Battle items: balls and props offered at level-up.
struct BattleItemsCfg {
	int ID = 0;
	// The default of 0 is MiniBall, a described value, so a row without a type passes as a mini
	// ball.
	int Type = 0;
	// Pairs of ids from this same table, so removing an item can break the recipe of another.
	std::vector<std::vector<int>> Synthesis;
	// Groups of three: the id of an attribute, an AttrParamFlag and a number.
	std::vector<std::vector<int>> ExtraAttribute;
	std::string Name;
	std::vector<std::vector<std::string>> Text;
	std::string Icon;
	// The two places differ in kind: the first names a picture, the second a template under
	// DOvid/Prefabs/Balls/.
	std::vector<std::string> Prefab;
	int BallCharacter = 0;
	int BallRecycle = 0;
	int BallBornCD = 0;
	int BallSort = 0;
	// Ids of skills, rows of SkillCfg, and not of effects.
	std::vector<std::vector<int>> SkillEffect;
	std::string SkillTriggerDesc;
	int SkillWeigh = 0;
	int SkillQuality = 0;
	// The id of another battle item, not of a skill.
	int PrerequisiteSkill = 0;
	std::vector<int> SkillEffectType;
	std::vector<std::vector<std::string>> SkillEffectPara;
	std::string SkillEffectPara2;
	std::vector<std::vector<int>> AttributePara;
	int NumLimit = 0;
	int LevelLimit = 0;
	int Unlock = 0;
	int AiWeight = 0;
	std::vector<int> AISkillDelay;
	int SkillStar = 0;
	int SkillTextPara = 0;
};
BOOST_DESCRIBE_STRUCT(BattleItemsCfg, (),
					  (ID, Type, Synthesis, ExtraAttribute, Name, Text, Icon, Prefab, BallCharacter, BallRecycle,
					   BallBornCD, BallSort, SkillEffect, SkillTriggerDesc, SkillWeigh, SkillQuality, PrerequisiteSkill,
					   SkillEffectType, SkillEffectPara, SkillEffectPara2, AttributePara, NumLimit, LevelLimit, Unlock,
					   AiWeight, AISkillDelay, SkillStar, SkillTextPara))

// Battle strengthening steps.
struct BattleStrengthenCfg {
	int ID = 0;
	int Group = 0;
	int Level = 0;
	std::string icon;
	std::string Language;
	int StrengthenType = 0;
	std::vector<int> StrengthenGoals;
	std::vector<int> StrengthenLevel;
	std::vector<std::vector<int>> StrengthenAttr;
	int StrengthenPrice = 0;
};
BOOST_DESCRIBE_STRUCT(BattleStrengthenCfg, (),
					  (ID, Group, Level, icon, Language, StrengthenType, StrengthenGoals, StrengthenLevel,
					   StrengthenAttr, StrengthenPrice))

// Battle layout templates.
struct BattleTemplateCfg {
	int ID = 0;
	int TempId = 0;
	std::string Bg;
	std::vector<std::vector<int>> Monsters;
	std::vector<std::vector<int>> Obstacle;
	std::vector<int> MonstersID;
	std::vector<std::vector<int>> MonsterCount;
	std::vector<std::vector<int>> Item;
};
BOOST_DESCRIBE_STRUCT(BattleTemplateCfg, (), (ID, TempId, Bg, Monsters, Obstacle, MonstersID, MonsterCount, Item))

// Battle template level power-ups.
struct BattleTemplateLevelCfg {
	int ID = 0;
	int Level = 0;
	// A flat list, so code written for the groups in XWaveCfg::PowerUp doesn't fit it.
	std::vector<float> PowerUp;
};
BOOST_DESCRIBE_STRUCT(BattleTemplateLevelCfg, (), (ID, Level, PowerUp))

// In-battle hero levels (experience, skill-type weights).
struct FightLvCfg {
	// May start at 0, unlike a campaign level, and has no gaps above that.
	int ID = 0;
	int Exp = 0;
	// Pairs, whereas HatchCfg has a flat list under the same name.
	std::vector<std::vector<int>> SkillTypeWeigh;
};
BOOST_DESCRIBE_STRUCT(FightLvCfg, (), (ID, Exp, SkillTypeWeigh))

// Melee weapons.
struct WeaponCfg {
	int ID = 0;
	std::string Name;
	int WeaponType = 0;
	std::string Icon;
	std::string WeaponModel;
	int MoveTime = 0;
	int DelayTime = 0;
	int BackTime = 0;
	float AttackPosRate = 0;
};
BOOST_DESCRIBE_STRUCT(WeaponCfg, (),
					  (ID, Name, WeaponType, Icon, WeaponModel, MoveTime, DelayTime, BackTime, AttackPosRate))

// Captain levels.
struct CaptainLevelCfg {
	int ID = 0;
	int Piece = 0;
	int PieceReduce = 0;
	std::vector<int> SummonQualityWeigh;
	int IsSkill = 0;
	std::vector<int> SkillQualityWeigh;
};
BOOST_DESCRIBE_STRUCT(CaptainLevelCfg, (), (ID, Piece, PieceReduce, SummonQualityWeigh, IsSkill, SkillQualityWeigh))

// Random choice offers.
struct RandomChooseCfg {
	int ID = 0;
	std::string NameKey;
	std::string DescriptionKey;
	std::string Img;
	std::vector<std::vector<int>> StartNum;
	std::string SkillBg;
	int IsNew = 0;
	std::vector<std::vector<int>> NewSkill;
	std::vector<std::vector<int>> DeleteSkill;
	std::vector<int> BallSkill;
	std::vector<std::string> BallIcon;
	std::vector<std::string> BallPrefab;
	// A list here, but a single number in BattleItemsCfg.
	std::vector<int> BallCharacter;
	// Weights at the end of the row is a separate column. Both are int, so the compiler won't
	// notice when one is used for the other.
	int Weight = 0;
	int Times = 0;
	int UnlockType = 0;
	std::vector<int> UnlockParam;
	int UnlockPlay = 0;
	std::vector<int> UnlockPlayParam;
	std::string SkillPoint;
	int Weights = 0;
};
BOOST_DESCRIBE_STRUCT(RandomChooseCfg, (),
					  (ID, NameKey, DescriptionKey, Img, StartNum, SkillBg, IsNew, NewSkill, DeleteSkill, BallSkill,
					   BallIcon, BallPrefab, BallCharacter, Weight, Times, UnlockType, UnlockParam, UnlockPlay,
					   UnlockPlayParam, SkillPoint, Weights))

// Player attribute skills.
struct PlayerAttSkillCfg {
	int ID = 0;
	std::string NameKey;
	std::string Icon;
	int Quality = 0;
	// Not a skill's id but one group of three: the id of an attribute, an AttrParamFlag and a
	// number.
	std::vector<int> Skill;
	int Unlock = 0;
	int RandomWave = 0;
	int Probability = 0;
};
BOOST_DESCRIBE_STRUCT(PlayerAttSkillCfg, (), (ID, NameKey, Icon, Quality, Skill, Unlock, RandomWave, Probability))

// Hatch stages.
struct HatchCfg {
	int ID = 0;
	std::vector<std::vector<int>> HatchPowerUp;
	int HatchEndSliverReward = 0;
	int HatchNumb = 0;
	std::vector<int> HatchMonsterNum;
	std::vector<int> HatchQualityWeigh;
	int HatchEndChooseCard = 0;
	std::vector<int> SkillTypeWeigh;
	std::vector<int> SkillQualityWeigh;
};
BOOST_DESCRIBE_STRUCT(HatchCfg, (),
					  (ID, HatchPowerUp, HatchEndSliverReward, HatchNumb, HatchMonsterNum, HatchQualityWeigh,
					   HatchEndChooseCard, SkillTypeWeigh, SkillQualityWeigh))

// Hatch levels and monster quality rates.
struct HatchLevelCfg {
	int ID = 0;
	int HatchLevelExp = 0;
	int HatchQuality = 0;
	// Each quality has a column of its own instead of a place in a list, so a sixth would need a
	// new member, its name in the description and a change wherever the five are read.
	int MonsterRate_Quality1 = 0;
	int MonsterRate_Quality2 = 0;
	int MonsterRate_Quality3 = 0;
	int MonsterRate_Quality4 = 0;
	int MonsterRate_Quality5 = 0;
};
BOOST_DESCRIBE_STRUCT(HatchLevelCfg, (),
					  (ID, HatchLevelExp, HatchQuality, MonsterRate_Quality1, MonsterRate_Quality2,
					   MonsterRate_Quality3, MonsterRate_Quality4, MonsterRate_Quality5))

// Hatch monster types.
struct HatchMonsterTypeCfg {
	int ID = 0;
	int HatchMonsterTypeNum = 0;
	int HatchMonsterTypeWeight = 0;
	std::string HatchMonsterTypeText;
	std::string HatchMonsterTypePic;
};
BOOST_DESCRIBE_STRUCT(HatchMonsterTypeCfg, (),
					  (ID, HatchMonsterTypeNum, HatchMonsterTypeWeight, HatchMonsterTypeText, HatchMonsterTypePic))

// Opponent AI levels.
struct AILevelCfg {
	int ID = 0;
	// Text, while the weights below are numbers, so it has to be parsed before it can be used in a
	// sum.
	std::string AISilverFactor;
	std::vector<std::vector<int>> AISummonWeight;
	std::vector<std::vector<int>> AIMergeWeight;
	std::vector<std::vector<int>> AIReplaceWeight1;
	std::vector<std::vector<int>> AIReplaceWeight2;
};
BOOST_DESCRIBE_STRUCT(AILevelCfg, (),
					  (ID, AISilverFactor, AISummonWeight, AIMergeWeight, AIReplaceWeight1, AIReplaceWeight2))

// Opponent AI luck by difficulty point.
struct AILuckControlCfg {
	int ID = 0;
	int DifficultyPoint = 0;
	int PlayerSummonSameProbability = 0;
	int PlayerMergeSameProbability = 0;
	int AISummonSameProbability = 0;
	int AIMergeSameProbability = 0;
	int AILevel = 0;
};
BOOST_DESCRIBE_STRUCT(AILuckControlCfg, (),
					  (ID, DifficultyPoint, PlayerSummonSameProbability, PlayerMergeSameProbability,
					   AISummonSameProbability, AIMergeSameProbability, AILevel))

// AI opponents' emoji events.
struct AiRobotCfg {
	int ID = 0;
	// Ids of rows in EmojiEventCfg, not values of the enumeration DOvid::EmojiEvent, whose name it
	// shares. The enumeration comes in one step later, through the Event of those rows.
	std::vector<int> EmojiEvent;
};
BOOST_DESCRIBE_STRUCT(AiRobotCfg, (), (ID, EmojiEvent))

// Emoji images.
struct EmojiCfg {
	int ID = 0;
	std::string imga;
};
BOOST_DESCRIBE_STRUCT(EmojiCfg, (), (ID, imga))

// Emoji triggers.
struct EmojiEventCfg {
	int ID = 0;
	// The first number is an EmojiEvent, 1 to 8; the check doesn't hold any further ones to that
	// enumeration.
	std::vector<int> Event;
	std::vector<int> EventPara;
	int EmojiRate = 0;
	std::vector<int> EmojiDelay;
	std::vector<int> Emoji;
	int SurrenderRate = 0;
	int Limit = 0;
	int Precedence = 0;
};
BOOST_DESCRIBE_STRUCT(EmojiEventCfg, (),
					  (ID, Event, EventPara, EmojiRate, EmojiDelay, Emoji, SurrenderRate, Limit, Precedence))

}
