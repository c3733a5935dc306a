import { picture, row, scene, text } from '#engine/scene/contract';

export const downloadToaster = scene({
  path: 'Popups/DownloadToaster/scene.object',
  root: 'screen',
  nodes: {
    plate: row(
      // This strip below the top panel is free in the lobby and beside the name of a machine.
      { look: 'pill', size: [176, 24], at: [130, 60], padding: 0, gap: 4 },
      {
        icon: picture({ of: 'inbox tray' }, { size: [18, 18], motion: 'pulse' }),
        resourcesSize: text('Downloading 12.5 MB', { size: [140, 20], fontSize: 14 }),
      },
    ),
  },
});
