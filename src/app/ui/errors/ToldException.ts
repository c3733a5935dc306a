import { Exception } from '#core/errors';

/** What was pressed for has not come in time, and the player has been told so. No feature tells it once more. */
export class ToldException extends Exception {}
