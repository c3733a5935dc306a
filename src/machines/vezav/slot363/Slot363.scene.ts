import { column, label, picture, scene, series, sparks, states } from '#engine/scene/contract';
import { outline, thing } from '#engine/scene/pieces';
import { bigIconsNodes } from '../../framework/components/bigIcons/BigIcon.scene';
import { jackpotPanelWithSocial } from '../../framework/components/jackpots/Jackpots.scene';
import { reelsBox } from '../../framework/screen/scene/Slot.scene';
import { chestsPerJackpot, Slot363JackpotProgressionConfig, slot363Jackpots } from './Slot363Config';

const card = { size: [112, 250], at: [960, 166] } as const;
const reelWidth = reelsBox.size[0] / 5;
const chestSize = 100 * new Slot363JackpotProgressionConfig().scaleIcon;

/** A chest that has landed. Before, it is a dark shape. */
const chestItem = states(['default', 'found'], {
  missing: thing('treasure chest', chestSize, { at: [0, 0], tint: 'line', shownIn: ['default'] }),
  found: thing('treasure chest', chestSize, { at: [0, 0], shownIn: ['found'], motion: 'springIn' }),
  stars: sparks({ size: [chestSize, chestSize], at: [0, 0], shownIn: ['found'] }),
}).with({ size: [chestSize, chestSize] });

export const slot363Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...jackpotPanelWithSocial(slot363Jackpots),
    ...bigIconsNodes,
    giant_frame: states(['RegularSpin', 'FreeSpin'], {
      rim: outline([3 * reelWidth + 6, reelsBox.size[1] + 6], 'gold', { at: [0, 0], shownIn: ['FreeSpin'] }),
    }).with({
      id: 'SceneSwitcher',
      size: [3 * reelWidth + 6, reelsBox.size[1] + 6],
      at: [reelsBox.at[0] + reelWidth - 3, reelsBox.at[1] - 3],
    }),
    chests: states(['default', 'dim'], {
      board: column(
        { look: 'window', size: card.size, at: [0, 0], gap: 2, padding: 4 },
        {
          items: series('chest_{0}', chestsPerJackpot, chestItem),
          words: label('JACKPOT', { fontSize: 21, size: [100, 28], color: 'gold' }),
        },
      ),
      shade: picture('tile', { size: [102, 240], at: [5, 5], tint: 'black', opacity: 0.5, shownIn: ['dim'] }),
    }).with(card),
  },
});
