import { Exception } from '#core/errors';

/** The realtime service cannot be reached, or the link to it broke. */
export class CommunicationException extends Exception {}
/** The other side does not keep to the protocol. */
export class ProtocolException extends CommunicationException {}
export class NoNetworkConnectionException extends CommunicationException {}
