import { box, button, label, row, scene, text } from '#engine/scene/contract';
import { shining } from '#engine/scene/pieces';

export const machineUnlockedPopup = scene({
  path: 'Popups/MachineUnlocked/scene.object',
  root: 'popup',
  title: 'New machine!',
  flow: 'column',
  gap: 12,
  nodes: {
    emblem: box({ size: [360, 170] }, { machine: shining('slot machine', 150, { pin: 'center' }) }),
    machineName: text('Treasure Map', { fontSize: 38, color: 'gold', size: [440, 50] }),
    words: label('is open for you now', { fontSize: 22, size: [440, 30] }),
    choices: row(
      { gap: 16 },
      {
        laterBtn: button().with({ size: [190, 60], fontSize: 26 }),
        playBtn: button().with({ size: [190, 60], fontSize: 26, tint: 'go' }),
      },
    ),
  },
});
