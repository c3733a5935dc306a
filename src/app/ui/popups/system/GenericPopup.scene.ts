import { box, button, row, scene, text } from '#engine/scene/contract';
import { thing } from '#engine/scene/pieces';

export const genericPopup = scene({
  path: 'Popups/General/scene.object',
  root: 'popup',
  max: 4,
  nodes: {
    title: text('Title'),
    sign: thing('bell', 104),
    message: text('Message', { size: [500, 104], fontSize: 21, lines: 4 }),
    buttons: box(
      { flow: 'stack' },
      {
        okBtn: button()
          .with({ size: [240, 56], tint: 'go' })
          .containing({ okLabel: text('OK', { size: [212, 36], fontSize: 22 }) }),
        pair: row(
          { gap: 16 },
          {
            cancelBtn: button()
              .with({ size: [170, 56], tint: 'raised' })
              .containing({ cancelLabel: text('Cancel', { size: [142, 36] }) }),
            confirmBtn: button()
              .with({ size: [210, 56], tint: 'go' })
              .containing({ confirmLabel: text('Yes', { size: [182, 36], fontSize: 22 }) }),
          },
        ),
      },
    ),
  },
});
