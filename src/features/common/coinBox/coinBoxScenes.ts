import {
  box,
  button,
  column,
  flyingCoins,
  label,
  progress,
  row,
  scene,
  sprite,
  states,
  text,
} from '#engine/scene/contract';
import { amount, bare, shining, thing } from '#engine/scene/pieces';

// The vault and the deposit box have the same screens, each with a title and a picture of its own.

const badge = (x: number, y: number) => ({ look: 'badge', size: [136, 40], at: [x, y] }) as const;
const badgeText = (words: string) => text(words, { size: [124, 26], fontSize: 20, color: 'text' });
const line = (words: string, ...shownIn: string[]) => label(words, { size: [480, 26], fontSize: 20, shownIn });

export const informationScene = (path: string, title: string, about: string) =>
  scene({
    path,
    root: 'popup',
    title,
    nodes: {
      content: box(
        { size: [520, 440] },
        {
          hero: shining(about, 150, { at: [185, 4] }),
          bag: thing('money bag', 76, { at: [112, 84] }),
          gem: thing('coin', 54, { at: [344, 102] }),
          maxedOut: states(['Hide', 'Show'], { fullText: badgeText('FULL!') }).with(badge(0, 10)),
          seed: states(['Hide', 'Show'], { seedText: badgeText('x2 start') }).with(badge(0, 56)),
          moreCoins: states(['Hide', 'Show'], {
            percent: row(
              { gap: 0 },
              {
                percentText: text('50', { size: [40, 26], fontSize: 20, color: 'text', align: 'right' }),
                more: label('% more', { size: [72, 26], fontSize: 20, color: 'text', align: 'left' }),
              },
            ),
          }).with(badge(384, 10)),
          sale: states(['Hide', 'Show'], { oldCostText: badgeText('was $4.99') }).with(badge(384, 10)),
          promocode: states(['Hide', 'Show'], {
            percentBar: states(['Digits1', 'Digits2', 'Digits3'], { promocodeText: badgeText('Code: 25%') }),
          }).with(badge(384, 56)),
          promoSwitch: states(['Hide', 'Show'], {
            oldAmount: box(
              { size: [200, 26] },
              {
                oldAmountText: text(' 400,000', { size: [106, 26], fontSize: 22, pin: 'center' }),
                middle: box(
                  { size: [0, 0], at: [100, 13] },
                  {
                    crossLine: sprite('flat', { size: [100, 3], tint: 'stop', at: [0, 0], overlaps: true }),
                  },
                ),
              },
            ),
          }).with({ size: [200, 26], at: [160, 186] }),
          youHaveSavedSwitch: states(['Default', 'Above', 'Hide'], {
            saved: label('You have saved', { size: [480, 26], fontSize: 22, at: [0, 22], shownIn: ['Default'] }),
            savedAbove: label('You have saved', { size: [480, 26], fontSize: 20, at: [0, 0], shownIn: ['Above'] }),
          }).with({ size: [480, 48], at: [20, 162] }),
          prize: box(
            { size: [480, 60], at: [20, 208] },
            { coins: amount('coin', 'coinsText', text('1,800,000', { size: [220, 54], fontSize: 44, color: 'gold' })) },
          ),
          fillBar: progress({ size: [360, 16], at: [80, 268] }),
          unlockTextSwitch: states(['Default', 'Above', 'Hide'], {
            hintStates: states(['Filling', 'Full'], {
              hint: line('Every spin adds coins. Unlock them all!', 'Filling'),
              fullHint: line('No more coins fit in. Unlock them all!', 'Full'),
            }).with({ size: [480, 26], flow: 'stack', shownIn: ['Default'] }),
            promoHint: line('Unlock now, while the offer lasts!', 'Above'),
          }).with({ size: [480, 26], at: [20, 288], flow: 'stack' }),
          purchases: states(['Hide', 'Show'], {
            benefitIconsHolder: bare(360, 66, { at: [0, 0] }),
            benefitTooltipButton: button().with({ look: 'none', label: '', size: [360, 66], at: [0, 0] }),
            benefitTooltipHolder: bare(360, 66, { at: [0, 0] }),
          }).with({ size: [360, 66], at: [80, 314] }),
          timer: states(['Hide', 'Show'], { timerText: badgeText('23:59:59') }).with(badge(0, 392)),
          layoutRoot: states(['Information', 'Introduction'], {
            unlockBtn: button()
              .with({ tint: 'go', label: '', size: [230, 56], shownIn: ['Information'] })
              .containing({ priceText: text('Unlock $2.99', { size: [210, 34], fontSize: 27, color: 'text' }) }),
            okBtn: button().with({ tint: 'go', size: [230, 56], fontSize: 27, shownIn: ['Introduction'] }),
          }).with({ size: [230, 56], at: [145, 384], flow: 'stack' }),
        },
      ),
      closeBtn: button(),
    },
  });

export const finishCollectScene = (path: string, title: string, about: string) =>
  scene({
    path,
    root: 'popup',
    title,
    nodes: {
      content: column(
        { gap: 16, size: [460, 'fit'] },
        {
          clipStates: states(['Picture', 'Clip'], {
            hero: shining(about, 180, { shownIn: ['Picture'] }),
            videoHolder: bare(320, 180, { shownIn: ['Clip'] }),
          }).with({ flow: 'stack', size: [320, 180] }),
          rain: flyingCoins({ size: [400, 240], pin: 'top' }),
          prize: amount('coin', 'coinsText', text('2,000,000', { size: [230, 54], fontSize: 46, color: 'gold' })),
          collectBtn: button().with({ size: [230, 56], fontSize: 27 }),
        },
      ),
    },
  });

/** Asks one question. */
export const noticeScene = (path: string, title: string, about: string, words: string, answer: string) =>
  scene({
    path,
    root: 'popup',
    title,
    nodes: {
      content: column(
        { gap: 16 },
        {
          hero: shining(about, 140),
          words: label(words, { size: [440, 60], fontSize: 22, lines: 2 }),
          confirmBtn: button().with({ tint: 'go', label: answer, size: [230, 56], fontSize: 25 }),
        },
      ),
      closeBtn: button(),
    },
  });
