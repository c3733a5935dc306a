import { picture, row, scene, text } from '#engine/scene/contract';

export const downloadToaster = scene({
  path: 'Popups/DownloadToaster/scene.object',
  root: 'screen',
  nodes: {
    plate: row(
      { look: 'pill', size: [300, 44], pin: 'bottom' },
      {
        icon: picture({ of: 'inbox tray' }, { size: [32, 32], motion: 'pulse' }),
        resourcesSize: text('Downloading 12.5 MB', { size: [230, 30], fontSize: 20 }),
      },
    ),
  },
});
