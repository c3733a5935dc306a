import { button, picture, progress, row, scene, states, text, timed } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';

const reel = (of: string) => row({ look: 'card', tint: 'night', size: [116, 140] }, { symbol: thing(of, 104) });

export const loginScreen = scene({
  path: 'Login/Screen/scene.object',
  root: 'screen',
  look: 'backdrop',
  max: 2,
  flow: 'column',
  gap: 16,
  nodes: {
    rays: picture('rays', { size: [900, 640], pin: 'center', at: [0, -84], opacity: 0.7 }),
    reels: row(
      { look: 'rim', gap: 8, padding: 12 },
      { first: reel('cherries'), second: reel('gem stone'), third: reel('bell') },
    ),
    title: picture({ words: 'Varnica Casino' }, { size: [700, 96] }),
    loadingBar: progress({ size: [404, 22], tint: 'gold' }),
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
