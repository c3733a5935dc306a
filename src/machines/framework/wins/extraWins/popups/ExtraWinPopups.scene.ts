import { button, row, scene, sound, text } from '#engine/scene/contract';
import { celebration, thing } from '#engine/scene/pieces';

/** The dearer the win, the richer the picture beside its amount. */
const extraWin = (path: string, words: string, riches: string) =>
  scene({
    path,
    root: 'screen',
    nodes: {
      celebration: celebration(words, { pin: 'center', at: [0, -70] }),
      plate: row(
        { look: 'pill', size: [480, 92], pin: 'center', at: [0, 76], gap: 8, motion: 'springIn' },
        {
          riches: thing(riches, 104, { pin: 'left', at: [-26, 0], motion: 'pulse' }),
          amount: text('1,250,000', { fontSize: 64, color: 'gold', size: [370, 80], pin: 'right', at: [26, 0] }),
        },
      ),
      collectBtn: button().with({ size: [240, 62], fontSize: 30, pin: 'center', at: [0, 176] }),
      fanfare: sound(),
      coinsSound: sound(),
    },
  });

export const bigWin = extraWin('SlotWinPopups/Bigwin/scene.object', 'BIG WIN', 'coin');
export const megaWin = extraWin('SlotWinPopups/Megawin/scene.object', 'MEGA WIN', 'money bag');
export const superWin = extraWin('SlotWinPopups/Superwin/scene.object', 'SUPER WIN', 'treasure chest');
export const bigWinWithCounter = extraWin('SlotWinPopups/BigwinCounter/scene.object', 'BIG WIN', 'coin');
export const megaWinWithCounter = extraWin('SlotWinPopups/MegawinCounter/scene.object', 'MEGA WIN', 'money bag');

// A machine with art of its own has these in its folder.
export const customBigWin = extraWin('slot/win_popups/big_win.object', 'BIG WIN', 'machine hero');
export const customMegaWin = extraWin('slot/win_popups/mega_win.object', 'MEGA WIN', 'machine hero');
export const customSuperWin = extraWin('slot/win_popups/super_win.object', 'SUPER WIN', 'machine hero');
