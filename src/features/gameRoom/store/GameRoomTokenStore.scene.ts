import { box, button, column, label, layout, scene, states, text, timed } from '#engine/scene/contract';
import { bare, thing } from '#engine/scene/pieces';

const ticket = (x: number, y: number) => thing('ticket', 84, { at: [x, y] });
const card = [230, 330] as const;

export const gameRoomTokenStore = scene({
  path: 'GameRoom/TokenStore/popup.object',
  root: 'popup',
  title: 'Token Store',
  nodes: {
    body: column(
      { gap: 10 },
      {
        tokenStates: states(['Default', 'OutOfToken'], {
          usual: label('Tokens open every game of the room.', { size: [560, 30], fontSize: 20, shownIn: ['Default'] }),
          out: label('You have too few tokens. Get more, and play on!', {
            size: [560, 30],
            fontSize: 22,
            color: 'gold',
            shownIn: ['OutOfToken'],
          }),
        }).with({ size: [560, 34], flow: 'stack', look: 'none' }),
        itemContainer: layout({ size: [722, 340], gap: 16, look: 'none', align: 'center' }),
      },
    ),
    closeButton: button().with({ size: [44, 44], label: '×', fontSize: 34, pin: 'topRight', at: [14, 14] }),
  },
});

export const gameRoomTokenStoreItem = scene({
  path: 'GameRoom/TokenStore/item.object',
  root: 'layoutElement',
  size: card,
  max: 4,
  nodes: {
    itemStates: timed(
      { Idle: 0, Intro: 300 },
      {
        nodes: {
          face: column(
            { look: 'tile', tint: 'accent', size: card, gap: 6, motion: 'springIn', movesIn: ['Intro'] },
            {
              tokenStates: states(['Small', 'Big'], {
                few: thing('ticket', 84, { shownIn: ['Small'], pin: 'center' }),
                many: box(
                  { size: [140, 100], shownIn: ['Big'], pin: 'center' },
                  { back: ticket(0, 0), middle: ticket(26, 14), front: ticket(52, 28) },
                ),
              }).with({ size: [150, 108], flow: 'stack', look: 'none' }),
              tokenNumber: text('', { size: [200, 42], fontSize: 36, color: 'gold' }),
              rewardsHolder: bare(190, 64),
              buyBtn: button()
                .with({ tint: 'go', label: '', size: [180, 50] })
                .containing({ cost: text('$1.99', { size: [160, 32], fontSize: 25, color: 'text' }) }),
            },
          ),
          moreStates: states(['None', 'Closed', 'Open'], {
            moreBtn: button().with({ size: [44, 44], label: '?', fontSize: 22, pin: 'topRight', at: [2, 2] }),
            tooltip: column(
              { look: 'field', size: [214, 130], at: [8, 110], shownIn: ['Open'] },
              { moreRewardsContainer: bare(196, 112) },
            ),
          }).with({ size: card, at: [0, 0], flow: 'stack', look: 'none' }),
        },
      },
    ).with({ size: card, at: [0, 0], look: 'none' }),
  },
});
