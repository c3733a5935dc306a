import { FeatureType } from '#framework/enums/FeatureType';
import { intoMachine, playable } from '#standin/features';
import { leaveOneSpin } from '../data/Challenges2Service.standin';

export default playable({
  name: 'Quest side panels',
  where: 'At the lower right of the lobby and the upper right of any machine',
  way: [
    'DailyIndicator.iconBtn',
    ...intoMachine,
    { see: 'BonusIndicator' },
    { spins: 1 },
    'DailyIndicator.claimBtn',
    'RewardsPopup.collectBtn',
    'QuestCenterMilestoneReachedPopup.collectBtn',
    'BonusIndicator.iconBtn',
  ],
  switches: [FeatureType.QuestsIndicator],
  show: leaveOneSpin,
});
