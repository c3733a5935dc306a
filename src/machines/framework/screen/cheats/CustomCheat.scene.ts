import { box, button, checkBox, column, holder, label, row, scene, sprite } from '#engine/scene/contract';

export const cheatIconCount = 16;
export const cheatCellSize = 64;

export const customCheatPanel = scene({
  path: 'SlotCheatPanel/CustomCheat/scene.object',
  root: 'popup',
  title: 'Custom cheat',
  padding: [28, 28],
  flow: 'column',
  nodes: {
    editor: row(
      { gap: 16 },
      {
        list: box({ look: 'field', padding: 8 }, { configsHolder: holder(150, 308) }),
        grids: column(
          { gap: 8 },
          {
            currentGridHolder: holder(512, 172),
            hint: label('Choose a cell, then its icon', { fontSize: 16, color: 'quiet', size: [400, 20] }),
            allIconsHolder: holder(512, 128),
          },
        ),
      },
    ),
    bottomPanel: row(
      { gap: 16 },
      {
        addBtn: button().with({ size: [130, 52], label: 'New' }),
        currentCheatBtn: button().with({ size: [220, 52], label: 'Use for next spin', tint: 'go' }),
      },
    ),
    closeBtn: button(),
  },
});

export const customCheatItem = scene({
  path: 'SlotCheatPanel/CustomCheat/sceneItem.object',
  max: 50,
  size: [150, 44],
  nodes: { checkBox: checkBox().with({ id: 'item_chbx', label: 'Cheat', size: [150, 44] }) },
});

export const cheatIcon = scene({
  path: 'slot/cheat_icon.object',
  max: 80,
  size: [cheatCellSize, cheatCellSize],
  nodes: {
    iconBtn: button('Up', 'Chosen')
      .with({ look: 'field', size: [cheatCellSize, cheatCellSize], padding: 0 })
      .containing({
        chosen: box({ look: 'tile', tint: 'gold', size: [60, 60], pin: 'center', shownIn: ['Chosen'] }, {}),
        icon: sprite(
          { of: Array.from({ length: cheatIconCount }, (_, id) => `machine symbol ${id}`) },
          { size: [56, 54], pin: 'center' },
        ),
      }),
  },
});
