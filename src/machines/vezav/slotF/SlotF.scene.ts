import { picture, scene } from '#engine/scene/contract';

/** A 4:3 screen stretches the machine, so its title keeps clear of the top panel. */
export const slotFScene = scene({
  path: 'slot/scene.object',
  nodes: { title: picture({ of: 'machine title' }, { size: [400, 56], at: [368, 66] }) },
});
