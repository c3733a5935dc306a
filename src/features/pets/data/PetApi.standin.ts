import { DAY, HOUR, MINUTE } from '#core/dates';
import { artItems, assetPack, configTable } from '#framework/api/assets/AssetsApi.standin';
import { gamePasses } from '#framework/api/gamePass/GamePassApi.standin';
import { LaneType } from '#framework/api/milestones/milestoneRecords';
import { HappinessBarInfo } from '#framework/api/pets/HappinessBarInfo';
import { NO_CLAIM, type PetClaimedReward, PetMood, TreatPointsMessage } from '#framework/api/pets/petRecords';
import { bundles, coins, grantReward, type Unit, unitsOfBundle } from '#framework/api/rewards/BundlesApi.standin';
import { DynamicAssetKey } from '#framework/enums/DynamicAssetKey';
import { FeatureType } from '#framework/enums/FeatureType';
import { PaymentType } from '#framework/enums/PaymentType';
import { SkuId } from '#framework/enums/SkuId';
import { WheelType } from '#framework/enums/WheelType';
import { answers, type Partly, textsIn } from '#standin/answers';
import { keeps, onSpin, playable } from '#standin/features';
import { type Player, playerState } from '#standin/Player';
import { ErrorCodes, refuse } from '#standin/Refusal';
import { betsFor } from '#standin/slots/bets';
import { featureMilestones } from '../../common/milestones/MilestoneApi.standin';
import { paymentPage } from '../../common/payments/pages/PaymentPageApi.standin';
import { prizeWheel, waitingSpinsOf, wheelSpin } from '../../common/progress/wheel/WheelService.standin';
import { PetApi } from './PetApi';
/** How the pet lives on the server. */
const LEVELS = 10;
const GOAL = 140;
const TREATS_LIMIT = 200;
const LEVEL_TIME = 7 * DAY;
const VERSION = '3';
export const petFeatureName = `PET${VERSION}`;

const bonusEvery = 8 * HOUR;
const leastBonus = 5000;
const bonusPerTreat = 250;

/** The prizes of a level. Those of the pass are as much again. */
const milestonesOf = (level: number): readonly (readonly [goal: number, prize: Unit])[] => [
  [20, coins(25_000 * level)],
  [50, { skuId: SkuId.TreatPoints, skuData: { treatAmount: 10 } }],
  [90, wheelSpin(WheelType.PetMiddle)],
  [GOAL, wheelSpin(WheelType.PetFinal)],
];
const bundleOf = (level: number, index: number) => 22_000 + 10 * level + index;

export type Pet = ReturnType<typeof pets.create>;
export const pets = playerState('pets', (player) => ({
  name: 'Buddy',
  level: 1,
  treats: 0,
  progress: 0,
  levelEnd: player.now + LEVEL_TIME,
  petEnd: player.now + 12 * LEVEL_TIME,
  fedAt: 0,
  bonus: leastBonus,
  bonusAt: 0,
  claims: 0,
  /** Prizes that are booked and that the player has not seen. */
  unseen: [] as Partly<PetClaimedReward>[],
}));

/** By the order of each section: from where it reaches, and what it makes of the coins of milestones, in percent. */
const sections = [
  [0, 100],
  [25, 110],
  [50, 125],
  [75, 150],
] as const;
const sectionTime = 10 * MINUTE;
const happiness = playerState('petHappiness', () => ({ percent: 0, before: 0, at: 0 }));

/** The bar of the happiness. It falls by a section whenever the time of one is over. */
export function happinessOf(player: Player) {
  const state = player.state(happiness);
  for (; state.percent >= 25 && player.now - state.at > sectionTime; state.at += sectionTime) {
    const section = sections.findLastIndex(([from]) => from <= state.percent);
    Object.assign(state, { before: state.percent, percent: sections[section - 1]![0] });
  }
  return {
    gameId: 'Pet',
    barProgressPercentCurrent: state.percent,
    barProgressPercentBefore: state.before,
    barSections: sections.map(([lowerBoundPercent, multiplierPercent], index) => ({
      order: index + 1,
      lowerBoundPercent,
      multiplierPercent,
      decreaseDurationMillis: sectionTime,
    })),
  };
}
const coinsPercentOf = (player: Player) => {
  const { barProgressPercentCurrent } = happinessOf(player);
  return sections.findLast(([from]) => from <= barProgressPercentCurrent)![1];
};
const hasPass = (player: Player) => (player.state(gamePasses).Pet ?? 0) > player.now;

