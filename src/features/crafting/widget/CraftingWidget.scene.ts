import { button, label, layout, picture, progress, scene, states, text, timed } from '#engine/scene/contract';
import { bare, thing } from '#engine/scene/pieces';
import { toasterSize, widgetScene } from '../../common/sidebar/widgetScene';

export const craftingWidget = widgetScene('WidgetSidebar/Widgets/crafting.object', {
  neonStates: timed(
    { Off: 0, IntroNeon: 400 },
    { nodes: { neon: picture('glow', { tint: 'gold', size: [84, 84], pin: 'center', motion: 'pulse' }) } },
  ).with({ size: [80, 78], look: 'none', overlaps: true }),
  faceStates: timed(
    { Truck: 200, Box: 200 },
    {
      nodes: {
        truckHolder: bare(54, 54, { pin: 'center', shownIn: ['Truck'] }),
        box: thing('takeout box', 52, { pin: 'center', shownIn: ['Box'], motion: 'springIn' }),
      },
    },
  ).with({ size: [60, 56], at: [10, 4], look: 'none' }),
  progressBarContainer: bare(66, 12, { at: [7, 62] }),
  ribbonStates: timed(
    { Off: 0, IntroRibbon: 300 },
    {
      nodes: {
        ribbon: label('x2', { look: 'badge', tint: 'gold', size: [32, 22], fontSize: 15, motion: 'springIn' }),
      },
    },
  ).with({ size: [32, 22], at: [2, 40], look: 'none', overlaps: true }),
  bubbleStates: states(['Hide', 'Show'], {
    bell: thing('bellhop bell', 28, { pin: 'center', motion: 'pulse' }),
  }).with({ size: [28, 28], at: [0, 0], look: 'none', overlaps: true }),
});

export const craftingWidgetProgressBar = scene({
  path: 'WidgetSidebar/Widgets/craftingProgressBar.object',
  size: [66, 12],
  nodes: {
    barStates: timed({ Hide: 0, Show: 200 }, { nodes: { bar: progress({ size: [66, 12], tint: 'go' }) } }).with({
      size: [66, 12],
      at: [0, 0],
      look: 'none',
    }),
  },
});

/** What stands beside the widget: dishes, or the ingredients of the last box. */
export const craftingWidgetToaster = scene({
  path: 'WidgetSidebar/Widgets/craftingToaster.object',
  size: [toasterSize.width, toasterSize.height],
  look: 'window',
  nodes: {
    titleText: text('Next dishes', { size: [240, 30], fontSize: 20, color: 'gold', pin: 'top', at: [0, 8] }),
    itemsHolder: layout({ size: [244, 108], pin: 'top', at: [0, 42], align: 'center', gap: 6, look: 'none' }),
    buttonStates: states(['Check', 'Prepare'], {
      checkBtn: button().with({
        size: [200, 48],
        label: 'To the trucks',
        fontSize: 19,
        tint: 'raised',
        pin: 'center',
        shownIn: ['Check'],
      }),
      prepareBtn: button().with({
        size: [200, 48],
        label: 'Cook!',
        fontSize: 22,
        tint: 'go',
        pin: 'center',
        shownIn: ['Prepare'],
      }),
    }).with({ size: [200, 48], pin: 'bottom', at: [0, 10], look: 'none' }),
  },
});

export const craftingWidgetItem = scene({
  path: 'WidgetSidebar/Widgets/craftingItem.object',
  root: 'layoutElement',
  max: 6,
  size: [76, 104],
  nodes: {
    imageHolder: bare(60, 60, { pin: 'top', at: [0, 2] }),
    hatStates: timed(
      { Plain: 0, Double: 400 },
      { nodes: { hat: thing('cook: x2', 32, { at: [46, 0], shownIn: ['Double'], motion: 'springIn' }) } },
    ).with({ size: [76, 34], at: [0, 0], look: 'none', overlaps: true }),
    wordsText: text('3 / 4', { size: [74, 22], fontSize: 16, pin: 'bottom', at: [0, 16] }),
  },
});
