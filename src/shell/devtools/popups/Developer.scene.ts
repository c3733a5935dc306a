import { button, row, scene, text, textEditor } from '#engine/scene/contract';
import { bare } from '#engine/scene/pieces';

export const developerPopup = scene({
  path: 'Dev/Popups/list.object',
  root: 'popup',
  nodes: { titleText: text('Service'), rowsHolder: bare(640, 400), closeBtn: button() },
});

export const developerRow = scene({
  path: 'Dev/Popups/row.object',
  max: 12,
  size: [640, 44],
  nodes: {
    line: row(
      { size: [640, 44], gap: 8 },
      {
        labelText: text('Label', { size: [470, 40], align: 'left' }),
        actionBtn: button()
          .containing({ captionText: text('Show', { size: [130, 28] }) })
          .with({ size: [150, 38], label: '', tint: 'raised' }),
      },
    ),
  },
});

export const nameValueItem = scene({
  path: 'Dev/Popups/nameValue.object',
  max: 12,
  size: [640, 50],
  nodes: {
    line: row(
      { size: [640, 50], gap: 8 },
      { nameText: text('Name', { size: [270, 44], align: 'left' }), valueInput: textEditor({ size: [350, 44] }) },
    ),
  },
});
