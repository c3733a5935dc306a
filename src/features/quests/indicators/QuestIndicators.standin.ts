import { FeatureType } from '#framework/enums/FeatureType';
import { intoMachine, playable } from '#standin/features';
import { leaveOneSpin, showOwnPage } from '../data/Challenges2Service.standin';

export default playable({
  name: 'Quest side panels',
  where: 'At the lower right of the lobby and the upper right of any machine, in place of the single indicator',
  way: [
    'DailyIndicator.iconBtn',
    ...intoMachine,
    { see: 'BonusIndicator' },
    { spins: 1 },
    'DailyIndicator.claimBtn',
    'Challenges2RewardPopup.collectBtn',
    'MilestoneRewardPopup.collectBtn',
    'BonusIndicator.iconBtn',
  ],
  switches: [FeatureType.QuestsIndicator],
  isOff: true,
  show: (player) => {
    showOwnPage(player);
    leaveOneSpin(player);
  },
});
