import { DAY } from '#core/dates';
import { coins, grantUnit } from '#framework/api/rewards/BundlesApi.standin';
import { AwmMachine } from '#framework/enums/AwmMachine';
import { FeatureType } from '#framework/enums/FeatureType';
import { answers, playerState } from '#standin/answers';
import { noteUse, playable } from '#standin/features';
import { AlwaysWinApi, type AwmSpinAnswer } from './AlwaysWinApi';

const spinsCount = 3;
const extensionReward = 10_000;
const plainPays = [5000, 8000, 10_000, 15_000, 20_000];
const goldenPays = [25_000, 30_000, 35_000, 40_000, 50_000];

const rowsOf = (pays: readonly number[], golden: boolean) =>
  pays.map((reward, index) => {
    const symbol = index + (golden ? pays.length : 0);
    return { symbols: [symbol, symbol, symbol], reward, combinationType: index + 1, golden };
  });
export const machine = playerState('alwaysWinMachine', (): { readyAt: number; last?: AwmSpinAnswer } => ({
  readyAt: 0,
}));

export default [
  answers(AlwaysWinApi, {
    getStatusAsync: (_fields, player) => {
      const countdown = Math.max(0, player.state(machine).readyAt - player.now);
      return { machineId: AwmMachine.Collectibles, machineAvailable: !countdown, countdown, spinsCount };
    },
    getConfigurationAsync: (_fields, player) => {
      noteUse(player, 'Always-win machine');
      return { payTable: [...rowsOf(plainPays, false), ...rowsOf(goldenPays, true)] };
    },
    // Until the next day it repeats its answer, so that the spins are paid once.
    spinAsync: (_fields, player) => {
      const state = player.state(machine);
      if (state.last && state.readyAt > player.now) return state.last;
      const spins = Array.from({ length: spinsCount }, () => {
        const golden = player.random.next(4) === 0;
        const pays = golden ? goldenPays : plainPays;
        return { golden, reward: pays[player.random.next(pays.length)]! };
      });
      const answer = { extensionReward, spins: player.takeNextOutcome<typeof spins>('alwaysWin') ?? spins };
      grantUnit(player, coins(answer.spins.reduce((sum, { reward }) => sum + reward, extensionReward)));
      Object.assign(state, { readyAt: player.now + DAY, last: answer });
      return answer;
    },
  }),
  playable({
    name: 'Always-win machine',
    level: 3,
    introduction: {
      of: 'slot machine',
      title: 'You always win!',
      text: 'Three free spins a day wait for you, in the middle at the bottom of the lobby.',
      button: 'OK',
      carouselItem: 'Awm',
    },
    where: 'In the middle of the bottom panel, behind its arrows. Its three spins come back every day.',
    way: [
      'CenterCarousel.previousBtn',
      'CenterCarousel.previousBtn',
      'AwmCarousel.collectBtn',
      'ExtraBonusView.startBtn',
      'ExtraBonusView.startBtn',
      'ExtraBonusView.startBtn',
      'AwmTotalWinPopup.collectBtn',
    ],
    switches: [FeatureType.AwmLobbyButton],
    show: (player) => {
      player.state(machine).readyAt = 0;
      player.setNextOutcome('alwaysWin', [
        { reward: 8000, golden: false },
        { reward: 40_000, golden: true },
        { reward: 20_000, golden: false },
      ]);
    },
  }),
];
