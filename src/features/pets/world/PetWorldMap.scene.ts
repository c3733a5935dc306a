import {
  box,
  button,
  column,
  label,
  picture,
  row,
  scene,
  type SceneContract,
  series,
  sound,
  states,
  text,
} from '#engine/scene/contract';
import { bare, thing } from '#engine/scene/pieces';

/** The seven areas: their names, the picture of each, and where it lies on the map. */
const areas = {
  DragonValley: ['Dragon Valley', 'dragon face', [40, 30]],
  TigerSavannah: ['Tiger Savannah', 'tiger face', [230, 20]],
  YetiIceWorld: ['Yeti Ice World', 'snowman', [420, 30]],
  TurtleSeaWorld: ['Turtle Sea World', 'turtle', [610, 20]],
  CorgiCastle: ['Puppy Castle', 'castle', [130, 210]],
  PandaForest: ['Panda Forest', 'panda', [330, 230]],
  UnicornMountain: ['Unicorn Mountain', 'unicorn', [530, 210]],
} as const;
export type PetWorldArea = keyof typeof areas;
const names = Object.keys(areas) as PetWorldArea[];

const area = (name: PetWorldArea) => {
  const [words, of, at] = areas[name];
  return button()
    .with({ look: 'none', label: '', size: [170, 150], at })
    .containing({
      face: column(
        { gap: 2, size: [170, 150] },
        {
          picture: thing(of, 96, { motion: 'float' }),
          name: label(words, { look: 'pill', size: [168, 32], fontSize: 18 }),
        },
      ),
    });
};

export const petWorldMap = scene({
  path: 'PetCommon/WorldMap/map.object',
  root: 'popup',
  title: 'Pet Valley',
  nodes: {
    map: box(
      { size: [800, 400] },
      {
        land: picture({ of: 'pet garden' }, { size: [800, 400], at: [0, 0], opacity: 0.55 }),
        backgroundHolder: bare(120, 120, { at: [8, 268], overlaps: true }),
        dragonValleyBtn: area('DragonValley'),
        tigerSavannahBtn: area('TigerSavannah'),
        yetiIceWorldBtn: area('YetiIceWorld'),
        turtleSeaWorldBtn: area('TurtleSeaWorld'),
        corgiCastleBtn: area('CorgiCastle'),
        pandaForestBtn: area('PandaForest'),
        unicornMountainBtn: area('UnicornMountain'),
      },
    ),
    soundBg: states(['PlaySound', 'StopSound'], { music: sound() }),
    closeBtn: button(),
  },
});

const areaNodes = (of: string) => ({
  meadow: box(
    { size: [780, 390] },
    {
      land: picture({ of: 'pet garden' }, { size: [780, 390], at: [0, 0] }),
      emblem: thing(of, 84, { at: [16, 12], motion: 'float' }),
      places: row(
        { size: [760, 260], pin: 'bottom', at: [0, 6], gap: 10 },
        {
          pet: series(
            'pet_{0}',
            3,
            button('Hide', 'Show')
              .with({ look: 'none', label: '', size: [240, 256] })
              .containing({
                petHolder: bare(220, 200, { pin: 'top' }),
                nameText: text('', { look: 'pill', size: [210, 36], pin: 'bottom', fontSize: 20 }),
              }),
          ),
        },
      ),
      hintText: text('', { size: [400, 34], pin: 'top', at: [0, 16], fontSize: 22 }),
    },
  ),
  closeBtn: button(),
});
/** One area with the pets that live there. */
export const petWorldArea = scene({
  path: 'PetCommon/WorldMap/area{DragonValley}.object',
  args: [names[0]!],
  root: 'popup',
  title: areas.DragonValley[0],
  nodes: areaNodes(areas.DragonValley[1]),
});
export const otherWorldAreas: readonly SceneContract[] = names.slice(1).map((name) => ({
  ...petWorldArea,
  args: [name],
  title: areas[name][0],
  nodes: areaNodes(areas[name][1]),
}));
