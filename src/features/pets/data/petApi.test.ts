import { expect } from 'vitest';
import { HOUR } from '#core/dates';
import { SkuId } from '#framework/enums/SkuId';
import type { Player } from '#standin/Player';
import { client, testClients } from '#test/clientRows';
import { PrizeGameApi } from '../cave/PrizeGameApi';
import { ActivityChallengeApi } from '../happiness/ActivityChallengeApi';
import { PetAccessoryApi } from '../store/PetAccessoryApi';
import { PetApi } from './PetApi';
import { pets } from './PetApi.standin';

const treats = (count: number) => (player: Player) => {
  player.world.features.findKeeper(SkuId.TreatPoints, {})!.book(player, { treatAmount: count });
};

testClients([
  client(
    PrizeGameApi,
    {
      getStateAsync: [['PetPrizeNook'], { isPrizeNookActive: true, balance: 2, openedBoxes: [] }],
      pickAsync: [['PetPrizeNook', 3, 'pick'], { balance: 1, prizePoolSkuRewards: [{}], isRoundOver: false }],
    },
    (player) => {
      player.state(pets).level = 2;
      player.world.features.findKeeper(SkuId.PrizePickerBalls, {})!.book(player, { amount: 2 });
    },
  ),
  client(PetAccessoryApi, {
    setEquippedAccessoriesAsync: [['pet', [2]], undefined],
    getPetAccessoriesAsync: [[], [{ accessoryId: 2, rewarded: true, isEquipped: true }, { isEquipped: false }]],
    getAllAccessoriesAsync: [['pet'], [{}, {}, { accessorySetVersion: 'Three' }]],
  }),
  client(ActivityChallengeApi, {
    getActivityChallengeAsync: [
      ['Pet'],
      { gameId: 'Pet', barSections: [{ order: 1 }, {}, {}, { multiplierPercent: 150 }] },
    ],
  }),
  client(
    PetApi,
    {
      feedPetAsync: [
        ['one'],
        {
          treats: 0,
          level: 1,
          goal: 140,
          nextTarget: 50,
          claimedRewards: [{ milestoneId: '1-0-0' }, { milestoneId: '1-1-0' }],
        },
      ],
      getClubProgressAsync: [[], { petState: { name: 'Buddy' }, version: '3', level: 1, treats: 0 }],
      getClaimedRewardsAsync: [[], { rewards: [{ milestoneId: '1-0-0' }] }],
      confirmClaimedRewardsAsync: [[['00000000-0000-0000-0000-000000000001']], undefined],
      relegateLevelAsync: [[], { level: 1, levelEndDate: expect.any(Date) }],
      changePetNameAsync: [['Rex'], undefined],
      getValleyAsync: [[], { pets: [{ name: 'Ember' }, { name: 'Stripe' }] }],
      getAvailableBonusAsync: [[], { coinsAmount: 10_000, bonusAvailableIn: 0 }],
      collectBonusAsync: [['two'], { coinsAmount: 10_000, bonusAvailableIn: 8 * HOUR }],
    },
    treats(20),
  ),
]);
