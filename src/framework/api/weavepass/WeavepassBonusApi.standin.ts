import { answers } from '#standin/answers';
import { WeavepassBonusApi } from './WeavepassBonusApi';

export default answers(WeavepassBonusApi, { getAmountAsync: () => ({ bonusAmount: 500_000 }) });