/** Publishes the milestones of the pet's level. */
function layOut(player: Player) {
  const { level, progress } = player.state(pets);
  const known = player.state(featureMilestones)[petFeatureName]?.lanes.flatMap(({ milestones }) => milestones) ?? [];
  const lane = (type: LaneType) => ({
    active: type === LaneType.Default || hasPass(player),
    type,
    milestones: milestonesOf(level).map(([goal, prize], index) => {
      const id = `${level}-${type}-${index}`;
      const bundleId = bundleOf(level, index);
      player.state(bundles)[bundleId] = [prize];
      const isShown = goal <= progress && known.some((one) => one.id === id && one.status === 'SHOWN');
      return {
        id,
        goal,
        index,
        status: isShown ? 'SHOWN' : goal <= progress ? 'Completed' : 'Future',
        reward: { bundleId },
      };
    }),
  });
  const lanes = [lane(LaneType.Default), ...(player.isOn(FeatureType.PetGamePass) ? [lane(LaneType.Sweet_Pass)] : [])];
  player.state(featureMilestones)[petFeatureName] = { progress, lanes };
}
const nextTargetOf = ({ level, progress }: { level: number; progress: number }) =>
  milestonesOf(level).find(([goal]) => goal > progress)?.[0];

function beginLevel(player: Player, level: number) {
  Object.assign(player.state(pets), { level, progress: 0, levelEnd: player.now + LEVEL_TIME });
  layOut(player);
}
/** A pet that has left is followed by another one. */
function renew(player: Player) {
  const pet = player.state(pets);
  if (pet.petEnd > player.now) return pet;
  pet.petEnd = player.now + 12 * LEVEL_TIME;
  beginLevel(player, 1);
  return pet;
}

function clubOf(player: Player) {
  const pet = renew(player);
  layOut(player);
  const isFed = player.now - pet.fedAt < DAY;
  return {
    petState: { name: pet.name, level: pet.level, mood: isFed ? PetMood.Regular : PetMood.Hungry },
    featureState: { petLevel: pet.level },
    version: VERSION,
    level: pet.level,
    treats: pet.treats,
    treatsLimitReached: pet.treats >= TREATS_LIMIT,
    goal: GOAL,
    nextTarget: nextTargetOf(pet),
    levelEndDate: pet.levelEnd,
    petEndDate: pet.petEnd,
    isFinalRound: pet.petEnd <= pet.levelEnd,
  };
}

/** Books the prize of one lane. Happy pets bring more coins. */
function claim(player: Player, bundleId: number, milestoneId: string, lane: LaneType): Partly<PetClaimedReward> {
  const about = { milestoneId, laneType: lane, targetLaneType: lane, bundleId };
  if (lane === LaneType.Sweet_Pass && !hasPass(player)) return { ...about, id: NO_CLAIM };
  const rewardResults = unitsOfBundle(player, bundleId).map((unit) => {
    const amount = Math.round(((unit.skuData.amount ?? 0) * coinsPercentOf(player)) / 100);
    return grantReward(player, unit.skuId === SkuId.Coins ? coins(amount) : unit);
  });
  const id = `00000000-0000-0000-0000-${String(++player.state(pets).claims).padStart(12, '0')}`;
  return { ...about, id, rewardInfo: { rewardResults } };
}

/** The player has spun the wheel, and left before the prize was shown: there is nothing more to open. */
function isSpunWheel(player: Player, bundleId: number): boolean {
  const { skuId, skuData } = unitsOfBundle(player, bundleId)[0]!;
  const wheel = skuData as { type?: keyof typeof WheelType; wheelConfigId?: number };
  return skuId === SkuId.Wheel && !waitingSpinsOf(player, WheelType[wheel.type ?? 'Unknown'], wheel.wheelConfigId);
}

