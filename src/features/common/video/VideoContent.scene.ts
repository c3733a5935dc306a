import { box, button, column, label, scene, states } from '#engine/scene/contract';
import { bare, thing } from '#engine/scene/pieces';

export const videoContent = scene({
  path: 'Popups/Video/videoContent.object',
  root: 'popup',
  title: 'Video',
  nodes: {
    screen: box(
      { look: 'panel', size: [720, 405], flow: 'stack' },
      {
        videoHolder: bare(704, 396),
        videoArea: button().with({ look: 'none', label: '', size: [704, 396] }),
        videoStates: states(['Loading', 'Playing', 'Replay', 'Failed'], {
          loading: thing('hourglass not done', 96, { shownIn: ['Loading'], motion: 'pulse' }),
          replayBtn: button().with({ shownIn: ['Replay'] }),
          failed: column(
            { shownIn: ['Failed'] },
            { camera: thing('movie camera', 128), why: label('The video cannot be played') },
          ),
        }).with({ flow: 'stack' }),
      },
    ),
    closeBtn: button(),
  },
});
