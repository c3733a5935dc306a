import { button, picture, row, scene, text } from '#engine/scene/contract';
import { bare, thing } from '#engine/scene/pieces';

const cross = button().with({ size: [44, 44], label: '×', fontSize: 34 });

export const gameRoomScreen = scene({
  path: 'GameRoom/Screen/screen.object',
  root: 'screen',
  flow: 'stack',
  nodes: {
    ground: picture('backdrop', { size: ['fill', 'fill'] }),
    roomHolder: bare('fill', 640, { at: [0, 0] }),
    topPanelHolder: bare('fill', 60, { at: [0, 0] }),
  },
});

/** It stands over the room and over its games. */
export const gameRoomTopPanel = scene({
  path: 'GameRoom/TopPanel/topPanel.object',
  size: [1136, 60],
  grows: 1,
  look: 'bar',
  nodes: {
    titleText: text('Game Room', {
      size: [220, 36],
      fontSize: 26,
      color: 'gold',
      pin: 'left',
      at: [16, 0],
      align: 'left',
    }),
    balances: row(
      { pin: 'center', gap: 10 },
      {
        coins: row(
          { look: 'pill', size: [186, 40], gap: 6, padding: 4 },
          { coin: thing('coin', 30), coinsText: text('1,000,000', { size: [134, 30], fontSize: 21 }) },
        ),
        tokens: row(
          { look: 'pill', size: [112, 40], gap: 6, padding: 4 },
          { ticket: thing('ticket', 30), tokensText: text('50', { size: [60, 30], fontSize: 21 }) },
        ),
        plusBtn: button().with({ size: [44, 44], label: '+', fontSize: 30, tint: 'go' }),
      },
    ),
    buttons: row(
      { pin: 'right', at: [10, 0], gap: 8 },
      { infoBtn: button().with({ size: [44, 44], label: 'i', fontSize: 26 }), closeBtn: cross },
    ),
  },
});
