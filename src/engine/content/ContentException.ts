import { Exception } from '#core/errors';

/** Art or data that is missing or damaged. */
export class ContentException extends Exception {}
