import { box, button, column, label, picture, row, scene, sound, states, text } from '#engine/scene/contract';
import { bare, thing } from '#engine/scene/pieces';
import { howToPlayScene } from '../../common/tutorials/howToPlayScene';

export const gameRoomLobby = scene({
  path: 'GameRoomLobby/Screen/lobby.object',
  root: 'screen',
  flow: 'stack',
  nodes: {
    backgroundHolder: bare('fill', 640, { at: [0, 0] }),
    lightsHolder: bare('fill', 640, { at: [0, 0] }),
    backgroundMusic: sound(),
    questsHolder: bare(72, 74, { pin: 'topLeft', at: [10, 66], overlaps: true }),
    coinsHolder: bare(10, 10, { pin: 'center' }),
    turning: states(['Show', 'Hide'], {
      line: row(
        { pin: 'center', gap: 18 },
        {
          leftArrowBtn: button().with({ size: [56, 56], label: '<', fontSize: 30 }),
          words: label('Choose a game', { size: [260, 48], fontSize: 28, color: 'gold' }),
          rightArrowBtn: button().with({ size: [56, 56], label: '>', fontSize: 30 }),
        },
      ),
    }).with({ size: [410, 60], pin: 'bottom', at: [0, 40], look: 'none' }),
    // The first visit's overlay stands in it and covers the arrows.
    carouselHolder: bare(960, 420, { pin: 'top', at: [0, 84] }),
  },
});

const machine = (of: string, x: number, side: number) => thing(of, side, { at: [x, 330 - side], opacity: 0.35 });

export const gameRoomBackground = scene({
  path: 'GameRoomLobby/LobbyBackground/lobbyBackground.object',
  size: [1136, 640],
  grows: 1,
  nodes: {
    wall: picture('backdrop', { size: ['fill', 'fill'], at: [0, 0] }),
    leftMachines: box(
      { size: [360, 330], pin: 'topLeft', at: [0, 90] },
      { one: machine('slot machine', 20, 150), two: machine('joystick', 190, 110) },
    ),
    rightMachines: box(
      { size: [360, 330], pin: 'topRight', at: [0, 90] },
      { one: machine('video game', 60, 110), two: machine('circus tent', 190, 150) },
    ),
    floor: picture('bar', { size: ['fill', 190], pin: 'bottom' }),
    carpet: picture('glow', { tint: 'accent', size: [1100, 240], pin: 'bottom', at: [0, 60], opacity: 0.7 }),
  },
});

const lamp = (index: number) =>
  thing('light bulb', 34, { motion: 'blink', movesIn: ['On'], at: [20 + 96 * index, index % 2 ? 10 : 2] });

export const gameRoomLight = scene({
  path: 'GameRoomLobby/LobbyBackground/lobbyLight.object',
  size: [1136, 640],
  grows: 1,
  nodes: {
    lightStates: states(['On', 'Off'], {
      spot: picture('glow', { tint: 'gold', opacity: 0.45, size: [560, 560], pin: 'center', shownIn: ['On'] }),
      lamps: box(
        { size: [920, 50], pin: 'top', at: [0, 62], shownIn: ['On'], overlaps: true },
        Object.fromEntries(Array.from({ length: 10 }, (_none, index) => [`lamp${index}`, lamp(index)])),
      ),
      shade: picture('dim', { size: ['fill', 'fill'], at: [0, 0], shownIn: ['Off'] }),
    }).with({ size: ['fill', 'fill'], at: [0, 0], look: 'none' }),
  },
});

export const tutorialPageItem = scene({
  path: 'GameRoom/Tutorial/pageItem.object',
  size: [480, 250],
  max: 3,
  nodes: {
    body: column(
      { gap: 16, pin: 'center' },
      { bgPlaceholder: bare(150, 150), wordsText: text('Choose a game', { size: [440, 64], lines: 2, fontSize: 22 }) },
    ),
  },
});
export const gameRoomTutorial = howToPlayScene(
  'GameRoom/Tutorial/tutorial.object',
  { pageHolder: bare(480, 250) },
  'The Game Room',
);
