import { answers } from '#standin/answers';
import { barOf } from './BarAccumulationApi.standin';
import { BoardGameTriggersApi } from './BoardGameTriggersApi';

export default answers(BoardGameTriggersApi, { getProgress: ({ type }, player) => barOf(player, type) });
