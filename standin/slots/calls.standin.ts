import type { SpinRequest } from '#framework/api/slots/SpinRequest';
import { FeatureType } from '#framework/enums/FeatureType';
import { MaasMachineApi } from '#machines/framework/net/api/MaasMachineApi';
import { MachineGameApi } from '#machines/framework/net/api/MachineGameApi';
import { MaasRoutes } from '#machines/framework/net/routes/MaasRoutes';
import { answers, ErrorCodes, refuse } from '../answers';
import { betsFor, playableBetsFor } from './bets';
import { playBonus } from './playBonus';
import { playSpin } from './playSpin';
import type { Rule } from './Rule';
import { nextRouteOf, prepaidBetOf, startGame, tableOf } from './startGame';
import type { Table } from './Table';

const noSuchBet = () => refuse(ErrorCodes.BAD_REQUEST, 'no such bet');

interface SpinCheat {
  readonly cheat?: string;
  readonly cheatValue?: string;
}

function applyCheat({ game, player }: Table, { cheat, cheatValue = '' }: SpinCheat) {
  if (cheat !== 'CheatConfigFromDevice' || !player.isOn(FeatureType.Cheaters)) return;
  // The text names the icons in groups, as in "{1,2,};{3,4,};". A group is a reel or a row, whichever fits.
  const groups = cheatValue.match(/\{.*?\}/g)?.map((group) => group.match(/\d+/g)?.map(Number) ?? []) ?? [];
  const fits = (count: number, size: number) =>
    groups.length === count && groups.every(({ length }) => length === size);
  if (fits(game.reelCount, game.rowCount)) {
    player.setNextOutcome(
      'slotRows',
      groups[0]!.map((_, row) => groups.map((icons) => icons[row])),
    );
  } else if (fits(game.rowCount, game.reelCount)) {
    player.setNextOutcome('slotRows', groups);
  }
}

function classicSpin(table: Table, request: SpinRequest): object {
  const { game, player } = table;
  const { betId, linesCount, betMultiplierId } = request;
  applyCheat(table, request);
  return playSpin(game, player, () => {
    const bet = playableBetsFor(player).find(({ id }) => id === betId);
    const { leastLineCount, lineCount } = game;
    const isOffered = Number.isInteger(linesCount) && linesCount >= leastLineCount && linesCount <= lineCount;
    const betFactor = betMultiplierId
      ? game.rules.flatMap(({ betFactors = [] }) => betFactors)[betMultiplierId - 1]
      : 1;
    return bet && isOffered && betFactor
      ? { betId, lineBet: bet.value, lineCount: linesCount, betFactor }
      : noSuchBet();
  });
}

/** Takes the total bet, over all lines. */
function routeSpin(table: Table, route: string, request: SpinCheat & { readonly spinBet?: number }): object {
  const { game, player } = table;
  const { spinBet } = request;
  const next = nextRouteOf(table);
  // The client hears of a package a moment after it was bought, and pays for the spins that it asks for until then.
  const isLate = next === MaasRoutes.POWER_PLAY_SPIN && route === MaasRoutes.SPIN;
  if (route !== next && !isLate) refuse(ErrorCodes.CONFLICT, `the next route is ${next}`);
  applyCheat(table, request);
  const answer = playSpin(game, player, () => {
    const prepaidBet = route === MaasRoutes.POWER_PLAY_SPIN && prepaidBetOf(table);
    if (prepaidBet) {
      const lineBet = prepaidBet / game.lineCount;
      return { betId: table.seat.betId, lineBet, lineCount: game.lineCount, betFactor: 1, isPrepaid: true };
    }
    const bet = playableBetsFor(player).find(({ value }) => value * game.lineCount === spinBet);
    return bet ? { betId: bet.id, lineBet: bet.value, lineCount: game.lineCount, betFactor: 1 } : noSuchBet();
  });
  const { freeSpinsAmount: freeSpinAccumulatedWin, totalFreeSpins: totalFreeSpinCount } = answer.spinResult;
  return { ...answer, freeSpinAccumulatedWin, totalFreeSpinCount, route: { alias: nextRouteOf(table) } };
}

function firstAnswerOf({ game }: Table, ask: (rule: Rule) => object | undefined) {
  return game.rules.reduce<object | undefined>((answer, rule) => answer ?? ask(rule), undefined);
}

/** Without a scatter game of its own, a machine tells what the spin has given already. */
function claim(table: Table, choice: number): object {
  const { freeSpins, freeSpinModeId } = table.seat.last ?? {};
  return firstAnswerOf(table, (rule) => rule.claim?.(table, choice)) ?? { freeSpins, freeSpinModeId };
}

export default [
  answers(MachineGameApi, {
    startGameAsync: ({ machine }, player, asked) => startGame(tableOf(machine, player, asked)),
    stateAsync: ({ machine }, player, asked) => startGame(tableOf(machine, player, asked)),
    getFeaturesInfoAsync: (_fields, player) => betsFor(player),
    spinAsync: (request, player, asked) => classicSpin(tableOf(request.machine, player, asked), request),
    extendedSpinAsync: ({ machine, requestVideoslot }, player, asked) =>
      classicSpin(tableOf(machine, player, asked), requestVideoslot),
    bonusAsync: ({ machine, action, choice }, player, asked) => {
      const table = tableOf(machine, player, asked);
      const pick = { isStart: action === 'BonusGameStart', choice };
      const answer = action === 'MiniGameWin' ? claim(table, choice) : playBonus(table, pick);
      return { ...answer, userStatus: player.userStatus };
    },
    collectItemsAsync: ({ machine, choice, pageId }, player, asked) => {
      const table = tableOf(machine, player, asked);
      const answer =
        player.takeNextOutcome<object>('collect') ??
        firstAnswerOf(table, (rule) => rule.collect?.(table, choice, pageId));
      return answer ? { ...answer, userStatus: player.userStatus } : refuse(ErrorCodes.NOT_FOUND, 'nothing to collect');
    },
  }),
  answers(MaasMachineApi, {
    sendAsync: ({ machinePath, route, ...request }, player, asked) =>
      routeSpin(tableOf(machinePath.split('/').at(-1), player, asked), route, request),
  }),
];
