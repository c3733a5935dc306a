import { box, holder, label, picture, progress, row, scene, sprite, states, text, timed } from '#engine/scene/contract';
import { amount, thing } from '#engine/scene/pieces';
import { contestWidth, icon } from '../lobbyLayout';

const sliderStates = {
  SliderHide: 0,
  SliderShow: 0,
  SliderLongOpenAnim: 300,
  SliderShortOpenAnim: 300,
  SliderLongOpen: 0,
  SliderShortOpen: 0,
};
const smallIcon = (place: number) =>
  holder(112, 112).with({ at: [8 + 116 * (place % 2), 84 + 132 * Math.floor(place / 2)], overlaps: true });

export const contestItem = scene({
  path: 'Lobby/Main/sceneContest.object',
  max: 10,
  size: [contestWidth.closed, icon.tallHeight],
  nodes: {
    slider: timed(sliderStates, {
      nodes: {
        invitation: label('Play here too', { size: [228, 28], at: [8, 20], fontSize: 18, color: 'quiet' }),
        contestGame1: smallIcon(0),
        contestGame2: smallIcon(1),
        contestGame3: smallIcon(2),
        contestGame4: smallIcon(3),
      },
    }).with({
      look: 'panel',
      at: [contestWidth.closed + 16, 0],
      size: [contestWidth.open - contestWidth.closed - 16, icon.tallHeight],
    }),
    anchor: holder(1, 1).with({ at: [contestWidth.open, 0] }),
    front: box(
      { look: 'panel', at: [0, 0], size: [contestWidth.closed, icon.tallHeight], flow: 'column', gap: 6 },
      {
        trophy: thing('trophy', 40),
        name: text('Contest', { size: ['fill', 'fit'], fontSize: 22 }),
        contestGame0: holder(208, 186).with({ overlaps: true }),
        about: label('Bet for a share of', { size: [224, 20], fontSize: 16, color: 'quiet' }),
        prize: amount('coin', 'jackpot', text('1,000,000', { size: [120, 28], fontSize: 22, color: 'gold' })),
        time: amount('alarm clock', 'timer', text('00:00:00', { size: [96, 24], fontSize: 18 })),
        track: box(
          { look: 'flat', tint: 'night', size: [200, 8] },
          { progressBar: sprite('flat', { tint: 'accent', size: [200, 8] }) },
        ),
      },
    ),
  },
});

/** The margins of two pages part them well enough, so it draws nothing. */
export const separator = scene({
  path: 'Lobby/Main/sceneSeparator.object',
  max: 40,
  size: [1, icon.tallHeight],
  nodes: {},
});

export const hlrJackpotHolder = scene({
  path: 'Lobby/Main/HlrJackpotHolder.object',
  id: 'HlrJackpotHolderRoot',
  root: 'screen',
  nodes: { holder: states(['Default']).with({ id: 'HlrJackpotHolder', size: [360, 44], pin: 'top', at: [0, 64] }) },
});

const elementLooks = { size: [240, 40], flow: 'stack' } as const;

export const sharedRoomJackpot = scene({
  path: 'Lobby/Main/sharedRoomJackpot.object',
  max: 2,
  ...elementLooks,
  nodes: {
    pill: row(
      { look: 'pill', size: ['fill', 'fill'], padding: [6, 0] },
      {
        coin: picture({ of: 'coin' }, { size: [28, 28] }),
        amount: text('0', { size: ['fill', 'fit'], color: 'gold' }),
      },
    ),
  },
});
export const sharedRoomProgress = scene({
  path: 'SharedRoomProgress/scene.object',
  ...elementLooks,
  nodes: { bar: progress({ size: [240, 26], tint: 'gold' }) },
});
