/** Tells the server that the message has been dealt with, where the server asked for that. It never fails. */
export type Confirm = () => Promise<void>;

/** May be asynchronous. An answer of false says that the message was not handled, so a repeat of it is taken again. */
export type MessageHandler<T> = (payload: T, confirm: Confirm) => unknown;

export interface ISubscription extends Disposable {
  /** The handler is called no more, not even for messages that wait for their turn. */
  dispose(): void;
}
