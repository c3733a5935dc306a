import {
  boundsLayoutElement,
  button,
  label,
  layout,
  progress,
  renderStates,
  row,
  scene,
  sound,
  states,
  text,
  timed,
  touchArea,
} from '#engine/scene/contract';
import { bare, thing } from '#engine/scene/pieces';
import { gamePanelSize } from '../../common/sidePanel/panelLayout';

const [width, height] = gamePanelSize;
const rarities = [1, 2, 3, 4, 5] as const;
const content = { width: 112, height: 156 } as const;
const leadBtn = { size: [112, 34], at: [0, 0], fontSize: 17, padding: 0 } as const;
const title = { size: [width, 24], at: [0, 0], fontSize: 17, color: 'gold' } as const;

/** The kitchen beside a machine: the next dishes, or what the last box has brought. */
export const craftingPanel = scene({
  path: 'Crafting/SidePanel/craftingPanel.object',
  size: [width, height],
  look: 'panel',
  nodes: {
    sidePanelBackgroundStates: timed(
      { Dishes: 0, IntroDish: 200, Box: 200 },
      {
        nodes: {
          kitchen: label('Kitchen', { ...title, shownIn: ['Dishes', 'IntroDish'] }),
          newBox: label('New box!', { ...title, shownIn: ['Box'] }),
        },
      },
    ).with({ size: [width, 24], at: [0, 3], look: 'none', on: { IntroDish: 'INTRO_DISH' } }),
    boxAnimationStates: timed(
      { Hide: 0, BoxIntro: 300, BoxOutro: 200 },
      { nodes: { box: thing('takeout box', 30, { pin: 'center', motion: 'springIn' }) } },
    ).with({ size: [30, 30], at: [width - 24, -14], look: 'none', overlaps: true, on: { BoxOutro: 'BOX_OUTRO' } }),
    boxOpensSoundStates: states(['Silent', 'ON'], { boxSound: sound() }).with({
      size: [1, 1],
      at: [0, 0],
      look: 'none',
    }),
    panelContainer: bare(content.width, content.height, { at: [4, 28], overlaps: true }).containing({
      contentContainer: layout({
        size: [content.width, content.height],
        at: [0, 0],
        flow: 'column',
        align: 'center',
        gap: 4,
        look: 'none',
      }),
    }),
    swipeArea: touchArea(content.width, content.height).with({ at: [4, 28] }),
    leadStates: states(['GoToTrucks', 'GoPrepare'], {
      goToTrucksBtn: button().with({ ...leadBtn, label: 'Trucks', tint: 'raised', shownIn: ['GoToTrucks'] }),
      goPrepareBtn: button().with({ ...leadBtn, label: 'Cook!', tint: 'go', shownIn: ['GoPrepare'] }),
    }).with({ size: [112, 34], at: [4, 187], look: 'none' }),
    getIngredientsBtn: button()
      .with({ size: [112, 32], at: [4, 224], label: '', padding: 0, tint: 'gold' })
      .containing({
        face: row(
          { gap: 2, pin: 'center' },
          { box: thing('takeout box', 22), words: label('Get more', { fontSize: 14, size: [76, 20] }) },
        ),
      }),
    readyDishesStates: timed(
      { Hide: 0, SHOW: 600 },
      { nodes: { bell: thing('bellhop bell', 30, { motion: 'pulse' }) } },
    ).with({ size: [30, 30], at: [width - 28, 172], look: 'none', overlaps: true }),
  },
});

/** A dish that the player could cook next. */
export const craftingPanelDish = scene({
  path: 'Crafting/SidePanel/dishItem.object',
  root: 'layoutElement',
  max: 4,
  size: [108, 74],
  look: 'tile',
  nodes: {
    dishStates: timed(
      { Static: 0, Intro1: 250, Intro2: 350 },
      {
        nodes: {
          imageDishContainer: bare(54, 52, { at: [4, 2] }),
          craftPointsHolder: bare(40, 40, { at: [62, 6] }),
          progressBar: progress({ size: [96, 14], at: [6, 56], tint: 'go' }),
        },
      },
    ).with({ size: [108, 74], at: [0, 0], look: 'none' }),
  },
});

/** An ingredient of the last box. */
export const craftingPanelResource = scene({
  path: 'Crafting/SidePanel/resourceItem.object',
  root: 'layoutElement',
  max: 25,
  size: [108, 28],
  nodes: {
    resourceItem: boundsLayoutElement({ size: [108, 28], at: [0, 0], look: 'pill' }).containing({
      resourceStates: timed(
        {
          Hide: 0,
          ImageIntro: 200,
          NumberIntro: 100,
          BadgeIntro: 100,
          NewItemIntro: 100,
          ImageOutro: 150,
          NumberOutro: 0,
          BadgeOutro: 0,
          NewItemOutro: 0,
        },
        {
          nodes: {
            imageResourceContainer: renderStates({ size: [26, 26], at: [4, 1] }).containing({
              resourceImageHolder: bare(26, 26),
            }),
            resourceNumberTxt: text('x1', { size: [30, 22], at: [30, 3], fontSize: 15 }),
            fresh: thing('new button', 18, { at: [90, 5], shownIn: ['NewItemIntro'] }),
          },
        },
      ).with({
        size: [108, 28],
        at: [0, 0],
        look: 'none',
        on: {
          ImageIntro: 'IMAGE_INTRO',
          NumberIntro: 'NUMBER_INTRO',
          BadgeIntro: 'BADGE_INTRO',
          NewItemIntro: 'NEW_ITEM_INTRO',
          ImageOutro: 'IMAGE_OUTRO',
          NumberOutro: 'NUMBER_OUTRO',
          BadgeOutro: 'BADGE_OUTRO',
          NewItemOutro: 'NEW_ITEM_OUTRO',
        },
      }),
      specialStates: states(['Hide', 'Show'], {
        special: thing('glowing star', 16, { at: [0, 0], shownIn: ['Show'] }),
      }).with({ size: [16, 16], at: [0, -3], look: 'none', overlaps: true }),
      resourceItemRarityStates: timed(
        Object.fromEntries([
          ['Hide', 0],
          ...rarities.flatMap((rarity) => [
            [`introRarity${rarity}`, 150],
            [`outroRarity${rarity}`, 0],
          ]),
        ]) as { Hide: 0 },
        {
          nodes: Object.fromEntries(
            rarities.map((rarity) => [
              `rarity${rarity}`,
              row(
                { gap: 0, pin: 'center', shownIn: [`introRarity${rarity}`] },
                Object.fromEntries(rarities.slice(0, rarity).map((place) => [`star${place}`, thing('star', 8)])),
              ),
            ]),
          ) as {},
        },
      ).with({ size: [42, 10], at: [48, 9], look: 'none' }),
    }),
  },
});
