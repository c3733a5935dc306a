/** The coins as the server last reported them. */
export class ServerBalance {
  private coins = 0;

  get balance() {
    return this.coins;
  }
  update(balance: number) {
    this.coins = balance;
  }
}
