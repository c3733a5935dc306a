import { pickBalanceOf } from '#framework/api/extraPicks/ExtraPickApi.standin';
import { answers } from '#standin/answers';
import { TreasureHuntApi } from './TreasureHuntApi';

export default answers(TreasureHuntApi, {
  getGameInfoAsync: (_fields, player) => ({
    boardName: 'Island',
    extraPickBalance: pickBalanceOf(player, 'TreasureHunt'),
  }),
});
