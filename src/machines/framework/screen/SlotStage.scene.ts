import { box, button, scene, sprite, text } from '../../../engine/scene/contract';

export const missingMachineScreen = scene({
  path: 'Slots/Missing/screen.object',
  root: 'screen',
  look: 'backdrop',
  max: 2,
  flow: 'column',
  gap: 16,
  nodes: {
    icon: box(
      { flow: 'stack' },
      { face: sprite('card').with({ size: [188, 188] }), initial: text('Z', { fontSize: 96, size: [160, 130] }) },
    ),
    machineName: text('Zeus Wilds', { fontSize: 40, size: [700, 56] }),
    message: text('This machine is not there yet.', { fontSize: 22, color: 'quiet', size: [700, 32] }),
    backBtn: button().with({ label: 'Back to the lobby', tint: 'go', size: [260, 56] }),
  },
});
