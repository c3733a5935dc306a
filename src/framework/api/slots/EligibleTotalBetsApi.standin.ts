import { answers, numbersIn } from '#standin/answers';
import { EligibleTotalBetsApi } from './EligibleTotalBetsApi';

export default answers(EligibleTotalBetsApi, {
  getEligibleTotalBets: ({ allowedTotalBet, bets }) =>
    numbersIn(bets).map((totalBet) => ({ totalBet, eligible: totalBet <= Number(allowedTotalBet) })),
});
