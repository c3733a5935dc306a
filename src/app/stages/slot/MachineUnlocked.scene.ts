import { box, button, holder, label, row, scene, sparks, text } from '#engine/scene/contract';
import { turningRays } from '#engine/scene/pieces';

export const machineUnlockedPopup = scene({
  path: 'Popups/MachineUnlocked/scene.object',
  root: 'popup',
  title: 'New machine!',
  flow: 'column',
  gap: 12,
  nodes: {
    emblem: box(
      { size: [360, 204] },
      {
        rays: turningRays(400),
        cardHolder: holder(360, 200).with({ pin: 'center', motion: 'springIn', overlaps: true }),
        glitter: sparks({ size: [360, 200], pin: 'center' }),
      },
    ),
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
