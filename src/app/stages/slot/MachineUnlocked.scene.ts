import { box, button, holder, row, scene, sparks, text } from '#engine/scene/contract';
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
    words: text('Level 5 has opened it for you', { fontSize: 26, size: [440, 40] }),
    choices: row(
      { gap: 16 },
      {
        laterBtn: button().with({ size: [190, 60], fontSize: 26 }),
        playBtn: button().with({ size: [190, 60], fontSize: 26, tint: 'go' }),
      },
    ),
  },
});
