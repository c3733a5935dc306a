import { int, string } from '#core/records/fields';
import type { DozaZovavUserStateResponse } from '#framework/api/seasonMap/seasonMapRecords';

// The pushes of the season map as messages, and what follows them.

export class DozaZovavUserStateReceivedEvent {
  constructor(readonly dozaZovavUserStateDto: DozaZovavUserStateResponse) {}
}
/** The player has reached a level on a lane of the map. The server pushes the same record. */
export class DozaZovavLevelUpEvent {
  static readonly KEY = 'SeasonMap.LevelUp';

  laneId = string();
  userLevel = int();
}
export class DozaZovavShowToasterOnLevelUpEvent {
  constructor(readonly userLevel: number) {}
}
