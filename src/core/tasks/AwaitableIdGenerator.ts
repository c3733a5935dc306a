export class AwaitableIdGenerator {
  private static lastId = 0;

  static nextId(): number {
    return ++this.lastId;
  }
}
