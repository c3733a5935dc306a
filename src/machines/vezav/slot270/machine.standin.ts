import { theme } from '#standin/art/themes';
import { betsFor } from '#standin/slots/bets';
import type { Rule } from '#standin/slots/Rule';
import { averageBet, averageBetOf, resetAverageBet } from '#standin/slots/rules/averageBet';
import { denominations } from '#standin/slots/rules/denominations';
import { drawPlainCells } from '#standin/slots/rules/movingIcons';
import { addProgressiveState } from '#standin/slots/rules/progress';
import { slotGame } from '#standin/slots/slotGame';
import type { Spin, Table } from '#standin/slots/Table';
import { modeWithBet, modeWithoutBet } from '../common/AverageBetCorrector';
import { BOOK_FEATURE, BookCardData, cardsOnPage, PROGRESS_ID, substituteIcons, watermarkIcons } from './Slot270Config';

const icons = [3, 4, 5, 6, 7, 8, 9];
const book = 1;
const [freeSpinsMode, superMode] = [1, 2];
const swapThresholds = [0, 8, 20, 36];
const pageCount = 3;

const levelOf = (progress: number) => swapThresholds.findLastIndex((threshold) => threshold <= progress);
/** Each level takes the lowest icon off. */
const iconsOf = (level: number) => icons.slice(0, icons.length - level);

interface Kept {
  progress: number;
  /** The level of the free spins that run. */
  level: number;
}
const keptOf = (table: Table) => table.state(drops, (): Kept => ({ progress: 0, level: 0 }));
const progressStateOf = ({ progress }: Kept) => {
  const next = swapThresholds[levelOf(progress) + 1] ?? progress;
  return { id: PROGRESS_ID, currentProgress: progress, progressiveSize: next, nextProgressiveSize: next };
};

/** Icons with drops fill the progress, and free spins are played on what it has left of the icons. */
const drops: Rule = {
  name: 'drops',
  every: 15,
  land(spin, isDue) {
    const kept = keptOf(spin);
    if (spin.kind === 'free') {
      const left = iconsOf(kept.level);
      for (const cell of spin.cellsOf(...icons.slice(left.length))) spin.setIcon(cell, spin.random.pick(left));
      if (modeWithoutBet(spin.last.freeSpinModeId ?? 0) === superMode)
        for (const cell of drawPlainCells(spin, 1)) spin.setIcon(cell, spin.random.pick(substituteIcons));
      return;
    }
    const count = isDue ? 3 : spin.random.next(4) ? 0 : 1;
    for (const cell of drawPlainCells(spin, count)) spin.setIcon(cell, spin.random.pick(watermarkIcons));
  },
  settle(spin) {
    const kept = keptOf(spin);
    const bets = betsFor(spin.player);
    const isHigh = spin.seat.lineBet >= bets[Math.floor((2 * bets.length) / 3)]!.value;
    if (spin.kind === 'paid') kept.progress += spin.cellsOf(...watermarkIcons).length * (isHigh ? 2 : 1);
    addProgressiveState(spin, progressStateOf(kept));
  },
};

interface BookState {
  pageId: number;
  picks: number;
  isDoubled: boolean;
  /** What the cards of the page hold, in total bets. */
  hidden: { type: 'Coins' | 'FreeSpins' | 'PickAgain'; bets: number }[];
  cards: BookCardData[];
  answers: Record<number, object>;
}

function dealPage({ random }: Table, pageId: number): BookState {
  const prizes: BookState['hidden'] = [
    { type: 'Coins', bets: 1 },
    { type: 'Coins', bets: 2 },
    { type: 'Coins', bets: 4 },
    { type: 'FreeSpins', bets: 0 },
    { type: 'PickAgain', bets: 0 },
  ];
  const hidden = Array.from(Array(cardsOnPage), () => prizes.splice(random.next(prizes.length), 1)[0]!);
  const cards = Array.from({ length: cardsOnPage }, (_, cardId) => new BookCardData(cardId));
  return { pageId, picks: 0, isDoubled: false, hidden, cards, answers: {} };
}

