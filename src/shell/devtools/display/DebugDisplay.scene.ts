import { column, scene, series, text } from '#engine/scene/contract';

export const debugDisplay = scene({
  path: 'Dev/DebugDisplay/panel.object',
  look: 'none',
  nodes: {
    panel: column(
      { look: 'dim', gap: 0, at: [4, 64] },
      { lines: series('line_{0}', 28, text(' ', { size: [560, 19], fontSize: 14, align: 'left', color: 'white' })) },
    ),
  },
});
