import { injectIconBuilder, IPlainIconFactory } from '../../common/rewards/icons/iconKinds';

export const rewardsOnCard = 2;
export const injectSmallIcons = () =>
  injectIconBuilder(IPlainIconFactory).configure((factory) => factory.setShortText());
