/** Lets its owner run one message at a time. */
export class MessageQueue<Message> {
  isBusy = false;
  isStop = false;
  private readonly messages: Message[] = [];

  /** Takes a new message, or none when the running one has finished. Returns the message that is to run now. */
  proceed(message?: Message): Message | undefined {
    if (this.isStop) return undefined;
    if (message !== undefined && this.isBusy) {
      this.enqueue(message);
      return undefined;
    }
    const next = message ?? this.messages.shift();
    this.isBusy = next !== undefined;
    return next;
  }

  enqueue(message: Message) {
    this.messages.push(message);
  }

  enqueue2(messages: readonly Message[]) {
    this.messages.push(...messages);
  }

  /** Returns the messages that were waiting. A stopped queue stays stopped. */
  clear() {
    this.isBusy = false;
    return this.messages.splice(0);
  }
}
