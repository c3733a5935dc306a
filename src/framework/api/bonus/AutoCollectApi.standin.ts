import { answers, type Player, playerState } from '#standin/answers';
import { AutoCollectApi } from './AutoCollectApi';
import { timeBonus } from './BonusApi.standin';

const autoCollect = playerState('autoCollect', () => ({ active: false }));

function statusOf(player: Player) {
  const { amount, collected } = player.state(timeBonus);
  return { amount, bonusStep: collected, ...player.state(autoCollect) };
}

export default answers(AutoCollectApi, {
  getStatusAsync: (_fields, player) => statusOf(player),
  activateAsync: (_fields, player) => {
    player.state(autoCollect).active = true;
    return statusOf(player);
  },
});
