import { newGuid } from '#core/guid';

/**
 * A call that the server must book once. After a failure the second try bears the same id, until the server has told how
 * things stand: from then on, a press means something new.
 */
export class PetCall {
  private id = newGuid();
  private hasFailed = false;

  async sendAsync<T>(send: (id: string) => Promise<T>): Promise<T> {
    try {
      const answer = await send(this.id);
      this.renew();
      return answer;
    } catch (error) {
      this.hasFailed = true;
      throw error;
    }
  }
  /** Reads what the call changes. */
  async readAsync<T>(read: () => Promise<T>): Promise<T> {
    const { hasFailed } = this;
    const answer = await read();
    if (hasFailed) this.renew();
    return answer;
  }
  private renew() {
    this.id = newGuid();
    this.hasFailed = false;
  }
}
