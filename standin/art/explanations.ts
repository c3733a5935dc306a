import { box, label, picture, row, type SceneContract } from '#engine/scene/contract';
import type { ThemedGame } from './themes';

const payTablePath = 'slot/popups/paytable/scene.object';

/** Adds to a machine's pay table what its rules do, each beside the icon that brings it. */
export function explained(scene: SceneContract, { explanations = [] }: ThemedGame): SceneContract {
  if (scene.path !== payTablePath || !explanations.length) return scene;
  const columns = Math.min(2, explanations.length);
  const width = 762 / columns - 4 * (columns - 1);
  const rows = explanations.map(({ icon, says }, index) => {
    const art = picture({ of: icon === undefined ? 'machine hero' : `machine symbol ${icon}` }, { size: [40, 38] });
    const words = label(says, { size: [width - 64, 38], fontSize: 16, lines: 2, align: 'left' });
    const parts = { [`art of rule ${index}`]: art, [`words of rule ${index}`]: words };
    return [`rule ${index}`, row({ look: 'field', size: [width, 46], gap: 8, padding: 4 }, parts)];
  });
  return { ...scene, nodes: { ...scene.nodes, rules: box({ columns, gap: 8 }, Object.fromEntries(rows)) } };
}
