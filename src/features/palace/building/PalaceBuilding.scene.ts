import {
  box,
  column,
  container,
  label,
  picture,
  row,
  scene,
  series,
  sparks,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { bare, thing } from '#engine/scene/pieces';

/** One level, with the outer walls beside the room and the ceiling of the level below. */
export const levelSize = { width: 760, height: 340 } as const;
const roomSize = { width: 700, height: 320 } as const;

/** What was won beside the reels glitters. */
export const glintSide = 110;

const level = [levelSize.width, levelSize.height] as const;
const outerWalls = picture('flat', { tint: 'raised', size: level, at: [0, 0] });
const ledge = picture('flat', { tint: 'line', size: [levelSize.width, 20], at: [0, 320] });

export const palaceBuilding = scene({
  path: 'Palace/Building/building.object',
  size: [levelSize.width, 640],
  nodes: {
    // It reaches beyond the screen, so that its middle is where the focused room stands between the bars.
    scrollArea: bare(levelSize.width, 688, { at: [0, -48], overlaps: true }),
    sectionsContainer: bare(levelSize.width, levelSize.height, { at: [0, 0], overlaps: true }),
    templateSection: bare(levelSize.width, levelSize.height, { at: [0, 0], overlaps: true }),
    cloudsHolder: bare(levelSize.width, 640, { at: [0, 0], overlaps: true }),
  },
});

const cloud = (x: number, y: number, side: number) => thing('cloud', side, { at: [x, y] });

/** They hide the building while it moves to a room that is far away. */
export const palaceClouds = scene({
  path: 'Palace/Building/clouds.object',
  size: [levelSize.width, 640],
  nodes: {
    cloudStates: timed(
      { Hide: 350, Show: 250 },
      {
        nodes: {
          clouds: box(
            { size: [levelSize.width, 640], at: [0, 0], shownIn: ['Show'], overlaps: true },
            {
              first: cloud(-60, 60, 420),
              second: cloud(380, 90, 440),
              third: cloud(120, 260, 460),
              fourth: cloud(-90, 330, 400),
              fifth: cloud(420, 330, 420),
              sixth: cloud(180, 30, 380),
            },
          ),
        },
      },
    ).with({ size: [levelSize.width, 640], look: 'none' }),
  },
});

/** A room. Its items stand on a grid in the measures of the room's sheet. */
export const palaceLevel = scene({
  path: 'Palace/Building/level.object',
  max: 5,
  size: level,
  nodes: {
    outerWalls,
    ledge,
    roomContentHolder: bare(roomSize.width, roomSize.height, { at: [30, 0], overlaps: true }).containing({
      backgroundHolder: bare(roomSize.width, roomSize.height, { at: [0, 0], overlaps: true }),
      itemsGrid: bare(roomSize.width, roomSize.height, { at: [0, 0], overlaps: true }),
      characterHolder: bare(roomSize.width, roomSize.height, { at: [0, 0], overlaps: true }),
      decorationStates: states(['Off', 'On'], {
        dust: sparks({ size: [360, 180], pin: 'top', at: [0, 10], shownIn: ['On'] }),
        glints: series(
          'glint_{0}',
          2,
          bare(glintSide, glintSide, { overlaps: true }).containing({
            shine: sparks({ size: [glintSide, glintSide], shownIn: ['On'] }),
          }),
        ),
      }).with({ size: [roomSize.width, roomSize.height], at: [0, 0], look: 'none', overlaps: true }),
    }),
    lockStates: timed(
      { Open: 500, Locked: 0 },
      {
        nodes: {
          curtain: box(
            { size: [roomSize.width, roomSize.height], at: [0, 0], shownIn: ['Locked'] },
            {
              shade: picture('dim', { size: [roomSize.width, roomSize.height], at: [0, 0], opacity: 0.85 }),
              lock: column(
                { pin: 'center', gap: 6 },
                {
                  padlock: thing('locked', 96),
                  words: label('Complete the chapter below', { fontSize: 20 }),
                  prize: row(
                    { gap: 6 },
                    {
                      coin: thing('coin', 34),
                      lockedCoinsText: text('1,000,000', { size: [180, 36], fontSize: 30, color: 'gold' }),
                    },
                  ),
                },
              ),
            },
          ),
        },
      },
    ).with({ size: [roomSize.width, roomSize.height], at: [30, 0], look: 'none' }),
  },
});

/** What closes the building: its roof at the top, the garden at the bottom. */
export const palaceBlocker = scene({
  path: 'Palace/Building/{top}BlockerLevelContent.object',
  args: ['top', 'bottom'],
  max: 2,
  size: level,
  nodes: {
    side: states(['top', 'bottom'], {
      roof: box(
        { size: level, at: [0, 0], shownIn: ['top'] },
        {
          leftTower: thing('castle', 230, { at: [10, 120] }),
          rightTower: thing('castle', 230, { at: [520, 120] }),
          middle: thing('castle', 330, { at: [215, 22] }),
          edge: picture('flat', { tint: 'line', size: [levelSize.width, 20], at: [0, 320] }),
        },
      ),
      garden: box(
        { size: level, at: [0, 0], shownIn: ['bottom'] },
        {
          front: picture('flat', { tint: 'raised', size: [levelSize.width, 130], at: [0, 0] }),
          leftWindow: thing('window', 84, { at: [190, 14] }),
          rightWindow: thing('window', 84, { at: [486, 14] }),
          door: thing('door', 130, { at: [315, 0] }),
          lawn: picture('panel', { tint: 'go', size: [levelSize.width, 230], at: [0, 118] }),
          leftTree: thing('deciduous tree', 190, { at: [-10, -30] }),
          rightTree: thing('deciduous tree', 190, { at: [580, -30] }),
          leftFlower: thing('tulip', 60, { at: [230, 96] }),
          rightFlower: thing('sunflower', 64, { at: [480, 92] }),
          fountain: thing('fountain', 120, { at: [320, 150] }),
        },
      ),
    }).with({ size: level, at: [0, 0], look: 'none', overlaps: true }),
  },
});

export const palaceUnderConstruction = scene({
  path: 'Palace/Building/underConstructionLevelContent.object',
  max: 4,
  size: level,
  nodes: {
    outerWalls,
    ledge,
    site: column(
      { look: 'panel', size: [roomSize.width, roomSize.height], at: [30, 0], gap: 10 },
      {
        tools: row(
          { gap: 26 },
          {
            first: thing('brick', 90),
            crane: thing('building construction', 150),
            second: thing('hammer and wrench', 90),
          },
        ),
        words: label('More rooms are on their way', { fontSize: 24, color: 'gold' }),
      },
    ),
  },
});

/** The character that lives in a room. */
export const palaceCharacter = scene({
  path: 'Palace/Building/character.object',
  max: 5,
  size: [140, 160],
  nodes: {
    moodStates: timed(
      { Idle: 0, Cheer: 1200 },
      {
        nodes: {
          body: container({ pictureHolder: bare(140, 140, { at: [0, 20] }) }).with({
            size: [140, 160],
            at: [0, 0],
            look: 'none',
            motion: 'pulse',
            movesIn: ['Cheer'],
          }),
          heart: thing('red heart', 40, { at: [100, -8], shownIn: ['Cheer'], motion: 'springIn' }),
        },
      },
    ).with({ size: [140, 160], look: 'none', briefly: ['Cheer'], overlaps: true }),
  },
});

/** What flashes where an item appears. */
export const palaceItemEffect = scene({
  path: 'Palace/Building/itemEffect.object',
  max: 2,
  size: [240, 240],
  nodes: {
    flashStates: timed(
      { Off: 0, Flash: 1100 },
      {
        nodes: {
          rays: picture('rays', { size: [240, 240], pin: 'center', shownIn: ['Flash'], motion: 'turn' }),
          glitter: sparks({ size: [220, 220], pin: 'center', shownIn: ['Flash'] }),
        },
      },
    ).with({ size: [240, 240], look: 'none', briefly: ['Flash'], overlaps: true }),
  },
});

export const palaceLeaf = scene({
  path: 'Palace/Building/leaf.object',
  max: 6,
  size: [44, 44],
  nodes: { leaf: thing('herb', 44) },
});
