import {
  box,
  button,
  container,
  holder,
  label,
  picture,
  progress,
  row,
  scene,
  series,
  states,
  text,
  timed,
} from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';
import { widgetSize } from '../sidebar/widgetScene';
import { gamePanelSize } from './panelLayout';

const [width] = gamePanelSize;
/** Three whole widgets. The arrow below them tells that there are more, and the super bonus under it stays free. */
const columnHeight = 3 * widgetSize.height;
const scrollSize = [84, 40] as const;
const strip = (y: number) => holder(width, 52).with({ at: [0, y] });
const arrow = { size: [84, 44], at: [0, 0], tint: 'raised', fontSize: 16, padding: 0 } as const;

export const leftSideInteractivePanel = scene({
  path: 'SlotPanels/LeftSideInteractivePanel/LeftSideInteractivePanel{Landscape}.object',
  args: ['Landscape', 'Portrait'],
  max: 2,
  size: [width, 472],
  nodes: {
    LeftSideInteractivePanel: timed(
      { HIDE: 0, SHOW: 0, SHOW_FROM_THE_LEFT: 250, HIDE_TO_THE_LEFT: 250 },
      {
        nodes: {
          shown: box(
            { size: [width, 472], at: [0, 0], shownIn: ['SHOW', 'SHOW_FROM_THE_LEFT'] },
            {
              gameHolder: holder(...gamePanelSize).with({ at: [0, 0] }),
              switchButtonHolder: holder(width, 44).with({ at: [0, 264] }),
              machineFeaturesPlaceholder: strip(312),
              teaserHolder: strip(366),
              superWinSlotIndicatorHolder: strip(420),
              petToasterHolder: strip(312),
              characterHolder: holder(100, 100).with({ at: [width + 4, 130], overlaps: true }),
            },
          ),
        },
      },
    ).with({
      size: [width, 472],
      at: [0, 0],
      on: { HIDE_TO_THE_LEFT: 'HideToTheLeft', SHOW_FROM_THE_LEFT: 'ShowFromTheLeft' },
    }),
    sidebar: container({
      widgetsWindow: container({ widgetsHolder: holder(84, columnHeight).with({ at: [0, 0] }) }).with({
        size: [84, columnHeight],
        at: [0, 0],
      }),
      scrollStates: states(['Hide', 'Down', 'Up'], {
        scrollBtn: button()
          .with({ label: '', tint: 'raised', size: scrollSize, padding: 0, flow: 'stack' })
          .containing({
            down: thing('down arrow', 26, { shownIn: ['Down'], motion: 'float' }),
            up: thing('up arrow', 26, { shownIn: ['Up'] }),
          }),
      }).with({ size: scrollSize, at: [0, columnHeight] }),
      sidebarProgress: progress({ size: [84, 4], at: [0, 0], opacity: 0 }),
      sidebarButtons: states(['Hide', 'Collapsed', 'Expanded'], {
        collapsedBtn: button()
          .with({ ...arrow, at: [0, 88], shownIn: ['Collapsed'] })
          .containing({ collapsedText: text('More', { fontSize: 16, size: [80, 22] }) }),
        expandedBtn: button().with({
          ...arrow,
          at: [0, columnHeight + scrollSize[1] + 4],
          label: 'Less',
          shownIn: ['Expanded'],
        }),
      }).with({ size: [84, columnHeight + scrollSize[1] + 48], at: [0, 0] }),
      widgetOverlayHolder: holder(84, columnHeight).with({ at: [0, 0] }),
    }).with({ size: [84, columnHeight], at: [0, 0] }),
  },
});

const switchButton = { size: [width, 44], tint: 'raised', padding: 0, flow: 'stack' } as const;
const nextWords = label('Next game', { fontSize: 18, size: [110, 24], pin: 'top', at: [0, 4] });

export const featureSwitchButton = scene({
  path: 'SlotPanels/LeftSideInteractivePanel/contestBtn.object',
  max: 2,
  size: [width, 44],
  nodes: { contestBtn: button('Up', 'Dis').with({ ...switchButton, label: 'Next game', fontSize: 18 }) },
});

const dot = states(['Unlit', 'ON'], {
  unlit: picture('dot', { size: [8, 8], tint: 'night', shownIn: ['Unlit'] }),
  lit: picture('dot', { size: [8, 8], tint: 'gold', shownIn: ['ON'] }),
}).with({ size: [8, 8], flow: 'stack' });
const pages = (count: number) => ({ gap: 4, shownIn: [`N_${count}_PAGES`] });

export const featureSwitchButtonWithGroups = scene({
  path: 'SlotPanels/LeftSideInteractivePanel/contestBtnWithGroups.object',
  root: 'layoutElement',
  max: 2,
  size: [width, 44],
  nodes: {
    contestBtn: button('Up', 'Dis')
      .with(switchButton)
      .containing({
        nextWords,
        pageIndicator: states(['None', 'N_2_PAGES', 'N_3_PAGES', 'N_4_PAGES', 'N_5_PAGES'], {
          two: row(pages(2), { pagesOf2: series('page2_{0}', 2, dot) }),
          three: row(pages(3), { pagesOf3: series('page3_{0}', 3, dot) }),
          four: row(pages(4), { pagesOf4: series('page4_{0}', 4, dot) }),
          five: row(pages(5), { pagesOf5: series('page5_{0}', 5, dot) }),
        }).with({ size: [70, 8], flow: 'stack', pin: 'bottom', at: [0, 7] }),
      }),
  },
});

export const sidePanelErrorPopup = scene({
  path: 'SlotPanels/LeftSideInteractivePanelErrorPopup/screen.object',
  root: 'popup',
  title: 'Oops',
  about: 'hammer and wrench',
  flow: 'column',
  nodes: {
    words: label('This game is not available right now.\nPlease try again later.', {
      fontSize: 22,
      size: [440, 60],
      lines: 2,
    }),
    okBtn: button().with({ size: [200, 56] }),
  },
});
