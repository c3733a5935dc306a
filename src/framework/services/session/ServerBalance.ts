/** The coins as the server last reported them. */
export class ServerBalance {
  private coins = 0;
  constructor(private readonly onUpdate: () => void) {}

  get balance() {
    return this.coins;
  }

  update(balance: number) {
    this.coins = balance;
    this.onUpdate();
  }
}