/** Three books let the player open a card. A page whose cards are all open wins super free spins. */
const prizeBook: Rule = {
  name: 'prizeBook',
  every: 32,
  trigger: { icon: book, count: 3 },
  share: 0.06,
  settle(spin, isDue) {
    if (!isDue) return;
    const state = bookOf(spin);
    if (!state.hidden.length || state.cards.every(({ cardType }) => cardType))
      Object.assign(state, dealPage(spin, state.hidden.length ? state.pageId + 1 : 0));
    Object.assign(state, { picks: 1, isDoubled: false });
    for (const card of state.cards) if (card.cardType === 'PickAgain') card.cardValue = 0;
    spin.result.scatter = true;
    spin.addFeature(BOOK_FEATURE, pageOf(state));
  },
  collect(table, choice, pageId) {
    const state = bookOf(table);
    const [hidden, card] = [state.hidden[choice], state.cards[choice]];
    if (!hidden || !card || (pageId ?? state.pageId) !== state.pageId) return undefined;
    if (card.cardType) return state.answers[choice];
    if (!state.picks) return undefined;
    return (state.answers[choice] = openCard(table, state, choice));
  },
};
const bookOf = (table: Table) =>
  table.state(prizeBook, (): BookState => ({
    pageId: 0,
    picks: 0,
    isDoubled: false,
    hidden: [],
    cards: [],
    answers: {},
  }));
const pageOf = ({ pageId, picks, cards }: BookState) => ({ pageId, pageCount, picks, cards: structuredClone(cards) });

function openCard(table: Table, state: BookState, choice: number) {
  const { last } = table.seat;
  const { type, bets } = state.hidden[choice]!;
  const collectWin = bets * table.totalBet * (state.isDoubled ? 2 : 1);
  Object.assign(state.cards[choice]!, { cardType: type, cardValue: type === 'PickAgain' ? 1 : collectWin });
  const isCompleted = state.cards.every(({ cardType }) => cardType);
  state.picks = type === 'PickAgain' && !isCompleted ? 1 : 0;
  state.isDoubled ||= type === 'PickAgain';
  table.player.addCoins(collectWin);

  const freeSpins = isCompleted ? 7 : type === 'FreeSpins' ? 5 : 0;
  const mode = isCompleted ? superMode : freeSpins ? freeSpinsMode : 0;
  const averageBetId = freeSpins ? startFreeSpins(table, freeSpins, mode) : 0;
  const page = last!.features.find(({ triggerType }) => triggerType === BOOK_FEATURE);
  if (page) page.values = [pageOf(state)];
  if (!state.picks && !freeSpins) last!.scatter = false;
  return {
    currencyBalance: type === 'PickAgain' ? [{ balance: 1 }] : [],
    collectWin,
    freeSpinsWin: type === 'FreeSpins',
    freeSpins,
    freeSpinModeId: mode,
    freeSpinsMultiplier: 1,
    averageBetId,
    picks: state.picks,
    progressiveStates: [progressStateOf({ ...keptOf(table), progress: usedProgress(table) })],
  };
}

/** They are played by the offered bet that is nearest to the average of those that have led to them. */
function startFreeSpins(table: Table, count: number, mode: number) {
  const { seat, player, game } = table;
  const average = averageBetOf(table) / game.lineCount;
  const distance = (value: number) => Math.abs(value - average);
  const bet = betsFor(player).reduce((one, other) => (distance(other.value) < distance(one.value) ? other : one));
  Object.assign(seat, { lineBet: bet.value, betFactor: 1 });
  Object.assign(seat.last!, { freeSpins: count, totalFreeSpins: count, freeSpinModeId: modeWithBet(mode, bet.id) });
  resetAverageBet(table);
  const kept = keptOf(table);
  Object.assign(kept, { level: levelOf(kept.progress) });
  return bet.id;
}
const usedProgress = (table: Table) => keptOf(table).progress;

/** The progress starts anew with the first paid spin after free spins. */
const progressReset: Rule = {
  name: 'progressReset',
  land(spin: Spin) {
    if (spin.kind === 'free' && !spin.result.freeSpins) Object.assign(keptOf(spin), { progress: 0 });
  },
};

export default slotGame({
  id: 270,
  name: 'Book of Tides',
  theme: theme('blue', 'mermaid, open book, trident emblem, spiral shell, oyster, dolphin', {
    [book]: 'scatter',
    ...Object.fromEntries(watermarkIcons.map((id) => [id, 'droplet: TIDE'])),
  }),
  icons,
  wild: 2,
  wilds: substituteIcons,
  custom: {
    swapThresholds,
    bookSuperFreeSpinsModeIdsList: [superMode],
    fakeFreeSpinReels: swapThresholds.map((_, progressiveId) => ({
      progressiveId,
      reels: Array.from({ length: 5 }, (_reel, shift) =>
        Array.from(
          { length: 24 },
          (_cell, index) => iconsOf(progressiveId)[(index * 3 + shift) % (7 - progressiveId)]!,
        ),
      ),
    })),
  },
  rules: [drops, prizeBook, progressReset, averageBet, denominations(3)],
});
