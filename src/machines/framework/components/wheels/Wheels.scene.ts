import { box, container, type NodeContracts, picture, sound, sparks, text, timed } from '#engine/scene/contract';
import type { Looks } from '#engine/scene/looks';
import { thing, turningRays } from '#engine/scene/pieces';

/** A disc under its pointer, for `wheelWithTexts`. */
export function wheelFace(sectorCount: number, side = 420, looks?: Looks) {
  const size = [Math.round(0.3 * side), 34] as const;
  const sector = (index: number) => {
    const turn = (2 * Math.PI * index) / sectorCount;
    const at = [
      side * (0.5 - 0.29 * Math.sin(turn)) - size[0] / 2,
      side * (0.5 - 0.29 * Math.cos(turn)) - size[1] / 2,
    ] as const;
    // Some wheels come into sight before the server has told their prizes.
    const words = text('', { id: 'sector_txt', size, at: [0, 0], fontSize: Math.round(side / 15) });
    return [`wheel_sector_${index}`, container({ [`text of sector ${index}`]: words }).with({ size, at })] as const;
  };
  return box(
    { size: [side, side], ...looks },
    {
      wheel_disc: container({
        wedges: picture({ of: `machine wheel ${sectorCount}` }, { size: [side, side], at: [0, 0] }),
        ...Object.fromEntries(Array.from({ length: sectorCount }, (_, index) => sector(index))),
      }).with({ size: [side, side], at: [0, 0] }),
      hub: thing('glowing star', Math.round(side / 5), { pin: 'center' }),
      pointer: thing('red triangle pointed down', 64, { pin: 'top', at: [0, -22] }),
    },
  );
}

/** For the machine's "slot/scene.object": the wheel that `PrizeWheelComponent` shows over the reels. */
export const prizeWheel = (sectorCount = 12): NodeContracts => ({
  prize_wheel: timed(
    { default: 0, show: 700, win: 1800 },
    {
      nodes: {
        stage: box(
          { size: [776, 428], at: [0, 0], shownIn: ['show', 'win'] },
          {
            shade: picture('tile', { size: [776, 428], at: [0, 0], tint: 'night', opacity: 0.85 }),
            rays: turningRays(600),
            face: wheelFace(sectorCount, 400, { pin: 'center', at: [0, 8] }),
            prize: box(
              { look: 'pill', size: [320, 84], pin: 'center', at: [0, 8], shownIn: ['win'], motion: 'springIn' },
              {
                wheel_win_txt: text('25,000', { size: [300, 70], fontSize: 56, color: 'gold' }),
              },
            ),
            stars: sparks({ size: [600, 400], pin: 'center', shownIn: ['win'] }),
          },
        ),
        wheel_tick: sound(),
      },
    },
  ).with({ size: [776, 428], at: [180, 110] }),
});
