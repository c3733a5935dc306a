import {
  box,
  button,
  column,
  container,
  holder,
  label,
  type NodeContracts,
  picture,
  row,
  scene,
  series,
  sound,
  sprite,
  states,
  text,
} from '#engine/scene/contract';
import { bare, thing } from '#engine/scene/pieces';

/** A disc that turns on its golden rim. `more` lies on the disc too. */
export const wheelDisc = <const N extends NodeContracts>(side: number, more: N) => ({
  rim: picture({ of: 'yellow circle' }, { size: [side + 64, side + 64], pin: 'center' }),
  wheelTransform: container({
    face: picture({ of: 'purple circle' }, { size: [side + 28, side + 28], pin: 'center' }),
    spokes: series('spoke_{0}', 16, sprite('flat', { size: [4, side / 2 - 14], at: [0, 0], tint: 'gold' })),
    wedges: series('wedge_{0}', 16, holder(100, 94).with({ at: [0, 0] })),
    ...more,
  }).with({ size: [side, side], at: [12, 12] }),
});

const side = 420;

/** The nodes of a prize wheel, for a feature's own scene to spread in. */
export const prizeWheelNodes = {
  whole: row(
    { gap: 24 },
    {
      frame: box(
        { size: [side + 24, side + 24] },
        {
          ...wheelDisc(side, {}),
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

const outer = 460;
const inner = 250;

/** The nodes of a wheel of two rings, for a feature's own scene to spread in. */
export const twoRingWheelNodes = {
  frame: box(
    { size: [outer, outer + 16] },
    {
      outerWheel: container({
        outerFace: picture({ of: 'machine wheel 12' }, { size: [outer, outer], at: [0, 0] }),
        outerWedges: series('outerWedge_{0}', 12, bare(88, 72, { at: [0, 0] })),
      }).with({ size: [outer, outer], at: [0, 16] }),
      innerWheel: container({
        innerFace: picture({ of: 'machine wheel 12' }, { size: [inner, inner], at: [0, 0] }),
        innerTexts: series('innerText_{0}', 12, text('x10', { size: [38, 30], at: [0, 0], fontSize: 20 })),
      }).with({ size: [inner, inner], at: [(outer - inner) / 2, 16 + (outer - inner) / 2] }),
      hub: picture({ of: 'yellow circle' }, { size: [84, 84], pin: 'center', at: [0, 8] }),
      star: thing('star', 54, { pin: 'center', at: [0, 8] }),
      pointer: thing('round pushpin', 52, { pin: 'top', at: [0, -10] }),
    },
  ),
  tickSound: sound(),
};

export const twoRingWheel = scene({
  path: '{Common}/PrizeWheel/rings.object',
  size: [outer, outer + 16],
  nodes: twoRingWheelNodes,
});
