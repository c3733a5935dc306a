import { label, row, scene, sound, states, text, timed } from '#engine/scene/contract';
import { celebration, outline, thing } from '#engine/scene/pieces';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { jackpotPanel } from '../../framework/components/jackpots/Jackpots.scene';
import { reelsBox } from '../../framework/screen/scene/Slot.scene';

export const freeSpinLineJackpots = ['mini', 'minor', 'major'];
export const freeSpinLineIcons = featureIconsScene();
export const freeSpinLineSounds = scene({
  path: 'slot/sounds.object',
  nodes: { icon_13_sound: sound(), anticipationSound_0_4: sound() },
});

export const freeSpinLineScene = scene({
  path: 'slot/scene.object',
  nodes: {
    ...jackpotPanel(freeSpinLineJackpots),
    bg: states(['default', 'bg_to_fs', 'fs_to_bg'], {
      rim: outline([776, 428], 'gold', { at: [0, 0], shownIn: ['bg_to_fs'] }),
    }).with({ size: [776, 428], at: [180, 110] }),
    lucky_lines: timed(
      { default: 0, show: 400, update: 500 },
      {
        nodes: {
          board: row(
            { look: 'pill', size: [210, 40], at: [0, 0], gap: 6, shownIn: ['show', 'update'] },
            {
              crab: thing('crab', 30),
              words: label('Double lines', { fontSize: 18, size: [112, 26] }),
              lucky_lines_txt: text('1', {
                fontSize: 26,
                color: 'gold',
                size: [36, 32],
                motion: 'springIn',
                movesIn: ['update'],
              }),
            },
          ),
        },
      },
    ).with({ size: [210, 40], at: [193, 506], inFront: true }),
    new_line: timed(
      { default: 0, show: 900 },
      { nodes: { words: celebration('NEW DOUBLE LINE', { pin: 'center', shownIn: ['show'] }) } },
    ).with({ ...reelsBox, flow: 'stack' }),
  },
});
