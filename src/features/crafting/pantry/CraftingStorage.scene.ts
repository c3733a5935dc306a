import { button, layout, scene, text } from '#engine/scene/contract';
import { holder } from '#engine/scene/contract';

export const craftingStorageItem = scene({
  path: 'Crafting/StoragePage/storageItem.object',
  root: 'layoutElement',
  max: 100,
  size: [100, 104],
  look: 'tile',
  nodes: {
    resourceImageHolder: holder(64, 64).with({ look: 'none', pin: 'top', at: [0, 6] }),
    countText: text('3', { size: [90, 28], fontSize: 22, pin: 'bottom', at: [0, 4] }),
  },
});

export const craftingStoragePage = scene({
  path: 'Crafting/StoragePage/popup.object',
  root: 'popup',
  title: 'Your Ingredients',
  nodes: {
    upperShelf: layout({ size: [640, 104], align: 'center', gap: 6, look: 'none' }),
    lowerShelf: layout({ size: [640, 104], align: 'center', gap: 6, look: 'none' }),
    closeBtn: button(),
  },
});
