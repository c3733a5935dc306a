import { byItem, miniGame, shuffled, sum } from './MiniGame';
import { dimItems, game, intro, itemButtons, pause, result, revealItem, round, run, showPicks } from './templates';

const plainBoard = (scene: string, items: number) =>
  round(scene, itemButtons(items), {
    initRound: [[showPicks]],
    win: [[...revealItem, showPicks, run('SetWinAction')]],
    finish: [dimItems, pause],
  });

/** For `PickBonusGame`: three picks among twelve gifts. */
export const pickGame = miniGame({
  files: { 'pick.xml': game('pick', intro, plainBoard('pick/board', 12), result()) },
  deal: (chance) => shuffled(chance, [1, 1, 1, 1, 1, 2, 2, 2, 3, 3, 5, 8]),
  answer(factors, choices, bet) {
    const prizes = factors.map((factor) => factor * bet);
    const values = prizes.slice(0, choices.length);
    const open = { bonusMaxLevel: 3, values, amount: sum(values) };
    return choices.length < 3 ? open : { ...open, icons: byItem(prizes, choices), totalWin: open.amount };
  },
});
