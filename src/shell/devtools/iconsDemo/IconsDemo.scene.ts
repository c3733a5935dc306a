import { button, holder, scene } from '#engine/scene/contract';

export const rewardsLinePopup = scene({
  path: 'Dev/IconsDemo/rewardsLine.object',
  root: 'popup',
  title: 'Reward Icons',
  nodes: { rewardsLine: holder(640, 180).with({ look: 'none' }), closeBtn: button() },
});
