import { json, string } from '#core/records/fields';

export class MachineSummary {
  id = 0;
  name = string();
  status = json();
  minBet = 0;
  maxWin = 0;
  lastPlayedTs = 0;
}