function feed(player: Player) {
  const pet = renew(player);
  const eaten = Math.min(pet.treats, GOAL - pet.progress);
  if (eaten <= 0) refuse(ErrorCodes.CONFLICT, 'there are no treats');
  const from = pet.progress;
  Object.assign(pet, {
    treats: pet.treats - eaten,
    progress: from + eaten,
    fedAt: player.now,
    bonus: pet.bonus + bonusPerTreat * eaten,
  });
  layOut(player);
  const lanes = player.state(featureMilestones)[petFeatureName]!.lanes;
  const claimedRewards = lanes.flatMap(({ type, milestones }) =>
    milestones
      .filter(({ goal = 0 }) => goal > from && goal <= pet.progress)
      .map(({ id = '', reward }) => claim(player, reward!.bundleId!, id, type)),
  );
  pet.unseen.push(...claimedRewards.filter(({ id }) => id !== NO_CLAIM));
  // The last level is played again and again.
  if (pet.progress === GOAL) beginLevel(player, Math.min(LEVELS, pet.level + 1));
  const { treats, level } = pet;
  return {
    treats,
    level,
    goal: GOAL,
    nextTarget: nextTargetOf(pet),
    treatsLimitReached: treats >= TREATS_LIMIT,
    claimedRewards,
  };
}

/** Gives the player treats, as many as there is room for, and tells the client. */
export function addTreats(player: Player, count: number, source: string) {
  const pet = renew(player);
  const before = pet.treats;
  pet.treats = Math.max(before, Math.min(TREATS_LIMIT, before + count));
  const missing = (nextTargetOf(pet) ?? GOAL) - pet.progress;
  const message: Partly<TreatPointsMessage> = {
    addedTreats: pet.treats - before,
    totalTreats: pet.treats,
    source,
    milestoneAccessible: before < missing && pet.treats >= missing,
    treatsLimitReached: pet.treats >= TREATS_LIMIT,
  };
  player.push(TreatPointsMessage.KEY, message);
  return pet.treats - before;
}

/** Of a machine with 20 lines. */
const highestBetOf = (player: Player) => 20 * Math.max(...betsFor(player).map(({ value }) => value));

const bonusOf = (player: Player) => {
  const { bonus, bonusAt } = player.state(pets);
  return { coinsAmount: bonus, bonusAvailableIn: Math.max(0, bonusAt - player.now) };
};

