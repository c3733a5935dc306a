/** Lets other parts of the client open the board of the game whose panel stands beside the machine. */
export class ForceOpenGameProvider {
  openBoard: (() => Promise<void>) | undefined;
}
