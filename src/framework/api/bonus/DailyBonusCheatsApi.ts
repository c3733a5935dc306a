import { nothing, post, restApi } from '../core/restApi';
import { ServerType } from '../core/ServerType';

export class DailyBonusCheatsApi extends restApi(
  ServerType.Casino,
  {
    sendDailyBonusCheatAsync: post('cheats/daily-bonus', nothing),
  },
  { wrapped: true },
) {}
export { DailyBonusCheatsApi as IDailyBonusCheatsApi };
