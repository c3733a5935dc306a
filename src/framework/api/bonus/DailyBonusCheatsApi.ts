import { ServerType } from '../../enums/ServerType';
import { nothing, post, restApi } from '../pipeline/restApi';

export class DailyBonusCheatsApi extends restApi(
  ServerType.Casino,
  {
    sendDailyBonusCheatAsync: post('cheats/daily-bonus', nothing),
  },
  { wrapped: true },
) {}
export { DailyBonusCheatsApi as IDailyBonusCheatsApi };
