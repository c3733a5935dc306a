import { theme } from '#standin/art/themes';
import type { Rule } from '#standin/slots/Rule';
import { averageBet, averageBetOf, payByAverageBet, resetAverageBet } from '#standin/slots/rules/averageBet';
import { cashIcons, drawCashIcon, meanCashPrize } from '#standin/slots/rules/cashIcons';
import { jackpots } from '#standin/slots/rules/jackpots';
import { drawPlainCells } from '#standin/slots/rules/movingIcons';
import { progress } from '#standin/slots/rules/progress';
import { scatterGame } from '#standin/slots/rules/scatterGame';
import { slotGame } from '#standin/slots/slotGame';
import { CheckpointWinTypes } from '../../framework/components/progress/ProgressiveStateExtensions';
import { boilerMode, cashFactors, coalIcon, Slot307ProgressConfig } from './Slot307Config';

const [scatter, trophy] = [1, 11];
const lineCount = 20;
/** In total bets. */
const coins: Readonly<Record<number, number>> = { 16: 0.1, 17: 0.25, 18: 0.5, 19: 2 };
const ids = Object.keys(coins).map(Number);

const offers = [10, 6, 4, 3].map((freeSpins, modeId) => ({ freeSpins, modeId }));
const choice = scatterGame(scatter, offers, { isOpen: true });
const boiler = { every: 70, size: 8, freeSpins: 6 };

const coinsOf = (freeSpins: number, modeId: number) => 1.5 * freeSpins * cashFactors[modeId]!;
const chosenCoins = offers.reduce((sum, { freeSpins, modeId }) => sum + coinsOf(freeSpins, modeId), 0) / offers.length;

/** One or two coins land in each free spin, and pay what they show. Those of the full boiler follow the average bet. */
const payingCoins: Rule = {
  name: 'payingCoins',
  says: 'In free spins each coin pays what it shows, up to six times its value',
  shows: ids[3],
  share: meanCashPrize(coins) * (chosenCoins / choice.every! + coinsOf(boiler.freeSpins, boilerMode) / boiler.every),
  land(spin) {
    const { kind, last, random, game } = spin;
    if (kind !== 'free') {
      if (last.currentFreeSpins && last.freeSpinModeId === boilerMode) resetAverageBet(spin);
      return;
    }
    for (const cell of spin.cellsOf(...ids)) spin.setIcon(cell, random.pick(game.icons));
    for (const cell of drawPlainCells(spin, 1 + random.next(2))) spin.setIcon(cell, drawCashIcon(spin, coins));
  },
  settle(spin) {
    const { kind, result, totalBet } = spin;
    const mode = (result.freeSpinModeId ??= -1);
    if (kind !== 'free') return;
    const isBoiler = mode === boilerMode;
    if (isBoiler) payByAverageBet(spin);
    const bet = isBoiler ? averageBetOf(spin) : totalBet;
    const cells = spin.cellsOf(...ids);
    const icons = result.viewReels.flat();
    const worth = cells.reduce((sum, cell) => sum + coins[icons[cell]!]!, 0);
    spin.addWin(worth * bet * (cashFactors[mode] ?? 1), cells);
  },
};

export default slotGame({
  id: 307,
  name: 'Gold Express',
  theme: theme('green', 'locomotive, station, luggage, top hat, watch, bell', {
    [trophy]: 'trophy: JACKPOT',
    [coalIcon]: 'rock: COAL',
    16: 'coin',
    17: 'coin',
    18: 'coin',
    19: 'money bag',
  }),
  icons: [3, 4, 5, 6, 7, 8, 9],
  wild: 2,
  lineCount,
  custom: {
    cashIcons: { cashIcons: ids, multipliers: ids.map((id) => coins[id]! * lineCount) },
    multiplierAverageBet: lineCount,
  },
  rules: [
    choice,
    progress(coalIcon, {
      id: new Slot307ProgressConfig().progressId,
      every: boiler.every,
      size: boiler.size,
      onFull(spin) {
        spin.result.freeSpinModeId = boilerMode;
        spin.addFreeSpins(boiler.freeSpins);
        return CheckpointWinTypes.START_FREE_SPINS;
      },
    }),
    payingCoins,
    cashIcons(coins, { count: 4 }),
    jackpots({ icon: trophy, every: 60 }),
    averageBet,
  ],
});