export default [
  answers(PetApi, {
    getClubProgressAsync: (_fields, player) => clubOf(player),
    relegateLevelAsync: (_fields, player) => {
      const pet = renew(player);
      if (pet.levelEnd <= player.now) beginLevel(player, Math.max(1, pet.level - 1));
      return clubOf(player);
    },
    feedPetAsync: (_fields, player) => feed(player),
    getClaimedRewardsAsync: (_fields, player) => ({
      rewards: player.state(pets).unseen.filter(({ bundleId = 0 }) => !isSpunWheel(player, bundleId)),
    }),
    confirmClaimedRewardsAsync: ({ ids }, player) => {
      const pet = player.state(pets);
      const seen = textsIn(ids as unknown as string);
      pet.unseen = pet.unseen.filter(({ id }) => !seen.includes(id!));
    },
    changePetNameAsync: ({ name }, player) => void (player.state(pets).name = name),
    getValleyAsync: () => ({ pets: [] }),
    getAvailableBonusAsync: (_fields, player) => bonusOf(player),
    collectBonusAsync: (_fields, player) => {
      const { coinsAmount, bonusAvailableIn } = bonusOf(player);
      if (bonusAvailableIn) return { coinsAmount: 0, bonusAvailableIn };
      Object.assign(player.state(pets), { bonus: leastBonus, bonusAt: player.now + bonusEvery });
      grantReward(player, coins(coinsAmount));
      return { coinsAmount, bonusAvailableIn: bonusEvery };
    },
  }),
  keeps(SkuId.TreatPoints, (player, { treatAmount = 0 }) => addTreats(player, treatAmount, 'REWARD')),
  onSpin((player, { totalBet, isFree }) => {
    if (isFree) return;
    const state = player.state(happiness);
    happinessOf(player);
    Object.assign(state, { before: state.percent, percent: Math.min(100, state.percent + 1), at: player.now });
    player.push(HappinessBarInfo.KEY, happinessOf(player));
    addTreats(player, 2 * totalBet >= highestBetOf(player) ? 2 : 1, 'SPIN');
  }),
  prizeWheel(WheelType.PetMiddle, [
    coins(50_000),
    coins(100_000),
    { skuId: SkuId.TreatPoints, skuData: { treatAmount: 20 } },
    coins(75_000),
    coins(150_000),
    coins(60_000),
  ]),
  prizeWheel(WheelType.PetFinal, [
    coins(150_000),
    [coins(1_000_000), 'Regular'],
    coins(250_000),
    coins(200_000),
    [coins(2_500_000), 'Diamond'],
    coins(300_000),
    [coins(1_000_000), 'Regular'],
    coins(400_000),
  ]),
  paymentPage({ sells: PaymentType.TreatPoints }, [[2.99, { skuId: SkuId.TreatPoints, skuData: { treatAmount: 50 } }]]),
  assetPack(DynamicAssetKey.Pet, {
    Config_CommonConfig: configTable([{ releaseName: 'Puppy' }]),
    Config_ForceFeedConfig: configTable([{ clubLevel: 1, forceFeed: false }]),
    Config_TreatsLimitConfig: configTable([{ clubLevel: 1, limit: TREATS_LIMIT }]),
    Art_Tutorial: artItems({
      page1: '/assets/Pet/bone.png',
      page2: '/assets/Pet/wrapped-gift.png',
      page3: '/assets/Pet/alarm-clock.png',
      page4: '/assets/Pet/paw-prints.png',
    }),
    Art_FeatureSummary: artItems({ featureSummary: '/assets/Pet/trophy.png' }),
    Art_WashMeSummary: artItems({ washMeSummary: '/assets/Pet/soap.png' }),
    Art_LobbyIcons: artItems({ lobbyIconBig: '/assets/Pet/dog-face.png', lobbyIconSmall: '/assets/Pet/dog-face.png' }),
    Art_WorldMap: artItems({ map: '/assets/Pet/world-map.png' }),
    Art_ToasterBackground: artItems({ toasterBackground: '/assets/Pet/bone.png' }),
    Art_RewardPopupBackground: artItems({
      background: '/assets/Pet/wrapped-gift.png',
      backgroundWithoutSweetPass: '/assets/Pet/wrapped-gift.png',
    }),
  }),
  playable({
    name: 'Pet wheel',
    where: 'The third milestone on the bar of the pet, below the dog in the lobby, opens a wheel.',
    way: ['PetTabButton.tabBtn', 'PetFeedButton.feedBtn', 'PrizeWheel.spinBtn', 'PrizeWheel.collectBtn'],
    switches: [FeatureType.PetFeature],
    show: (player) => {
      const pet = renew(player);
      Object.assign(pet, { progress: 89, treats: Math.max(1, pet.treats) });
      layOut(player);
    },
  }),
  playable({
    name: 'Pet',
    where: 'The dog in the bottom panel of the lobby. Every spin brings a treat; feed it with them.',
    way: ['PetTabButton.tabBtn', { see: 'PetMainPage' }, 'PetFeedButton.feedBtn', 'RewardsPopup.collectBtn'],
    switches: [
      FeatureType.PetFeature,
      FeatureType.PetPaymentPage,
      FeatureType.PetEditNameButton,
      FeatureType.PetDqAvailable,
      FeatureType.PetTreatPointBenefit,
    ],
    show: (player) => {
      const pet = renew(player);
      if (pet.progress >= 20) beginLevel(player, pet.level);
      pet.treats = Math.max(pet.treats, 20 - pet.progress);
    },
  }),
];
