import { AccumulativeBonusApi } from '#framework/api/bonus/AccumulativeBonusApi';
import { PalaceApi } from '#framework/api/palace/PalaceApi';
import { StarsBalanceApi } from '#framework/api/palace/StarsBalanceApi';
import { RewardRulesApi } from '#framework/api/rewards/RewardRulesApi';
import { GameServicesModule } from '#framework/api/GameServicesModule';
import { AccumulativeBonusType } from '#framework/enums/AccumulativeBonusType';
import { client, testClients } from '#test/clientRows';
import { winItem } from './palace.standin';

testClients(
  [
    client(
      PalaceApi,
      {
        getConfigurationAsync: [[], { currentRoomId: 101, progress: { current: 0, target: 8 }, completed: false }],
        loadRoomIds: [[[103]], { rooms: [{ roomId: 103, chapterId: 2, status: 'LOCKED' }] }],
        getSpecialItemsLocationsAsync: [[], { locations: [{ itemId: 9001 }, {}, {}, {}, {}, {}] }],
        buyItemAsync: [[1011, 'first'], { roomId: 101, itemId: 1011, chapterProgress: { current: 1 } }],
        putUpItemAsync: [[1], { itemId: 9001 }],
      },
      (player) => winItem(player),
    ),
    client(StarsBalanceApi, { getStarsBalanceAsync: [[], { balance: 6, cap: 50 }] }),
    client(AccumulativeBonusApi, {
      getStateAsync: [[AccumulativeBonusType.PalaceTimeBonus], { timer: { secondsLeft: 0 } }],
      claimBonusAsync: [[AccumulativeBonusType.PalaceTimeBonus], { bonus: { timer: { secondsLeft: 7200 } } }],
    }),
    client(RewardRulesApi, { getRewardsOfBundleTypeAsync: [[12, 105], { packagesForBet: [{}, { minBet: -1 }] }] }),
  ],
  new GameServicesModule(),
);
