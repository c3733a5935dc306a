import { box, container, type NodeContracts, picture, states, timed } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';
import { bonusBoard, wheelField } from '../common/Bonuses.scene';

const colors = ['blue', 'purple', 'green'] as const;
const screens = [0, 1, 2, 3, 4].map((screen) => `screen_${screen}`);
const each = <T>(
  values: readonly T[],
  node: (value: T, index: number) => [string, NodeContracts[string]],
): NodeContracts => Object.fromEntries(values.map(node));
const colored = (side: number, of: (color: string) => string, names: readonly string[] = colors) =>
  states(
    names,
    each(colors, (color, index) => [color, thing(of(color), side, { pin: 'center', shownIn: [names[index]!] })]),
  ).with({ size: [side, side] });

const wedge = (wheel: string, item: number) => {
  const turn = (Math.PI * item) / 4;
  const prize = (kind: number, of: string): [string, NodeContracts[string]] => [
    `${wheel} ${item} prize ${kind}`,
    states(screens, { face: thing(of, 38) }).with({ id: `prize_${kind}`, pin: 'center', shownIn: [`prize_${kind}`] }),
  ];
  return states(['prize_1', 'prize_2'], Object.fromEntries([prize(1, 'coin'), prize(2, 'trophy')])).with({
    id: `Item_${item}`,
    size: [38, 38],
    pin: 'center',
    at: [-66 * Math.sin(turn), -66 * Math.cos(turn)],
  });
};
const animationWheel = (wheel: string, place: number): [string, NodeContracts[string]] => [
  `Wheel_${wheel}`,
  container({
    [`frame_${wheel}`]: colored(236, (color) => `${color} circle`).with({ pin: 'center' }),
    [`wedges_${wheel}`]: picture({ of: 'machine wheel 8' }, { size: [196, 196], pin: 'center' }),
    ...each([0, 1, 2, 3, 4, 5, 6, 7], (item) => [`${wheel} item ${item}`, wedge(wheel, item)]),
    [`cap_${place}`]: colored(50, (color) => `${color} heart`).with({ pin: 'center' }),
  }).with({ size: [220, 220], ...(place === 1 && { motion: 'pulse' }) }),
];

export const bonus326Scene = bonusBoard('SlotBonuses/BonusWheel{326}/bonusGame.object', 'TRIPLE WHEEL', 'accent', {
  ...wheelField('genie', 8),
  start: colored(80, (color) => `${color} heart`, ['wheel_0', 'wheel_1', 'wheel_2']).with({
    pin: 'left',
    at: [59, 100],
  }),
  screenState: timed(
    { static: 0, anim: 1600 },
    {
      nodes: {
        swap: box(
          { look: 'panel', size: [790, 420], flow: 'row', gap: 30, padding: 0, shownIn: ['anim'] },
          {
            ...each(['a', 'b', 'c'], animationWheel),
            panelText: states(
              colors,
              each(colors, (color) => [
                color,
                picture(
                  { words: `${color.toUpperCase()} WHEEL` },
                  { size: [420, 70], pin: 'center', shownIn: [color] },
                ),
              ]),
            ).with({ size: [420, 70], pin: 'bottom', at: [0, 16] }),
          },
        ),
      },
    },
  ).with({ size: [790, 420], pin: 'center' }),
});
