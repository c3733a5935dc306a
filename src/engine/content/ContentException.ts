import { Exception } from '#core/errors';

/** Art or data that is missing or damaged. */
export class ContentException extends Exception {}

/** The line did not bring the content (no answer, a stall, a 5xx). Asking again later may well succeed. */
export class ContentUnreachableException extends ContentException {}
