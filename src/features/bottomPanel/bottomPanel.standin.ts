import { timeBonus } from '#framework/api/bonus/BonusApi.standin';
import { playable } from '#standin/features';

export default playable({
  name: 'Timed bonus',
  where: 'The Collect button in the middle of the bottom panel. It comes back every three hours.',
  way: ['LobbyBonusCarousel.collectBtn'],
  switches: [],
  show: (player) => {
    player.state(timeBonus).readyAt = 0;
  },
});
