import {
  box,
  button,
  column,
  container,
  holder,
  label,
  picture,
  row,
  scene,
  series,
  sound,
  sprite,
  states,
  text,
} from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';

const side = 420;

/** The nodes of a prize wheel, for a feature's own scene to spread in. */
export const prizeWheelNodes = {
  whole: row(
    { gap: 24 },
    {
      frame: box(
        { size: [side + 24, side + 24] },
        {
          rim: picture({ of: 'yellow circle' }, { size: [side + 64, side + 64], pin: 'center' }),
          wheelTransform: container({
            face: picture({ of: 'purple circle' }, { size: [side + 28, side + 28], pin: 'center' }),
            spokes: series('spoke_{0}', 16, sprite('flat', { size: [4, side / 2 - 14], at: [0, 0], tint: 'gold' })),
            wedges: series('wedge_{0}', 16, holder(100, 94).with({ at: [0, 0] })),
          }).with({ size: [side, side], at: [12, 12] }),
          hub: picture({ of: 'yellow circle' }, { size: [84, 84], pin: 'center' }),
          star: thing('star', 56, { pin: 'center' }),
          pointer: thing('round pushpin', 52, { pin: 'top', at: [0, -14] }),
        },
      ),
      wheelStates: states(['Spin', 'Spinning', 'Collect'], {
        invitation: column(
          { gap: 16, shownIn: ['Spin', 'Spinning'] },
          {
            gift: thing('wrapped gift', 130, { motion: 'float' }),
            words: label('Every wedge wins!', { fontSize: 22 }),
            spinBtn: button('Up', 'Dis').with({ size: [200, 58], fontSize: 28, tint: 'go' }),
          },
        ),
        prize: column(
          { gap: 16, shownIn: ['Collect'] },
          {
            words: picture({ words: 'You won' }, { size: [210, 56] }),
            rewardHolder: holder(210, 130),
            collectBtn: button('Up', 'Dis').with({ size: [200, 58], fontSize: 28 }),
          },
        ),
      }).with({ size: [220, 300], flow: 'stack' }),
    },
  ),
  tickSound: sound(),
};

export const prizeWheel = scene({
  path: '{Common}/PrizeWheel/wheel.object',
  root: 'popup',
  title: 'Prize Wheel',
  nodes: prizeWheelNodes,
});

const [outer, inner] = [460, 240];
const spokesOf = (key: string, length: number) =>
  series(`${key}_{0}`, 12, sprite('flat', { size: [4, length], at: [0, 0], tint: 'gold' }));

/** The nodes of a wheel of two rings, for a feature's own scene to spread in. */
export const twoRingWheelNodes = {
  frame: box(
    { size: [outer + 40, outer + 40] },
    {
      rim: picture({ of: 'yellow circle' }, { size: [outer + 60, outer + 60], pin: 'center' }),
      outerWheel: container({
        outerFace: picture({ of: 'purple circle' }, { size: [outer + 28, outer + 28], pin: 'center' }),
        outerSpokes: spokesOf('outerSpoke', outer / 2 - 10),
        outerWedges: series('outerWedge_{0}', 12, holder(92, 76).with({ at: [0, 0], look: 'none' })),
      }).with({ size: [outer, outer], at: [20, 20] }),
      innerRim: picture({ of: 'yellow circle' }, { size: [inner + 28, inner + 28], pin: 'center' }),
      innerWheel: container({
        innerFace: picture({ of: 'blue circle' }, { size: [inner + 14, inner + 14], pin: 'center' }),
        innerSpokes: spokesOf('innerSpoke', inner / 2 - 6),
        innerTexts: series('innerText_{0}', 12, text('x10', { size: [54, 30], at: [0, 0], fontSize: 20 })),
      }).with({ size: [inner, inner], at: [(outer + 40 - inner) / 2, (outer + 40 - inner) / 2] }),
      hub: picture({ of: 'yellow circle' }, { size: [84, 84], pin: 'center' }),
      star: thing('star', 54, { pin: 'center' }),
      pointer: thing('round pushpin', 52, { pin: 'top', at: [0, -14] }),
    },
  ),
  tickSound: sound(),
};

export const twoRingWheel = scene({
  path: '{Common}/PrizeWheel/rings.object',
  size: [outer + 40, outer + 40],
  nodes: twoRingWheelNodes,
});
