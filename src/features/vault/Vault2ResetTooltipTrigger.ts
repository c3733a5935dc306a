/** Lets the reset tooltip show in the lobby, once for a new session and once for a continued one. */
export class Vault2ResetTooltipTrigger {
  private newSessionShows = 0;
  private otherShows = 0;

  checkResetTooltipTrigger(isNewSession: boolean, isLobby: boolean) {
    return isLobby && (isNewSession ? this.newSessionShows : this.otherShows) === 0;
  }

  updateResetTooltipTrigger(isNewSession: boolean, isLobby: boolean) {
    if (!isLobby) return;
    if (isNewSession) this.newSessionShows++;
    else this.otherShows++;
  }
}
