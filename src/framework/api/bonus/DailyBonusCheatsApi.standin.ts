import { answers } from '#standin/answers';
import { timeBonus } from './BonusApi.standin';
import { DailyBonusCheatsApi } from './DailyBonusCheatsApi';

export default answers(DailyBonusCheatsApi, {
  sendDailyBonusCheatAsync: (_fields, player) => {
    player.state(timeBonus).readyAt = 0;
  },
});
