/** What the application sends and receives. */
export class Message {
  /** The server's id of an incoming message. */
  id: string | undefined;
  /** The id under which the server confirms that an outgoing message has arrived. */
  acknowledgeId: string | undefined;

  constructor(
    readonly payload: string,
    readonly headers: ReadonlyMap<string, string> = new Map(),
  ) {
    this.id = headers.get('id');
  }

  /** Without the payload, which may be personal. */
  toString() {
    return `Message(id=${this.id ?? this.acknowledgeId}, ${this.payload.length} characters)`;
  }
}
