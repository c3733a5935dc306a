import { enumTools } from '#core/records/enumTools';
import { enumOf, int, nullable, record } from '#core/records/fields';
import * as kit from '../../kit';

export class Slot361IconsConfig {
  /** They carry coins, and are locked. */
  readonly scatterIcons = [16, 17, 18, 19];
  /** The icon so far above a scatter shows it unlocked. */
  readonly unlockedOffset = 20;
  /** They stand from mini to mega. */
  readonly jackpotIcons = [26, 27, 28, 29];
}
export class Slot361ParamsConfig {
  readonly animEngine = kit.WHOLE_ENGINE_INDEX;
}
export const slot361PotNames = ['mini', 'minor', 'major', 'mega'];

/** What announces a good spin. */
export enum Slot361AnticipationEnumeration {
  NUDGE = 0,
  POSITION = 1,
  JACKPOT = 2,
}
const Slot361AnticipationEnumerationTools = enumTools('Slot361AnticipationEnumeration', Slot361AnticipationEnumeration);

export class Slot361AnticipationData {
  type = enumOf(Slot361AnticipationEnumerationTools, Slot361AnticipationEnumeration.NUDGE);
  position = record(kit.PayloadPoint);
  jackpotId = nullable(int);
}
export class Slot361Anticipation {
  anticipation = record(Slot361AnticipationData);
}

export class Slot361MaasSpinModel extends kit.AccumulatedFreeSpinsDto {
  currentFreeSpinCount = int();
  anticipation = record(Slot361Anticipation);
}
export class Slot361MaasStartGameModel extends kit.ScatStartGameDto {}
