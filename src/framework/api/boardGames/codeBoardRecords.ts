import { json, list, record, string } from '#core/records/fields';
import { SkuReward } from '../rewards/SkuReward';

export class CodeInfo {
  code = string();
  digitProgress = 0;
  newDigits = 0;
}

export class CodeBoardPrizeEntry {
  id = 0;
  bundleId = 0;
  jackpot = record(SkuReward);
  prizes = list(SkuReward);
}

/** The game whose safes open to a code of digits. */
export class CodeBoardGameState {
  timer = json();
  safes = list(json.any);
  grandPrizes = list(CodeBoardPrizeEntry);
  codeInfo = record(CodeInfo);
  gameFinished = false;
  boosterInfo = json();
}
