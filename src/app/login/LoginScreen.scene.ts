import { button, label, picture, progress, row, scene, states, text, timed } from '#engine/scene/contract';

const reel = (symbol: string, name: string) =>
  picture('card', { tint: { of: name }, size: [116, 140], label: symbol, fontSize: 84 });

export const loginScreen = scene({
  path: 'Login/Screen/scene.object',
  root: 'screen',
  look: 'backdrop',
  max: 2,
  flow: 'column',
  gap: 16,
  nodes: {
    reels: row(
      { look: 'panel', gap: 12, padding: 16 },
      { first: reel('7', 'Volcano'), second: reel('7', 'Bingo Ticket'), third: reel('7', 'Dragon Book') },
    ),
    title: label('Varnica Casino', { fontSize: 60, color: 'gold', size: [700, 84] }),
    loadingBar: progress({ size: [404, 18] }),
    textChange: timed(
      { INTRO_TXT: 200, OUTRO_TXT: 200 },
      { nodes: { loadingText: text('OPENING THE DOORS', { size: [700, 28], fontSize: 18, color: 'quiet' }) } },
    ),
    // The phone's preloader and the host show the ways of signing in; here they wait for art that offers them.
    signIn: states(['Hide', 'Show'], {
      weavepassConnectBtn: button(),
      facebookConnectBtn: button(),
      laterBtn: button(),
      guestBtn: button(),
      weavepassBtn: button(),
      facebookBtn: button(),
      appleBtn: button(),
    }).with({ pin: 'bottom', at: [0, 16], flow: 'row', gap: 8 }),
  },
});
