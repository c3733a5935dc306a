import { holder, scene, states } from '#engine/scene/contract';

export const rewardItem = scene({
  path: 'RewardsCommon/rewardItem.object',
  root: 'layoutElement',
  max: 20,
  size: [120, 112],
  nodes: {
    sizeStatesContainer: states(['StandardIcon', 'SmallIcon'], {
      benefitHolder: holder(120, 112).with({ motion: 'springIn' }),
    }),
  },
});
