import { clipped, container, label, picture, row, scene, sparks, states, text, timed } from '#engine/scene/contract';
import type { Tint } from '#engine/scene/palette';
import { celebration, outline, thing } from '#engine/scene/pieces';
import { counterPanel, freeSpinsPanel } from '../../framework/components/counters/Counters.scene';
import { featureIconsScene } from '../../framework/components/featureIcons.scene';
import { winPopup } from '../../framework/components/popups/Features.scene';
import { overReels, reelsBox } from '../../framework/screen/scene/Slot.scene';

export const slot354Icons = featureIconsScene({ cash: [16, 17, 18, 19, 20], empty: [11] });

const wheel = [460, 60] as const;
export const sectorHeight = 56;
const sector = [wheel[0] - 12, sectorHeight] as const;
const inSector = { size: [300, 44], pin: 'center', fontSize: 36 } as const;

/** By sector of the strip, the id of its node. A jackpot stands behind every third or fourth amount. */
export const sectorIds = [0, 1, 2, 3, 4, 5, 6, 7, 8, 9, 10, 11, 12, 13].flatMap((index) => [
  `txt_${index}`,
  ...([3, 6, 10, 13].includes(index) ? [`jackpot_${[3, 6, 10, 13].indexOf(index)}`] : []),
]);
const places = [...sectorIds, 'txt_0_duplicated'];
const at = (id: string) => ({ size: sector, at: [0, sectorHeight * places.indexOf(id)] }) as const;

const coins = Object.fromEntries(
  places
    .filter((id) => id.startsWith('txt'))
    .map((id) => [
      `sector ${id}`,
      container({
        [`face ${id}`]: picture('tile', {
          size: sector,
          at: [0, 0],
          tint: places.indexOf(id) % 2 ? 'raised' : 'night',
        }),
        [id]: text('1,000', { ...inSector, color: 'gold' }),
      }).with(at(id)),
    ]),
);

const tints: Record<string, Tint> = { mini: 'go', minor: 'sky', major: 'accent', mega: 'stop' };
const jackpot = (id: string) =>
  states(
    ['mini', 'minor', 'major', 'mega'],
    Object.fromEntries(
      Object.entries(tints).flatMap(([name, tint]) => [
        [`${id} ${name}`, picture('tile', { size: sector, at: [0, 0], tint, shownIn: [name] })],
        [`${id} ${name} words`, label(`${name.toUpperCase()} JACKPOT`, { ...inSector, fontSize: 30, shownIn: [name] })],
      ]),
    ) as {},
  ).with(at(id));

export const slot354Scene = scene({
  path: 'slot/scene.object',
  nodes: {
    icons1: overReels,
    anim_icons1: overReels,
    top_wheel: timed(
      { hide: 0, show: 300, unlock: 800 },
      {
        nodes: {
          board: picture('window', { size: wheel, at: [0, 0], shownIn: ['show', 'unlock'] }),
          lockRow: row(
            { size: wheel, at: [0, 0], gap: 8, shownIn: ['show'] },
            {
              padlock: thing('locked', 40),
              row_counter: text('3', { fontSize: 34, color: 'gold', size: [40, 42] }),
              words: label('more to open the wheel', { fontSize: 22, size: [290, 30] }),
            },
          ),
          view: clipped(...sector)
            .with({ size: sector, at: [6, 2], shownIn: ['unlock'] })
            .containing({
              transition: states(['default'], {
                ...coins,
                ...Object.fromEntries([0, 1, 2, 3].map((id) => [`jackpot_${id}`, jackpot(`jackpot_${id}`)])),
              }).with({ size: [sector[0], sectorHeight * places.length], at: [0, 0] }),
            }),
          rim: outline(wheel, 'gold', { at: [0, 0], shownIn: ['unlock'] }),
        },
      },
    ).with({ size: wheel, at: [338, 58], overlaps: true }),
    rs_counter: counterPanel('Re-spins', 'rs_txt', { anim: 400 }),
    fs_counter: freeSpinsPanel('count_txt'),
    scatter_shower: timed(
      { default: 0, play: 1700 },
      {
        nodes: {
          drops: sparks({ size: reelsBox.size, at: [0, 0], shownIn: ['play'] }),
          ...Object.fromEntries(
            [0, 1, 2, 3, 4].map((index) => [
              `scatter ${index}`,
              picture(
                { of: 'machine symbol 1' },
                {
                  size: [100, 100],
                  at: [25 + 150 * index, 40 + 60 * (index % 2)],
                  shownIn: ['play'],
                  motion: 'springIn',
                },
              ),
            ]),
          ),
          words: celebration('MORE FREE SPINS', { pin: 'center', at: [0, 90], shownIn: ['play'] }),
        },
      },
    ).with(reelsBox),
  },
});

const jackpotWin = winPopup('slot/popups/jackpot/win.object', 'JACKPOT');
export const jackpotWinScene = scene({
  ...jackpotWin,
  nodes: {
    ...jackpotWin.nodes,
    namePlate: picture('window', { size: [260, 70], pin: 'center', at: [0, -176] }),
    jackpotName: text('MINI', { size: [230, 56], pin: 'center', at: [0, -176], fontSize: 46, color: 'gold' }),
  },
});
