import { int, list, record } from '#core/records/fields';
import { XBlastCycleRewards, XBlastGameItem } from '#framework/api/boardGames/xBlastRecords';
import { ExtraPickBalance } from '#framework/api/extraPicks/ExtraPickBalance';
import { get, post, restApi } from '#framework/api/pipeline/restApi';

export class XBlastBoardResponse {
  board = record(XBlastCycleRewards);
  assetId = 0;
  lastBoard = false;
  itemsCount = int();
  /** The items that the player has uncovered. */
  items = list(XBlastGameItem, []);
  extraPickBalance = record(ExtraPickBalance);
}

export class XBlastPickResponse {
  item = record(XBlastGameItem);
  extraPickUsed = false;
  extraPickBalance = record(ExtraPickBalance);
}

export class XBlastApi extends restApi('XBlast', {
  getBoardAsync: get('board', XBlastBoardResponse, (gameId: number) => ({ gameId })),
  pickAsync: post('pick', XBlastPickResponse, (position: number, requestGUID: string) => ({ position, requestGUID })),
}) {}
