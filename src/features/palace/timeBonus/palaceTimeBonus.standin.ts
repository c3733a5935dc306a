import { MINUTE, SECOND } from '#core/dates';
import { accumulativeBonus, promoteBonus } from '#framework/api/bonus/AccumulativeBonusApi.standin';
import { FeatureType } from '#framework/enums/FeatureType';
import { playable } from '#standin/features';
import { showPalace } from '../palace.standin';

export default playable({
  name: 'Palace time bonus',
  level: 13,
  where: 'The chest at the lower left of the palace fills every two hours. A promotion makes its coins more.',
  way: [
    'PalaceTabButton.tabBtn',
    'PalaceTimeBonusPanel.claimBtn',
    'PalaceTimeBonusPanel.infoBtn',
    'PalaceMainScene.closeBtn',
  ],
  needs: ['Palace'],
  switches: [FeatureType.PalaceTimeBonus],
  show: (player) => {
    showPalace(player);
    const bonus = player.state(accumulativeBonus);
    const wasExpress = bonus.promotion?.name === 'CombinedExpressBonus';
    bonus.readyAt = player.now + 8 * SECOND;
    if (wasExpress) promoteBonus(player, 'MegaBonus', 3, 10 * MINUTE);
    else promoteBonus(player, 'CombinedExpressBonus', 2, 10 * MINUTE);
  },
});
