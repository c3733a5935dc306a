import {
  box,
  button,
  label,
  picture,
  progress,
  row,
  scene,
  sound,
  sparks,
  sprite,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { bare, shining, thing } from '#engine/scene/pieces';
import { stepWheelOf } from '../../common/barGames/board/boardPieces';
import { stageSize } from './TreasureHuntBoard.scene';

const monster = (of: string) =>
  timed(
    { Hide: 0, Stand: 0, Hit: 300, OuterHit: 300, Defeated: 1000 },
    {
      nodes: {
        shadow: thing(of, 230, { pin: 'center', shownIn: ['Stand'], motion: 'float' }),
        body: thing(of, 230, { pin: 'center', shownIn: ['Hit'], motion: 'shake' }),
        wound: thing('collision', 120, { pin: 'center', shownIn: ['Hit'], motion: 'springIn' }),
        roaring: thing(of, 250, { pin: 'center', shownIn: ['OuterHit'], motion: 'hop' }),
        anger: thing('anger symbol', 70, { pin: 'topLeft', shownIn: ['OuterHit'], motion: 'springIn' }),
        rest: thing('skull', 170, { pin: 'center', shownIn: ['Defeated'], motion: 'springIn' }),
        stars: sparks({ size: [260, 260], pin: 'center', shownIn: ['Defeated'] }),
      },
    },
  ).with({ size: [230, 230], at: [0, 0], flow: 'stack', briefly: ['Defeated'], overlaps: true });
const nightScene = {
  ground: picture('tile', { size: stageSize, tint: 'panel', at: [0, 0] }),
  meadow: picture('tile', { size: [stageSize[0], 150], tint: 'go', at: [0, stageSize[1] - 150], opacity: 0.85 }),
  moon: thing('full moon', 90, { at: [120, 50], opacity: 0.8 }),
  ruins: thing('classical building', 240, { at: [180, 130], opacity: 0.45 }),
};
const grave = (of: string) =>
  box(
    { size: [130, 170] },
    {
      stone: thing('headstone', 130, { pin: 'bottom' }),
      guardian: thing(of, 66, { pin: 'top' }),
    },
  );
const page = (line: string, state: string) =>
  label(line, { size: [420, 56], fontSize: 20, lines: 2, pin: 'center', shownIn: [state] });

export const treasureHuntMiniGame = scene({
  path: 'TreasureHunt/MiniGame/sceneGame.object',
  size: stageSize,
  nodes: {
    ...nightScene,
    screenBtn: button().with({ look: 'none', label: '', size: stageSize, padding: 0, at: [0, 0], overlaps: true }),
    hero: timed(
      { Stand: 0, Shoot: 300 },
      {
        nodes: {
          idle: thing('mage', 160, { pin: 'center', shownIn: ['Stand'], motion: 'float' }),
          shooting: thing('mage', 160, { pin: 'center', shownIn: ['Shoot'], motion: 'shake' }),
        },
      },
    ).with({ size: [160, 160], at: [30, 210], flow: 'stack', briefly: ['Shoot'], overlaps: true }),
    hitSound: sound(),
    gryphon: states(['Show', 'Hide'], {
      eagle: thing('eagle', 84, { at: [0, 0], motion: 'float' }),
    }).with({ size: [84, 84], at: [24, 126], overlaps: true }),
    monsters: box(
      { size: [230, 230], at: [350, 130], overlaps: true },
      { octopus: monster('octopus'), ogre: monster('ogre'), gorilla: monster('gorilla') },
    ),
    shot: states(['Hide', 'Fly'], { ball: sprite({ of: 'fire' }, { size: [56, 56], at: [0, 0] }) }).with({
      size: [56, 56],
      at: [0, 0],
      overlaps: true,
    }),
    healthBar: progress({ size: [380, 28], tint: 'stop', pin: 'top', at: [0, 16] }),
    healthText: text('Damage {0} of {1}', { fontSize: 19, size: [340, 26], pin: 'top', at: [0, 17], overlaps: true }),
    shotPrizeHolder: bare(120, 90, { pin: 'center', at: [0, 30], overlaps: true }),
    walkthrough: states(['Hide', 'Page1', 'Page2', 'Page3'], {
      bubble: row(
        { look: 'window', size: [580, 84], gap: 8, padding: 8, pin: 'center' },
        {
          pages: box(
            { size: [420, 60], flow: 'stack' },
            {
              first: page('The guardian keeps the treasure. Your wheels fire at him!', 'Page1'),
              second: page('The wheel tells how many shots you have. Each of them fills his bar.', 'Page2'),
              third: page('When his bar is full, the treasure is yours. Press Spin!', 'Page3'),
            },
          ),
          nextBtn: button('Up', 'Dis').with({ label: 'Next', size: [116, 50], fontSize: 22, tint: 'go' }),
        },
      ),
    }).with({ size: [580, 84], pin: 'bottom', at: [0, 8], flow: 'stack', overlaps: true }),
    autoSpin: states(['Off', 'On'], {
      autoSpinText: text('Next shot in {0}. Touch to wait', {
        fontSize: 20,
        color: 'gold',
        size: [400, 30],
        pin: 'center',
      }),
    }).with({ size: [400, 30], pin: 'bottom', at: [0, 14], overlaps: true }),
    memorial: states(['Hide', 'Show'], {
      hill: box({ size: stageSize, at: [0, 0], overlaps: true }, nightScene),
      cup: shining('trophy', 110, { pin: 'top', at: [0, 70] }),
      graves: row(
        { gap: 36, pin: 'center', at: [0, 70] },
        Object.fromEntries(['octopus', 'ogre', 'gorilla'].map((of) => [of, grave(of)])),
      ),
      memorialWords: label('You have defeated all guardians!', {
        fontSize: 26,
        color: 'gold',
        size: [560, 36],
        pin: 'top',
        at: [0, 14],
      }),
      nextHuntText: text('The next hunt begins in {0}', { fontSize: 22, size: [560, 32], pin: 'bottom', at: [0, 20] }),
    }).with({ size: stageSize, at: [0, 0], overlaps: true }),
  },
});

export const treasureHuntWheel = scene({
  path: 'TreasureHunt/MiniGame/sceneWheel12.object',
  size: [200, 212],
  nodes: stepWheelOf(12, 'coin'),
});
